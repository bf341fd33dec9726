using System.Diagnostics;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;

namespace PawBrawl.EndToEnd;

/// <summary>Every script in tests/Roads is played from the start of the game to its last line, without a window.</summary>
public sealed class RoadTests
{
    /// <summary>Of game time; real time is much less.</summary>
    const double c_LongestRoad = 600;

    static string Folder => Path.Combine(ProgramOptions.FindContent(), "..", "tests", "Roads");

    public static TheoryData<string> Roads => [.. Directory.GetFiles(Folder, "*.script").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Roads))]
    public void Every_road_leads_to_its_end(string road)
    {
        string data = Directory.CreateTempSubdirectory("road").FullName;
        Play(road, data, new LocalServerOptions { DataFolder = Path.Combine(data, "Services") });
        TestFolder.Delete(data);
    }

    /// <summary>Where the way to the results takes longer than a match that has ended waits for its host.</summary>
    [Fact]
    public void A_slow_machine_shows_the_results_of_its_match()
    {
        string data = Directory.CreateTempSubdirectory("road").FullName;
        using (var services = new RestartableServices(new LocalServerOptions { DataFolder = Path.Combine(data, "Services") }))
        using (var served = new ServedGame(services.Address, data))
        {
            var game = served.Game;
            game.Until(static () => GameAppState.ActiveSubFsm?.TopState is PlayState, 4);
            game.Loop.Add(new ScriptRunner(Path.Combine(Folder, "match alone.script"), [.. served.Parts, typeof(RoadTests).Assembly]));
            game.Until(() =>
            {
                served.Pace();
                return EPBPlaySubState.BattleSettle.Equals(PBPlayAppState.Instance?.StateMachine?.TopStateReference);
            }, 120);
            game.Until(static () => GameManager.Instance.Live() is { GameEnd: not EGameEnd.Count });
            World.Clock.LongestFrame = 1; // the script loses its patience, which does not matter from here on
            for (int i = 0; i < 1000 && !EGameScene.PBEndGame.Equals(GameAppState.ActiveSubFsm?.TopStateReference); i++) game.Loop.Frame(1);
            Assert.Equal(6, PBPlayDataManager.Instance.PlayerStatusDatas.Count);
            Assert.All(game.TakeErrors(), static error => Assert.Matches("A state is running for more that 20 seconds|EntrySkill duration abnormal|match alone.script", error));
        }
        TestFolder.Delete(data);
    }

    /// <param name="pace">Milliseconds between frames, where the game meets others that live in real time: its clock is theirs, however slow the machine. As fast as it can without.</param>
    internal static void Play(string road, string data, LocalServerOptions options, int? pace = null)
    {
        using var services = new RestartableServices(options);
        using var served = new ServedGame(services.Address, data);
        var game = served.Game;
        game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState, 4);
        var script = game.Loop.Add(new ScriptRunner(Path.Combine(Folder, road + ".script"), [.. served.Parts, typeof(RoadTests).Assembly]));
        var clock = Stopwatch.StartNew();
        for (double now = 0, next; pace is { } rest && now < c_LongestRoad && !game.Loop.IsQuitting; now = next)
        {
            Thread.Sleep(rest);
            next = clock.Elapsed.TotalSeconds;
            game.Loop.Frame(next - now);
        }
        game.Until(() =>
        {
            served.Pace();
            return game.Loop.IsQuitting;
        }, c_LongestRoad);
        if (script.HasFailed)
        {
            string lines = string.Join('\n', game.Lines.TakeLast(60).Select(static line => line.Text));
            game.TakeErrors();
            Assert.Fail(lines);
        }
        if (services.HaveBeenAway) Assert.All(game.TakeErrors(), static error => Assert.Matches("Connection refused|We found no party|We could not open the party", error));
    }
}
