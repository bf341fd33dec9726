using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Who is there and plays no match. He might search for one next.</summary>
/// <param name="players">Of all matches.</param>
sealed class Lobby(Presence presence, Store store, Func<IReadOnlySet<string>> players)
{
    /// <summary>Games report every three seconds.</summary>
    static readonly TimeSpan s_Alive = TimeSpan.FromSeconds(7);

    /// <summary>With whether he has never ended a match.</summary>
    Dictionary<string, bool> m_Here = [];
    int m_New;

    public bool IsEmpty => m_Here.Count == 0;

    /// <summary>To be called several times a second.</summary>
    public void Look()
    {
        var busy = players();
        m_Here = presence.SeenWithin(s_Alive).Where(player => !busy.Contains(player)).ToDictionary(static player => player, player => m_Here.TryGetValue(player, out bool isNew) ? isNew : IsNew(player));
        m_New = m_Here.Values.Count(static isNew => isNew);
    }

    /// <summary>Whether somebody else might soon search who is brought together with these. New guests are among themselves.</summary>
    public bool MightBringRivals(IReadOnlyList<Asker> searchers)
    {
        bool areNew = searchers.All(static searcher => searcher.IsNew);
        return (areNew ? m_New : m_Here.Count - m_New) > searchers.Count(searcher => m_Here.TryGetValue(searcher.Player, out bool isNew) && isNew == areNew);
    }

    bool IsNew(string player) => store.Read(data => data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles = 0", player));
}
