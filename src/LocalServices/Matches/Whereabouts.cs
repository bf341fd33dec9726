namespace PawBrawl.LocalServices.Matches;

/// <summary>In which match each player is. A second program could fight for him in another one: of those to which he went, only the latest pays him.</summary>
sealed class Whereabouts(TimeProvider clock)
{
    /// <summary>Less than any fight takes. Whoever was elsewhere until then was not in this one from its beginning.</summary>
    static readonly TimeSpan s_Fight = TimeSpan.FromMinutes(2);

    /// <summary>Ends are told by the clocks of match servers, which may run on other machines.</summary>
    static readonly TimeSpan s_ClockError = TimeSpan.FromSeconds(30);

    const int c_TidyAt = 10_000;

    /// <param name="Since">When the match was asked for.</param>
    /// <param name="Until">Its end; none while it goes on.</param>
    sealed record Stay(string Match, DateTimeOffset Since, DateTimeOffset? Until = null);

    readonly Dictionary<string, Stay> m_Stays = [];

    /// <summary>Whoever asks for the way to an older match again does not come back to it.</summary>
    /// <param name="since">When the match was asked for.</param>
    public void Enter(string player, string match, DateTimeOffset since)
    {
        lock (m_Stays)
        {
            if (m_Stays.GetValueOrDefault(player) is { } latest && latest.Since >= since) return;
            if (m_Stays.Count >= c_TidyAt)
                foreach (var (old, _) in m_Stays.Where(known => clock.GetUtcNow() - known.Value.Until > s_Fight).ToList()) m_Stays.Remove(old);
            m_Stays[player] = new(match, since);
        }
    }

    /// <summary>The match is decided, or its server has ended.</summary>
    public void End(string match)
    {
        lock (m_Stays)
            foreach (var (player, stay) in m_Stays.Where(known => known.Value.Match == match && known.Value.Until == null).ToList()) m_Stays[player] = stay with { Until = clock.GetUtcNow() };
    }

    /// <param name="match">In which he is said to have been, until its end.</param>
    /// <param name="end">By the clock of its server.</param>
    public bool IsElsewhere(string player, string match, DateTimeOffset end)
    {
        lock (m_Stays) return m_Stays.GetValueOrDefault(player) is { } stay && stay.Match != match && stay.Since < end - s_ClockError && !(end - stay.Until > s_Fight);
    }
}
