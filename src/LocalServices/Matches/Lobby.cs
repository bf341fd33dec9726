using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Who is there and plays no match. He might search for one next.</summary>
/// <param name="players">Of all matches.</param>
sealed class Lobby(Presence presence, Store store, TimeProvider clock, Func<IReadOnlySet<string>> players)
{
    /// <summary>Games report every three seconds.</summary>
    static readonly TimeSpan s_Alive = TimeSpan.FromSeconds(7);

    /// <summary>Nobody waits for somebody who has been there for longer and has not played.</summary>
    static readonly TimeSpan s_Dozing = TimeSpan.FromMinutes(3);

    Dictionary<string, (DateTimeOffset Since, bool IsNew)> m_Here = [];

    /// <summary>Who is awaited: those who have never ended a match, and all others. They are not brought together.</summary>
    HashSet<string> m_New = [], m_Others = [];

    public bool IsEmpty => m_Here.Count == 0;

    /// <summary>To be called several times a second.</summary>
    public void Look()
    {
        var (now, busy) = (clock.GetUtcNow(), players());
        m_Here = presence.SeenWithin(s_Alive).Where(player => !busy.Contains(player)).ToDictionary(static player => player, player => m_Here.TryGetValue(player, out var known) ? known : (now, IsNew(player)));
        var awaited = m_Here.Where(known => now - known.Value.Since < s_Dozing).ToLookup(static known => known.Value.IsNew, static known => known.Key);
        (m_New, m_Others) = ([.. awaited[true]], [.. awaited[false]]);
    }

    /// <summary>Whether somebody else might soon search who is brought together with these.</summary>
    public bool MightBringRivals(IReadOnlyList<Asker> searchers)
    {
        var awaited = searchers.All(static searcher => searcher.IsNew) ? m_New : m_Others;
        return awaited.Count > searchers.Count(searcher => awaited.Contains(searcher.Player));
    }

    bool IsNew(string player) => store.Read(data => data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles = 0", player));
}
