using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Deleting for good. Of a player only the id stays, marked as deleted, for those who still ask for it, and his points in seasons
/// that are over: nobody moves up there and is paid for another's place.
/// </summary>
static class Deletion
{
    static readonly string[] s_Owned =
    [
        "player_data", "inventory", "new_skins", "purchases", "match_tickets", "mails", "friends", "notices", "party_invites",
        "buddy_use", "tutorial_claims", "guests", "custom_ids", "sessions",
    ];

    public static bool OfPlayer(Database data, string player, DateTimeOffset now)
    {
        bool isKnown = data.Any("""
            SELECT 1 FROM players p WHERE id = ?1 AND (battles > 0 OR EXISTS (SELECT 1 FROM season_players WHERE player = p.id AND battles > 0)
              OR EXISTS (SELECT 1 FROM accounts WHERE player = p.id) AND EXISTS (SELECT 1 FROM friends f JOIN players friend ON friend.id = f.friend WHERE f.player = p.id AND friend.islander = 0))
            """, player);
        foreach (var friend in data.List("SELECT friend FROM friends WHERE player = ?1", row => row.Text(0), player))
            Notices.Add(data, friend, Notices.FriendDelete, now);
        data.Run("DELETE FROM friends WHERE friend = ?1", player);
        data.Run("DELETE FROM friend_requests WHERE sender = ?1 OR receiver = ?1", player);
        data.Run("DELETE FROM party_invites WHERE invited_by = ?1", player);
        data.Run("DELETE FROM season_players WHERE player = ?1 AND season IN (SELECT counter FROM seasons WHERE closed = 0)", player);
        data.Run("UPDATE season_players SET crystals = 0, battles = 0, wins = 0 WHERE player = ?1", player);
        data.Run("DELETE FROM roaming_buddies WHERE owner = ?1", player);
        data.Run("UPDATE accounts SET player = NULL WHERE player = ?1", player);
        foreach (var table in s_Owned) data.Run($"DELETE FROM {table} WHERE player = ?1", player);
        if (!isKnown) Forget(data, player);
        else data.Run("UPDATE players SET name = '', experience = 0, crystals_earned = 0, battles = 0, deleted = 1 WHERE id = ?1", player);
        return true;
    }

    /// <summary>Of who has never fought, nor had an account and friends, not even a mark stays: somebody could begin and delete players for ever.</summary>
    public static void Forget(Database data, string player)
    {
        data.Run("DELETE FROM season_players WHERE player = ?1", player);
        data.Run("DELETE FROM players WHERE id = ?1", player);
    }

    /// <param name="player">None for an account without a player.</param>
    /// <param name="account">None for a guest.</param>
    public static bool OfEverything(Database data, string? player, string? account, DateTimeOffset now)
    {
        if (player != null) OfPlayer(data, player, now);
        data.Run("DELETE FROM sessions WHERE account = ?1", account);
        data.Run("DELETE FROM letter_codes WHERE account = ?1", account);
        data.Run("DELETE FROM accounts WHERE id = ?1", account);
        return true;
    }
}
