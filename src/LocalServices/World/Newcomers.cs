/*
 * Sets up a player's first possessions and contacts, and renews them at later logins. Create
 * writes the player's row before anything that refers to it, then grants items, sends mail, enters
 * the season and lets islanders ask for friendship. WelcomeBack compares the stored login with now
 * and repeats the parts that returning calls for. Both end in Greet, which takes its islanders
 * from Islanders.Strangers.
 */
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.World;

/// <summary>What awaits players: the first time, and whenever they come back.</summary>
sealed class Newcomers(ServiceContent content, Inventory inventory, Mailbox mailbox, Seasons seasons)
{
    const int c_FirstRequests = 2;

    /// <summary>Nobody new knocks when the player has so many friends, or would have them if he answered.</summary>
    const int c_FriendsToStopAt = 10;

    /// <returns>The new player's id.</returns>
    public string Create(Database data, string name, DateTimeOffset now)
    {
        var player = Secrets.NewId('P');
        data.Run("INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating) VALUES (?1, ?2, ?3, ?4, ?4, ?4, ?5)",
            player, Secrets.NewId('E'), name, now, content.Economy.Battle.Rating.Start);

        var starter = content.TitleData.StarterPackItems;
        // One of each item in the four starter lists, granted together.
        inventory.Grant(data, player, new[] { starter.Buddies, starter.Weapons, starter.Ultimates, starter.InGameCommunication }
            .SelectMany(items => items).Select(item => new Reward(item, 1)));
        mailbox.SendForBattles(data, player, 0, now);
        seasons.Enter(data, player, now);
        Greet(data, player, c_FirstRequests, now);
        return player;
    }

    public void WelcomeBack(Database data, string player, DateTimeOffset now)
    {
        // Read before the update below overwrites it: the new day and the length of the absence
        // both follow from it.
        var lastLogin = data.First("SELECT last_login FROM players WHERE id = ?1", row => row.Time(0), player);
        // Days are UTC dates, not spans of 24 hours: 23:59 and 00:01 are two days, 00:01 and 23:59
        // of one date are one.
        var isNewDay = lastLogin.UtcDateTime.Date != now.UtcDateTime.Date;
        data.Run("UPDATE players SET last_login = ?2, days_online = days_online + ?3 WHERE id = ?1", player, now, isNewDay);
        seasons.Enter(data, player, now);
        mailbox.SendForReturn(data, player, now - lastLogin, now);
        // Open requests count like friends: 8 friends and 1 request still let one more in, 8 and 2
        // do not.
        if (isNewDay && data.Count("SELECT (SELECT COUNT(*) FROM friends WHERE player = ?1) + (SELECT COUNT(*) FROM friend_requests WHERE receiver = ?1)", player) < c_FriendsToStopAt)
            Greet(data, player, 1, now);
    }

    /// <summary>
    /// Writes a request and its notice for each stranger found; when fewer are left than asked for,
    /// fewer come.
    /// </summary>
    static void Greet(Database data, string player, int count, DateTimeOffset now)
    {
        foreach (var islander in Islanders.Strangers(data, player, count))
        {
            data.Run("INSERT INTO friend_requests (sender, receiver, sent) VALUES (?1, ?2, ?3)", islander, player, now);
            Notices.Add(data, player, Notices.FriendRequest, now);
        }
    }
}
