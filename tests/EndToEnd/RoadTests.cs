using System.Reflection;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.LocalServices;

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
        Assembly[] parts = [typeof(World).Assembly, Assembly.Load("PawBrawl.Game")];
        using (var services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(data, "Services") }))
        using (var game = new TestGame(new GameOptions { Headless = true, Development = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = data }))
        {
            ServiceAddress.Own = Task.FromResult(services.Address);
            World.Scenes.Source = game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(parts)));
            game.Loop.Add(new InputDevices());
            game.Loop.Add(new UserInterface());
            World.Scenes.Load("Boot");
            // The services answer in real time, the script counts the game's.
            game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState, 4);
            var script = game.Loop.Add(new ScriptRunner(Path.Combine(Folder, road + ".script"), parts));
            game.Until(() => game.Loop.IsQuitting, c_LongestRoad);
            Assert.False(script.HasFailed, string.Join('\n', game.Lines.TakeLast(20)));
        }
        Directory.Delete(data, recursive: true);
    }
}
