using PawBrawl.App.Flow;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Services.Screens;

namespace PawBrawl.EndToEnd;

/// <summary>Every script in tests/Roads is played from the start of the game to its last line, without a window.</summary>
public sealed class RoadTests
{
    /// <summary>Of game time; real time is much less.</summary>
    const double c_LongestRoad = 600;

    /// <summary>Milliseconds in a frame.</summary>
    const int c_Nap = 5;

    static string Folder => Path.Combine(ProgramOptions.FindContent(), "..", "tests", "Roads");

    public static TheoryData<string> Roads => [.. Directory.GetFiles(Folder, "*.script").Select(file => Path.GetFileNameWithoutExtension(file)).Order()];

    [Theory]
    [MemberData(nameof(Roads))]
    public void Every_road_leads_to_its_end(string road)
    {
        string data = Directory.CreateTempSubdirectory("road").FullName;
        using (var services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(data, "Services") }))
        using (var served = new ServedGame(services, data))
        {
            var game = served.Game;
            // The services answer in real time, the script counts the game's: whatever covers the screen gets some of both.
            game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState, 4);
            var script = game.Loop.Add(new ScriptRunner(Path.Combine(Folder, road + ".script"), served.Parts));
            game.Until(() =>
            {
                if (LoadingScreen.IsShowing) Thread.Sleep(c_Nap);
                return game.Loop.IsQuitting;
            }, c_LongestRoad);
            Assert.False(script.HasFailed, string.Join('\n', game.Lines.TakeLast(20)));
        }
        TestFolder.Delete(data);
    }
}
