using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Who of those who search plays with whom.</summary>
public sealed class PairingTests
{
    static readonly DateTimeOffset s_Now = new(2030, 6, 3, 12, 0, 0, TimeSpan.Zero);

    [Theory]
    [InlineData("0 1 2 3 4 5", 0, "0 1 2 3 4 5")]                                 // six of one strength play at once
    [InlineData("0 1 2 40 41 42 43 44 45 3 4 5", 0, "0 1 2 3 4 5|40 41 42 43 44 45")] // each with his like
    [InlineData("0 1 2 3 4 40", 0, "")]                                            // rather wait than meet a much stronger one
    [InlineData("0 1 2 3 4 30", 10, "0 1 2 3 4 30")]                               // but not for long
    [InlineData("0 1 2 3 4 40", 10, "0 1 2 3 4")]                                  // nor one from whom nothing can be won
    [InlineData("0 20 40", 10, "0 20")]                                            // also when somebody stands between them
    [InlineData("45+-5+-5 -20", 10, "")]                                           // friends who have lost on purpose bring nobody to beginners
    [InlineData("45+-5+-6 25", 10, "")]                                            // nor can anybody win from them
    [InlineData("0 1", 2, "")]
    [InlineData("0 1", 4, "0 1")]                                                  // bots take the other seats
    [InlineData("0+0 1+1 2+2", 0, "")]                                             // no party is torn apart
    [InlineData("0+0 1+1 2+2 3 3", 0, "0+0 1+1 3 3")]
    [InlineData("0+0+0 1+1 2", 0, "0+0+0 1+1 2")]
    public void Players_of_like_strength_meet_and_parties_stay_together(string searching, int waited, string expected)
    {
        var found = Pairing.Find([.. searching.Split(' ').Select(party => Searching(party, waited))], s_Now);
        Assert.Equal(expected, string.Join('|', found.Select(pair => string.Join(' ', pair.Tickets.Select(ticket => string.Join('+', ticket.Members.Select(member => member.Rating)))))));
        Assert.All(found, pair => Assert.All(pair.Tickets.Zip(pair.Teams).GroupBy(seat => seat.Second), side => Assert.InRange(side.Sum(seat => seat.First.Members.Count), 1, 3)));
    }

    /// <summary>Two accounts of one player could win in turns.</summary>
    [Theory]
    [InlineData("0 1", "0 0")]
    [InlineData("0 1 2", "0 0 0")]
    [InlineData("0 1 2 3", "0 0 1 1")]
    public void Who_have_just_fought_each_other_and_find_hardly_anybody_else_are_on_one_side(string searching, string sides)
    {
        var found = Pairing.Find([.. searching.Split(' ').Select(party => Searching(party, 4))], s_Now, static (one, other) => (one, other) is ("0/0", "1/0") or ("1/0", "0/0"));
        Assert.Equal(sides, string.Join(' ', Assert.Single(found).Teams.Order()));
    }

    /// <summary>Who insists on fighting alone could hold up all who are there late at night.</summary>
    [Fact]
    public void A_rival_who_cannot_be_on_their_side_does_not_keep_others_from_a_match()
    {
        var eve = Searching("1", 4, Pairing.c_Alone);
        var found = Pairing.Find([eve, Searching("0", 4, Pairing.c_Teams, Pairing.c_Alone), Searching("2", 4, Pairing.c_Teams, Pairing.c_Alone)], s_Now, static (one, other) => one != other && (one == "1/0" || other == "1/0"));
        Assert.DoesNotContain(eve, Assert.Single(found).Tickets);
        Assert.Empty(Pairing.Find([eve, Searching("0", 4, Pairing.c_Teams, Pairing.c_Alone)], s_Now, static (one, other) => one != other));
    }

    /// <summary>He pressed Play whenever they did, and had them lose match after match.</summary>
    [Fact]
    public void Two_who_lose_together_again_and_again_are_not_on_one_side()
    {
        var (ada, eve) = (Searching("0", 4), Searching("1", 4));
        Assert.Single(Pairing.Find([ada, eve], s_Now, haveFought: static (one, other) => one != other));
        Assert.Empty(Pairing.Find([ada, eve], s_Now, haveFought: static (one, other) => one != other, AreUnlucky));
        var pair = Assert.Single(Pairing.Find([ada, eve, Searching("2", 4), Searching("-29", 4)], s_Now, areUnlucky: AreUnlucky));
        Assert.NotEqual(pair.Teams[pair.Tickets.ToList().IndexOf(ada)], pair.Teams[pair.Tickets.ToList().IndexOf(eve)]);

        static bool AreUnlucky(string one, string other) => (one, other) is ("0/0", "1/0") or ("1/0", "0/0");
    }

    /// <summary>He has searched for a moment only, and both would be sent to bots.</summary>
    [Fact]
    public void Nobody_gives_up_when_somebody_has_just_come()
    {
        var clock = new ManualClock();
        var queue = new MatchQueue(servers: null, static _ => true, clock, static _ => { }, CancellationToken.None);
        foreach (string player in (string[])["ada", "ben"])
        {
            Search(queue, player);
            for (int i = 0; i < 32; i++)
            {
                clock.Now += TimeSpan.FromSeconds(0.25);
                queue.Move();
            }
        }
        Assert.NotNull(queue.AverageTime);
    }

    /// <summary>Alone at night they had nothing but bots for the rest of the hour, as everybody loses now and then.</summary>
    [Fact]
    public async Task Two_who_lose_together_no_more_often_than_they_win_stay_together()
    {
        using var test = new TestPool();
        var pool = test.Pool;
        var queue = new MatchQueue(pool, static _ => true, test.Clock, static _ => { }, test.Stop);
        int matches = 0;
        // In the first one they are against each other.
        foreach (bool haveWon in (bool[])[true, true, false, false, false, true])
        {
            string[] searches = [.. new[] { "ada", "ben" }.Select(player => Search(queue, player))];
            foreach (int seconds in (int[])[4, 10])
            {
                test.Clock.Now += TimeSpan.FromSeconds(seconds);
                queue.Move();
            }
            if (await queue.Follow("Main", searches[0], "ada") is not { Status: ETicket.Matched, Match: var match }) break;
            matches++;
            var conduct = haveWon ? EConduct.Won : EConduct.Fought;
            queue.TellOver(match!, new Dictionary<string, EConduct> { ["ada"] = conduct, ["ben"] = conduct });
            test.Launcher.End();
            Assert.True(SpinWait.SpinUntil(() => pool.Count == 0, 20_000));
        }
        Assert.Equal(5, matches);
    }

    /// <summary>Somebody who was always there and never came had each newcomer for himself.</summary>
    [Fact]
    public void Who_has_just_come_is_left_for_whoever_comes_next()
    {
        var eve = Searching("1", 60);
        Assert.Empty(Pairing.Find([eve, Searching("0", 2)], s_Now));
        Assert.Equal(3, Assert.Single(Pairing.Find([eve, Searching("0", 4), Searching("2", 1)], s_Now)).Tickets.Count);
        // Nor do three who cannot play with each other alone.
        Ticket[] eves = [eve, Searching("2", 60), Searching("3", 60)];
        Assert.Equal([0, 1], new[] { 1, 4 }.Select(waited => Pairing.Find([.. eves, Searching("0", waited)], s_Now).Count));
    }

    [Theory]
    [InlineData("0 1", Pairing.c_Alone)]
    [InlineData("0+0+0 1", null)]       // three friends would have one to hunt
    public void Where_everybody_is_for_himself_nobody_has_friends(string searching, string? mode) =>
        Assert.Equal(mode, Pairing.Find([.. searching.Split(' ').Select(static party => Searching(party, 4, Pairing.c_Alone))], s_Now).SingleOrDefault()?.Mode);

    [Fact]
    public void Whoever_begins_hundreds_of_searches_keeps_nobody_else_from_a_match()
    {
        var eves = Enumerable.Range(0, 500).Select(static _ => Searching("1+1", 60)).ToList();
        var ada = Searching("9", 4);
        ada.Members[0] = ada.Members[0] with { Asker = new("ada", "ada's", 10) };
        Assert.Contains(Pairing.Find([.. eves, ada], s_Now), pair => pair.Tickets.Contains(ada));
    }

    static string Search(MatchQueue queue, string player) =>
        queue.Create("Main", new(new(player, player, 10), player, 0, "1", new Dictionary<string, int> { ["WestEurope"] = 20 }, [Pairing.c_Teams]), [], TimeSpan.FromSeconds(10));

    static Ticket Searching(string party, int waited, params string[] modes)
    {
        var ratings = party.Split('+').Select(double.Parse).ToList();
        var ticket = new Ticket("Main", [.. ratings.Select((_, i) => $"{party}/{i}")], s_Now - TimeSpan.FromSeconds(waited), TimeSpan.FromMinutes(1));
        ticket.Members.AddRange(ratings.Select((rating, i) => new Searcher(new($"{party}/{i}", "", 10), $"{party}/{i}", rating, "1", new Dictionary<string, int> { ["WestEurope"] = 20 }, modes.Length > 0 ? modes : [Pairing.c_Teams])));
        return ticket;
    }
}
