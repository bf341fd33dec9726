namespace PawBrawl.Netplay.Replication;

/// <summary>What a client shows: the others a little back in time, between two snapshots.</summary>
public sealed partial class NetworkWorld
{
    readonly int[] m_Snapshots = NoTicks();
    int m_ShownFrom, m_ShownTo;
    float m_ShownBetween;

    /// <summary>Never reached on peers that simulate everything themselves.</summary>
    public double ShownTick { get; private set; } = double.MaxValue;

    /// <summary>Sets the shown time and runs the calls that waited for it.</summary>
    public void Show(double tick)
    {
        ShownTick = tick;
        int from = Math.Min((int)tick, Tick), to = from + 1;
        while (from > Tick - WordHistory.Ticks + 2 && !HasSnapshot(from)) from--;
        while (to < Tick && !HasSnapshot(to)) to++;
        if (!HasSnapshot(from)) from = to;
        (m_ShownFrom, m_ShownTo) = to > Tick ? (Tick, Tick) : (from, to);
        m_ShownBetween = m_ShownTo == m_ShownFrom ? 0 : (float)((tick - m_ShownFrom) / (m_ShownTo - m_ShownFrom));
        Calls.RunHeld(tick);
    }

    /// <summary>The object's words in the snapshots around the shown time; false where there is nothing between.</summary>
    internal bool Shown(NetworkObject o, out ReadOnlySpan<int> a, out ReadOnlySpan<int> b, out float between)
    {
        a = b = default;
        between = m_ShownBetween;
        if (ShownTick == double.MaxValue || o.History is not { } history || o.BornAt > m_ShownFrom) return false;
        a = history.At(m_ShownFrom);
        b = history.At(m_ShownTo);
        return true;
    }

    internal bool HasSnapshot(int tick) => m_Snapshots[tick & WordHistory.Ticks - 1] == tick;

    internal void AddSnapshot(int tick)
    {
        Tick = tick;
        m_Snapshots[tick & WordHistory.Ticks - 1] = tick;
    }

    /// <summary>No tick may look as if it had come: 0 and -1 both fit a place of the ring.</summary>
    static int[] NoTicks()
    {
        var ticks = new int[WordHistory.Ticks];
        Array.Fill(ticks, int.MinValue);
        return ticks;
    }
}
