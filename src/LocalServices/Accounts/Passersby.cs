using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Social;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Guests who came, never fought a match to its end, and did not come back. Programs can make thousands of them. Who has done something
/// that he would miss stays, as long as there are not too many of their kind. Then only a friend who is known to play keeps a guest: the others are
/// forgotten the sooner the more there are, and first those whose games were hardly heard of.
/// Where too many have begun at one network address, some of those who are away make room at once: nobody from elsewhere is
/// forgotten for them, and nobody who comes to play is kept out, unless a program keeps thousands there.
/// Who has an account and was hardly ever there loses his player after months: he begins anew under the same name.
/// </summary>
/// <param name="most">How many of their kind are not too many. To count them takes a tenth of a second when there are many, so it is done now and then.</param>
/// <param name="mostOfAddress">The same for those of one address.</param>
/// <param name="mostAtOnce">So many of one address are there only when a program keeps them there.</param>
/// <param name="lastSeen">When a player was there, if that was lately.</param>
sealed class Passersby(int most, int mostOfAddress, int mostAtOnce, Func<string, DateTimeOffset?> lastSeen)
{
    static readonly TimeSpan s_Memory = TimeSpan.FromDays(14), s_MemoryOfAccounts = TimeSpan.FromDays(90);

    /// <summary>Games report every few seconds, unless their machine is very busy.</summary>
    static readonly TimeSpan s_Absence = TimeSpan.FromMinutes(1);

    /// <summary>By then a player has ended a match. Who has not makes room where it is full, also when he is there: it takes a program five minutes to fill a place, so nobody is kept out for ten.</summary>
    static readonly TimeSpan s_Patience = TimeSpan.FromMinutes(12);

    /// <summary>After how many newcomers those are chosen who go, and after how many such choices all are counted again.</summary>
    const int c_ChooseEvery = 100, c_CountEvery = 10;
    const int c_AtOnce = 200, c_PlacesAtOnce = 2, c_LookedAt = 1000;

    /// <summary>So many go before others may write again: who owns all that a guest may own takes some thousandths of a second.</summary>
    const int c_InARow = 4;

    /// <summary>Half minutes, or days. Friends who only ever meet in private rooms have never fought a match that counts.</summary>
    const int c_Acquainted = 120, c_AcquaintedDays = 4;

    /// <summary>Of an address's digest: many others have the same.</summary>
    const int c_PlaceLetters = 6;

    /// <summary>As the index has it.</summary>
    const string c_HasNeverFought = "islander = 0 AND deleted = 0 AND battles = 0 AND experience = 0 AND adventure_step = 0";
    const string c_HasNoAccount = "NOT EXISTS (SELECT 1 FROM accounts WHERE player = p.id)";
    const string c_HasGifts = "(EXISTS (SELECT 1 FROM tutorial_claims WHERE player = p.id) OR EXISTS (SELECT 1 FROM purchases WHERE player = p.id))";
    const string c_WouldMiss = $"({c_HasGifts} OR EXISTS (SELECT 1 FROM friends WHERE player = p.id))";

    /// <summary>No program can soon have that for thousands: he who is known to play has room for fifty friends.</summary>
    static readonly string s_HasRealFriend = $"EXISTS (SELECT 1 FROM friends f JOIN players friend ON friend.id = f.friend WHERE f.player = p.id AND friend.islander = 0 AND friend.battles >= {Doorbell.c_Known})";

    /// <summary>To look takes some hundredths of a second, and few come in between.</summary>
    static readonly TimeSpan s_BetweenLooks = TimeSpan.FromSeconds(10);
    const int c_MostLooks = 1000;

    readonly Dictionary<string, (DateTimeOffset Time, bool IsFull)> m_Looked = [];
    readonly Queue<Leaver> m_Leavers = [];
    int m_Count, m_Newcomers;

    /// <param name="Chosen">Whoever was seen since then stays. Never, for those who go also when they are there.</param>
    readonly record struct Leaver(string Player, DateTimeOffset Chosen, bool HasAccount = false);

    /// <summary>Somebody has begun, and it is noted from where.</summary>
    public static void Add(Database data, string player, string address) => data.Run("UPDATE players SET place = ?2 WHERE id = ?1", player, PlaceOf(address));

    /// <summary>Before somebody begins there.</summary>
    /// <exception cref="ApiError">There are too many, and none can make room yet.</exception>
    public void MakeRoomAt(string address, Database data, DateTimeOffset now)
    {
        string place = PlaceOf(address);
        if (m_Looked.TryGetValue(place, out var look) && (now - look.Time).Duration() < s_BetweenLooks)
        {
            if (look.IsFull) throw ApiError.TooMany();
            return;
        }
        const string there = $"SELECT COUNT(*) FROM players p WHERE {c_HasNeverFought} AND place = ?1";
        int count = data.Count(there, place);
        if (count >= mostAtOnce) count = data.Count($"{there} AND {c_HasNoAccount} AND NOT {s_HasRealFriend}", place);
        var gone = count < mostAtOnce ? [] : TakeFrom(place, c_AtOnce, data, now, begunBefore: now - s_Patience);
        if (m_Looked.Count >= c_MostLooks) m_Looked.Clear();
        m_Looked[place] = (now, count - gone.Count >= mostAtOnce);
        // Whoever finds some that can go comes in himself: were he refused, they would stay.
        if (count >= mostAtOnce && gone.Count == 0) throw ApiError.TooMany();
        LetGo(gone);
    }

    /// <summary>Those who go. Should one return after all, he begins as he did before. For one who writes at a time, with every newcomer.</summary>
    public void Choose(Database data, DateTimeOffset now)
    {
        if (m_Newcomers++ % c_ChooseEvery != 0) return;
        if (m_Newcomers / c_ChooseEvery % c_CountEvery == 0) m_Count = data.Count($"SELECT COUNT(*) FROM players p WHERE {c_HasNeverFought} AND {c_HasNoAccount}");
        // The more there are in all, the fewer each place may have, so those go first that have most.
        int mostOfPlace = m_Count > most ? (int)((long)mostOfAddress * most / m_Count) : mostOfAddress;
        var crowds = data.List($"SELECT place, COUNT(*) FROM players p WHERE {c_HasNeverFought} AND {c_HasNoAccount} AND place IS NOT NULL GROUP BY place HAVING COUNT(*) > ?1 ORDER BY COUNT(*) DESC", row => (Place: row.Text(0), TooMany: row.Int(1) - mostOfPlace), mostOfPlace);
        int count = m_Count - crowds.Sum(static crowd => crowd.TooMany);
        LetGo(data.List($"""
            SELECT id FROM
              (SELECT id, half_minutes FROM players p
               WHERE {c_HasNeverFought} AND {c_HasNoAccount} AND last_login < ?1 AND last_seen < ?1 AND (?3 AND NOT {s_HasRealFriend} OR NOT {c_WouldMiss})
               ORDER BY last_login LIMIT {c_LookedAt})
            ORDER BY half_minutes LIMIT ?2
            """, row => new Leaver(row.Text(0), now), now - s_Memory * (count > most ? most / (double)count : 1), c_AtOnce, count > most));
        LetGo(data.List($"""
            SELECT id FROM players p WHERE {c_HasNeverFought} AND NOT {c_HasNoAccount} AND last_login < ?1 AND last_seen < ?1 AND half_minutes < ?3 AND days_online < ?4 AND NOT {s_HasRealFriend}
            ORDER BY last_login LIMIT ?2
            """, row => new Leaver(row.Text(0), now, HasAccount: true), now - s_MemoryOfAccounts, c_AtOnce, c_Acquainted, c_AcquaintedDays));
        foreach (var (place, tooMany) in crowds.Take(c_PlacesAtOnce)) LetGo(TakeFrom(place, tooMany, data, now, sparesGifts: true));
    }

    /// <summary>Some of those who were chosen.</summary>
    /// <returns>Whether there are more.</returns>
    public bool Forget(Database data, DateTimeOffset now)
    {
        for (int i = 0; i < c_InARow && m_Leavers.TryDequeue(out var leaver); i++)
        {
            if (!IsStillAway(leaver, data)) continue;
            Deletion.OfPlayer(data, leaver.Player, now);
            Deletion.Forget(data, leaver.Player);
        }
        return m_Leavers.Count > 0;
    }

    bool IsStillAway(Leaver leaver, Database data) => !(lastSeen(leaver.Player) > leaver.Chosen) && data.Any($"""
        SELECT 1 FROM players p WHERE id = ?1 AND {c_HasNeverFought} AND last_login <= ?2 AND last_seen <= ?2 AND {c_HasNoAccount} <> ?3
        """, leaver.Player, leaver.Chosen, leaver.HasAccount);

    /// <summary>One after the other. If one is chosen twice, the second time finds nobody.</summary>
    void LetGo(List<Leaver> chosen)
    {
        foreach (var leaver in chosen)
            if (m_Leavers.Count < c_LookedAt) m_Leavers.Enqueue(leaver);
    }

    static string PlaceOf(string address) => Secrets.Digest(address)[..c_PlaceLetters];

    /// <summary>
    /// Those go first whose games were heard of least, and of them those who would miss nothing. Otherwise chance decides: who has begun so many
    /// could arrange anything else.
    /// </summary>
    /// <param name="begunBefore">Who has begun before that goes also when he is there.</param>
    /// <param name="sparesGifts">For two weeks. A program that keeps thousands there would otherwise have all others forgotten as soon as they are away.</param>
    List<Leaver> TakeFrom(string place, int count, Database data, DateTimeOffset now, DateTimeOffset begunBefore = default, bool sparesGifts = false) => [.. data.List($"""
        SELECT id, created < ?3 FROM
          (SELECT id FROM players WHERE {c_HasNeverFought} AND place = ?1 AND (last_login < ?2 AND last_seen < ?2 OR created < ?3) ORDER BY random() LIMIT {c_LookedAt}) JOIN players p USING (id)
        WHERE {c_HasNoAccount} AND NOT {s_HasRealFriend} AND NOT (last_login > ?4 AND {c_HasGifts}) ORDER BY half_minutes, {c_WouldMiss}
        """, static row => (Player: row.Text(0), IsOld: row.Flag(1)), place, now - s_Absence, begunBefore, sparesGifts ? now - s_Memory : DateTimeOffset.MaxValue)
        .Where(guest => guest.IsOld || !(now - lastSeen(guest.Player) <= s_Absence)).Take(Math.Min(count, c_AtOnce)).Select(guest => new Leaver(guest.Player, guest.IsOld ? DateTimeOffset.MaxValue : now))];
}
