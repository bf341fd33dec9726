/*
 * Plays the league through the requests of test players, from the order on its board to the change
 * of seasons and the points for battles. Most tests write points or ratings straight into the
 * store, then move the server's manual clock to the season's end or settle battles with
 * RewardTests.Battle, and read the result back as a player would see it. The rows have to be
 * written before the clock moves on, because the next request after the end date finds a new
 * season. League points and rating are separate numbers that a battle moves together, and several
 * tests count 6 league points for one point of rating.
 */
using System.Globalization;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Tests;

public sealed class LeagueTests
{
    /// <summary>In the league's screen, on its board and in the mail at its end; who has as many points as somebody else shares no place with him.</summary>
    [Fact]
    public async Task Everybody_has_the_same_place_wherever_it_is_told()
    {
        using var server = new TestServer();
        var points = new Dictionary<TestPlayer, int>();
        foreach (int mine in new[] { 5000, 4999, 5000, 5001 }) points.Add(await server.NewGuest(), mine);
        // An UPDATE adds no rows, so this relies on each new guest having a row in season_players
        // already.
        server.Server.Backend.Store.Write(data =>
        {
            foreach (var (player, mine) in points) data.Run("UPDATE season_players SET points = ?2, battles = 1 WHERE player = ?1", player.Id, mine);
        });
        // Equal points are put in order by the player's id, compared byte for byte. The two with
        // 5000 therefore take places 2 and 3, between 5001 and 4999, and the test can tell which
        // of them is which.
        TestPlayer[] order = [.. points.OrderByDescending(static entry => entry.Value).ThenBy(static entry => entry.Key.Id, StringComparer.Ordinal).Select(static entry => entry.Key)];

        var board = (await order[0].Ask("zenithLeagueGetLeaderboard")).AsArray();
        Assert.Equal(order.Select(static (player, i) => (player.Id, i + 1)), board.Take(order.Length).Select(static entry => (entry!["playerId"]!.ToString(), entry["rankPosition"]!.GetValue<int>())));
        // The board counts places from 1, but the player's own profile counts them from 0, so the
        // leader has 1 there and 0 here.
        for (int i = 0; i < order.Length; i++) Assert.Equal(i, (await order[i].Ask("zenithLeague"))["playerProfile"]!["rankPosition"]!.GetValue<int>());

        server.Clock.Now = DateTimeOffset.Parse((await order[0].Ask("zenithLeague"))["seasonEndDate"]!.ToString());
        // The clock stands exactly at the end date, and this request is the first to come after
        // the season is over.
        await order[0].Ask("zenithLeague");
        // The place as the mail tells it, then the amounts of its two Lumite rewards. The first is
        // 70 for all four, the second goes by place, and places 2 and 3 get the same.
        string[] paid = ["1: 70 + 150", "2: 70 + 100", "3: 70 + 100", "4: 70 + 60"];
        for (int i = 0; i < order.Length; i++)
        {
            var mail = (await order[i].Ask("mailboxInbox")).AsArray().Single(static mail => mail!["title"]!.ToString().EndsWith("is over"))!;
            var lumite = mail["rewardsList"]!.AsArray().Where(static reward => reward!["friendlyId"]!.ToString() == "Lumite").Select(static reward => reward!["amount"]!.ToString());
            Assert.Equal(paid[i], $"{mail["subTitle"]!.ToString().Split("place ")[1]}: {string.Join(" + ", lumite)}");
        }
        // The mail about the end does not stay for ever: two weeks later it has gone from the
        // inbox.
        server.Clock.Now += TimeSpan.FromDays(14);
        Assert.DoesNotContain(await order[0].List("mailboxInbox", "title"), static title => title.EndsWith("is over"));
    }

    /// <summary>The league went on without him, or nobody looked at it in all that time.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_comes_back_after_years_is_paid_once_and_plays_on_with_what_is_left_of_his_points(bool othersPlay)
    {
        const int years = 3;
        using var server = new TestServer();
        // The name of the device stands for the account: whoever signs in with "phone" again below
        // is the same player as here.
        var (early, late) = (await server.NewGuest("phone"), await server.NewGuest("tablet"));
        Set(server, early, 5000);
        Set(server, late, 4000);
        var season = await early.Ask("zenithLeague");
        server.Clock.Now = DateTimeOffset.Parse(season["seasonEndDate"]!.ToString());
        for (int month = 0; month < 12 * years; month++)
        {
            // A new guest each month keeps the services busy while the two are away. Without him
            // nobody asks anything for 36 times 30 days, and the first to come back meets all that
            // time at once.
            if (othersPlay) await server.NewGuest();
            server.Clock.Now += TimeSpan.FromDays(30);
        }

        // The tablet comes twice, so the second visit shows that place 2 stays place 2 after the
        // first player has deleted his account, and that no second mail about an end has come.
        // Single would throw if there were two.
        foreach (var (device, place) in new[] { ("phone", "place 1"), ("tablet", "place 2"), ("tablet", "place 2") })
        {
            var player = await server.NewGuest(device);
            var mail = (await player.Ask("mailboxInbox")).AsArray().Single(static mail => mail!["title"]!.ToString().EndsWith("is over"))!;
            Assert.EndsWith(place, mail["subTitle"]!.ToString());
            Assert.Equal("true", (await player.Ask("mailboxInboxClaim", new { inboxId = mail["id"]!.ToString() })).ToString());
            // So many seasons have each left only a share of the points that nothing remains, even
            // of 5000.
            Assert.Equal(0, (await player.Ask("zenithLeague"))["playerProfile"]!["rankPoints"]!.GetValue<int>());
            // Nobody moves up to his place, and is paid for it.
            if (device == "phone") await player.Ask("playerProfileDeleteAccount", new { deleteType = "game" });
        }
    }

    [Fact]
    public async Task In_the_next_season_everybody_has_a_share_of_his_points_whether_he_is_there_or_not()
    {
        using var server = new TestServer();
        var (here, away, sinker, deeper) = (await server.NewGuest(), await server.NewGuest(), await server.NewGuest(), await server.NewGuest());
        Set(server, here, 900);
        Set(server, away, 1000);
        // Whoever leaves matches just before the end, to rise again after it, has lost all that he wins back then.
        Set(server, sinker, 1000 - 150);
        // Both have lost 6 league points for each point of rating they forfeit below: 25 times 6
        // is 150, and 35 times 6 is 210. This one therefore starts with -110.
        Set(server, deeper, 100 - 210);
        server.Server.Backend.Store.Write(data =>
        {
            data.Run("UPDATE players SET rating = -15");
            // Forfeited holds the same amount that is taken from the rating, so what was lost by
            // leaving can still be told from what was lost by playing. The ratings become -40 and
            // -50.
            foreach (var (player, lost) in new[] { (sinker, 25), (deeper, 35) }) data.Run("UPDATE players SET rating = rating - ?2, forfeited = ?2 WHERE id = ?1", player.Id, lost);
        });
        server.Clock.Now = DateTimeOffset.Parse((await here.Ask("zenithLeague"))["seasonEndDate"]!.ToString());
        // Somebody else is the first to ask in the new season, so none of the four has had a part
        // in its beginning.
        await server.NewGuest();
        // The numbers fit 0.4 of the old points and 36 more: 900 becomes 396 and 1000 becomes 436.
        // What leaving has cost is first added and afterwards taken off in full, so 850 counts as
        // 1000, becomes 436 and ends at 286, not at 376.
        foreach (var (player, points) in new[] { (here, 396), (away, 436), (sinker, 436 - 150), (deeper, 0) })
        {
            // What others see is asked first, before the player himself has looked at the league,
            // and both answers have to agree.
            Assert.Equal(points, (await here.Ask("playerProfileGetPublicProfiles", new { ids = new[] { player.Id } }))[0]!["zenithLeagueCurrentRank"]!["rankPoints"]!.GetValue<int>());
            Assert.Equal(points, (await player.Ask("zenithLeague"))["playerProfile"]!["rankPoints"]!.GetValue<int>());
        }
        // The debt is kept although 0 is shown: -110 and 210 are 100, which become 76, and 76 less
        // 210 is -134. If 0 were stored, the forfeited points would be forgiven with the new
        // season.
        Assert.Equal(76 - 210, server.Server.Backend.Store.Read(data => data.Count("SELECT points FROM season_players WHERE season = 2 AND player = ?1", deeper.Id)));
    }

    [Fact]
    public async Task The_first_match_of_a_season_counts_once_also_for_who_has_not_looked_at_the_league()
    {
        using var server = new TestServer();
        var (here, away) = (await server.NewGuest(), await server.NewGuest());
        foreach (var player in new[] { here, away }) Set(server, player, 330);
        server.Server.Backend.Store.Write(static data => { data.Run("UPDATE players SET rating = 0"); });
        server.Clock.Now = DateTimeOffset.Parse((await here.Ask("zenithLeague"))["seasonEndDate"]!.ToString());
        await here.Ask("zenithLeague");
        // The best of the last season are in it at once; he was none of them.
        server.Server.Backend.Store.Write(data => { data.Run("DELETE FROM season_players WHERE player = ?1 AND season = 2", away.Id); });
        var points = new List<int>();
        // One has a row for season 2 and the other has none when his battle is settled. Equal
        // points show that the win is neither missing from the row made later nor counted in it
        // twice.
        foreach (var player in new[] { here, away })
        {
            await RewardTests.Battle(server, player, player.Id, won: true, mmrChange: 8);
            points.Add((await player.Ask("zenithLeague"))["playerProfile"]!["rankPoints"]!.GetValue<int>());
        }
        Assert.Equal(points[0], points[1]);
    }

    /// <summary>Whatever part of a millisecond the clock shows then: seasons are stored in whole ones.</summary>
    [Fact]
    public async Task A_season_that_began_while_the_clock_was_ahead_begins_now_when_it_is_right_again()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var now = server.Clock.Now;
        server.Clock.Now = DateTimeOffset.Parse((await player.Ask("zenithLeague"))["seasonEndDate"]!.ToString()).AddDays(1);
        await player.Ask("zenithLeague");
        // Three ticks are 300 nanoseconds, which a time stored in whole milliseconds cannot hold.
        server.Clock.Now = now.AddTicks(3);
        // The time limit turns a request that never comes to an end into a failed test instead of
        // a hanging one.
        var season = await player.Ask("zenithLeague").WaitAsync(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken);
        // The season begun too early is kept and only its start is moved: the counter neither goes
        // back to 1 nor on to 3. The second allowed below leaves room for rounding.
        Assert.Equal(2, season["seasonCounter"]!.GetValue<int>());
        Assert.InRange(DateTimeOffset.Parse(season["seasonStartDate"]!.ToString()), now.AddSeconds(-1), server.Clock.Now);
    }

    /// <summary>He wins more often on his way back, and could be above others who are as good.</summary>
    [Theory]
    [InlineData(50)]        // he has fewer than none for a while
    [InlineData(900)]
    [InlineData(1950)]
    public async Task Nobody_gets_more_league_points_by_sinking_and_rising_again(int points)
    {
        using var server = new TestServer();
        var reached = new List<int>();
        // Both rows add up to 0. The first goes up and down by 4; the second loses 6 times 6 by
        // leaving, wins the 36 back in nine battles and ends with a defeat that changes nothing.
        foreach (int[] changes in (int[][])[[4, -4, 4, -4, 4, -4, 4, -4, 4, -4], [-6, -6, -6, -6, -6, -6, 4, 4, 4, 4, 4, 4, 4, 4, 4, 0]])
        {
            var player = await server.NewGuest();
            server.Server.Backend.Store.Write(data =>
            {
                data.Run("UPDATE season_players SET points = ?2 WHERE player = ?1", player.Id, points);
                data.Run("UPDATE players SET rating = 10 WHERE id = ?1", player.Id);
            });
            // Who stands still sinks fastest.
            for (int i = 0; i < changes.Length; i++) await RewardTests.Battle(server, player, $"{player.Id} {i}", changes[i] > 0, changes[i], score: changes[i] == -6 ? 0 : 1);
            // For each point of rating that he has more or less now than at first, 6.
            double rating = double.Parse((await player.Hosted("GetUserReadOnlyData"))["data"]!["Rating"]!.ToString(), CultureInfo.InvariantCulture);
            // Takes out what a different rating at the end accounts for, so that the two ways can
            // be compared: 912 points at a rating of 12 count as 900.
            reached.Add((await player.Ask("playerProfileGetMine"))["zenithLeagueCurrentRank"]!["rankPoints"]!.GetValue<int>() - (int)(6 * (rating - 10)));
        }
        // The steady player is the upper limit, and who sank and rose again may at best equal him.
        Assert.InRange(reached[1], 0, reached[0]);
    }

    /// <summary>Whoever loses as often as he wins would climb for ever at the highest rating, and sink at the lowest.</summary>
    [Theory]
    [InlineData(45, 2320)]
    [InlineData(-50, 1750)]
    public async Task League_points_follow_the_rating_to_its_limits_and_no_further(int rating, int points)
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        server.Server.Backend.Store.Write(data =>
        {
            data.Run("UPDATE season_players SET points = ?2 WHERE player = ?1", player.Id, points);
            data.Run("UPDATE players SET rating = ?2 WHERE id = ?1", player.Id, rating);
        });
        // The comparisons bind more tightly than the ==, so at -50 he wins two and then loses two,
        // and at 45 it is the other way round. The rating goes 45, 41, 37, 41, 45 or -50, -46,
        // -42, -46, -50, twice over, and the points have to come back with it.
        for (int i = 0; i < 8; i++) await RewardTests.Battle(server, player, $"b{i}", won: i % 4 < 2 == rating < 0, i % 4 < 2 == rating < 0 ? 4 : -4);
        Assert.Equal(points, (await player.Ask("playerProfileGetMine"))["zenithLeagueCurrentRank"]!["rankPoints"]!.GetValue<int>());
    }

    /// <summary>From 300 league points, a rating of -40 and a buddy that has learned nothing.</summary>
    [Theory]
    [InlineData(true, 1, "314 -39 15")]
    [InlineData(false, -4, "284 -44 10")]
    [InlineData(false, 0, "300 -40 10")]
    public async Task Battles_move_league_rating_and_buddies(bool won, int mmrChange, string expected)
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE season_players SET points = 300 WHERE player = ?1", player.Id); });
        // The rating moves by just the change, from -40 to -39 or -44. The league points do not
        // keep to 6 for one: a change of 1 brings 14, one of -4 costs 16, and 0 costs nothing. The
        // buddy learns 15 from a win and 10 from a defeat.
        await RewardTests.Battle(server, player, "b1", won, mmrChange);
        var profile = await player.Ask("playerProfileGetMine");
        // The buddy is the one stack in a new player's inventory that has display properties.
        var buddy = (await player.Hosted("GetInventoryItems"))["items"]!.AsArray().Single(static stack => stack!["displayProperties"] != null)!["displayProperties"]!;
        Assert.Equal(expected, $"{profile["zenithLeagueCurrentRank"]!["rankPoints"]} {(await player.Hosted("GetUserReadOnlyData"))["data"]!["Rating"]} {buddy["ExperienceAmount"]}");
        Assert.True(profile["zenithLeagueSeasonsPlayerData"]![0]!["currentSeason"]!.GetValue<bool>());
    }

    /// <summary>It once came back, so a program that left whatever went badly never lost.</summary>
    [Fact]
    public async Task What_leaving_has_cost_is_lost_but_brings_gentler_rivals_only_by_and_by()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET rating = 10 WHERE id = ?1", player.Id); });
        var ratings = new List<string>();
        foreach (var (change, score) in new[] { (-6, 0), (0, 500), (-2, 500), (3, 500) })
        {
            await RewardTests.Battle(server, player, $"b{ratings.Count}", won: change > 0, change, score);
            var data = (await player.Hosted("GetUserReadOnlyData"))["data"]!;
            ratings.Add($"{data[DataKeys.c_Rating]} {data[DataKeys.c_Strength]}");
        }
        // Leaving takes 6 from the rating but nothing from the strength. The gap stays 6 through
        // the draw in rating and the defeat, and the win narrows it to 5: the rating rises by 3
        // and the strength only by 2.
        Assert.Equal(["4 10", "4 10", "2 8", "5 10"], ratings);
    }

    /// <summary>Programs that had left matches until they had nothing to lose brought one after the other to the top of the league.</summary>
    [Theory]
    [InlineData(500, false, "26")]
    [InlineData(0, true, "26")]     // he has left
    [InlineData(0, false, "32")]    // but only bots
    public async Task Who_has_no_rating_left_to_lose_is_a_weaker_rival_after_each_defeat(int score, bool hasRival, string strength)
    {
        using var server = new TestServer();
        var (player, rival) = (await server.NewGuest(), await server.NewGuest());
        // The strength is the rating and what was forfeited, here -48 and 80, which make 32.
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET rating = -48, forfeited = 80 WHERE id = ?1", player.Id); });
        await RewardTests.Battle(server, player, "b", won: false, mmrChange: -6, score, rival: hasRival ? rival.Id : null);
        var data = (await player.Hosted("GetUserReadOnlyData"))["data"]!;
        // The rating stops at -50, so only 2 of the 6 can be taken from it. The strength still
        // falls by all 6, to 26, unless he left a match against bots, where it stays 32.
        Assert.Equal(("-50", strength), (data[DataKeys.c_Rating]!.ToString(), data[DataKeys.c_Strength]!.ToString()));
    }

    /// <summary>
    /// Sets the best points as well, and names no season: it changes each row the player has, so it
    /// belongs before the first change of seasons.
    /// </summary>
    static void Set(TestServer server, TestPlayer player, int points) => server.Server.Backend.Store.Write(data =>
        data.Run("UPDATE season_players SET points = ?2, best_points = ?2, battles = 1 WHERE player = ?1", player.Id, points));
}
