/*
 * Gathers the points where crystals were collected and harvested, and reports both kinds as one
 * heat map.
 */
namespace PawBrawl.Online.Analytics;

/// <summary>Where the avatar got its crystals.</summary>
public sealed class CrystalHeatmapAnalyticsData : BaseHeatmapAnalyticsData
{
    public void LogCrystalsCollected(float x, float y) => AddHeatmapData(EHeatmap.CrystalCollected, x, y);
    public void LogCrystalsHarvested(float x, float y) => AddHeatmapData(EHeatmap.CrystalHarvested, x, y);

    public override void PackEvent(Dictionary<string, object?> report)
    {
        // Collected points come first, harvested ones after: three and two give lists of five,
        // with no mark between them.
        Pack(report, "crystal_gathered", EHeatmap.CrystalCollected, EHeatmap.CrystalHarvested);
        ClearData();
    }
}
