using System.Numerics;

namespace PawBrawl.Netplay.Replication;

/// <summary>
/// The words of one object at each of the last 64 ticks. Only ticks around a change take memory and time: rows are kept
/// for the tick of every change and for the one before, and any other tick equals the next kept one.
/// </summary>
sealed class WordHistory
{
    public const int Ticks = 64;

    readonly int[]?[] m_Rows = new int[Ticks][];
    ulong m_Kept;
    int[] m_Newest;

    public WordHistory(int tick, ReadOnlySpan<int> words)
    {
        LastChange = tick;
        m_Newest = words.ToArray();
        m_Rows[tick & Ticks - 1] = m_Newest;
        m_Kept = 1ul << tick;
    }

    public int LastChange { get; private set; }

    public ReadOnlySpan<int> Newest => m_Newest;

    /// <param name="before">The last tick that still had the old words.</param>
    public void Record(int before, int tick, ReadOnlySpan<int> words)
    {
        if (before > LastChange) Keep(before, m_Newest);
        Keep(tick, words);
    }

    /// <summary>The words at a tick that is at most 63 older than the last change.</summary>
    public ReadOnlySpan<int> At(int tick)
    {
        if (tick >= LastChange) return m_Newest;
        ulong fromThere = BitOperations.RotateRight(m_Kept, tick);
        return m_Rows[tick + BitOperations.TrailingZeroCount(fromThere) & Ticks - 1];
    }

    void Keep(int tick, ReadOnlySpan<int> words)
    {
        int passed = tick - LastChange;
        m_Kept = passed >= Ticks ? 0 : m_Kept & ~BitOperations.RotateLeft((1ul << passed) - 1, LastChange + 1);
        m_Kept |= 1ul << tick;
        LastChange = tick;
        m_Newest = m_Rows[tick & Ticks - 1] ??= new int[words.Length];
        words.CopyTo(m_Newest);
    }
}
