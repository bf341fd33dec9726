using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>Guests who came, did nothing that anybody would miss, and never came back. Programs can make thousands of them.</summary>
static class Passersby
{
    static readonly TimeSpan s_Memory = TimeSpan.FromDays(14);

    /// <summary>Few enough for a moment in which others wait, and more than come meanwhile.</summary>
    const int c_AtOnce = 200;

    /// <summary>Should one return after all, he begins as he did before.</summary>
    public static void Forget(Database data, DateTimeOffset now)
    {
        foreach (string player in data.List("""
            SELECT id FROM players p
            WHERE islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0 AND last_login < ?1 AND last_seen < ?1
              AND NOT EXISTS (SELECT 1 FROM accounts WHERE player = p.id) AND NOT EXISTS (SELECT 1 FROM tutorial_claims WHERE player = p.id)
              AND NOT EXISTS (SELECT 1 FROM purchases WHERE player = p.id) AND NOT EXISTS (SELECT 1 FROM friends WHERE player = p.id)
            LIMIT ?2
            """, static row => row.Text(0), now - s_Memory, c_AtOnce))
        {
            Deletion.OfPlayer(data, player, now);
            data.Run("DELETE FROM season_players WHERE player = ?1", player);
            data.Run("DELETE FROM players WHERE id = ?1", player);
        }
    }
}
