/*
 * Builds the public and the full profile of a player from his row, his account, his loadout and
 * his league results. Each is read by one query whose callback asks for the rest over the same
 * database, so nothing is kept between calls. Levels are worked out from experience by the
 * content's rules, and the favorite buddies are counted the same way for both kinds.
 */
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>Puts together what is shown of a player.</summary>
sealed class ProfileReader(ServiceContent content, Presence presence, Seasons seasons, TimeProvider clock)
{
    const int c_FavoriteBuddies = 3;

    public PublicProfile? Public(Database data, string player) => data.First("""
        SELECT p.name, a.username, p.experience, p.last_login, p.last_seen, p.islander, p.deleted
        FROM players p LEFT JOIN accounts a ON a.player = p.id WHERE p.id = ?1
        """, row =>
        {
            var loadout = Loadout.Read(data, player, content.TitleData.StarterPackItems);
            // Islanders have no real sessions to go by: their login, last seen time and online
            // state come from their daily rhythm. For others this is null, and each value below
            // falls back to presence or to the stored row.
            var rhythm = row.Flag(5) ? DailyRhythm.Of(player, clock.GetUtcNow()) : (DailyRhythm?)null;
            return new PublicProfile(
                player, row.OptionalText(1), row.Text(0), Levels.Of(content.Economy.Levels, row.Int(2)), loadout.AvatarSkin,
                rhythm?.Came ?? row.Time(3), rhythm?.LastSeen ?? presence.LastSeen(player) ?? row.Time(4), rhythm?.IsOnline ?? presence.IsOnline(player),
                Favorites(data, player), row.Flag(6) ? null : seasons.CurrentRank(data, player), row.Flag(6), loadout.Buddies, loadout.Weapon, loadout.Ultimate);
        }, player);

    /// <summary>In the order of the ids; unknown ones are left out.</summary>
    public IReadOnlyList<PublicProfile> Public(Database data, IEnumerable<string> players) =>
        [.. players.Select(player => Public(data, player)).OfType<PublicProfile>()];

    /// <summary>
    /// The player must exist: without a row the result is null in spite of the return type.
    /// </summary>
    public FullProfile Full(Database data, string player) => data.First("""
        SELECT p.name, a.username, p.experience, p.last_login, p.days_online, p.crystals_earned
        FROM players p LEFT JOIN accounts a ON a.player = p.id WHERE p.id = ?1
        """, row => new FullProfile(
            player, row.OptionalText(1), row.Text(0), Levels.Of(content.Economy.Levels, row.Int(2)),
            Levels.Progress(content.Economy.Levels, row.Int(2)), Loadout.Read(data, player, content.TitleData.StarterPackItems).AvatarSkin,
            row.Time(3), row.Int(4), row.Int(5), Favorites(data, player), seasons.CurrentRank(data, player), seasons.HighestRank(data, player),
            seasons.Statistics(data, player)), player)!;

    /// <summary>
    /// Multiplying by 1.0 keeps SQLite from dividing whole numbers, which would turn 30 of 40
    /// battles into 0 and not 0.75. The sum runs over all buddies, so the shares of those listed
    /// can add up to less than 1.
    /// </summary>
    static List<FavoriteBuddy> Favorites(Database data, string player) => data.List("""
        SELECT buddy, battles * 1.0 / (SELECT SUM(battles) FROM buddy_use WHERE player = ?1) FROM buddy_use
        WHERE player = ?1 AND battles > 0 ORDER BY battles DESC, buddy LIMIT ?2
        """, row => new FavoriteBuddy(row.Text(0), row.Real(1)), player, c_FavoriteBuddies);
}
