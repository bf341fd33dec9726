using PawBrawl.Data.Sheets.General;
using PawBrawl.EndToEnd;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Scripting;
using PawBrawl.Engine.Sound;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks;

/// <summary>Somebody goes to the same places again and again: what each visit leaves behind adds up over an evening.</summary>
public sealed class VisitsBenchmark : Benchmark
{
    /// <summary>Visits that fill what is kept for the next ones, and those that must then add nothing.</summary>
    const int c_First = 20, c_More = 10;

    /// <summary>For so long rivals come in clothes that nobody has worn yet: models stay once they have been seen.</summary>
    const int c_FirstMatches = 30;

    const int c_Looks = 5, c_Rest = 200;

    /// <summary>kB. A screen that stays alive is larger.</summary>
    const double c_Most = 100;

    const string c_Home = "at MainMenuLobby 60s\nnewcomer\nwait 30\n";

    static readonly (string Place, string Way)[] s_Places =
    [
        ("match", "match LD02 1\nat Battlefield 60s\nbotplay\nwait 600\nclock 2\nat ResultScreen 60s\nwait 60\npress HomeButton\n"),
        ("shop", "press ShopButton\nat EssentialShop 30s\nwait 30\npress OtherShopsButton\nat ShopSelection 30s\npress FashionButton\nat FashionShop 30s\nwait 60\npress BackButton\nat ShopSelection 30s\nscreen MainMenuLobby\n"),
        ("wardrobe", "screen FashionMenu\nat FashionMenu 30s\nwait 60\nscreen MainMenuLobby\n"),
        ("team", "screen BuddiesSelectionTeamMenu\nat BuddiesSelectionTeamMenu 30s\nwait 60\nscreen MainMenuLobby\n"),
        ("league", "screen LeagueMenu\nat LeagueMenu 30s\nwait 60\nscreen MainMenuLobby\n"),
        ("mail", "screen Mail\nat Mail 30s\nwait 60\nscreen MainMenuLobby\n"),
        ("friends", "screen FriendList\nat FriendList 30s\nwait 60\nscreen MainMenuLobby\n"),
        ("party", "party new\nwait 100\nparty leave\nwait 60\nscreen MainMenuLobby\n"),
        ("lands", "scene ActionWorld\nat ActionWorld 60s\nwait 120\nscene PBMainLobby\n"),
        ("map", "press HubButton\nat Overworld 60s\nwait 120\nscene PBMainLobby\n"),
        ("adventure", "scene PBVivuvevIvovaruva\nwait 150\nscene PBMainLobby\n"),
    ];

    /// <summary>Nobody listens. The game shows everything all the same, as it does in a window.</summary>
    sealed class NoEars : ISoundOutput
    {
        public bool Start(SoundPull pull) => false;
        public void Dispose() { }
    }

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        var figures = new List<Figure>();
        using (var services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(folder, "Services") }))
        using (var served = new ServedGame(services.Address, folder, ears: new NoEars()))
        {
            services.Ready.Wait();
            served.EnterLobby();
            // Nobody asks in the middle of it how the game is.
            MonetizationRSD.Instance!.RateGameFrequency = null;
            foreach (var (place, way) in s_Places)
            {
                Play(served, folder, way, place == "match" ? c_FirstMatches : c_First);
                double before = Kept();
                Play(served, folder, way, c_More);
                figures.Add(new($"visits: held more after each, {place}", (Kept() - before) / c_More * 1000, "kB", c_Most));
            }
        }
        Directory.Delete(folder, recursive: true);
        return figures;
    }

    /// <summary>The least of a few looks: what other threads are just building is gone at the next one.</summary>
    static double Kept() => Enumerable.Range(0, c_Looks).Min(static _ =>
    {
        Thread.Sleep(c_Rest);
        return Held();
    });

    static void Play(ServedGame served, string folder, string way, int times)
    {
        string file = Path.Combine(folder, "visits.script");
        File.WriteAllText(file, string.Concat(Enumerable.Repeat(way + c_Home, times)));
        var script = served.Game.Loop.Add(new ScriptRunner(file, [.. served.Parts, typeof(ServedGame).Assembly]));
        served.Game.Until(() =>
        {
            served.Pace();
            // No window draws the portraits that screens wait for.
            Visuals.Current.AnswerUnseen();
            return script.HasEnded;
        }, 3600);
        if (script.HasFailed) throw new InvalidOperationException(string.Join('\n', served.Game.TakeErrors()));
    }
}
