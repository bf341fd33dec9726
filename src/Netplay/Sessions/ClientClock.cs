namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Times of a client: its own ticks run so far ahead of the server's that inputs come just before they are needed, and
/// what others do is shown a little back, so that there is mostly a snapshot on either side.
/// </summary>
/// <param name="tickSeconds">Length of a simulation tick.</param>
public sealed class ClientClock(double tickSeconds)
{
    /// <summary>How early the latest input of the last while should come, in ticks.</summary>
    const double c_WantedSlack = 1.5;

    /// <summary>Larger errors are not run off but jumped over.</summary>
    const double c_JumpFrom = 6;

    const double c_MostPace = 0.03, c_PaceATick = 0.02;

    /// <summary>So many ticks too early, for so many seconds, means that the server has lost time.</summary>
    const double c_FarAhead = 23, c_FarAheadFor = 0.3;

    /// <summary>What is shown comes right by this share of the error a second, and is never further behind than so many seconds.</summary>
    const double c_ShownPace = 1.2, c_MostBehind = 0.5;

    const double c_Window = 1.5, c_OffsetWindow = 3, c_DeafAfterJump = 0.4;

    readonly Queue<(double At, float Slack)> m_Slacks = [];
    readonly Queue<(double At, double Offset)> m_Offsets = [];
    double m_DeafUntil, m_ShownAt, m_ShownOffset = double.NaN, m_FarAheadSince = double.NaN;
    float m_LastSlack;
    int m_Held;

    /// <summary>Seconds between what happens on the server and what is shown of it, on a line without delay.</summary>
    public double ShownBack { get; set; } = 0.1;

    /// <summary>The tick that this client simulates; 0 until the first snapshot.</summary>
    public int Tick { get; private set; }

    /// <summary>Corrections since the start.</summary>
    public int Jumps { get; private set; }

    /// <param name="now">Any clock that runs evenly, in seconds.</param>
    /// <param name="roundTrip">In ticks.</param>
    public void TakeSnapshot(double now, int tick, float slack, float roundTrip)
    {
        if (Tick == 0) Tick = tick + (int)Math.Ceiling(roundTrip) + 2;
        WaitForServer(now, Tick - tick - roundTrip);
        if (now >= m_DeafUntil && slack < 23) m_Slacks.Enqueue((now, m_LastSlack = slack));
        while (m_Slacks.TryPeek(out var old) && old.At < now - c_Window) m_Slacks.Dequeue();
        m_Offsets.Enqueue((now, tick * tickSeconds - now));
        while (m_Offsets.Peek().At < now - c_OffsetWindow) m_Offsets.Dequeue();
    }

    /// <summary>How fast the local simulation should run to come right, 1 being real time.</summary>
    public double Pace { get; private set; } = 1;

    /// <summary>Begins the next tick; call once for every step of the local simulation.</summary>
    /// <returns>The tick it stands for. After a long gap some are left out or simulated twice.</returns>
    public int NextTick(double now)
    {
        if (Tick == 0) return 0;
        if (m_Held > 0) { m_Held--; return Tick; }
        Tick++;
        if (m_Slacks.Count == 0) return Tick;
        double error = c_WantedSlack - LeastSlack();
        Pace = 1 + Math.Clamp(error * c_PaceATick, -c_MostPace, c_MostPace);
        if (Math.Abs(error) <= c_JumpFrom || m_Slacks.Count <= 5) return Tick;
        int jump = Math.Clamp((int)Math.Round(error), -8, 8);
        if (jump > 0) Tick += jump;
        else m_Held = -jump;
        Jumps++;
        m_Slacks.Clear();
        m_DeafUntil = now + c_DeafAfterJump; // reports on what was sent before would make it jump again
        return Tick;
    }

    /// <summary>
    /// A server that stood still for a moment never makes up for it, and takes no inputs from far ahead that could tell how
    /// early they are. A single late packet looks the same, so only a run of them counts.
    /// </summary>
    void WaitForServer(double now, double ahead)
    {
        if (m_Held > 0 || ahead < c_FarAhead) m_FarAheadSince = double.NaN;
        else if (double.IsNaN(m_FarAheadSince)) m_FarAheadSince = now;
        else if (now - m_FarAheadSince > c_FarAheadFor)
        {
            m_Held = (int)ahead - 2;
            Pace = 1; // else a long wait ends many ticks off
            Jumps++;
            m_Slacks.Clear();
            m_DeafUntil = now + m_Held * tickSeconds + c_DeafAfterJump;
        }
    }

    double LeastSlack()
    {
        if (m_Slacks.Count <= 10) return m_LastSlack;
        double least = double.MaxValue;
        foreach (var (_, slack) in m_Slacks) least = Math.Min(least, slack);
        return least;
    }

    /// <summary>The moment of the server's time to show now, in ticks. Call once a frame.</summary>
    public double Shown(double now)
    {
        if (m_Offsets.Count == 0) return double.MaxValue;
        double best = double.MinValue;
        foreach (var (_, offset) in m_Offsets) best = Math.Max(best, offset);
        // A program with few pictures loses time at each of them: it would fall behind for ever.
        m_ShownOffset = double.IsNaN(m_ShownOffset) ? best : Math.Max(best - c_MostBehind, m_ShownOffset + (best - m_ShownOffset) * Math.Min(1, (now - m_ShownAt) * c_ShownPace));
        m_ShownAt = now;
        return (now + m_ShownOffset - ShownBack) / tickSeconds;
    }
}
