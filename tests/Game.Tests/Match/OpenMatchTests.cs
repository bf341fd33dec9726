using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;

namespace PawBrawl.Game.Tests.Match;

public sealed class OpenMatchTests
{
    /// <summary>One person can be six guests, match after match. Friends of one household only make room for somebody who has come alone.</summary>
    [Theory]
    [InlineData("aaaaaa", 'b', 5)]
    [InlineData("abbbcc", 'd', 3)]
    [InlineData("aaaabb", 'b', 3)]
    [InlineData("aaaaaa", 'a', -1)]
    [InlineData("aaabbb", 'b', -1)]
    [InlineData("abcdef", 'g', -1)]
    public void Who_comes_from_elsewhere_gets_the_last_seat_of_a_crowd(string seated, char newcomer, int last) => Assert.Equal(last, Seating.LastOfCrowd(seated, newcomer));

    /// <summary>Six accounts of one player brought what a whole match pays to one of them every two minutes.</summary>
    [Fact]
    public void Where_anybody_can_join_a_match_that_is_soon_won_brings_less()
    {
        using var arena = new ArenaGame(isServer: true);
        new SceneObject("Scores").Add<GlobalScoreManager>();
        PawBrawlNetworkerHelper.SpawnTimerNetworker(arena.Match.Runner);
        NetworkTimer.SetGameSessionTimeMax(180);
        NetworkTimer.Instance!.StartTimer();
        var king = arena.AddEnemy(Vector3.Zero);
        king.AddCrystal(1100, harvested: false, ignoreStats: true);
        king.InitializePerformanceTracker();
        king.PerformanceTracker!.Add(EPTStat.CrystalsGainedFromAllSources, 2000, reportToVoduzMaster: false);
        (int Crystals, int? Lasted)[] paid = [.. new[] { 120, 0 }.Select(left =>
        {
            NetworkTimer.JumpTimeForward(NetworkTimer.Instance.Time - left);
            arena.Until(() => NetworkTimer.Instance.Time <= left);
            return (BattleSettleState.CreatePlayerInputData(king, PerformanceTracker.GetAllScore()).NumberOfCrystals ?? 0, BattleSettleState.CreateBattleOutcomeInputData().Lasted);
        })];
        Assert.InRange(paid[0].Crystals, 130, 140);
        Assert.InRange(paid[1].Crystals, 390, 402);
        Assert.Equal([33, 100], paid.Select(static match => match.Lasted));
        arena.TakeErrors();
    }
}
