using System.Numerics;

namespace PawBrawl.Online.Analytics;

/// <summary>Where things happened on the arena's floor: points in the order in which they came, X and Y being x and z of the world.</summary>
public abstract class BaseHeatmapAnalyticsData
{
    readonly Dictionary<EHeatmap, List<Vector2>> m_HeatmapData = [];

    /// <summary>To hundredths; halves go to the even neighbour.</summary>
    public static Vector2 Rounding2(float x, float y) => new(Round(x), Round(y));

    public void AddHeatmapData(EHeatmap kind, float x, float y)
    {
        if (!m_HeatmapData.TryGetValue(kind, out var points)) m_HeatmapData.Add(kind, points = []);
        points.Add(Rounding2(x, y));
    }

    public List<Vector2> GetHeatMapData(EHeatmap kind) => m_HeatmapData.GetValueOrDefault(kind) ?? [];
    public List<float> GetHeatMapX(EHeatmap kind) => GetHeatMapData(kind).ConvertAll(static point => point.X);
    public List<float> GetHeatMapY(EHeatmap kind) => GetHeatMapData(kind).ConvertAll(static point => point.Y);

    public void ClearData() => m_HeatmapData.Clear();

    /// <summary>Moves the points into the report of the match.</summary>
    public abstract void PackEvent(Dictionary<string, object?> report);

    /// <param name="kinds">One after the other.</param>
    protected void Pack(Dictionary<string, object?> report, string name, params ReadOnlySpan<EHeatmap> kinds)
    {
        List<float> x = [], y = [];
        foreach (var kind in kinds)
        {
            x.AddRange(GetHeatMapX(kind));
            y.AddRange(GetHeatMapY(kind));
        }
        report[name + "_heatmap_x"] = x;
        report[name + "_heatmap_y"] = y;
    }

    static float Round(float v) => MathF.Round(v * 100, MidpointRounding.ToEven) / 100;
}
