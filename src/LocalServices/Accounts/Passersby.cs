using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Guests who came, never fought a match to its end, and did not come back. Programs can make thousands of them. Who has done something
/// that he would miss stays, as long as there are not too many of their kind; then all are forgotten, and the sooner the more there are.
/// </summary>
static class Passersby
{
    static readonly TimeSpan s_Memory = TimeSpan.FromDays(14);

    /// <summary>Few enough for a moment in which others wait, and more than come meanwhile.</summary>
    const int c_AtOnce = 200;

    /// <summary>As the index has it.</summary>
    const string c_HasNeverFought = "islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0";

    /// <summary>Should one return after all, he begins as he did before.</summary>
    /// <param name="most">Of those who have never fought.</param>
    public static void Forget(Database data, DateTimeOffset now, int most = 20_000)
    {
        int count = data.Count($"SELECT COUNT(*) FROM players WHERE {c_HasNeverFought}");
        foreach (string player in data.List($"""
            SELECT id FROM players p
            WHERE {c_HasNeverFought} AND last_login < ?1 AND last_seen < ?1 AND NOT EXISTS (SELECT 1 FROM accounts WHERE player = p.id)
              AND (?3 OR NOT EXISTS (SELECT 1 FROM tutorial_claims WHERE player = p.id)
                AND NOT EXISTS (SELECT 1 FROM purchases WHERE player = p.id) AND NOT EXISTS (SELECT 1 FROM friends WHERE player = p.id))
            ORDER BY last_login LIMIT ?2
            """, static row => row.Text(0), now - s_Memory * Math.Min(1, most / (double)count), c_AtOnce, count > most))
        {
            Deletion.OfPlayer(data, player, now);
            Deletion.Forget(data, player);
        }
    }
}
