using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>When something last happened to a player, by kind. The game asks for what is newer than it knows.</summary>
static class Notices
{
    public const string FriendRequest = "FRIEND_REQUEST";
    public const string FriendAccept = "FRIEND_ACCEPT";
    public const string FriendRefuse = "FRIEND_REFUSE";
    public const string FriendDelete = "FRIEND_DELETE";

    public static void Add(Database data, string player, string type, DateTimeOffset now) => data.Run("""
        INSERT INTO notices (player, type, updated) SELECT id, ?2, ?3 FROM players WHERE id = ?1 AND islander = 0
        ON CONFLICT DO UPDATE SET updated = ?3
        """, player, type, now);
}
