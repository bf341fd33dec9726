/*
 * Files a buddy's deployments and knock-outs under the heat maps of its place among the three,
 * which LogBuddyInfo has to set before points are logged or packed.
 */
using PawBrawl.Data.Creatures;

namespace PawBrawl.Online.Analytics;

/// <summary>Where a buddy came and fell.</summary>
public sealed class BuddyHeatmapAnalyticsData : BaseHeatmapAnalyticsData
{
    EUnitType m_UnitType = EUnitType.None;
    EHeatmap m_DeployedType = EHeatmap.None, m_KOType = EHeatmap.None;

    public void LogBuddyInfo(EUnitType unit)
    {
        m_UnitType = unit;
        if (unit is not (>= EUnitType.Buddy1 and <= EUnitType.Buddy3)) return;
        // Relies on the three buddies standing in the same unbroken order in EUnitType and in both
        // runs of EHeatmap. Buddy2 gives place 1, hence Buddy2Deployed and Buddy2KOReceived.
        int place = unit - EUnitType.Buddy1;
        (m_DeployedType, m_KOType) = (EHeatmap.Buddy1Deployed + place, EHeatmap.Buddy1KOReceived + place);
    }

    public void LogHeatMap(ECountType type, float x, float y)
    {
        if (type == ECountType.DeployCount) AddHeatmapData(m_DeployedType, x, y);
        else if (type == ECountType.KOReceived) AddHeatmapData(m_KOType, x, y);
    }

    public override void PackEvent(Dictionary<string, object?> report)
    {
        string unit = m_UnitType.ToString().ToLowerInvariant();
        Pack(report, unit + "_deployed", m_DeployedType);
        Pack(report, unit + "_KO", m_KOType);
        ClearData();
    }
}
