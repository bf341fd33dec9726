using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The texts that a player's game keeps with the services, by key. Others may read the public ones.</summary>
static class PlayerData
{
    public static string? Get(Database data, string player, string key) =>
        data.First("SELECT value FROM player_data WHERE player = ?1 AND key = ?2", row => row.Text(0), player, key);

    public static void Set(Database data, string player, string key, string value, bool isPublic, DateTimeOffset now) => data.Run("""
        INSERT INTO player_data (player, key, value, public, updated) VALUES (?1, ?2, ?3, ?4, ?5)
        ON CONFLICT DO UPDATE SET value = ?3, public = ?4, updated = ?5
        """, player, key, value, isPublic, now);
}
