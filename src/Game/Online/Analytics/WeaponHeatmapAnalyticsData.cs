/*
 * Collects the positions where one weapon is fired and packs them into an analytics report as a
 * single event. LogWeaponInfo has to come first, as it picks the heatmap that LogWeaponHeatmap
 * fills and PackEvent reports.
 */
namespace PawBrawl.Online.Analytics;

/// <summary>Where a weapon was fired.</summary>
public sealed class WeaponHeatmapAnalyticsData : BaseHeatmapAnalyticsData
{
    EHeatmap m_HeatmapType = EHeatmap.None;
    EWeapon m_WeaponType = EWeapon.None;

    public void LogWeaponInfo(EWeapon weapon)
    {
        m_WeaponType = weapon;
        // Any other weapon gives None, which LogWeaponHeatmap answers with an error instead of
        // storing the position.
        m_HeatmapType = weapon switch
        {
            EWeapon.Melee => EHeatmap.Melee,
            EWeapon.Weapon1 => EHeatmap.Weapon1,
            EWeapon.Weapon2 => EHeatmap.Weapon2,
            EWeapon.Ultimate => EHeatmap.Ultimate,
            _ => EHeatmap.None,
        };
    }

    public void LogWeaponHeatmap(float x, float y)
    {
        if (m_HeatmapType == EHeatmap.None) TQLog.Error("Uninitialized Weapon Heatmap, please init using LogWeaponInfo in AmplitudeAnalytics");
        else AddHeatmapData(m_HeatmapType, x, y);
    }

    public override void PackEvent(Dictionary<string, object?> report)
    {
        // EWeapon.Weapon1 is reported as "weapon1_fired".
        Pack(report, m_WeaponType.ToString().ToLowerInvariant() + "_fired", m_HeatmapType);
        ClearData();
    }
}
