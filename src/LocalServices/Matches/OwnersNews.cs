using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Matches;

/// <summary>
/// Tells the owner of the services who comes, goes and plays. Comings and goings are gathered and long lists cut, so that
/// thousands of guests do not hide what else his console says.
/// </summary>
sealed class OwnersNews(Presence presence, Store store, Action<string> tell)
{
    const int c_MostNames = 12;

    /// <summary>Beats between two looks at who is there.</summary>
    public const int c_Pause = 40;

    /// <summary>Longer than a line may be lost without its player going.</summary>
    static readonly TimeSpan s_Gone = TimeSpan.FromSeconds(30);

    HashSet<string> m_Here = [];
    int m_Beats;

    /// <summary>To be called at each beat.</summary>
    public void Look()
    {
        if (++m_Beats % c_Pause != 0) return;
        var here = presence.SeenWithin(s_Gone).ToHashSet();
        string[] came = [.. here.Except(m_Here)], left = [.. m_Here.Except(here)];
        m_Here = here;
        string[] changes = [.. Change("here now", came), .. Change("gone", left)];
        if (changes.Length > 0) tell($"{string.Join("; ", changes)}; {here.Count} player(s) online");
    }

    public void TellMatch(string what, IEnumerable<string> players) => tell($"{what}: {Names([.. players])}");

    IEnumerable<string> Change(string what, string[] players) => players.Length > 0 ? [$"{what}: {Names(players)}"] : [];

    string Names(string[] players)
    {
        var names = store.Read(data => players.Take(c_MostNames).Select(player => data.First("SELECT name FROM players WHERE id = ?1", static row => row.Text(0), player) ?? "a deleted player").ToList());
        return string.Join(", ", names) + (players.Length > c_MostNames ? $" and {players.Length - c_MostNames} more" : "");
    }
}
