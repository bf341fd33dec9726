/*
 * Keeps friendships and open requests in two tables. A friendship is a pair of rows, one for each
 * side, and a request is one row from sender to receiver. Ask creates a request, or goes on to
 * Accept when the other has asked already; Accept, Reject and Cancel all take the request away
 * through DropRequest. Islanders answer through AnswerForIslanders, which callers run once
 * HasDueAnswers says so. Only the other side is sent a notice.
 */
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;
using PawBrawl.LocalServices.World;

namespace PawBrawl.LocalServices.Social;

/// <summary>Friendships and the requests that lead to them. Doing again what is done already succeeds and changes nothing.</summary>
static class Friends
{
    /// <param name="place">As for <see cref="Doorbell.Ring"/>.</param>
    public static bool Ask(Database data, string player, string place, string friend, DateTimeOffset now, Doorbell bell)
    {
        if (friend == player) throw ApiError.Invalid("@Refused.OwnFriend");
        var islander = data.First("SELECT islander FROM players WHERE id = ?1 AND deleted = 0", row => (bool?)row.Flag(0), friend)
            ?? throw ApiError.NotFound("There is no such player.");
        if (AreFriends(data, player, friend)) return true;
        // Two who ask each other become friends at once: the other's request is accepted and no
        // second one is written.
        if (data.Any("SELECT 1 FROM friend_requests WHERE sender = ?2 AND receiver = ?1", player, friend)) return Accept(data, player, friend, now);
        CheckRoom(data, player, "You have");
        if (data.Count("SELECT COUNT(*) FROM friend_requests WHERE sender = ?1", player) >= Limits.OfPlayer.FriendRequests)
            throw ApiError.Invalid("@Refused.TooManyAsked");

        // A request that is still open returns here, before the bell, so asking again neither
        // counts against the limits there nor sends another notice.
        if (data.Any("SELECT 1 FROM friend_requests WHERE sender = ?1 AND receiver = ?2", player, friend)) return true;
        // Ring throws when the friend was asked too often, and then no request is written. When it
        // gives false, the request is stored without a notice.
        if (bell.Ring(data, player, place, friend)) Notices.Add(data, friend, Notices.FriendRequest, now);
        // Gives an islander a time to answer, at least 15 seconds from now: a habit of 170 leaves
        // 50, so 65 seconds. For real players it stays null, which no comparison with the present
        // time matches.
        var answers = islander ? now.AddSeconds(15 + Habit.Of(friend) % 120) : (DateTimeOffset?)null;
        data.Run("INSERT INTO friend_requests (sender, receiver, sent, answers) VALUES (?1, ?2, ?3, ?4)", player, friend, now, answers);
        return true;
    }

    /// <returns>False when there is no request to cancel.</returns>
    public static bool Cancel(Database data, string player, string friend) => DropRequest(data, player, friend);

    /// <returns>False when there is no request and no friendship.</returns>
    public static bool Accept(Database data, string player, string sender, DateTimeOffset now)
    {
        if (AreFriends(data, player, sender)) return true;
        if (!data.Any("SELECT 1 FROM friend_requests WHERE sender = ?1 AND receiver = ?2", sender, player)) return false;
        // Both sides are checked before the first change, so a refusal leaves the request open.
        CheckRoom(data, player, "You have");
        CheckRoom(data, sender, "This player has");
        DropRequest(data, sender, player);
        // Writes both directions at once, so that AreFriends and Of need to look from one side
        // only.
        data.Run("INSERT INTO friends (player, friend, since) VALUES (?1, ?2, ?3), (?2, ?1, ?3)", player, sender, now);
        Notices.Add(data, sender, Notices.FriendAccept, now);
        return true;
    }

    public static bool Reject(Database data, string player, string sender, DateTimeOffset now)
    {
        if (!DropRequest(data, sender, player)) return false;
        Notices.Add(data, sender, Notices.FriendRefuse, now);
        return true;
    }

    public static bool Remove(Database data, string player, string friend, DateTimeOffset now)
    {
        // Takes away both rows of the pair, whichever side asks. No row deleted means there was no
        // friendship, and nobody is told.
        if (data.Run("DELETE FROM friends WHERE (player = ?1 AND friend = ?2) OR (player = ?2 AND friend = ?1)", player, friend) == 0) return false;
        Notices.Add(data, friend, Notices.FriendDelete, now);
        return true;
    }

    public static bool AreFriends(Database data, string player, string friend) =>
        data.Any("SELECT 1 FROM friends WHERE player = ?1 AND friend = ?2", player, friend);

    public static List<string> Of(Database data, string player) => data.List("SELECT friend FROM friends WHERE player = ?1", static row => row.Text(0), player);

    public static bool HasDueAnswers(Database data, string player, DateTimeOffset now) =>
        data.Any("SELECT 1 FROM friend_requests WHERE sender = ?1 AND answers <= ?2", player, now);

    /// <summary>Lets the islanders answer whom the player asked a while ago. Most say yes.</summary>
    public static bool AnswerForIslanders(Database data, string player, DateTimeOffset now)
    {
        // The ids are read into a list first, because each answer deletes its request. The friends
        // are counted anew for each islander, since every yes adds one; a full list means a
        // refusal here, before CheckRoom in Accept could throw and stop the rest. A habit of 16
        // refuses, one of 17 accepts.
        foreach (var islander in data.List("SELECT receiver FROM friend_requests WHERE sender = ?1 AND answers <= ?2", row => row.Text(0), player, now))
            if (Habit.Of(islander) % 8 == 0 || data.Count("SELECT COUNT(*) FROM friends WHERE player = ?1", player) >= Limits.OfPlayer.Friends)
                Reject(data, islander, player, now);
            else Accept(data, islander, player, now);
        return true;
    }

    static bool DropRequest(Database data, string sender, string receiver) =>
        data.Run("DELETE FROM friend_requests WHERE sender = ?1 AND receiver = ?2", sender, receiver) == 1;

    static void CheckRoom(Database data, string player, string whoHas)
    {
        // The join counts only for players who are no islanders, so an islander always counts as 0
        // and has room for everybody.
        if (data.Count("SELECT COUNT(*) FROM friends f JOIN players p ON p.id = f.player WHERE f.player = ?1 AND p.islander = 0", player) >= Limits.OfPlayer.Friends)
            throw ApiError.Invalid($"{whoHas} {Limits.OfPlayer.Friends.Most} friends already.");
    }
}
