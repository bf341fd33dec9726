using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Who is there and plays no match. He might search for one next.</summary>
/// <param name="players">Of all matches.</param>
sealed class Lobby(Presence presence, Store store, TimeProvider clock, Func<IReadOnlySet<string>> players)
{
    /// <summary>Games report every three seconds.</summary>
    static readonly TimeSpan s_Alive = TimeSpan.FromSeconds(7);

    /// <summary>Who is gone for less has been there all the time.</summary>
    static readonly TimeSpan s_Absence = TimeSpan.FromMinutes(10);

    /// <param name="Since">When he came, or came back from a match.</param>
    sealed record Guest(string Player, bool IsNew, DateTimeOffset Since)
    {
        public DateTimeOffset Seen { get; set; }
    }

    readonly Dictionary<string, Guest> m_Known = [];

    /// <summary>Who came last, of each kind: one more than search together.</summary>
    List<Guest> m_Latest = [];

    public bool IsEmpty => m_Latest.Count == 0;

    /// <summary>To be called several times a second.</summary>
    public void Look()
    {
        var (now, busy) = (clock.GetUtcNow(), players());
        foreach (string player in busy) m_Known.Remove(player);
        foreach (string player in presence.SeenWithin(s_Alive))
        {
            if (busy.Contains(player)) continue;
            if (!m_Known.TryGetValue(player, out var guest)) m_Known.Add(player, guest = new(player, IsNew(player), now));
            guest.Seen = now;
        }
        foreach (var gone in m_Known.Values.Where(guest => now - guest.Seen > s_Absence).ToList()) m_Known.Remove(gone.Player);
        m_Latest = [.. m_Known.Values.Where(guest => guest.Seen == now).GroupBy(static guest => guest.IsNew).SelectMany(static kind => kind.OrderByDescending(static guest => guest.Since).Take(MatchQueue.c_MostMembers + 1))];
    }

    /// <summary>Whether somebody else might soon search who is brought together with these. New guests are among themselves.</summary>
    /// <param name="since">Who has been there for longer does not count.</param>
    public bool MightBringRivals(IReadOnlyList<Asker> searchers, DateTimeOffset since)
    {
        bool areNew = searchers.All(static searcher => searcher.IsNew);
        return m_Latest.Exists(guest => guest.IsNew == areNew && guest.Since > since && searchers.All(searcher => searcher.Player != guest.Player));
    }

    bool IsNew(string player) => store.Read(data => data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles = 0", player));
}
