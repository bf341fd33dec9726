using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Who gets a match server, and rivals, while somebody takes far more of them than he plays with.</summary>
public sealed class ServerCrowdTests
{
    /// <summary>To start many at once takes all processors from matches that run.</summary>
    [Fact]
    public async Task Whoever_asks_for_many_match_servers_waits_for_them_and_others_do_not()
    {
        using var test = new TestPool(TimeProvider.System, opens: false);
        var pool = test.Pool;
        for (int i = 0; i < 12; i++) _ = Open($"eve {i}", "eve's");
        await Task.Delay(200, TestContext.Current.CancellationToken);
        int eves = test.Launcher.Count;
        Assert.InRange(eves, 1, Math.Max(1, (Environment.ProcessorCount + 1) / 2));
        _ = Open("ada", "ada's");
        Assert.True(SpinWait.SpinUntil(() => test.Launcher.Count == eves + 1, 20_000));

        Task Open(string player, string address) => pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [player], IsPaid: true), [new(player, address, 10)]);
    }

    /// <summary>Nobody waits for the same stranger, or for one after the other of his guests, match after match.</summary>
    [Fact]
    public async Task Who_stays_away_from_his_matches_is_brought_together_with_nobody()
    {
        using var test = new TestPool(TimeProvider.System);
        var pool = test.Pool;
        var (eve, neighbour, newcomer) = (new Asker("eve", "eve's", 10), new Asker("nan", "eve's", 10), new Asker("ned", "eve's", 1));
        await Meet(eve);
        Assert.False(IsAlone(eve));
        await Meet(eve);
        Assert.Equal((true, false, false), (IsAlone(eve), IsAlone(neighbour), IsAlone(newcomer)));
        for (int i = 0; i < Limits.OfAddress.Absences; i++) await Meet(new($"guest {i}", "eve's", 0));
        // Who plays there can be anybody, until he has fought.
        Assert.True(IsAlone(neighbour));
        await Meet(neighbour, EConduct.Fought);
        Assert.Equal((false, true), (IsAlone(neighbour), IsAlone(newcomer)));
        await Meet(newcomer, EConduct.Fought);
        Assert.False(IsAlone(newcomer));
        await Meet(newcomer, EConduct.Left);
        Assert.True(IsAlone(newcomer));
        // Whose line breaks is forgiven more.
        for (int i = 1; i < Limits.OfPlayer.Lapses; i++) await Meet(neighbour, i % 2 == 0 ? EConduct.Late : EConduct.Left);
        Assert.False(IsAlone(neighbour));
        await Meet(neighbour, EConduct.Left);
        Assert.True(IsAlone(neighbour));
        // So is he whose machine loads so long that the others have begun, whether he has asked for the way before that or not.
        foreach (bool asksInTime in (bool[])[true, false])
        {
            var slow = new Asker($"sue {asksInTime}", "sue's", 10);
            for (int i = 0; i < Limits.OfPlayer.Absences; i++) await Meet(slow, asksInTime: asksInTime);
            Assert.False(IsAlone(slow));
        }
        // Who meets only his own accounts, in a queue that nobody else knows, does no harm to his neighbours.
        for (int i = 0; i < Limits.OfAddress.AllAbsences; i++) await Meet(new($"dan {i}", "dan's", 10), isPaid: false);
        Assert.False(IsAlone(new("his neighbour", "dan's", 10)));

        bool IsAlone(Asker player) => pool.MustPlayAlone([player]);

        async Task Meet(Asker other, EConduct conduct = EConduct.Absent, bool? asksInTime = null, bool isPaid = true)
        {
            var ada = new Asker(Guid.NewGuid().ToString(), "ada's", 0);
            OpenedServer? match;
            while ((match = await pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [ada.Player, other.Player], isPaid), [ada, other])) == null) { }
            if (asksInTime == true) Assert.True(pool.LetIn(match.Id, other.Player));
            pool.TellBegun(match.Id, match.SessionId, conduct == EConduct.Absent ? [ada.Player] : [ada.Player, other.Player]);
            Assert.Equal((true, conduct != EConduct.Absent), (pool.Players.Contains(ada.Player), pool.Players.Contains(other.Player)));
            if (asksInTime == false) Assert.True(pool.LetIn(match.Id, other.Player));
            // With a full disk it is told again and again.
            for (int i = 0; i < 3; i++) pool.TellOver(match.SessionId, new Dictionary<string, EConduct> { [ada.Player] = EConduct.Fought, [other.Player] = conduct });
            test.Launcher.End();
            Assert.False(IsAlone(ada));
        }
    }

    /// <summary>Programs fight bots by themselves, and so let others down from one address for as long as they like; or ten players by turns come late to each match.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Where_rivals_are_let_down_again_and_again_a_fight_clears_nobody_of_it(bool comeLate)
    {
        var absences = new Absences(new ManualClock());
        foreach (int round in Enumerable.Range(0, 2))
            foreach (var eve in Crowd())
            {
                absences.TellFought(eve.Player);
                Assert.Equal(round > 0, absences.AreMany(eve));
                if (round == 0) absences.Add(eve, comeLate ? EConduct.Late : EConduct.Absent);
            }
        // Who has done nothing fights bots once, and then others.
        var neighbour = new Asker("neighbour", "eve's", 10);
        Assert.Equal(!comeLate, absences.AreMany(neighbour));
        absences.TellFought(neighbour.Player);
        Assert.False(absences.AreMany(neighbour));

        static IEnumerable<Asker> Crowd() => Enumerable.Range(0, Limits.OfAddress.ManyAbsences).Select(static i => new Asker($"eve {i}", "eve's", 10));
    }

    /// <summary>Every half hour a match against bots came between those with others.</summary>
    [Fact]
    public void Who_goes_on_fighting_where_others_let_rivals_down_proves_himself_once()
    {
        var clock = new ManualClock();
        var absences = new Absences(clock);
        var ada = new Asker("ada", "eve's", 10);
        for (int match = 0; match < 15; match++)
        {
            for (int i = 0; i < Limits.OfAddress.AllAbsences; i++) absences.Add(new($"eve {match} {i}", "eve's", 10), EConduct.Absent);
            Assert.Equal(match == 0, absences.AreMany(ada));
            absences.TellFought(ada.Player);
            clock.Now += TimeSpan.FromMinutes(4);
        }
    }

    /// <summary>They soon had nothing but matches against bots, for which there were not enough servers.</summary>
    [Fact]
    public void Where_hundreds_play_a_few_who_let_others_down_keep_nobody_from_his_matches()
    {
        foreach (var conduct in (EConduct[])[EConduct.Absent, EConduct.Late, EConduct.Left])
        {
            var absences = new Absences(new ManualClock());
            for (int i = 0; i < 1000; i++) absences.Add(PlayerOf(i), i % 15 == 0 ? conduct : EConduct.Fought);
            Assert.Equal([false, false, false], new[] { 1, 15, 30 }.Select(number => absences.AreMany(PlayerOf(number))));
        }

        static Asker PlayerOf(int number) => new($"{number}", "a mobile network's", number % 2 == 0 ? 10 : 1);
    }

    /// <summary>One request each, and they were held for hours. In the waiting room of a match it takes a packet now and then.</summary>
    [Fact]
    public async Task Rooms_in_which_nobody_fights_give_their_servers_back_when_those_are_short()
    {
        using var test = new TestPool();
        var pool = test.Pool;
        for (int i = 0; i < Limits.OfAll.Servers / 4 + 1; i++)
        {
            OpenedServer? room;
            string player = $"eve {i}";
            while ((room = await pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [player], IsPaid: i % 2 == 1), [new(player, $"{i}", 1)])) == null) { }
            Assert.True(pool.LetIn(room.Id, player));
            if (i == 0) pool.TellBegun(room.Id, room.SessionId, [player]);
        }
        pool.TakeBackAbandoned();
        test.Clock.Now += TimeSpan.FromMinutes(2);
        pool.TakeBackAbandoned();
        Assert.Equal(Limits.OfAll.Servers / 4 + 1, pool.Count);
        test.Clock.Now += TimeSpan.FromMinutes(4.5);
        pool.TakeBackAbandoned();
        Assert.True(SpinWait.SpinUntil(() => pool.Count == 1, 20_000));
    }

    /// <summary>Pairs of guests held all servers, and had the next ones at once.</summary>
    [Fact]
    public async Task Friends_who_only_wait_in_private_rooms_send_nobody_home_who_wants_a_match()
    {
        using var test = new TestPool();
        var pool = test.Pool;
        int held = 0;
        while (await Hold($"{held}")) held++;
        Assert.InRange(held, Limits.OfAll.Servers / 2, Limits.OfAll.Servers);
        await Assert.ThrowsAsync<ApiError>(() => Open("ada", "hers", isPaid: true));
        test.Clock.Now += TimeSpan.FromMinutes(3);
        OpenedServer? match;
        while ((match = await Open("ada", "hers", isPaid: true)) == null) { }
        Assert.True(pool.LetIn(match.Id, "ada"));
        // It was in place of the oldest room.
        Assert.False(await Hold("0"));

        async Task<bool> Hold(string address)
        {
            string player = Guid.NewGuid().ToString();
            OpenedServer? room;
            try { while ((room = await Open(player, address, isPaid: false)) == null) { } }
            catch (ApiError) { return false; }
            return pool.LetIn(room.Id, player);
        }

        Task<OpenedServer?> Open(string player, string address, bool isPaid) => pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [player, player + "'s friend"], isPaid), [new(player, address, 0)]);
    }

    /// <summary>It was kept for matches that pay, and friends heard that all were taken.</summary>
    [Fact]
    public async Task Friends_get_the_last_server_for_their_private_room_though_it_stands_ready()
    {
        using var test = new TestPool();
        var pool = test.Pool;
        for (int i = 1; i < Limits.OfAll.Servers; i++) await Open($"{i}", isPaid: true);
        pool.KeepReady("eu", isWanted: true);
        await Open("ada", isPaid: false);

        async Task Open(string player, bool isPaid)
        {
            while (await pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [player], isPaid), [new(player, player, 10)]) == null) { }
        }
    }

    [Fact]
    public async Task Whose_line_broke_in_two_matches_plays_against_bots_while_those_go_on()
    {
        using var test = new TestPool();
        var pool = test.Pool;
        Asker ada = new("ada", "ada's", 10), ben = new("ben", "ben's", 10);
        for (int i = 0; i < 2; i++) Assert.NotNull(await Open(ada, ben));
        Assert.False(pool.HasRoomFor([ada]));
        // His program may have taken the second one when a match with others was just found for him.
        Assert.NotNull(await Open(ada, ben));
        Assert.NotNull(await Open(ada));
        // Where no fight has begun for so long only one waits whom he has left.
        test.Clock.Now += TimeSpan.FromMinutes(2);
        Assert.True(pool.HasRoomFor([ada]));

        Task<OpenedServer?> Open(params Asker[] players) => pool.Open(new(Guid.NewGuid().ToString(), "eu", "{}", [.. players.Select(player => player.Player)], IsPaid: true), players);
    }

    [Theory]
    [InlineData("a", "b", "c", "d")]            // one after the other, each alone
    [InlineData("abcd")]                        // having found each other
    public void Guests_from_a_few_places_leave_match_servers_to_newcomers_from_elsewhere(params string[] matches)
    {
        var taken = new List<IReadOnlyList<Asker>>();
        foreach (string places in matches)
            while (Allow(places, isNew: true)) taken.Add(At(places, isNew: true));
        Assert.InRange(taken.Count, 20, 47);
        Assert.True(Allow("x", isNew: true) && Allow("abx", isNew: true));

        bool Allow(string places, bool isNew) => ServerShares.AllowOneMore(taken, At(places, isNew), most: 64);
    }

    /// <summary>Half of them had ended a match each: they had all sixteen servers of a small machine for minutes.</summary>
    [Theory]
    [InlineData(16)]
    [InlineData(64)]
    public void Guests_and_players_from_a_few_places_together_leave_servers_to_others_too(int most)
    {
        var taken = new List<IReadOnlyList<Asker>>();
        foreach (string place in new[] { "a", "b", "c" })
            foreach (bool isNew in new[] { true, false })
                while (At(place, isNew) is var eve && ServerShares.AllowOneMore(taken, eve, most)) taken.Add(eve);
        Assert.Equal(most * 7 / 8, taken.Count);
        Assert.True(ServerShares.AllowOneMore(taken, At("x", isNew: false), most));

        // Nor do they keep most of them by taking each that becomes free, however many matches a place has had before.
        for (int i = 0; i < 3 * most; i++)
        {
            taken.RemoveAt(0);
            foreach (string place in new[] { "a", "b", "c" })
                while (At(place, isNew: false) is var eve && ServerShares.AllowOneMore(taken, eve, most)) taken.Add(eve);
        }
        Assert.InRange(taken.Count, most / 2, most * 3 / 4 + 1);
    }

    /// <summary>Eleven guests from three places held them, and players who had fought before still got some.</summary>
    [Fact]
    public void Whoever_wants_his_first_match_gets_a_server_beside_many_other_new_guests()
    {
        var taken = new List<IReadOnlyList<Asker>>();
        foreach (string place in new[] { "a", "b", "c" })
            while (ServerShares.AllowOneMore(taken, At(place, isNew: true), most: 16)) taken.Add(At(place, isNew: true));
        foreach (string place in new[] { "x", "y", "z" })
        {
            Assert.True(ServerShares.AllowOneMore(taken, At(place, isNew: true), most: 16));
            taken.Add(At(place, isNew: true));
        }
        Assert.False(ServerShares.AllowOneMore(taken, At("w", isNew: true), most: 16));
        Assert.True(ServerShares.AllowOneMore(taken, At("w", isNew: false), most: 16));
    }

    static Asker[] At(string places, bool isNew) => [.. places.Select(place => new Asker("eve", $"{place}", isNew ? 0 : 10))];
}
