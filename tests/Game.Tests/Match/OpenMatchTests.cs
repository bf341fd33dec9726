using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;

namespace PawBrawl.Game.Tests.Match;

public sealed class OpenMatchTests
{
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
