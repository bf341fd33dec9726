namespace PawBrawl.LocalServices.Matches;

/// <summary>Servers that are taken back from those who hold them without playing.</summary>
sealed partial class ServerPool
{
    /// <summary>From the opening of a server to the first word of its players.</summary>
    static readonly TimeSpan s_LongestSilence = TimeSpan.FromSeconds(30);

    /// <summary>So long friends may wait for each other in a private room when servers are short, and somebody who has it for himself.</summary>
    static readonly TimeSpan s_LongestRoom = TimeSpan.FromMinutes(10), s_LongestOwnRoom = TimeSpan.FromMinutes(3);

    /// <summary>
    /// Matches of strangers begin within the first, or else whoever wants another one has left them. Within the second they are over, should nobody
    /// have told that they began. But a waiting room has all its time again when the only one there goes and comes back.
    /// </summary>
    static readonly TimeSpan s_UsualGathering = TimeSpan.FromMinutes(1.5), s_LongestGathering = TimeSpan.FromMinutes(6);

    /// <summary>The same for a private room when somebody else would get no server at all.</summary>
    static readonly TimeSpan s_ShortestRoom = TimeSpan.FromMinutes(2);

    /// <summary>When servers get short, those go to which none of their players is on his way, as games ask for it within seconds, and those in which no fight begins.</summary>
    public void TakeBackAbandoned()
    {
        lock (m_Lock)
            if (m_Servers.Count >= Limits.OfAll.Servers / 4)
                foreach (var server in m_Servers.Values.Where(IsAbandoned)) server.Stop.Cancel();
    }

    bool IsAbandoned(Server server) => server.OnTheirWay.Count == 0 ? clock.GetUtcNow() - server.OpenedAt > s_LongestSilence
        : HasNotBegun(server, server.Order.Task.Result switch { { IsPaid: true } => s_LongestGathering, { Players.Count: > 1 } => s_LongestRoom, _ => s_LongestOwnRoom });

    bool HasNotBegun(Server server, TimeSpan time) => server is { IsFree: false, Here: null } && clock.GetUtcNow() - server.OpenedAt > time;

    /// <summary>
    /// When no server is left for players from an address where nobody plays, the private room ends that has waited longest for its fight.
    /// None ends for those who had many servers of late.
    /// </summary>
    /// <returns>Done when it has ended; none when these players would get nothing by it.</returns>
    Task? TakeIdleRoom(IReadOnlyList<Asker> askers)
    {
        if (askers.All(asker => m_Matches.IsSpent(asker.Address) || m_InVain.IsSpent(asker.Address) || m_Servers.Values.Any(server => server.Askers.Any(other => other.Address == asker.Address)))) return null;
        var room = m_Servers.Values.Where(server => !server.Stop.IsCancellationRequested && HasNotBegun(server, s_ShortestRoom) && !server.Order.Task.Result.IsPaid).MinBy(static server => server.OpenedAt);
        if (room == null || !HasShare(askers, without: room)) return null;
        room.Stop.Cancel();
        return room.Run;
    }
}
