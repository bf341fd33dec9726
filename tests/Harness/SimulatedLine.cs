namespace PawBrawl.Harness;

/// <summary>
/// Carries datagrams between ends in one process, on a clock that the test turns. It loses, delays, doubles and mixes
/// them like a real line, and the same way every time for one seed. Only types of the base library cross it, so the ends
/// may be separately loaded programs.
/// </summary>
public sealed class SimulatedLine(int seed)
{
    readonly Random m_Random = new(seed);
    readonly PriorityQueue<(Action<byte[]> To, byte[] Data), (double Due, int Number)> m_Flying = new();
    int m_Number;

    /// <summary>Share of datagrams that never arrive.</summary>
    public double Loss { get; set; }

    /// <summary>Seconds one way.</summary>
    public double Delay { get; set; } = 0.05;
    public double Jitter { get; set; } = 0.015;
    /// <summary>Share of datagrams that come twice.</summary>
    public double Doubled { get; set; } = 0.01;
    /// <summary>Share of datagrams that take another 50 ms.</summary>
    public double Late { get; set; } = 0.02;

    public double Now { get; private set; }

    /// <summary>Neither jitter nor loss nor doubles.</summary>
    public static SimulatedLine Perfect() => new(0) { Jitter = 0, Doubled = 0, Late = 0 };

    public void Send(ReadOnlySpan<byte> data, Action<byte[]> to)
    {
        if (m_Random.NextDouble() < Loss) return;
        var copy = data.ToArray();
        for (int copies = m_Random.NextDouble() < Doubled ? 2 : 1; copies > 0; copies--)
            SendSurely(copy, to, (m_Random.NextDouble() * 2 - 1) * Jitter + (m_Random.NextDouble() < Late ? 0.05 : 0));
    }

    /// <summary>Arrives once, in order with others sent like this, as what a connection does by itself.</summary>
    public void SendSurely(byte[] data, Action<byte[]> to, double extraDelay = 0) =>
        m_Flying.Enqueue((to, data), (Now + Delay + extraDelay, m_Number++));

    /// <summary>Sets the clock and delivers what has arrived by then.</summary>
    public void Turn(double now)
    {
        while (m_Flying.TryPeek(out var next, out var when) && when.Due <= now)
        {
            Now = when.Due;
            m_Flying.Dequeue();
            next.To(next.Data);
        }
        Now = now;
    }
}
