using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Sessions;

/// <summary>A side of a session that no runner moves: one that has ended, or a shared session that players here and elsewhere use.</summary>
sealed class BackgroundEnd(SessionEnd end, SessionEntry? entry, bool isRelay)
{
    const double c_Tick = 1.0 / 60;

    /// <summary>A shared session without players stays open this long, for those who come back.</summary>
    const double c_LongestEmpty = 20, c_RestAfter = 0.5;

    /// <summary>What a busy machine has not done by then, it leaves out: otherwise it would never catch up.</summary>
    const double c_LongestLag = 1;

    const int c_LastTries = 3;

    double m_NextTick = double.NaN, m_UsedAt, m_MovedAt;

    public SessionEnd End => end;
    public SessionEntry? Entry => entry;

    /// <summary>Somebody has been told where it is: until he can be here it stays.</summary>
    public void Await() => m_UsedAt = m_MovedAt;

    /// <returns>False when it is no longer needed.</returns>
    public bool Move(double now)
    {
        if (double.IsNaN(m_NextTick)) m_NextTick = m_UsedAt = now;
        m_MovedAt = now;
        end.Receive(now, tickPhase: 0);
        if (isRelay)
        {
            // Nobody is there to miss anything, and there may be thousands like it.
            if (now - m_UsedAt > c_RestAfter) m_NextTick = now + c_Tick;
            m_NextTick = Math.Max(m_NextTick, now - c_LongestLag);
            for (; m_NextTick <= now; m_NextTick += c_Tick)
            {
                end.BeginTick(now, static () => 0);
                end.EndTick();
            }
            if (end is HostEnd { OtherPlayers: > 0 }) m_UsedAt = now;
        }
        end.Send(now);
        return isRelay ? now - m_UsedAt < c_LongestEmpty : !end.IsDone(now);
    }

    /// <summary>The program ends: a last chance for what is still on its way.</summary>
    public void Hurry()
    {
        for (int i = 0; i < c_LastTries; i++) end.Send(double.MaxValue);
        end.IsDone(double.MaxValue);
    }
}

/// <summary>For sessions whose state is only passed on.</summary>
sealed class NoObjects : IObjectFactory
{
    public NetworkBehaviour[]? Create(NetworkObject o, string source, int place) => null;
    public void Release(NetworkObject o) { }
}
