using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Guests who came, never fought a match to its end, and did not come back. Programs can make thousands of them. Who has done something
/// that he would miss stays, as long as there are not too many of their kind; then all are forgotten, and the sooner the more there are.
/// </summary>
/// <param name="most">How many of their kind are not too many. To count them takes a tenth of a second when there are many, so it is done now and then.</param>
sealed class Passersby(int most)
{
    static readonly TimeSpan s_Memory = TimeSpan.FromDays(14);

    /// <summary>Few enough for a moment in which others wait, and more than come meanwhile.</summary>
    const int c_AtOnce = 200, c_CountEvery = 10;

    /// <summary>As the index has it.</summary>
    const string c_HasNeverFought = "islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0";

    int m_Count, m_Times;

    /// <summary>Should one return after all, he begins as he did before. For one who writes at a time.</summary>
    public void Forget(Database data, DateTimeOffset now)
    {
        if (m_Times++ % c_CountEvery == 0) m_Count = data.Count($"SELECT COUNT(*) FROM players WHERE {c_HasNeverFought}");
        foreach (string player in data.List($"""
            SELECT id FROM players p
            WHERE {c_HasNeverFought} AND last_login < ?1 AND last_seen < ?1 AND NOT EXISTS (SELECT 1 FROM accounts WHERE player = p.id)
              AND (?3 OR NOT EXISTS (SELECT 1 FROM tutorial_claims WHERE player = p.id)
                AND NOT EXISTS (SELECT 1 FROM purchases WHERE player = p.id) AND NOT EXISTS (SELECT 1 FROM friends WHERE player = p.id))
            ORDER BY last_login LIMIT ?2
            """, static row => row.Text(0), now - s_Memory * Math.Min(1, most / (double)m_Count), c_AtOnce, m_Count > most))
        {
            Deletion.OfPlayer(data, player, now);
            Deletion.Forget(data, player);
        }
    }
}
