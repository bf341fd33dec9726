using System.Diagnostics;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Saves;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Match.Sparring;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Benchmarks.Services;

/// <summary>How long the game at 60 frames a second waits from a sign-in until it knows all that the player owns.</summary>
public sealed class SignInBenchmark : Benchmark
{
    const int c_Rounds = 15;

    public override IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        double first, later;
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(folder, "Services") }))
        using (var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder }))
        {
            server.Ready.Wait();
            game.AddContent();
            RSD.SetRSDPath(SparringMatch.c_Sheets);
            ServiceAddress.Own = Task.FromResult(server.Address);
            new SceneObject("Saves").Add<MainSave>();
            // Each start of the program has asked this before.
            var build = new EnvQueryContext().GetBuildVersion(Revision.c_RevisionNumber).ToItem();
            game.Until(() => build.IsCompleted);
            first = SignIn(game);
            later = Enumerable.Range(0, c_Rounds).Select(_ => SignIn(game)).Order().ElementAt(c_Rounds / 2);
        }
        Directory.Delete(folder, recursive: true);
        yield return new("sign-in: a new player until all data is there, first time in a run", first, "ms", 500);
        yield return new("sign-in: until all data is there", later, "ms", 500);
    }

    static double SignIn(TestGame game)
    {
        bool isDone = false;
        void Done() => isDone = true;
        _ = ClientPlayFabManager.Instance;
        ClientPlayFabManager.AllDataRequestSuccess += Done;
        var clock = Stopwatch.StartNew();
        ClientPlayFabManager.AuthenticationModule!.Authenticate(EPlayFabAuthenticationTypes.Guest);
        while (!isDone)
        {
            Thread.Sleep(TimeSpan.FromSeconds(TestGame.c_Frame));
            game.Frames();
        }
        ClientPlayFabManager.AllDataRequestSuccess -= Done;
        return clock.Elapsed.TotalMilliseconds;
    }
}
