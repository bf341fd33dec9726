using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Who is there and plays no match. He might search for one next.</summary>
sealed class Lobby(Presence presence, Store store, TimeProvider clock, Func<string, bool> isPlaying)
{
    /// <summary>Games report every three seconds.</summary>
    static readonly TimeSpan s_Alive = TimeSpan.FromSeconds(7);

    /// <summary>Nobody waits for somebody who has been there for longer and has not played.</summary>
    static readonly TimeSpan s_Dozing = TimeSpan.FromMinutes(3);

    Dictionary<string, (DateTimeOffset Since, bool IsNew)> m_Here = [];

    public bool IsEmpty => m_Here.Count == 0;

    /// <summary>To be called several times a second.</summary>
    public void Look() =>
        m_Here = presence.SeenWithin(s_Alive).Where(player => !isPlaying(player)).ToDictionary(static player => player, player => m_Here.TryGetValue(player, out var known) ? known : (clock.GetUtcNow(), IsNew(player)));

    /// <summary>Whether somebody else might soon search who is brought together with such players.</summary>
    public bool MightBringRivals(IReadOnlyList<Asker> players) =>
        m_Here.Any(known => known.Value.IsNew == players.All(static player => player.IsNew) && clock.GetUtcNow() - known.Value.Since < s_Dozing && players.All(player => player.Player != known.Key));

    bool IsNew(string player) => store.Read(data => data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles = 0", player));
}
