/*
 * Answers the game's calls about profiles: heartbeats, a player's own and public profiles, the
 * search for players and the rewards for levels reached. AddTo binds each call by name. The two
 * heartbeats get bare arguments and go through Beat, which finds the session in the store and
 * marks the player as present; Ping then gathers the news on top of that. The other calls get a
 * PlayerCall that already holds database and player, and leave the reading of profiles to
 * ProfileReader.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.League;
using PawBrawl.LocalServices.Mail;
using PawBrawl.LocalServices.Social;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Profiles;

sealed record SearchResult(IReadOnlyList<PublicProfile> Profiles);
sealed record PingNotification(string Type, DateTimeOffset LastUpdate);
sealed record LevelUp(int Level, LevelProgress PreviousLevelProgress, LevelProgress NextLevelProgress, IReadOnlyList<GrantedItem> Rewards);

sealed class ProfileOperations(
    Store store, TimeProvider clock, ServiceContent content, ProfileReader profiles, Presence presence, Seasons seasons, Inventory inventory)
{
    /// <summary>The game asks for ten at a time.</summary>
    const int c_MaxAtOnce = 50;

    /// <summary>Nobody has such a long name.</summary>
    const int c_MaxSearchLength = 100;

    const string c_ByName = "p.name COLLATE NOCASE";

    /// <summary>The last times that the game knows, by the kind of notice that they silence.</summary>
    static readonly (string Type, string Known)[] s_FriendNotices =
    [
        (Notices.FriendRequest, "friendRequest"), (Notices.FriendAccept, "friendAccept"),
        (Notices.FriendRefuse, "friendRefuse"), (Notices.FriendDelete, "friendDelete"),
    ];

    public void AddTo(Operations api)
    {
        // Answers true while the session still belongs to this device, and false once another has
        // replaced it.
        api.Open("playerProfileHeartbeat", arguments => new(Beat(arguments) != null), checksPlayer: true);
        api.Open("playerProfileHeartbeatWithNotifications", async arguments => await Ping(arguments), checksPlayer: true);
        api.Ask("playerProfileGetMine", call => profiles.Full(call.Data, call.Player));
        api.Ask("playerProfileGetPublicProfiles", call =>
        {
            // The ids are counted as they were sent, so an id named twice counts twice towards the
            // limit.
            var ids = call.Arguments.Texts("ids");
            return ids.Count <= c_MaxAtOnce ? profiles.Public(call.Data, ids) : throw ApiError.Invalid($"Ask for at most {c_MaxAtOnce} players at once.");
        }, cost: Turns.c_Many);
        // A text of any length is let through to Search, which answers one that is too long with
        // an empty list and not with an error.
        api.Ask("playerProfileSearch", Search, longestText: int.MaxValue, cost: Turns.c_Many, turn: ETurn.Search);
        api.Change("playerProfileGetLevelUpRewards", RewardLevels);
    }

    /// <returns>The session, or none when another device has taken over.</returns>
    Session? Beat(Input arguments)
    {
        var session = store.Read(data => Sessions.Find(data, arguments.Record("auth"), clock.GetUtcNow()));
        // A missing, ended or glimpse session is an error to the caller. A replaced one is not: it
        // gives null, so that the callers can answer quietly, and the player is not marked as seen
        // on its account.
        if (session?.Player == null || session.Glimpse || session.Ended != null) throw ApiError.NotSignedIn();
        if (session.Replaced) return null;
        presence.Saw(session.Player);
        return session;
    }

    async Task<List<PingNotification>> Ping(Input arguments)
    {
        if (Beat(arguments) is not { Player: { } player }) return [];
        var now = clock.GetUtcNow();
        // The cheap read comes first, so that a ping waits for its turn to write only when an
        // islander's answer is due. The write must be done before the reading below, since the
        // answers add notices that this same ping then reports.
        if (store.Read(data => Friends.HasDueAnswers(data, player, now))) await store.WriteInTurn(data => Friends.AnswerForIslanders(data, player, now));

        var known = arguments.Record("lastNotificationUpdates");
        var wanted = arguments.Texts("filterByType");
        return store.Read(data =>
        {
            var pings = new List<PingNotification>();
            Add("PARTY_INVITE", PartyOperations.Newest(data, player, now));
            Add("MAIL", Mailbox.NewestUnread(data, player, now));
            // The cast to a nullable time matters: without a matching row First gives null, which
            // Add leaves out, and not the earliest possible time.
            Add("ADVENTURE", data.First("SELECT adventure_earned FROM players WHERE id = ?1 AND (adventure_pending > 0 OR adventure_untold IS NOT NULL)", row => (DateTimeOffset?)row.Time(0), player));
            var notices = data.List("SELECT type, updated FROM notices WHERE player = ?1", row => (Type: row.Text(0), Updated: row.Time(1)), player);
            // The comparison is negated on purpose. When the game sends no time for a field,
            // comparing with null is false, so the notice is kept; a plain "later than" would drop
            // it. A notice exactly as old as the known time is left out.
            foreach (var (type, field) in s_FriendNotices)
                Add(type, notices.Where(notice => notice.Type == type && !(notice.Updated <= known.Time(field))).Select(notice => (DateTimeOffset?)notice.Updated).FirstOrDefault());
            return pings;

            void Add(string type, DateTimeOffset? updated)
            {
                // An empty filter lets every type through.
                if (updated != null && (wanted.Count == 0 || wanted.Contains(type))) pings.Add(new PingNotification(type, updated.Value));
            }
        });
    }

    object Search(PlayerCall call)
    {
        var (data, offset, limit) = (call.Data, call.Arguments.Int("offset"), call.Arguments.Int("limit"));
        // A limit of 0 is allowed and gives an empty list.
        if (offset < 0 || limit is < 0 or > c_MaxAtOnce) throw ApiError.Invalid($"Ask for at most {c_MaxAtOnce} players at once.");
        if (call.Arguments.Text("search").Length > c_MaxSearchLength) return new SearchResult([]);
        // The order goes into the SQL as text, so it is picked from these fixed expressions and
        // never taken from the arguments. An unknown category sorts by the last login.
        var order = call.Arguments.Text("category") switch
        {
            "LEVEL" => "p.experience",
            "NAME" => c_ByName,
            "USERNAME" => "a.username COLLATE NOCASE",
            "RANK" => seasons.PointsOf("p.id"),
            _ => "p.last_login",
        };
        // By name, the index alone has nearly all that is asked for. Otherwise it would only be a detour on the way to each player.
        var way = order == c_ByName ? "players_by_name" : "sqlite_autoindex_players_1";
        var text = call.Arguments.Text("search").Trim();
        // Who is called so, in small letters or capitals, with accents or without, stands before all whose names only hold his.
        var meant = data.First("SELECT id FROM players WHERE deleted = 0 AND name <> '' AND look = ?1 ORDER BY name = ?2 DESC", static row => row.Text(0), Looks.Of(text), text);
        // The exact match takes the first place of the first page only, and the later pages shift
        // by one to make up for it. With a limit of 10, offset 0 gives him and others 0 to 8;
        // offset 10 becomes 9 and gives others 9 to 18, so nobody is skipped or shown twice.
        string[] first = meant != null && offset == 0 && limit > 0 ? [meant] : [];
        if (meant != null && offset > 0) offset--;
        // The backslash is doubled first, or it would double those put before the other signs.
        // "a_b" becomes "%a\_b%", in which the underscore stands only for itself.
        var pattern = "%" + text.Replace("\\", "\\\\").Replace("%", "\\%").Replace("_", "\\_") + "%";
        // IS NOT also works when nobody is called exactly so: with a null ?4 it is true for each
        // player, while <> would be true for none. The id at the end of the order keeps pages
        // stable among equals.
        var others = data.List($"""
            SELECT p.id FROM players p INDEXED BY {way} LEFT JOIN accounts a ON a.player = p.id
            WHERE p.deleted = 0 AND p.id IS NOT ?4 AND (p.name LIKE ?1 ESCAPE '\' OR p.id IN (SELECT player FROM accounts WHERE username LIKE ?1 ESCAPE '\'))
            ORDER BY {order} {(call.Arguments.Flag("ascending") ? "ASC" : "DESC")}, p.id LIMIT ?2 OFFSET ?3
            """, row => row.Text(0), pattern, limit - first.Length, offset, meant);
        return new SearchResult(profiles.Public(data, [.. first, .. others]));
    }

    /// <summary>Pays for the levels reached since the last time, once.</summary>
    object RewardLevels(PlayerCall call)
    {
        var rules = content.Economy.Levels;
        var (experience, rewarded) = call.Data.First("SELECT experience, rewarded_experience FROM players WHERE id = ?1", row => (row.Int(0), row.Int(1)), call.Player);
        var (from, to) = (Levels.Of(rules, rewarded), Levels.Of(rules, experience));
        // Starts one above the level already paid for: from 3 to 5 gives levels 4 and 5, and equal
        // levels give nothing. The count must not be negative, so rewarded_experience may not
        // stand at a higher level than experience.
        var rewards = Enumerable.Range(from + 1, to - from).SelectMany(level => Levels.RewardsFor(rules, level));
        // Moves the mark up to the present experience even when no new level was reached, so the
        // next call starts its progress from here.
        if (rewarded != experience) call.Data.Run("UPDATE players SET rewarded_experience = experience WHERE id = ?1", call.Player);
        return new LevelUp(to, Levels.Progress(rules, rewarded), Levels.Progress(rules, experience), inventory.Grant(call.Data, call.Player, rewards));
    }
}
