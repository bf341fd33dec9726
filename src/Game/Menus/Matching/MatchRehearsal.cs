using System.Reflection;
using Newtonsoft.Json.Linq;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Programs;
using PawBrawl.GRules;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Menus.Matching;

/// <summary>
/// While the player is in the lobby, another thread builds the models of his first match and runs code that would else be compiled under his eyes.
/// Both happen once on a device and in a program; later ones find it done. The match's package comes each time, a little in each frame.
/// </summary>
public static class MatchRehearsal
{
    /// <summary>The match's interface, the largest template of all.</summary>
    const string c_Interface = "MainMenu/PBPlayCanvas";

    static CancellationTokenSource? s_Stop;

    public static void Start()
    {
        Stop();
        AssetLoader.LoadAssetPackageAsync(EBundle.PawBrawl, static _ => World.Assets.Find(typeof(SceneObject), c_Interface, ""));
        var stop = (s_Stop = new()).Token;
        var (types, models) = (World.Assets.Types, World.Options.Headless ? null : Visuals.Current.Models);
        new Thread(() => Run(types, models, stop)) { Name = "Rehearsal", IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
    }

    /// <summary>The machine is needed for the match itself.</summary>
    public static void Stop()
    {
        s_Stop?.Cancel();
        s_Stop = null;
    }

    static void Run(ContentTypes types, ModelLibrary? models, CancellationToken stop)
    {
        try
        {
            HostedRehearsal.Run();
            types.LearnAll(stop);
            ReadOnlySpan<Assembly> parts = [typeof(World).Assembly, typeof(Networking).Assembly, typeof(MatchRehearsal).Assembly];
            MethodRehearsal.RunWritten(typeof(MatchRehearsal).Assembly, stop);
            foreach (var part in parts) MethodRehearsal.RunEnumerations(part, stop);
            foreach (var part in parts) MethodRehearsal.Run(part, stop);
            PawBrawlServerSessionCookie.Read(new PawBrawlServerSessionCookie().ToJson());
            foreach (var rules in (ReadOnlySpan<GameRulesData>)[GameRules.GetDefaultFFA(), GameRules.GetDefaultTeamVs()]) _ = JObject.FromObject(rules).ToObject<GameRulesData>()!.ToString();
            foreach (string folder in (ReadOnlySpan<string>)["Common/Scenery", "Pickups", "Weapons", "Characters", "Units", "Ultimates"]) models?.BuildAhead(folder, stop);
        }
        // The match itself will fail in the same place, and log it.
        catch (Exception e) when (e is not OutOfMemoryException) { }
    }
}
