/*
 * Each test drives a running TestServer as game clients and match servers would: guests sign in,
 * battles are reported, gifts are claimed, and then balances and profiles are read back. Most
 * facts are checked through the same named requests a client sends; Backend.Store is used directly
 * where a state would be slow or impossible to reach by requests. Time comes from server.Clock, so
 * days and seasons pass only when a test moves it. Battle at the end reports a small finished
 * match, and the tests on wins, the adventure and seasons build on it. Expected sums are written
 * out by source, so a changed reward shows which part moved.
 */
using System.Text.Json.Nodes;

namespace PawBrawl.LocalServices.Tests;

public class RewardTests
{
    /// <summary>
    /// Repeated and simultaneous claims must all answer true, even those that find nothing left to
    /// pay, while the balance rises once. A client that retries after a lost answer thus sees
    /// success and gains nothing more.
    /// </summary>
    [Fact]
    public async Task A_mail_claimed_many_times_at_the_same_moment_pays_once()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // Single is also a check: a new guest has exactly one mail that is still unclaimed, and
        // the test fails here if that changes.
        var mail = (await player.Ask("mailboxInbox")).AsArray().Single(mail => !mail!["isClaimed"]!.GetValue<bool>())!["id"]!.ToString();
        // Select is lazy, so the twenty calls start only when Task.WhenAll walks the sequence.
        // Even numbers claim this mail by id, odd ones claim everything, ten of each, so both ways
        // of claiming race for the same gift.
        var claims = Enumerable.Range(0, 20).Select(i => i % 2 == 0 ? player.Is("mailboxInboxClaim", new { inboxId = mail }) : player.Is("mailboxInboxClaimAll"));
        Assert.All(await Task.WhenAll(claims), Assert.True);
        // The mail is worth 200, so a second payment would show as 400.
        Assert.Equal(200, player.Owned("Crystal"));

        var other = await server.NewGuest();
        // A mail's id is not enough to claim it: another player gets false rather than an
        // exception.
        Assert.False(await other.Is("mailboxInboxClaim", new { inboxId = mail }));
        Assert.True(await player.Is("mailboxInboxClearAll"));
        Assert.Empty(await player.List("mailboxInbox", "id"));
    }

    /// <summary>
    /// One mail names an item that no longer exists, and claiming everything must still succeed and
    /// pay the remaining mails.
    /// </summary>
    [Fact]
    public async Task A_mail_with_something_that_the_catalog_has_lost_does_not_lock_the_others()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var send = new { auth = new { entityToken = TestServer.ToolsKey }, inboxInput = new { playerId = player.Id, title = "Old", rewardsList = new[] { new { friendlyId = "Lumite", amount = 3 } } } };
        await server.Ask("mailboxSendInbox", send);
        // The reward is renamed inside the stored text because the mail was sent while Lumite was
        // still a known id. After this the mail asks for Gone.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE mails SET rewards = replace(rewards, 'Lumite', 'Gone') WHERE title = 'Old'"); });
        Assert.True(await player.Is("mailboxInboxClaimAll"));
        // These 200 come from the mail that every guest starts with; the damaged one adds nothing.
        Assert.Equal(200, player.Owned("Crystal"));
    }

    /// <summary>
    /// A mail's gifts are worked out against what the player owns at the time of asking. An owned
    /// item with a price turns into Crystal, and an owned item without one drops out of the list.
    /// </summary>
    [Fact]
    public async Task A_mail_pays_the_price_of_what_the_player_has_meanwhile_and_leaves_out_what_has_none()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // The starting mail is claimed first, so that its 200 are settled and the later claim pays
        // for the Hat mail alone.
        await player.Ask("mailboxInboxClaimAll");
        await server.Ask("mailboxSendInbox", new { auth = new { entityToken = TestServer.ToolsKey }, inboxInput = new { playerId = player.Id, title = "Hat", rewardsList = new[] { new { friendlyId = "HatNight", amount = 1 }, new { friendlyId = "NameCardGold", amount = 1 } } } });
        Assert.Equal("HatNight, NameCardGold", await Gifts());
        // The grant goes past the mail, as if the player had got both items elsewhere, and leaves
        // the mail unclaimed.
        server.Server.Backend.Store.Write(data => { server.Server.Backend.Inventory.Grant(data, player.Id, [new("HatNight", 1), new("NameCardGold", 1)]); });
        Assert.Equal("Crystal", await Gifts());
        await player.Ask("mailboxInboxClaimAll");
        // HatNight became 1400 Crystal, NameCardGold became nothing, and 200 were there before.
        // The list is read again after the claim and must still name what was paid.
        Assert.Equal(("Crystal", 200 + 1400), (await Gifts(), player.Owned("Crystal")));

        // Asks for the inbox anew at each call, so it shows the gifts as they stand at that
        // moment. Single by title passes over the starting mails.
        async Task<string> Gifts() => string.Join(", ", (await player.Ask("mailboxInbox")).AsArray().Single(mail => mail!["title"]!.ToString() == "Hat")!["rewardsList"]!.AsArray().Select(gift => gift!["friendlyId"]!.ToString()));
    }

    /// <summary>After the last level there is none to gather for.</summary>
    [Theory]
    [InlineData(0, "1: 0/100")]
    [InlineData(40179, "49: 1539/1540")]
    [InlineData(40180, "50: 1570/1570")]
    public async Task The_bar_of_the_last_level_is_full(int experience, string shown)
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // Only experience is written; level and progress are derived from it when the profile is
        // read. Level 49 begins at 40179 - 1539 = 38640, and 1540 more make 40180, where level 50
        // begins. There the bar shows 1570/1570 and not 0/1570.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET experience = ?2 WHERE id = ?1", player.Id, experience); });
        var me = await player.Ask("playerProfileGetMine");
        Assert.Equal(shown, $"{me["level"]}: {me["progressForNextLevel"]!["progress"]}/{me["progressForNextLevel"]!["objective"]}");
    }

    /// <summary>
    /// Ada stays on the losing side, Ben leaves it, and Eve is on the winning side without any
    /// performance score. Leaving must not soften the loss of rating, and neither a leaver nor a
    /// player without a score gets Crystal or a win of the day.
    /// </summary>
    [Fact]
    public async Task Who_leaves_a_match_or_only_stands_there_loses_as_much_as_the_others_and_earns_nothing()
    {
        using var server = new TestServer();
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        // The outer array holds one array per team. The first is typed as object[] because Ada's
        // and Ben's entries have different members, so they are different anonymous types; the
        // second then takes the same type.
        var players = new[]
        {
            new object[] { new { playerId = ada.Id, numberOfCrystals = 90, mmrChange = -3, performanceScore = 1 }, new { playerId = ben.Id, numberOfCrystals = 90, mmrChange = -3, performanceScore = 1, hasLeft = true } },
            [new { playerId = eve.Id, numberOfCrystals = 90, mmrChange = 3 }],
        };
        await server.Ask("battleSettle", new { auth = new { entityToken = server.Server.RegisterMatchServer("room-1") }, outcome = new { battleId = "b1", winningTeam = "Red", players, characters = new[] { new { id = eve.Id, team = "Red" } } } });
        Assert.Equal(await Rating(ada), await Rating(ben));
        Assert.NotEqual(await Rating(ben), await Rating(eve));
        // Or she could win it from him again.
        Assert.Equal(("-43", "-43"), (await Rating(ada, "Strength"), await Rating(ben, "Strength")));
        // Ada lost but has a score, so she keeps her 90. Ben's 90 fall away with hasLeft. Eve's 90
        // and her win fall away because her entry has no performanceScore.
        Assert.Equal((90, 0, 0, 0), (ada.Owned("Crystal"), ben.Owned("Crystal"), eve.Owned("Crystal"), (await eve.Ask("battleClaimWinsOfTheDay"))["wins"]!.GetValue<int>()));

        // Reads one of the values that the server publishes about a player, by default the rating.
        // They come as text, which is why numbers are compared as strings here.
        static async Task<string> Rating(TestPlayer player, string key = "Rating") => (await player.Hosted("GetUserReadOnlyData"))["data"]![key]!.ToString();
    }

    /// <summary>
    /// Covers a battle from its start to the claims that follow it: who may report it, who is paid,
    /// and what a repeated report or claim brings.
    /// </summary>
    [Fact]
    public async Task A_battle_pays_its_players_once_and_only_its_own_server_may_report_it()
    {
        using var server = new TestServer();
        var (ada, ben, eve) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        var host = new { entityToken = server.Server.RegisterMatchServer("room-1") };
        var stranger = new { entityToken = server.Server.RegisterMatchServer("room-2") };
        // The start binds b1 to the server of room-1 and to Ada and Ben. The checks below, on the
        // stranger and on Eve, depend on this.
        await server.Ask("battleStart", new { auth = host, battleInfos = new { battleId = "b1", players = new[] { ada.Id, ben.Id } } });
        // Two entries must earn nothing: one has no player id, and Eve was not named when the
        // battle started, although 1000 Crystal are reported for her.
        var outcome = new
        {
            battleId = "b1", winningTeam = "Red",
            players = new[]
            {
                new object[] { new { playerId = ada.Id, numberOfCrystals = 400, mmrChange = 3, performanceScore = 900 }, new { playerId = (string?)null, numberOfCrystals = 90 } },
                [new { playerId = ben.Id, numberOfCrystals = 150, mmrChange = -2, performanceScore = 1 }, new { playerId = eve.Id, numberOfCrystals = 1000 }],
            },
            characters = new[] { new { id = ada.Id, team = "Red", buddyFriendlyId = "Ridev" }, new { id = ben.Id, team = "Blue", buddyFriendlyId = "Vuzizo" } },
        };

        // The refusal comes before the real host reports, so a stranger's attempt must neither pay
        // nor use up the battle.
        Assert.Equal("NOT_ALLOWED", (await Assert.ThrowsAsync<RefusedException>(() => server.Ask("battleSettle", new { auth = stranger, outcome }))).Code);
        // Six equal reports run at once. Each must get the same answer as the one that paid, so a
        // host that retries still learns the result.
        var answers = await Task.WhenAll(Enumerable.Range(0, 6).Select(_ => server.Ask("battleSettleSL2", new { auth = host, outcome })));
        Assert.Single(answers.Select(answer => answer.ToJsonString()).Distinct());
        Assert.Equal([ada.Id, ben.Id], answers[0]["players"]!.AsArray().Select(player => player!["playerId"]!.ToString()));
        Assert.Equal((400, 150, 0), (ada.Owned("Crystal"), ben.Owned("Crystal"), eve.Owned("Crystal")));

        var profile = await ada.Ask("playerProfileGetMine");
        Assert.Equal((2, 400, "Ridev"), (profile["level"]!.GetValue<int>(), profile["lifetimeCrystals"]!.GetValue<int>(), profile["favoriteBuddies"]![0]!["friendlyId"]!.ToString()));
        Assert.Equal(28, profile["zenithLeagueCurrentRank"]!["rankPoints"]!.GetValue<int>());

        // The two claims run one after the other, wins first. The answer about wins gives the
        // state before this claim: one win today, none of them claimed yet.
        var (wins, level) = (await ada.Ask("battleClaimWinsOfTheDay"), await ada.Ask("playerProfileGetLevelUpRewards"));
        Assert.Equal((1, 0), (wins["wins"]!.GetValue<int>(), wins["lastClaimedWins"]!.GetValue<int>()));
        Assert.Equal(2, level["level"]!.GetValue<int>());
        // 400 are from the battle, 80 from the first win of the day, and 100 with 2 Lumite from
        // reaching level 2.
        Assert.Equal((400 + 80 + 100, 2), (ada.Owned("Crystal"), ada.Owned("Lumite")));
        Assert.Empty((await ada.Ask("battleClaimWinsOfTheDay"))["rewards"]!.AsArray());
        Assert.Empty((await ada.Ask("playerProfileGetLevelUpRewards"))["rewards"]!.AsArray());
    }

    [Theory]
    [InlineData(389, 200, 4)]
    [InlineData(390, 300, 6)]       // level 4
    [InlineData(580, 600, 14)]      // each fifth level gives more
    public async Task Every_level_pays_its_gifts(int experience, int crystals, int lumite)
    {
        // The rows fit levels that each need 30 more than the one before: 100 + 130 + 160 = 390
        // reaches level 4, and 190 more, 580, reaches level 5. Levels 2 to 4 pay 100 Crystal and 2
        // Lumite each; level 5 pays 300 and 8, so 300 + 300 = 600 and 6 + 8 = 14.
        using var server = new TestServer();
        var player = await server.NewGuest();
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET experience = ?2 WHERE id = ?1", player.Id, experience); });
        // One claim pays for all levels reached since the last one, so the whole sum arrives in a
        // single call.
        await player.Ask("playerProfileGetLevelUpRewards");
        Assert.Equal((crystals, lumite), (player.Owned("Crystal"), player.Owned("Lumite")));
    }

    /// <summary>
    /// Publishing is repeatable: the same message published again must not put a second mail into
    /// an inbox.
    /// </summary>
    [Fact]
    public async Task A_message_to_everybody_reaches_each_player_once()
    {
        using var server = new TestServer();
        TestPlayer[] players = [await server.NewGuest(), await server.NewGuest()];
        var auth = new { entityToken = TestServer.ToolsKey };
        var message = await server.Ask("mailboxCreateMessage", new { auth, mailInput = new { title = "Hello", segmentId = "all" } });
        for (int i = 0; i < 2; i++) await server.Ask("mailBoxPublish", new { auth, messageId = message["id"]!.ToString() });
        // This form of Single counts only the titles equal to Hello, so the mails that each guest
        // starts with do not disturb it.
        foreach (var player in players) Assert.Single(await player.List("mailboxInbox", "title"), "Hello");
    }

    /// <summary>
    /// A room keeps its battle id from one match to the next, so matchEndTime has to tell the
    /// matches apart.
    /// </summary>
    [Fact]
    public async Task Every_match_in_the_same_room_pays_once()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var auth = new { entityToken = server.Server.RegisterMatchServer("room-1") };
        await server.Ask("battleStart", new { auth, battleInfos = new { battleId = "b1", players = new[] { player.Id } } });
        // The first two reports are the same match told twice, the third is a new one five minutes
        // later. That makes two payments of 10, not one and not three.
        foreach (var end in new[] { "2030-01-01T12:00:00Z", "2030-01-01T12:00:00Z", "2030-01-01T12:05:00Z" })
            await server.Ask("battleSettleSL2", new { auth, outcome = new { battleId = "b1", matchEndTime = end, players = new[] { new[] { new { playerId = player.Id, numberOfCrystals = 10, performanceScore = 1 } } } } });
        Assert.Equal(20, player.Owned("Crystal"));
    }

    /// <summary>
    /// Wins that were not claimed on their own day are paid with the next claim, but they do not
    /// count among the wins of the new day.
    /// </summary>
    [Fact]
    public async Task Yesterdays_unclaimed_wins_are_paid_today()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        await Battle(server, player, "b1", won: true);
        server.Clock.Now += TimeSpan.FromDays(1);
        await Battle(server, player, "b2", won: true);
        Assert.Equal(1, (await player.Ask("battleClaimWinsOfTheDay"))["wins"]!.GetValue<int>());
        // Two battles of 10 each, then 80 for yesterday's win and 80 for today's. Both are the
        // first win of their day, so they are worth the same.
        Assert.Equal(10 + 10 + 80 + 80, player.Owned("Crystal"));

        // This win comes after the day's claim and is left over at midnight. The next day starts
        // with 0 wins, yet the claim still brings one reward.
        await Battle(server, player, "b3", won: true);
        server.Clock.Now += TimeSpan.FromDays(1);
        var claimed = await player.Ask("battleClaimWinsOfTheDay");
        Assert.Equal((0, 1), (claimed["wins"]!.GetValue<int>(), claimed["rewards"]!.AsArray().Count));
    }

    /// <summary>
    /// Steps won in battle are walked when the player asks, but a walk ends where the cycle ends.
    /// Steps that are left wait for the next walk.
    /// </summary>
    [Fact]
    public async Task The_adventure_stops_at_the_end_of_a_cycle_and_every_step_gives_something()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // Thirty wins bring the 60 steps that the walks below use up: 56 for a whole cycle and 4
        // in the next.
        for (var i = 0; i < 30; i++) await Battle(server, player, $"b{i}", won: true);
        Assert.Contains("ADVENTURE", await player.List("playerProfileHeartbeatWithNotifications", "type"));
        Assert.Equal(56, (await player.Ask("adventureGetAllCycleRewards"))["rewards"]!.AsArray().Count);

        var walks = new List<JsonNode>();
        for (var visit = 0; visit < 3; visit++)
        {
            // The first answer is lost.
            await player.Ask("adventureAdvanceStep");
            // Asking again before the board has been read repeats the same walk with its rewards,
            // and takes no further steps.
            walks.Add(await player.Ask("adventureAdvanceStep"));
            // Reading the board closes the visit. Only after it does the next advance start from
            // where the last walk ended.
            await player.Ask("adventureGetAllCycleRewards");
        }
        // The first walk goes from 0 to 56 and stops, the second takes the remaining 4 in cycle 1,
        // and the third has nothing left, so it stays at 1/4 with no rewards.
        Assert.Equal(["0/0 - 0/56", "1/0 - 1/4", "1/4 - 1/4"], walks.Select(walk => $"{walk["previousCycle"]}/{walk["previousStep"]} - {walk["cycle"]}/{walk["step"]}"));
        Assert.Equal([true, true, false], walks.Select(walk => walk["rewards"]!.AsArray().Count > 0));
    }

    [Fact]
    public async Task A_buddy_on_the_adventures_road_is_worth_its_price_to_who_has_it()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        server.Server.Backend.Store.Write(data =>
        {
            // Both players stand at step 13 with one step to take. The step leads to 14, whose
            // reward has index 13 in the list.
            data.Run("UPDATE players SET adventure_step = 13, adventure_pending = 1 WHERE id IN (?1, ?2)", ada.Id, ben.Id);
            server.Server.Backend.Inventory.Grant(data, ben.Id, [new("Duzod", 1)]);
        });
        var shown = new List<string?>();
        foreach (var player in new[] { ada, ben })
        {
            await player.Ask("adventureAdvanceStep");
            // The board is read after the step, when Ada owns Duzod too. It must go on showing
            // what she was given, not the Crystal that an owner would get.
            shown.Add((await player.Ask("adventureGetAllCycleRewards"))["rewards"]![13]!["friendlyId"]!.GetValue<string>());
        }
        Assert.Equal(["Duzod", "Crystal"], shown);
        // Ada got the buddy and no Crystal. Ben keeps the one he had and got 1000 in its place.
        Assert.Equal((1, 0, 1, 1000), (ada.Owned("Duzod"), ada.Owned("Crystal"), ben.Owned("Duzod"), ben.Owned("Crystal")));
    }

    /// <summary>
    /// An ordinary guest is refused with a code, and not merely given an empty answer.
    /// </summary>
    [Fact]
    public async Task The_developers_pack_is_for_developers()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        Assert.Equal("NOT_ALLOWED", (await Assert.ThrowsAsync<RefusedException>(() => player.Ask("metagameUnlockDeveloperPack"))).Code);
    }

    /// <summary>
    /// The second claim must give the same answer as the first, so that a client which missed it
    /// can still show the rewards, but the balances move only once.
    /// </summary>
    [Fact]
    public async Task A_tutorial_part_pays_once_and_keeps_naming_its_rewards()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var part = new { ftueType = "UI", ftuePart = "3.0" };
        var answers = new[] { await player.Ask("ftueClaimRewards", part), await player.Ask("ftueClaimRewards", part) };
        Assert.Equal(answers[0].ToJsonString(), answers[1].ToJsonString());
        Assert.Equal((200, 1), (player.Owned("Crystal"), player.Owned("SprayMagnificentCrusher")));
    }

    /// <summary>
    /// At the end of a season, whoever has played gets a mail and carries part of the rank points
    /// over. A player without battles gets no mail.
    /// </summary>
    [Fact]
    public async Task A_season_ends_with_a_mail_and_the_next_begins_with_a_share_of_the_points()
    {
        using var server = new TestServer();
        var (player, idle) = (await server.NewGuest(), await server.NewGuest());
        for (var i = 0; i < 5; i++) await Battle(server, player, $"b{i}", won: true);
        var before = await player.Ask("zenithLeague");
        // The end is taken from the server's own answer, so the test does not depend on how long a
        // season is.
        server.Clock.Now = DateTimeOffset.Parse(before["seasonEndDate"]!.ToString()).AddDays(1);

        var after = await player.Ask("zenithLeague");
        Assert.Equal((2, before["name"]!.ToString()), (after["seasonCounter"]!.GetValue<int>(), after["previousSeason"]!["seasonName"]!.ToString()));
        // The share is 40 percent, cut down to a whole number: 28 points would become 11, since
        // 11.2 loses its fraction.
        Assert.Equal((int)(before["playerProfile"]!["rankPoints"]!.GetValue<int>() * 0.4), after["playerProfile"]!["rankPoints"]!.GetValue<int>());
        Assert.Contains($"{before["name"]} is over", await player.List("mailboxInbox", "title"));
        Assert.DoesNotContain($"{before["name"]} is over", await idle.List("mailboxInbox", "title"));
    }

    /// <summary>
    /// The season's mail has to reach a player who was away when it ended and for long after.
    /// </summary>
    [Fact]
    public async Task A_season_that_ended_long_ago_still_pays_who_comes_back()
    {
        using var server = new TestServer();
        var player = await server.NewGuest("phone");
        await Battle(server, player, "b1", won: true);
        server.Clock.Now += TimeSpan.FromDays(80);
        // The same device name signs in to the same account, so this is the returning player and
        // not a new one.
        player = await server.NewGuest("phone");
        Assert.Contains(await player.List("mailboxInbox", "title"), title => title.EndsWith("is over"));
    }

    /// <summary>
    /// A wrong clock at one start must not leave the league in a far season, or without one, once
    /// the clock is right again.
    /// </summary>
    [Fact]
    public async Task A_start_with_the_clock_ten_years_ahead_does_not_stop_the_league()
    {
        using var server = new TestServer();
        var now = server.Clock.Now;
        server.Clock.Now = now.AddYears(10);
        await server.NewGuest("phone");
        server.Clock.Now = now;
        var player = await server.NewGuest("phone");
        var season = await player.Ask("zenithLeague");
        // The present has to lie inside the season, with at least 20 days left before its end.
        Assert.InRange(now, DateTimeOffset.Parse(season["seasonStartDate"]!.ToString()), DateTimeOffset.Parse(season["seasonEndDate"]!.ToString()).AddDays(-20));
    }

    [Fact]
    public async Task A_battle_without_winner_is_not_won()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // Both winningTeam and the character's team are missing. Comparing the two alone would
        // find them equal and count a win, and that is the case caught here.
        var outcome = new { battleId = "b1", players = new[] { new[] { new { playerId = player.Id, mmrChange = 1 } } }, characters = new[] { new { id = player.Id } } };
        await server.Ask("battleSettle", new { auth = new { entityToken = TestServer.ToolsKey }, outcome });
        Assert.Equal(0, (await player.Ask("battleClaimWinsOfTheDay"))["wins"]!.GetValue<int>());
    }

    /// <summary>
    /// The next season is created to begin 100 days from now, so the running one lasts until then.
    /// Its players must still get their mail when it is over.
    /// </summary>
    [Fact]
    public async Task A_season_that_was_made_longer_still_pays()
    {
        using var server = new TestServer();
        var player = await server.NewGuest("phone");
        await Battle(server, player, "b1", won: true);
        var starts = server.Clock.Now.AddDays(100);
        var next = new { seasonStartDate = starts, seasonEndDate = starts.AddDays(30) };
        await server.Ask("zenithLeagueCreateSeason", new { auth = new { entityToken = TestServer.ToolsKey }, zenithLeagueSeasonInput = next });
        server.Clock.Now = starts.AddDays(1);
        player = await server.NewGuest("phone");
        // Counter 2 shows that the created season follows directly, with no other season put in
        // between.
        Assert.Equal(2, (await player.Ask("zenithLeague"))["seasonCounter"]!.GetValue<int>());
        Assert.Contains(await player.List("mailboxInbox", "title"), title => title.EndsWith("is over"));
    }

    /// <summary>Six accounts of one player won a whole match's experience and steps every two minutes.</summary>
    [Theory]
    [InlineData(null, "190 2")]
    [InlineData(96, "182 2")]
    [InlineData(60, "114 1")]
    [InlineData(10, "19 0")]
    public async Task A_match_that_anybody_can_join_brings_as_much_as_it_lasted(int? percent, string expected)
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // With 1000 points a whole match gives 190 experience and 2 steps, and null counts as
        // whole. 96 percent gives 182.4 and 1.92, shown as 182 and 2, so steps are rounded and not
        // cut. 60 percent gives 114 and 1.2, so 1 step; 10 percent gives 19 and 0.2, so none.
        await Battle(server, player, "b1", won: true, score: 1000, lasted: percent);
        Assert.Equal(expected, server.Server.Backend.Store.Read(data => data.First("SELECT experience, adventure_pending FROM players WHERE id = ?1", static row => $"{row.Int(0)} {row.Int(1)}", player.Id)));
    }

    /// <summary>
    /// Settles a battle with the tools' key, so no battleStart and no match server are needed. The
    /// player is Red, and a lost battle is one that Blue wins. Callers that want several battles
    /// paid give each its own id. Without a rival the second team holds an empty player id. Both
    /// team entries need the same members in the same order, or they would not be one anonymous
    /// type and the array would not compile.
    /// </summary>
    internal static Task Battle(TestServer server, TestPlayer player, string id, bool won, int mmrChange = 1, int score = 1, int? lasted = null, string? rival = null) => server.Ask("battleSettle", new
    {
        auth = new { entityToken = TestServer.ToolsKey },
        outcome = new
        {
            battleId = id, winningTeam = won ? "Red" : "Blue", lasted,
            players = new[] { new[] { new { playerId = player.Id, numberOfCrystals = 10, mmrChange, performanceScore = score } }, [new { playerId = rival ?? "", numberOfCrystals = 10, mmrChange = 0, performanceScore = 1 }] },
            characters = new[] { new { id = player.Id, team = "Red", buddyFriendlyId = "Ridev" } },
        },
    });
}
