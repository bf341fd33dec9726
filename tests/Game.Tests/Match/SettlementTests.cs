using System.Numerics;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Units;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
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
    public void A_team_shares_by_grades_and_its_best_gets_a_bonus()
    {
        var (best, mate, other) = (Fighter(EPawBrawlTeam.Red, 20), Fighter(EPawBrawlTeam.Red, 10), Fighter(EPawBrawlTeam.Blue, 12));
        var scores = Scores((best, 800), (mate, 560), (other, 0));      // 8, 4 and no share
        int[] rewards = [.. new[] { best, mate, other }.Select(p => BattleSettleState.GetPlayerRewardCrystal(p, scores, scores[p.Team][p]))];
        Assert.Equal([20 + 60 + 3, 10 + 60, 2], rewards);
        float[] ratings = [.. new[] { best, mate, other }.Select(p => BattleSettleState.GetPlayerRewardMMR(p, scores, scores[p.Team][p]))];
        Assert.Equal([4, 2, -6], ratings);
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

    /// <summary>Six guests who shared the crystals and let each other shine could all go to the top of the league.</summary>
    [Theory]
    [InlineData(6, 1, 0, 1200, 0)]
    [InlineData(4, 1, 0, 1200, 0)]      // and beat two bots together
    [InlineData(3, 1, 0, 1200, 9)]      // what the first three places are worth
    [InlineData(6, 3, 0, 1200, 0)]
    [InlineData(6, 3, 0, 100, 0)]       // one of the winners does nothing
    [InlineData(6, 1, 9, 1200, 0)]
    [InlineData(6, 1, 9, 100, 0)]
    public void People_among_themselves_gain_no_more_rating_than_they_lose(int people, int team, int apart, int first, float together)
    {
        var avatars = Crowd(people, team, i => i < people ? 20 + i * apart : 3);
        if (team > 1) avatars[0].AddCrystal(1, harvested: false, ignoreStats: true);
        m_Arena.Frames(2);
        var scores = Scores([.. avatars.Select((avatar, i) => (avatar, i == 0 ? first : 1200))]);
        float[] changes = [.. avatars.Take(people).Select(avatar => BattleSettleState.GetPlayerRewardMMR(avatar, scores, scores[avatar.Team][avatar]))];
        Assert.Equal((together, apart > 0 || team > 1 || together > 0), (MathF.Round(changes.Sum(), 3), changes.Max() > 1));
        m_Arena.TakeErrors();
    }

    /// <summary>He once paid for all three of them, and the weakest lost by winning.</summary>
    [Theory]
    [InlineData(900, 3, 3, 3, -3)]
    [InlineData(520, 3, 3, 1, -2)]
    public void One_person_beside_bots_loses_to_three_friends_what_he_would_lose_to_bots(int weakest, params int[] expected)
    {
        var avatars = Crowd(people: 4, team: 3, static i => i < 3 ? 20 : 10);
        var scores = Scores([.. avatars.Select((avatar, i) => (avatar, i == 2 ? weakest : 900))]);
        Assert.Equal(expected, avatars.Take(4).Select(avatar => (int)MathF.Round(BattleSettleState.GetPlayerRewardMMR(avatar, scores, scores[avatar.Team][avatar]))));
        m_Arena.TakeErrors();
    }

    /// <summary>Who kept all people away was two points a match better off.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    public void Whoever_is_as_good_as_his_rivals_keeps_his_rating_whether_they_are_people_or_bots(int people)
    {
        var avatars = Crowd(people, team: 1, static i => 20 + i * 9);
        int[] grades = [1200, 900, 700, 1000, 800, 1100];
        float change = 0;
        // Each has been everything once, from the best to the last.
        for (int turn = 0; turn < avatars.Count; turn++)
        {
            for (int i = 0; i < avatars.Count; i++) avatars[i].CrystalCount = 20 + (i + turn) % avatars.Count * 9;
            m_Arena.Frames(2);
            var scores = Scores([.. avatars.Select((avatar, i) => (avatar, grades[(i + turn) % avatars.Count]))]);
            change += avatars.Take(people).Sum(avatar => BattleSettleState.GetPlayerRewardMMR(avatar, scores, scores[avatar.Team][avatar]));
        }
        Assert.Equal(0, change, 0.01f);
        m_Arena.TakeErrors();
    }

    /// <summary>Six with seats, the first of them people.</summary>
    List<VoduzNetworker> Crowd(int people, int team, Func<int, int> crystals)
    {
        var avatars = Enumerable.Range(0, 6).Select(i => Fighter(EPawBrawlTeam.Red + i / team, crystals(i))).ToList();
        foreach (var avatar in avatars) NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(avatar.GetPlayerRef()))!.IsBot = avatars.IndexOf(avatar) >= people;
        return avatars;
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

    /// <summary>A beginner's rivals take their time. A friend who needs no such help ends it.</summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 0, 200)]
    public void Beginners_alone_meet_bots_that_take_their_time(bool dawdle, params int[] battles)
    {
        for (int i = 0; i < battles.Length; i++)
        {
            var seat = NetworkPlayerStatus.SpawnPlayerStatus(m_Arena.Match.Runner, new PlayerRef(i + 1))!;
            (seat.Team, seat.BattleCount) = (EPawBrawlTeam.Red, battles[i]);
        }
        Assert.Equal(dawdle, BotDifficultyHelper.ComputeBotDifficulty(EPawBrawlTeam.Blue) < 0);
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
