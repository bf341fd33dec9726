using System.Runtime.CompilerServices;
using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Sparring;
using PawBrawl.Menus.Results;
using PawBrawl.Online.Matchmaking;
using TQMulti.Data;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>The screen on which a match ends.</summary>
public sealed class ResultTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public ResultTests()
    {
        m_Content.Game.Loop.Add(new InputDevices());
        m_Content.Game.Loop.Add(new UserInterface());
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Content.Game.Until(() => packages.IsCompleted);
    }

    public void Dispose()
    {
        PBFTUEManager.UserLogout();
        m_Content.Dispose();
    }

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(1, 0, 1, 0)] // He was told to do something else.
    [InlineData(1, 2, 2, 3)]
    public void A_lesson_counts_when_it_was_asked_for_also_for_whoever_goes_home_before_the_services_have_answered(int games, int step, int gamesAfter, int stepAfter)
    {
        for (int i = 0; i < games; i++) PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        for (int i = 0; i < step; i++) PBFTUEManager.EndFTUEStep(FTUEType.UI);
        var machine = new DynamicFSM("Results");
        machine.RegisterState(new FTUEResultScreenMenuState());
        machine.ChangeState(EPBPlaySubState.ResultScreen);
        machine.Update();
        Assert.Equal(EPBPlaySubState.ResultScreen, machine.TopStateReference);
        machine.Shutdown();
        Assert.Equal((gamesAfter, stepAfter), (PBFTUEManager.CurrentBotGame, PBFTUEManager.CurrentStepUI));
        // Their answer does not count it again.
        m_Content.Game.Seconds(1.5);
        Assert.Equal((gamesAfter, stepAfter), (PBFTUEManager.CurrentBotGame, PBFTUEManager.CurrentStepUI));
    }

    [Theory]
    [InlineData(EPawBrawlTeam.None, "Draw", false)]
    [InlineData(EPawBrawlTeam.Blue, "Defeat", true)]
    public void A_match_without_a_single_crystal_is_lost_by_nobody_and_has_no_first(EPawBrawlTeam winner, string word, bool hasPlaces)
    {
        var (screen, machine) = Show(new() { Team = EPawBrawlTeam.Red }, EArenaGameMode.FreeForAll, crystals: 0, winner);
        Assert.Equal((word, hasPlaces, hasPlaces), (screen.Find("InformationsText")!.Get<Text>()!.Value, screen.Find("Standing")!.Active, screen.Find("Medal")!.ActiveInHierarchy));
        machine.Shutdown();
    }

    [Theory]
    [InlineData(true, 0, false, 0, "You hardly took part, so this match brings you nothing.")]
    [InlineData(false, 299, false, 0, "A share of the crystals takes a score of 300.")]
    [InlineData(false, 299, false, 60, null)]
    [InlineData(false, 700, true, 0, "You had two matches at the same time. Only the one you finished or left first counts.")]
    public void Whoever_gets_no_crystals_is_told_why(bool wasIdle, int score, bool isUnbooked, int paid, string? why)
    {
        MatchmakingData.Public = true;
        var (screen, machine) = Show(new() { Team = EPawBrawlTeam.Red, WasIdle = wasIdle, IsUnbooked = isUnbooked, RewardedCrystal = paid }, EArenaGameMode.TeamVersus, crystals: 200, EPawBrawlTeam.Blue, score);
        Assert.Equal(why, screen.Find("WhyNothing")!.Active ? screen.Find("WhyNothingText")!.Get<Text>()!.Value : null);
        machine.Shutdown();
    }

    [Fact]
    public void Scores_are_written_as_all_numbers_are()
    {
        var (screen, machine) = Show(new() { Team = EPawBrawlTeam.Red }, EArenaGameMode.FreeForAll, crystals: 1100, EPawBrawlTeam.Red, score: 1138);
        var row = screen.FindAll("TotalScoreText").First(static text => text.ActiveInHierarchy);
        Assert.Equal(("1,138", "1,100"), (row.Get<Text>()!.Value, screen.FindAll("CrystalScoreText").First(static text => text.ActiveInHierarchy).Get<Text>()!.Value));
        machine.Shutdown();
    }

    /// <param name="crystals">Of his side.</param>
    (SceneObject Screen, DynamicFSM Machine) Show(PlayerStatusData player, EArenaGameMode mode, int crystals, EPawBrawlTeam winner, int score = 0)
    {
        (player.PlayerName, player.IsMainPlayer) = ("Ada", true);
        PlayerStatusData[] players = [player, new() { PlayerName = "Bo", Team = EPawBrawlTeam.Blue, IsInLeadingTeam = winner == EPawBrawlTeam.Blue }];
        // Without a network there is nothing to make them of.
        var stats = (PlayerStatusData.SStats)RuntimeHelpers.GetUninitializedObject(typeof(PlayerStatusData.SStats));
        stats.PTrackerStats = Enum.GetValues<EPTStat>().ToDictionary(static stat => stat, stat => stat == EPTStat.TotalScore ? score : 0);
        foreach (var one in players) one.UnitStats = Enum.GetValues<EUnitType>().ToDictionary(static unit => unit, _ => stats);
        PBPlayDataManager.Instance.Keep(mode, players, new Dictionary<EPawBrawlTeam, int> { [EPawBrawlTeam.Red] = crystals }, winner);
        var machine = new DynamicFSM("Results");
        machine.RegisterState(new ResultScreenMenuState());
        machine.ChangeState(EPBPlaySubState.ResultScreen);
        machine.Update();
        m_Content.Game.Seconds(0.5);
        return (World.Scenes.Roots().SelectMany(static root => root.FindAll("ResultScreen")).First(), machine);
    }
}
