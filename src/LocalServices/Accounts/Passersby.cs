using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Guests who came, never fought a match to its end, and did not come back. Programs can make thousands of them. Who has done something
/// that he would miss stays, as long as there are not too many of their kind; then all are forgotten who have no friend that has fought, the sooner
/// the more there are, and first those whose games were hardly heard of.
/// Where too many begin at one network address, the further ones are a crowd, and some of those who are away make room at once: nobody who
/// comes to play is kept out, and nobody who was there before is forgotten for them.
/// </summary>
/// <param name="most">How many of their kind are not too many. To count them takes a tenth of a second when there are many, so it is done now and then.</param>
/// <param name="mostOfAddress">The same for the crowd at one address.</param>
/// <param name="lastSeen">When a player was there, if that was lately.</param>
sealed class Passersby(int most, int mostOfAddress, Func<string, DateTimeOffset?> lastSeen)
{
    static readonly TimeSpan s_Memory = TimeSpan.FromDays(14);

    /// <summary>Games report every few seconds, unless their machine is very busy.</summary>
    static readonly TimeSpan s_Absence = TimeSpan.FromMinutes(1);

    /// <summary>Few enough for a moment in which others wait, and more than come meanwhile.</summary>
    const int c_AtOnce = 200, c_LookedAt = 1000, c_CountEvery = 10;

    /// <summary>Ten minutes of play. A program that is there so long as thousands has its hands full.</summary>
    const int c_HalfMinutesOfStay = 20;

    /// <summary>As the index has it.</summary>
    const string c_HasNeverFought = "islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0";
    const string c_HasNoAccount = "NOT EXISTS (SELECT 1 FROM accounts WHERE player = p.id)";
    const string c_WouldMiss = "(EXISTS (SELECT 1 FROM tutorial_claims WHERE player = p.id) OR EXISTS (SELECT 1 FROM purchases WHERE player = p.id) OR EXISTS (SELECT 1 FROM friends WHERE player = p.id))";

    /// <summary>No program can have that for thousands: he who has fought has room for fifty friends.</summary>
    const string c_HasRealFriend = "EXISTS (SELECT 1 FROM friends f JOIN players friend ON friend.id = f.friend WHERE f.player = p.id AND friend.islander = 0 AND friend.battles > 0)";

    /// <summary>Of all crowds, the newest last.</summary>
    readonly List<(string Address, string Player, DateTimeOffset Begun)> m_Crowds = [];

    int m_Count, m_Times;

    public void AddToCrowd(string address, string player, DateTimeOffset now) => m_Crowds.Add((address, player, now));

    /// <summary>Should one return after all, he begins as he did before. For one who writes at a time, after every hundred newcomers.</summary>
    public void Forget(Database data, DateTimeOffset now)
    {
        if (m_Times++ % c_CountEvery == 0) m_Count = data.Count($"SELECT COUNT(*) FROM players WHERE {c_HasNeverFought}");
        var gone = data.List($"""
            SELECT id FROM
              (SELECT id, half_minutes FROM players p
               WHERE {c_HasNeverFought} AND {c_HasNoAccount} AND last_login < ?1 AND last_seen < ?1 AND (?3 AND NOT {c_HasRealFriend} OR NOT {c_WouldMiss})
               ORDER BY last_login LIMIT {c_LookedAt})
            ORDER BY half_minutes LIMIT ?2
            """, static row => row.Text(0), now - s_Memory * Math.Min(1, most / (double)m_Count), c_AtOnce, m_Count > most);
        m_Crowds.RemoveRange(0, Math.Max(0, m_Crowds.Count - most));
        foreach (var crowd in m_Crowds.GroupBy(static guest => guest.Address).Where(own => own.Count() > mostOfAddress).ToList()) gone.AddRange(TakeFrom(crowd.ToList(), data, now));
        foreach (string player in gone)
        {
            Deletion.OfPlayer(data, player, now);
            Deletion.Forget(data, player);
        }
    }

    /// <summary>
    /// Those go first whose games were heard of least, and of them those who would miss nothing. Otherwise chance decides: who has begun a crowd
    /// could arrange anything else.
    /// </summary>
    List<string> TakeFrom(List<(string Address, string Player, DateTimeOffset Begun)> crowd, Database data, DateTimeOffset now)
    {
        string[] away = [.. crowd.Where(guest => now - (lastSeen(guest.Player) ?? guest.Begun) > s_Absence).Select(static guest => guest.Player)];
        Random.Shared.Shuffle(away);
        // None for those who have stayed, have ended a match since, or have a friend who has: they belong to no crowd.
        var found = away.Take(c_LookedAt).Select(player => (Player: player, Worth: data.First($"SELECT 2 * half_minutes + {c_WouldMiss} FROM players p WHERE id = ?1 AND half_minutes < {c_HalfMinutesOfStay} AND {c_HasNeverFought} AND {c_HasNoAccount} AND NOT {c_HasRealFriend}", static row => (int?)row.Int(0), player))).ToList();
        List<string> gone = [.. found.Where(static guest => guest.Worth != null).OrderBy(static guest => guest.Worth).Take(Math.Min(crowd.Count - mostOfAddress, c_AtOnce)).Select(static guest => guest.Player)];
        var left = found.Where(static guest => guest.Worth == null).Select(static guest => guest.Player).Concat(gone).ToHashSet();
        m_Crowds.RemoveAll(guest => left.Contains(guest.Player));
        return gone;
    }
}
