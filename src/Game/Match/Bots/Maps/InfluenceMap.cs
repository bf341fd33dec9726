using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>
/// How strongly a team holds each part of the arena: its units add, all others take away. What a unit does to the cells
/// around it builds up while it is near and fades when it has gone. All numbers lie in arrays that are written again and again.
/// </summary>
public sealed class InfluenceMap : TQGrid<IMCell>
{
    public const int c_BufferSize = 5;

    readonly List<UnitTrace> m_Traces = [];
    float[][] m_History = [];
    int m_Newest;

    public EPawBrawlTeam Team { get; private set; } = EPawBrawlTeam.None;

    /// <summary>The share of a unit's influence that is lost at each update, and what it loses on top.</summary>
    public float Momentum { get; private set; }
    public float InfluenceAutoDecrease { get; private set; }

    public void SetupInfluenceMap(InfluenceMapData data) => (Momentum, Team, InfluenceAutoDecrease) = data;

    public void CreateMap(int width, int height)
    {
        if (Setup(width, height)) return;
        m_History = [.. Enumerable.Range(0, c_BufferSize).Select(_ => new float[ArraySize])];
        for (int i = 0; i < ArraySize; i++) SetElement(new IMCell(this, i % Width, i / Width), i);
    }

    public bool GetCell(Vector3 position, out IMCell cell)
    {
        var (x, y) = GetIMPosFromWorldPos(position);
        return GetElement(x, y, out cell);
    }

    /// <summary>Columns go east, rows north. Beside the arena it is no cell of the grid.</summary>
    public (int X, int Y) GetIMPosFromWorldPos(Vector3 position) =>
        ((int)((PBAIManager.MapWitdth / 2 + position.X) / PBAIManager.MapWitdth * Width), (int)((PBAIManager.MapHeight / 2 + position.Z) / PBAIManager.MapHeight * Height));

    /// <summary>The influence of all cells around a place; 0 for a circle smaller than a cell, or larger than one and a half maps.</summary>
    public float SumAllInfluenceInCirle(Vector3 position, float radius)
    {
        var (x, y) = GetIMPosFromWorldPos(position);
        return ConvertWorldDistanceIntoGridRadius(radius, out int cells) ? SumInfluenceInCircle(x, y, cells) : 0;
    }

    /// <summary>Row by row: bots ask for hundreds of cells each time they choose what to do.</summary>
    public float SumInfluenceInCircle(int x, int y, int radius)
    {
        if (radius < 1 || (uint)x >= (uint)Width || (uint)y >= (uint)Height) return 0;
        float sum = 0;
        for (int row = Math.Max(y - radius, 0); row <= Math.Min(y + radius, Height - 1); row++)
        {
            int half = (int)MathF.Sqrt(radius * radius + 1 - (row - y) * (row - y)), left = Math.Max(x - half, 0), right = Math.Min(x + half, Width - 1);
            foreach (float value in m_History[m_Newest].AsSpan(left + row * Width, right - left + 1)) sum += value;
        }
        return sum;
    }

    /// <summary>The influence at a place; 0 beside the arena.</summary>
    public float GetPosInfo(Vector3 position) => GetCell(position, out var cell) ? cell.GetValue() : 0;

    /// <summary>False for no distance, and for more than one and a half maps.</summary>
    public bool ConvertWorldDistanceIntoGridRadius(float distance, out int radius)
    {
        bool isRight = distance > 0 && distance <= 1.5f * PBAIManager.MapWitdth && distance <= 1.5f * PBAIManager.MapHeight;
        radius = isRight ? (int)(distance / ((PBAIManager.MapWitdth / Width + PBAIManager.MapHeight / Height) / 2)) : 0;
        return isRight;
    }

    /// <summary>Each cell becomes what was spread over it at the last update, together with what is left from before. Then all units spread anew.</summary>
    public void UpdateInfluenceMapTeam(IReadOnlyList<UnitNetworker> units)
    {
        m_Newest = (m_Newest + 1) % c_BufferSize;
        var values = m_History[m_Newest];
        Array.Clear(values);
        foreach (var trace in m_Traces) trace.Fold(values, Momentum, InfluenceAutoDecrease);
        for (int i = 0; i < units.Count; i++)
        {
            var settings = units[i].InfluenceSpreaderSetting;
            var (x, y) = GetIMPosFromWorldPos(units[i].Object.Position);
            if (settings.SpreadingRadius < 1 || (uint)x >= (uint)Width || (uint)y >= (uint)Height) continue;
            TraceOf(units[i]).Spread(x, y, settings, units[i].Team == Team ? 1 : -1);
        }
    }

    internal float History(int x, int y, int age) => m_History[(m_Newest - age + c_BufferSize) % c_BufferSize][x + y * Width];

    internal void SetCellValue(int x, int y, float value)
    {
        int cell = x + y * Width;
        for (int age = c_BufferSize - 1; age > 0; age--) m_History[(m_Newest - age + c_BufferSize) % c_BufferSize][cell] = History(x, y, age - 1);
        m_History[m_Newest][cell] = value;
    }

    /// <summary>One that has faded away is used again.</summary>
    UnitTrace TraceOf(UnitNetworker unit)
    {
        UnitTrace? free = null;
        foreach (var trace in m_Traces)
        {
            if (ReferenceEquals(trace.Unit, unit)) return trace;
            if (trace.IsGone) free = trace;
        }
        if (free == null) m_Traces.Add(free = new UnitTrace(Width, Height));
        free.Unit = unit;
        return free;
    }
}
