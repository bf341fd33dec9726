namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// When fights ran, and for which of them each player was paid. A second program could fight for him in another one: of those that run at the
/// same time, only the first pays him that ends or that he leaves.
/// </summary>
sealed class PaidFights(TimeProvider clock)
{
    /// <summary>Longer than any fight takes. What began before that was an earlier one in the same room, of whose end nobody has told.</summary>
    static readonly TimeSpan s_LongestFight = TimeSpan.FromMinutes(6);

    static readonly TimeSpan s_Memory = TimeSpan.FromHours(1);
    const int c_TidyAt = 10_000;

    readonly Dictionary<string, (DateTimeOffset Time, IReadOnlyCollection<string> Players)> m_Begun = [];
    readonly Dictionary<string, (string Match, DateTimeOffset Begun, DateTimeOffset End)> m_Paid = [];

    /// <summary>Only the first time counts, until it has ended. From then on it tells who has left.</summary>
    public void Begin(string match, IReadOnlyCollection<string> players)
    {
        lock (m_Begun)
        {
            if (m_Begun.Count >= c_TidyAt)
                foreach (var (old, _) in m_Begun.Where(known => clock.GetUtcNow() - known.Value.Time > s_Memory).ToList()) m_Begun.Remove(old);
            if (m_Begun.TryAdd(match, (clock.GetUtcNow(), players))) return;
            var (time, before) = m_Begun[match];
            // Or he could fight in several, and leave all but the best just before their end.
            foreach (string left in before.Except(players)) Pays(left, match, clock.GetUtcNow());
            m_Begun[match] = (time, [.. before.Intersect(players)]);
        }
    }

    /// <summary>The match is decided, or its server has ended.</summary>
    public void End(string match)
    {
        lock (m_Begun) m_Begun.Remove(match);
    }

    /// <summary>Whether a player who has fought to the end is paid for it. When it is asked again, or only after he has gone home, the answer is the same.</summary>
    /// <param name="end">By the clock of its server, which may be some seconds off: nobody is in his next fight so soon.</param>
    public bool Pays(string player, string match, DateTimeOffset end)
    {
        lock (m_Begun)
        {
            // Its server has ended before it could report.
            if (!m_Begun.TryGetValue(match, out var known) || known.Time is var begun && end - begun > s_LongestFight) return true;
            if (m_Paid.TryGetValue(player, out var last) && (last.Match, last.Begun) != (match, begun) && begun < last.End && last.Begun < end) return false;
            if (m_Paid.Count >= c_TidyAt)
                foreach (var (old, _) in m_Paid.Where(known => clock.GetUtcNow() - known.Value.End > s_Memory).ToList()) m_Paid.Remove(old);
            // Who leaves when it is over only makes it longer.
            m_Paid[player] = last.Match == match ? (match, last.Begun < begun ? last.Begun : begun, last.End > end ? last.End : end) : (match, begun, end);
            return true;
        }
    }
}
