using System.Numerics;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

/// <summary>Who gets how much of what was mined.</summary>
public sealed class SettlementTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public SettlementTests() => new SceneObject("Scores").Add<GlobalScoreManager>();

    public void Dispose() => m_Arena.Dispose();

    VoduzNetworker Fighter(EPawBrawlTeam team, int crystals)
    {
        var avatar = m_Arena.AddEnemy(new Vector3(team == EPawBrawlTeam.Red ? 5 : -5, 0, crystals % 9));
        avatar.Team = team;
        avatar.AddCrystal(crystals, harvested: false, ignoreStats: true);
        m_Arena.Frames(2);
        return avatar;
    }

    static Dictionary<EPawBrawlTeam, Dictionary<VoduzNetworker, PTScoreRank>> Scores(params (VoduzNetworker Avatar, int Score)[] scores) =>
        scores.GroupBy(s => s.Avatar.Team).ToDictionary(team => team.Key, team => team.ToDictionary(s => s.Avatar, s => PTScoreRank.GetScore(s.Score)));

    [Fact]
    public void Who_is_ahead_at_the_end_has_won_though_nobody_scored_after_the_leaders_loss()
    {
        var (first, second) = (Fighter(EPawBrawlTeam.Red, 50), Fighter(EPawBrawlTeam.Blue, 30));
        var scores = GlobalScoreManager.Instance!;
        Assert.Equal((EPawBrawlTeam.Red, first), (scores.CurrentLeadingTeam, scores.CurrentLeader));
        first.ReduceCrystal(40, dropOnGround: false);
        m_Arena.Frames(2);
        scores.FinishScoring();
        Assert.Equal((EPawBrawlTeam.Blue, 30, 10), (scores.CurrentLeadingTeam, scores.GetScore(second), scores.GetTeamScores()[EPawBrawlTeam.Red]));
        // Another peer may have seen less of the fight: the host's word counts.
        scores.Settle(EPawBrawlTeam.Red);
        Assert.Equal(EPawBrawlTeam.Red, scores.CurrentLeadingTeam);
    }

    /// <summary>Servers share a folder: only what nobody is at work on may be sent by another one.</summary>
    [Fact]
    public void A_battle_that_was_not_booked_outlives_its_server()
    {
        var kept = UnbookedBattle.Keep(new() { BattleId = "arena", Players = [[new() { PlayerId = "wren", NumberOfCrystals = 12 }]] });
        Assert.Empty(UnbookedBattle.TakeLeftOver());
        kept.LetGo();
        var found = Assert.Single(UnbookedBattle.TakeLeftOver());
        Assert.Equal(("arena", "wren", 12), (found.Outcome.BattleId, found.Outcome.Players![0][0].PlayerId!.Value.Text, found.Outcome.Players[0][0].NumberOfCrystals));
        found.Forget();
        Assert.Empty(UnbookedBattle.TakeLeftOver());
    }

    [Fact]
    public void A_team_shares_by_grades_and_its_best_gets_a_bonus_and_who_only_mines_has_half_of_it()
    {
        var (best, mate, other) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Red, 10), Fighter(EPawBrawlTeam.Blue, 12));
        var scores = Scores((best, 800), (mate, 560), (other, 0));      // 8, 4 and no share
        int[] rewards = [.. new[] { best, mate, other }.Select(p => BattleSettleState.GetPlayerRewardCrystal(p, scores, scores[p.Team][p]))];
        Assert.Equal([20 + 60 + 3, 10 + 60, 6 + 2], rewards);
        float[] ratings = [.. new[] { best, mate, other }.Select(p => BattleSettleState.GetPlayerRewardMMR(p, scores, scores[p.Team][p]))];
        Assert.Equal([4, 2, -6], ratings);
    }

    /// <summary>Two friends' accounts that only mined brought a player three times the crystals, also when he lost. With a tenth for the best.</summary>
    [Theory]
    [InlineData(162, 280, true, 303 + 72)]
    [InlineData(162, 280, false, 722 + 73)]     // Bots agree with nobody
    [InlineData(400, 25, true, 400 + 45)]       // What he carries himself stays his beside weak friends
    public void Friends_who_only_mine_bring_nobody_more_than_bots_would(int carries, int eachMate, bool areFriends, int reward)
    {
        var (player, rival) = (Fighter(EPawBrawlTeam.Red, carries), Fighter(EPawBrawlTeam.Blue, 2000));
        VoduzNetworker[] mates = [Fighter(EPawBrawlTeam.Red, eachMate), Fighter(EPawBrawlTeam.Red, eachMate)];
        if (areFriends)
            foreach (var mate in mates) NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(mate.GetPlayerRef()));
        var scores = Scores((player, 1200), (mates[0], 250), (mates[1], 250), (rival, 900));
        Assert.Equal(reward, BattleSettleState.GetPlayerRewardCrystal(player, scores, scores[player.Team][player]));
    }

    /// <summary>A second account that went in the preparation, or as soon as the fight began, brought four times the crystals.</summary>
    [Fact]
    public void Whoever_leaves_leaves_the_others_what_they_would_have_got_beside_a_bot()
    {
        var (stays, leaves) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Red, 300));
        foreach (var avatar in (VoduzNetworker[])[stays, leaves])
        {
            avatar.InitializePerformanceTracker();
            foreach (var deed in (EPTStat[])[EPTStat.DamageDealt, EPTStat.CrystalsGainedFromAllSources, EPTStat.DamageAbsorbed]) avatar.PerformanceTracker!.Add(deed, 2000, reportToVoduzMaster: false);
        }
        int beside = Reward();
        leaves.PerformanceTracker!.Add(EPTStat.DurationAFK, 180, reportToVoduzMaster: false);
        Assert.Equal((beside, 0), (Reward(), leaves.PerformanceTracker.GetScore()));
        Assert.InRange(beside, 61, 320);

        int Reward()
        {
            var scores = PerformanceTracker.GetAllScore();
            return BattleSettleState.GetPlayerRewardCrystal(stays, scores, scores[stays.Team][stays]);
        }
    }

    [Fact]
    public void A_draw_between_teams_changes_no_rating()
    {
        var (one, other) = (Fighter(EPawBrawlTeam.Red, 0), Fighter(EPawBrawlTeam.Blue, 0));
        var scores = Scores((one, 800), (Fighter(EPawBrawlTeam.Red, 0), 0), (other, 0));
        Assert.Equal([0, 0], new[] { one, other }.Select(p => BattleSettleState.GetPlayerRewardMMR(p, scores, scores[p.Team][p])));
    }

    /// <summary>
    /// Six accounts of one player that shared the crystals, let each other shine, or let one of the winners do nothing came to the top of the league
    /// four times as fast as anybody alone. Who honestly loses to friends pays no more than to bots, and nobody loses by winning.
    /// </summary>
    /// <param name="scores">Of the people; they come before the bots, and the earlier the richer they are.</param>
    [Theory]
    [InlineData(1, 9, "1200", "8")]
    [InlineData(1, 0, "1200 1200 1200", "4 4 4")]
    [InlineData(1, 0, "1200 1200 1200 1200", "3 3 3 3")]
    [InlineData(1, 0, "1200 1200 1200 1200 1200 1200", "2 2 2 2 2 2")]
    [InlineData(1, 9, "680 680 680 680 680 680", "5 3 1 -1 -3 -5")]
    [InlineData(3, 9, "900", "4")]
    [InlineData(3, 9, "900 900 900 900", "4 4 4 -2")]           // three friends and somebody beside bots
    [InlineData(3, 9, "1200 1200 1200 100", "6 6 6 -6")]
    [InlineData(3, 9, "900 900 520 900", "4 4 1 -2")]
    [InlineData(3, 9, "900 900 100 900 900 900", "4 4 1 -2 -2 -2")]
    [InlineData(3, 9, "1200 1200 1200 1200 1200 1200", "5 5 5 -2 -2 -2")]
    [InlineData(1, 9, "1200 1200 1200 1200 1200 100", "4 2 0 -2 -4 0", -40, 50)] // the last is far better: nobody fights for anything with him
    [InlineData(3, 9, "1200 1200 1200 1200 1200 100", "2 2 2 -3 -3 0", -40, 50)]
    [InlineData(1, 0, "1200 1200 1200 1200 1200 1200", "0 0 0 0 0 0", -5)]
    [InlineData(1, 0, "0 0 0 0 0 0", "1 -3 -3 -3 -3 -3")]                   // they do not even fight
    [InlineData(1, 60, "1200 0 0 0 0 0", "8 -4 -4 -4 -4 -4", 25)]           // who meets such people wins as much as against bots
    [InlineData(1, 9, "680 680 680 680 680 680", "5 3 1 -1 -3 -5", 30)]
    [InlineData(1, 9, "900 900 900 900 900 100", "4 2 0 -2 -4 0", 44, -94)] // the last has nothing that he could lose
    [InlineData(1, 60, "1200 0 0 0 0 0", "3 -3 -3 -3 -3 -3", -50)]          // from people who have nothing left to lose nobody wins anything
    [InlineData(3, 9, "250 250 250 250 250 250", "1 1 1 -5 -5 -5", -46)]    // newcomers, whose victories are worth little and whose grades are bad
    [InlineData(1, 9, "250 250 250 250 250 250", "1 -2 -3 -4 -5 -5", -46)]
    [InlineData(3, 9, "900 900 900", "4 4 4", 30)]                          // against bots alone
    [InlineData(3, 9, "900 900 900 900 900 900", "3 3 3 -3 -3 -3", 30)]
    [InlineData(3, 9, "520", "0", -20, 60)]                                 // who wins badly against bots that are no match for him has not lost
    public void People_who_agree_on_how_a_match_ends_gain_no_more_rating_than_equals_usually_do(int team, int apart, string scores, string changes, int rating = -40, int lastOneIsAhead = 0)
    {
        int[] people = [.. scores.Split(' ').Select(int.Parse)];
        var avatars = Enumerable.Range(0, 6).Select(i => Fighter(EPawBrawlTeam.Red + i / team, i < people.Length ? Math.Max(0, 60 - i * apart) : 3)).ToList();
        foreach (var (i, avatar) in avatars.Index())
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!;
            (seat.IsBot, seat.BattleCount, seat.Rating) = (i >= people.Length, 200, i == people.Length - 1 ? rating + lastOneIsAhead : rating);
        }
        m_Arena.Frames(2);
        var all = Scores([.. avatars.Select((avatar, i) => (avatar, i < people.Length ? people[i] : 900))]);
        Assert.Equal(changes, string.Join(' ', avatars.Take(people.Length).Select(avatar => BattleSettleState.CreatePlayerInputData(avatar, all).MmrChange)));
        m_Arena.TakeErrors();
    }

    /// <summary>With new friends in each match, or such as lose on purpose, the best could climb for ever.</summary>
    [Theory]
    [InlineData(200, 0, -3f, false)]
    [InlineData(200, 45, 0.3f, false)]
    [InlineData(200, 45, 0.9f, true)]
    [InlineData(4, 0, -3f, true)]
    [InlineData(200, 45, null, false)]  // a player
    [InlineData(200, 0, null, true)]
    public void Only_a_beginner_rises_by_those_who_are_far_weaker_and_nobody_else_sinks_by_such_people(int battles, float rating, float? difficulty, bool counts)
    {
        var (winner, rival) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Blue, 4));
        foreach (var avatar in (VoduzNetworker[])[winner, rival])
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!;
            (seat.BattleCount, seat.Rating, seat.IsBot) = (battles, avatar == winner ? rating : -10, avatar == rival && difficulty != null);
        }
        MatchmakingData.BotDifficulty = difficulty;
        if (difficulty != null) rival.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>().SetupVoduzBotApp(rival);
        var scores = Scores((winner, 800), (rival, 0));
        Assert.Equal(counts, BattleSettleState.CreatePlayerInputData(winner, scores).MmrChange > 0);
        rival.AddCrystal(50, harvested: false, ignoreStats: true);
        m_Arena.Frames(2);
        scores = Scores((winner, 300), (rival, 800));
        Assert.Equal(counts || difficulty != null, BattleSettleState.CreatePlayerInputData(winner, scores).MmrChange < 0);
        m_Arena.TakeErrors(); // this floor has no places for bots
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]     // the match has ended with them, at a moment of their choice
    public void Who_has_left_loses_with_his_team_or_when_nobody_plays_on_and_gets_nothing_when_it_wins(bool anybodyStays)
    {
        if (anybodyStays) NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(77));
        var (winner, loser, bot) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Blue, 5), Fighter(EPawBrawlTeam.Blue, 4));
        foreach (var avatar in (VoduzNetworker[])[winner, loser, bot])
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!;
            seat.PlayFabID = avatar.Team.ToString();
            if (avatar == bot) seat.IsBot = true;
            else seat.HandToBot(isInFight: true);
        }
        var scores = Scores((winner, 800), (loser, 0), (bot, 0));
        var reports = new[] { winner, loser, bot }.Select(p => BattleSettleState.CreatePlayerInputData(p, scores)).Select(static p => (p.PlayerId!.Value.Text, p.HasLeft, p.NumberOfCrystals, p.MmrChange > 0, p.MmrChange < 0));
        Assert.Equal([("Red", true, 0, false, !anybodyStays), ("Blue", true, 0, false, true)], reports.Take(2));
        Assert.True(string.IsNullOrEmpty(reports.Last().Text));
    }

    /// <summary>
    /// A beginner's rivals take their time. A friend who needs no such help ends it: whoever brought a second account that left at once won two
    /// matches of three, and twice the crystals. To beat them is worth what they were on the average: here he leaves after four fifths of the match.
    /// </summary>
    [Theory]
    [InlineData("-6.6 -6.6 -710", 0)]
    [InlineData("0.5 1.0 10", 0, 200)]
    [InlineData("0.3 0.5 -13", 0, 3, 200)]
    [InlineData("1.0 1.0 50", 200, 200)]
    [InlineData("0.5 -5.4 0", 200, 2)]
    [InlineData("1.0 0.0 50", 200, -2)]    // a beginner on its own side
    public void Bots_suit_the_players_who_are_there(string difficulties, params int[] battles)
    {
        GameRules.SetCurrentGameRules(Array.Find(GameRules.GetGameRulesTable(), static rules => rules.Name == "TeamVS")!.GetGameRulesHash());
        MatchmakingData.SlotCount = 4;
        PawBrawlNetworkerHelper.SpawnTimerNetworker(m_Arena.Match.Runner);
        NetworkTimer.SetGameSessionTimeMax(100);
        NetworkTimer.JumpTimeForward(80);
        var (avatars, rival) = (battles.Select(count => Fighter(count < 0 ? EPawBrawlTeam.Blue : EPawBrawlTeam.Red, 0)).ToList(), Fighter(EPawBrawlTeam.Blue, 0));
        foreach (var avatar in avatars.Append(rival))
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!;
            (seat.Team, seat.Rating, seat.IsBot, seat.BattleCount) = (avatar.Team, 50, avatar == rival, avatars.IndexOf(avatar) is >= 0 and var i ? Math.Abs(battles[i]) : 0);
        }
        var bot = rival.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>();
        bot.SetupVoduzBotApp(rival);
        float before = bot.BotBlackboard.BotDifficulty;
        avatars[0].ReplaceAsBot();
        Assert.Equal(difficulties, FormattableString.Invariant($"{before:0.0} {bot.BotBlackboard.BotDifficulty:0.0} {rival.NetworkPlayerStatus!.Rating:0}"));
    }

    /// <summary>Programs could stand there day and night.</summary>
    [Fact]
    public void Who_has_done_nothing_has_no_part_in_what_his_team_has_won()
    {
        var (mate, idle) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Red, 0));
        mate.InitializePerformanceTracker();
        idle.InitializePerformanceTracker();
        mate.PerformanceTracker!.Add(EPTStat.CrystalsGainedFromAllSources, 1, reportToVoduzMaster: false);
        idle.PerformanceTracker!.Add(EPTStat.DamageAbsorbed, 900, reportToVoduzMaster: false);
        var scores = Scores((mate, 0), (idle, 27));
        Assert.Equal([(true, 1), (false, 0)], new[] { mate, idle }.Select(p => BattleSettleState.CreatePlayerInputData(p, scores)).Select(static p => (p.NumberOfCrystals > 0, p.PerformanceScore)));
    }

    [Fact]
    public void Alone_everybody_keeps_his_own_and_equals_share_place_and_title()
    {
        var (first, second, third) = (Fighter(EPawBrawlTeam.Red, 10), Fighter(EPawBrawlTeam.Blue, 10), Fighter(EPawBrawlTeam.Green, 5));
        var scores = Scores((first, 680), (second, 680), (third, 620));
        int[] rewards = [.. new[] { first, second, third }.Select(p => BattleSettleState.GetPlayerRewardCrystalFFA(p, scores, scores[p.Team][p]))];
        Assert.Equal([10 + 60 + 1, 10 + 1, 5], rewards);
        float[] ratings = [.. new[] { first, second, third }.Select(p => BattleSettleState.GetPlayerRewardMMR(p, scores, scores[p.Team][p]))];
        Assert.Equal([2, 2, -2.5f], ratings);
    }
}
