/*
 * Follows players from a search, a party or a direct request for a server into a match, and on to
 * the question which fight is paid. Most tests use a TestServer whose matches are opened by
 * IdleServers, and one uses PaidFights alone. The launcher has to exist before the server, but
 * needs it to send its own requests, so Services is set right after the server is made and before
 * any player asks for a match. Waiting is measured by the manual clock, which the tests move
 * themselves, while Follow asks again and again until a ticket's search has ended.
 */
using System.Text.Json.Nodes;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>The way from the lobby into a match.</summary>
public sealed class MatchTests
{
    /// <summary>
    /// The starting time for the test that has a clock but no server.
    /// </summary>
    static readonly DateTimeOffset s_Now = new(2030, 6, 3, 12, 0, 0, TimeSpan.Zero);

    /// <summary>A second program can fight for him.</summary>
    [Fact]
    public async Task Who_is_in_two_matches_is_paid_for_the_one_that_ends_first()
    {
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var eve = await server.NewGuest();
        // The second begins ten seconds after the first, and both are running when the first is
        // settled three minutes later.
        string[] matches = [await Join(), await Join()];
        server.Clock.Now += TimeSpan.FromMinutes(3);
        await Settle(matches[0]);
        server.Clock.Now += TimeSpan.FromMinutes(2.5);
        await Settle(matches[1]);
        // Each match reports 90 crystals, so 180 here would mean that both were paid.
        Assert.Equal(90, eve.Owned("Crystal"));

        // Unless it began when the others were over.
        await Begin("the next one there");
        server.Clock.Now += TimeSpan.FromMinutes(1);
        await Settle("the next one there");
        Assert.Equal(180, eve.Owned("Crystal"));

        async Task<string> Join()
        {
            server.Clock.Now += TimeSpan.FromSeconds(10);
            var found = await eve.Hosted("RequestMultiplayerServer", new { buildAlias = "main", preferredRegions = new[] { "WestEurope" }, sessionId = Guid.NewGuid(), initialPlayers = new[] { eve.Id }, sessionCookie = "{}" });
            string session = found["sessionId"]!.ToString();
            // The name under which IdleServers opens the room of this session.
            await eve.Hosted("FindRoom", new { name = session + "@1" });
            await Begin(session);
            return session;
        }

        // Signs in as a match server with a fresh token, in the form IdleServers uses. The idle
        // server reports the beginning too, but in its own time; awaiting this report makes sure
        // that the fight has begun before the clock moves on.
        Task Begin(string session) => server.Hosted("BeginMatch", new { session, players = new[] { eve.Id } }, "Server " + server.Server.RegisterMatchServer("that of " + session));

        // The token is registered for the very battle that is settled, and the players come as a
        // list of teams, here one team with one player.
        Task Settle(string battleId) => server.Ask("battleSettle", new
        {
            auth = new { entityToken = server.Server.RegisterMatchServer(battleId) },
            outcome = new { battleId, winningTeam = "Red", players = new[] { new object[] { new { playerId = eve.Id, numberOfCrystals = 90, mmrChange = 0, performanceScore = 1 } } }, characters = Array.Empty<object>() },
        });
    }

    [Fact]
    public void Who_leaves_one_of_two_fights_is_paid_for_none_of_them_but_may_go_home_at_the_end()
    {
        var clock = new ManualClock { Now = s_Now };
        var fights = new PaidFights(clock);
        Begin("left", "best");
        // A report names those who are there now. One that no longer names her says that she has
        // gone.
        fights.Begin("left", []);
        // She stayed in this one to the end, and it still pays nothing, because she left the other
        // while both were running. Otherwise one could fight twice at once and keep the better
        // result.
        Assert.False(fights.Pays("eve", "best", clock.Now));

        // The report may come later than he goes home, and his going after it, and after a friend's, begins no other fight.
        Begin("booked late", "at the same time");
        // Both questions below are about this moment, although the clock has moved on by the time
        // of the second.
        var end = clock.Now;
        fights.Begin("booked late", []);
        // She went home at the very moment the fight ended, which is not leaving it.
        Assert.True(fights.Pays("eve", "booked late", end));
        fights.End("booked late");
        // After the end two more reports come in: one in which she is still there, and one in
        // which nobody is.
        foreach (string[] there in (string[][])[["eve"], []])
        {
            clock.Now += TimeSpan.FromSeconds(0.1);
            fights.Begin("booked late", there);
        }
        // This fight ran beside one that has been paid, so it pays nothing, whatever was reported
        // late.
        Assert.False(fights.Pays("eve", "at the same time", end));

        void Begin(params string[] matches)
        {
            // The minute before keeps a new pair of fights apart from the earlier ones. The
            // matches of one call begin at the same moment and last three minutes.
            clock.Now += TimeSpan.FromMinutes(1);
            foreach (string match in matches) fights.Begin(match, ["eve"]);
            clock.Now += TimeSpan.FromMinutes(3);
        }
    }

    [Fact]
    public async Task Friends_and_a_stranger_land_on_one_server_that_admits_nobody_else()
    {
        // The first server to get an order ends without opening anything, so the match has to be
        // given to another one. Orders leaves out what the dead one was told.
        var launcher = new IdleServers { DiesOnce = true };
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        await eve.Ask("playerProfileHeartbeat"); // where nobody else is there, a search ends
        string ticket = Text(await ada.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, membersToMatchWith = new[] { new { id = await Entity(ben) } }, giveUpAfterSeconds = 30 }), "ticketId");
        // Only who is named in membersToMatchWith may join. Eve is not, even though she knows the
        // ticket.
        await Assert.ThrowsAsync<RefusedException>(() => eve.Hosted("JoinMatchmakingTicket", new { queueName = "Main", ticketId = ticket, member = Attributes }));
        await ben.Hosted("JoinMatchmakingTicket", new { queueName = "Main", ticketId = ticket, member = Attributes });
        string other = Text(await eve.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 30 }), "ticketId");

        // Both searches are five seconds old when they are first asked about.
        server.Clock.Now += TimeSpan.FromSeconds(5);
        var (found, alsoFound) = (await Follow(ada, ticket), await Follow(eve, other));
        Assert.Equal(("Matched", Text(found, "matchId")), (Text(found, "status"), Text(alsoFound, "matchId")));
        // From each member's entity id to his team, to show below that friends fight side by side
        // and the stranger against them.
        var members = (await ben.Hosted("GetMatch", new { queueName = "Main", matchId = Text(found, "matchId") }))["members"]!.AsArray().ToDictionary(member => Text(member!["entity"]!, "id"), member => Text(member!, "teamId"));
        Assert.Equal(members[await Entity(ada)], members[await Entity(ben)]);
        Assert.NotEqual(members[await Entity(ada)], members[await Entity(eve)]);
        // An order names players by their own ids and not by the entity ids that tickets use. It
        // holds just these three.
        Assert.Equal(new[] { ada.Id, ben.Id, eve.Id }.Order(), launcher.Orders[^1]["players"]!.AsArray().Select(player => player!.ToString()).Order());
    }

    [Fact]
    public async Task A_friend_who_does_not_join_a_search_holds_up_nobody()
    {
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        // Ben is there and could join, so the search has a reason to wait for him.
        await ben.Ask("playerProfileHeartbeat");
        // Who has waited for him in vain waits less the next time.
        foreach (int seconds in (int[])[9, 4])
        {
            string ticket = Text(await ada.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, membersToMatchWith = new[] { new { id = await Entity(ben) } }, giveUpAfterSeconds = 30 }), "ticketId");
            string other = Text(await eve.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 30 }), "ticketId");
            // Nine seconds are enough for the first search to go on without him, and four for the
            // second, though it names him again.
            server.Clock.Now += TimeSpan.FromSeconds(seconds);
            Assert.Equal(Text(await Follow(eve, other), "matchId"), Text(await Follow(ada, ticket), "matchId"));
            Assert.Equal(new[] { ada.Id, eve.Id }.Order(), launcher.Orders[^1]["players"]!.AsArray().Select(player => player!.ToString()).Order());
        }
    }

    [Fact]
    public async Task Whose_game_has_gone_is_found_for_nobody()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        string gone = await Search(eve);
        // Eve's ticket would last 600 seconds, but for 21 nobody has asked about it. She then
        // shows herself in the lobby, which does not bring her search back to life.
        server.Clock.Now += TimeSpan.FromSeconds(21);
        await eve.Ask("playerProfileHeartbeat");
        string ticket = await Search(ada);
        server.Clock.Now += TimeSpan.FromSeconds(4);
        // Still waiting means two things here: Ada was not matched with the dead ticket, and her
        // search goes on because Eve is there.
        Assert.Equal("WaitingForMatch", Text(await ada.Hosted("GetMatchmakingTicket", new { queueName = "Main", ticketId = ticket }), "status"));
        Assert.Equal("Canceled", Text(await Follow(eve, gone), "status"));
        // Nor does anybody search for an hour because the clock was put back by so much.
        server.Clock.Now -= TimeSpan.FromHours(1);
        // Eve is seen again at the new time, so Ada's search does not end merely because nobody
        // else is there.
        await eve.Ask("playerProfileHeartbeat");
        Assert.Equal("Canceled", Text(await ada.Hosted("GetMatchmakingTicket", new { queueName = "Main", ticketId = ticket }), "status"));

        static async Task<string> Search(TestPlayer player) => Text(await player.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 600 }), "ticketId");
    }

    /// <summary>On a quiet server he would wait for bots each time, for as long as somebody stands in his lobby.</summary>
    [Fact]
    public async Task Who_is_alone_waits_once_for_somebody_who_does_not_search_with_him()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        // The same search twice: the first time Ada still waits after four seconds because Eve is
        // there, and the second time she is let go.
        foreach (string status in (string[])["WaitingForMatch", "Canceled"])
        {
            await eve.Ask("playerProfileHeartbeat");
            string ticket = Text(await ada.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 600 }), "ticketId");
            // Nor for somebody who always waits for a friend.
            await eve.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, membersToMatchWith = new[] { new { id = "nobody" } }, giveUpAfterSeconds = 600 });
            server.Clock.Now += TimeSpan.FromSeconds(4);
            Assert.Equal(status, Text(await ada.Hosted("GetMatchmakingTicket", new { queueName = "Main", ticketId = ticket }), "status"));
        }

        // Nor for anybody who would not be brought together with him.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET battles = 1 WHERE id = ?1", ada.Id); });
        // Eleven minutes outlast the 600 seconds of the older tickets. Eve has fought no battle
        // and Ada now has one, so her being there gives no reason to wait.
        server.Clock.Now += TimeSpan.FromMinutes(11);
        await eve.Ask("playerProfileHeartbeat");
        Assert.Equal("Canceled", Text(await Follow(ada, Text(await ada.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 600 }), "ticketId")), "status"));
    }

    /// <summary>Else somebody who looks into the search now and then, and never comes, would hold up each of her matches.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Only_a_fight_with_others_is_worth_the_next_long_wait(bool hasFriend)
    {
        var launcher = new IdleServers();
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        var friend = hasFriend ? await server.NewGuest() : null;
        object[] friends = friend != null ? [new { id = await Entity(friend) }] : [];
        // Everybody gets the same number of battles, so that this keeps nobody apart.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET battles = 1"); });
        // She hopes, and fights Ben; she hopes again, and Eve does not come.
        foreach (var (rival, absent) in ((TestPlayer, string?)[])[(ben, null), (eve, eve.Id)])
        {
            // The idle server leaves her out when it reports who has come, although the match was
            // made with her.
            launcher.Absent = absent;
            string ticket = await Search(ada);
            Assert.Equal("WaitingForMatch", await Status(ticket));
            await Search(rival);
            Assert.Equal("Matched", Text(await Follow(ada, ticket), "status"));
            // The result names a rival only if he came. The fight against Ben earns Ada the long
            // wait of the second round, and the one without Eve earns none, so the search after
            // the loop is canceled.
            await RewardTests.Battle(server, ada, launcher.Orders[^1]["sessionId"]!.ToString(), won: true, rival: absent == null ? rival.Id : null);
        }
        Assert.Equal("Canceled", await Status(await Search(ada)));

        async Task<string> Status(string ticketId) => Text(await ada.Hosted("GetMatchmakingTicket", new { queueName = "Main", ticketId }), "status");

        async Task<string> Search(TestPlayer player)
        {
            // Eve shows herself before each search, so there is always somebody to hope for, and
            // only what Ada has been through before decides how long she waits.
            await eve.Ask("playerProfileHeartbeat");
            string ticketId = Text(await player.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, membersToMatchWith = player == ada ? friends : [], giveUpAfterSeconds = 600 }), "ticketId");
            // Without this the search would wait for the friend, and the test would not tell how
            // long it waits for strangers.
            if (player == ada && friend != null) await friend.Hosted("JoinMatchmakingTicket", new { queueName = "Main", ticketId, member = Attributes });
            server.Clock.Now += TimeSpan.FromSeconds(4);
            return ticketId;
        }
    }

    /// <summary>Before the first server has started, nobody knows its version.</summary>
    [Fact]
    public async Task Whose_game_is_of_another_version_hears_so_before_he_waits()
    {
        var launcher = new IdleServers { Version = "2.0+5d2e" };
        using var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var ada = await server.NewGuest();
        // One differs only after the plus, one only before it, and one names no version at all.
        // Each is refused at once, for a server as for a search, instead of getting a ticket that
        // comes to nothing.
        foreach (string old in (string[])["2.0+5d2f", "1.0+5d2e", ""])
        {
            Assert.Equal("IncompatibleVersion", (await Assert.ThrowsAsync<RefusedException>(() => Request(old))).Code);
            Assert.Equal("IncompatibleVersion", (await Assert.ThrowsAsync<RefusedException>(() => Search(old))).Code);
        }
        await Search(launcher.Version);
        Assert.NotEqual("", Text(await Request(launcher.Version), "serverId"));

        Task<JsonNode> Request(string version) => ada.Hosted("RequestMultiplayerServer", new { buildAlias = "main", preferredRegions = new[] { "WestEurope" }, sessionId = Guid.NewGuid(), initialPlayers = new[] { ada.Id }, sessionCookie = "{}", version });
        Task<JsonNode> Search(string version) => ada.Hosted("CreateMatchmakingTicket", new { queueName = "Main", creator = Attributes, giveUpAfterSeconds = 30, version });
    }

    [Fact]
    public async Task A_partys_code_cannot_be_guessed_and_its_members_alone_open_it_again()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        Assert.NotNull(await Open(ada, "6ABCDE", isNew: true));
        Assert.NotNull(await Open(eve, "6ABCDE"));
        // It is as it was begun, whatever somebody says who opens it again.
        Assert.Equal("eu", Text((await ada.Hosted("OpenParty", new { name = "6ABCDE-post", region = "us", version = "2", mostPlayers = 1, partyType = 2 }))["room"]!, "region"));
        Assert.NotNull(await Open(eve, "6FGHJK", isNew: true));
        // Ten wrong codes are each answered with no room. After them Eve is refused even the right
        // code, which had let her in before, while the party she began herself still opens.
        for (int guess = 0; guess < 10; guess++) Assert.Null(await Open(eve, $"6ABCD{guess}"));
        await Assert.ThrowsAsync<RefusedException>(() => Open(eve, "6ABCDE"));
        Assert.NotNull(await Open(eve, "6FGHJK"));

        // Nor by beginning parties until a name is taken.
        for (int guess = 1; guess < 30; guess++) Assert.NotNull(await Open(eve, $"6FGH{guess}", isNew: true));
        // With 6FGHJK, Eve has now begun 30 parties while the clock stood still, and the next one
        // is refused although its name is free.
        await Assert.ThrowsAsync<RefusedException>(() => Open(eve, "6FGH30", isNew: true));

        // The room is null where there is no such party, and a refusal comes as an exception, so
        // the two can be told apart.
        static async Task<JsonNode?> Open(TestPlayer player, string name, bool isNew = false) =>
            (await player.Hosted("OpenParty", new { name, region = "eu", version = "1", mostPlayers = 3, partyType = 1, isNew }))["room"];
    }

    /// <summary>A full disk must not end the game in a crash.</summary>
    [Fact]
    public async Task Services_that_can_write_nothing_any_more_end_in_peace()
    {
        var launcher = new IdleServers();
        // Not in a using, because the test itself ends the services below and deletes their folder
        // after reading the log.
        var server = new TestServer(launcher: launcher);
        launcher.Services = server;
        var ada = await server.NewGuest();
        await ada.Hosted("RequestMultiplayerServer", new { buildAlias = "main", preferredRegions = new[] { "WestEurope" }, sessionId = Guid.NewGuid(), initialPlayers = new[] { ada.Id }, sessionCookie = "{}" });
        // The triggers make each UPDATE of these two tables fail, as it would on a full disk,
        // while reading still works.
        foreach (string table in (ReadOnlySpan<string>)["players", "match_servers"])
            server.Server.Backend.Store.Write(data => data.RunScript($"CREATE TRIGGER full_{table} BEFORE UPDATE ON {table} BEGIN SELECT RAISE(ABORT, 'full'); END"));
        // The player gets his answer although his visit cannot be noted, and Dispose must not
        // throw either.
        await ada.Ask("playerProfileHeartbeat");
        server.Server.Dispose();
        // Failed writes may be logged, but no other kind of trouble.
        Assert.All(server.TakeLog(), static line => Assert.StartsWith("Something was not noted", line));
        Directory.Delete(server.Folder, recursive: true);
    }

    /// <summary>
    /// The same region, version and mode for everybody, so that nothing in the attributes keeps two
    /// searches apart.
    /// </summary>
    static object Attributes => new { attributes = new { PlayerCount = 1, Latencies = new[] { new { Region = "WestEurope", Latency = 20 } }, GameVersion = "1", ArenaGameModes = new[] { "TeamVersus" } } };

    /// <summary>
    /// A missing field counts as empty text, so a status that is not there ends the loop in Follow
    /// instead of throwing.
    /// </summary>
    static string Text(JsonNode node, string name) => node[name]?.ToString() ?? "";
    /// <summary>
    /// Tickets and matches name a player by this id, which is not the one in player.Id.
    /// </summary>
    static async Task<string> Entity(TestPlayer player) => Text((await player.Hosted("GetAccountInfo"))["accountInfo"]!["titlePlayerAccount"]!, "id");

    static async Task<JsonNode> Follow(TestPlayer player, string ticketId)
    {
        JsonNode state;
        // Asks without a pause and without moving the clock, so the caller has to let enough time
        // pass first. Any status but these three ends it, Canceled as well as Matched.
        do state = await player.Hosted("GetMatchmakingTicket", new { queueName = "Main", ticketId });
        while (Text(state, "status") is "WaitingForPlayers" or "WaitingForMatch" or "WaitingForServer");
        return state;
    }
}
