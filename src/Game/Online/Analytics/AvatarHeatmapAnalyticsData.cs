/*
 * Sorts the avatar's positions, hits and knock-outs into three heat maps and moves them into the
 * report of the match.
 */
namespace PawBrawl.Online.Analytics;

/// <summary>Where the avatar was, was hit and fell.</summary>
public sealed class AvatarHeatmapAnalyticsData : BaseHeatmapAnalyticsData
{
    public void LogHeatMap(ECountType type, float x, float y)
    {
        // Other count types are ignored, so a caller may pass on whatever it counts.
        if (type == ECountType.DamageReceived) AddHeatmapData(EHeatmap.AvatarDamaged, x, y);
        else if (type == ECountType.KOReceived) AddHeatmapData(EHeatmap.AvatarKOReceived, x, y);
    }

    public void LogAvatarLocation(float x, float y) => AddHeatmapData(EHeatmap.AvatarLocation, x, y);

    public override void PackEvent(Dictionary<string, object?> report)
    {
        Pack(report, "avatar_position", EHeatmap.AvatarLocation);
        Pack(report, "avatar_hit", EHeatmap.AvatarDamaged);
        Pack(report, "avatar_KO", EHeatmap.AvatarKOReceived);
        // Pack has copied the coordinates into new lists, so the report is unaffected. Packing
        // again without new points would write empty lists.
        ClearData();
    }
}
