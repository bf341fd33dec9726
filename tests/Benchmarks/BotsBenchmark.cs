using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Benchmarks;

public sealed class BotsBenchmark : Benchmark
{
    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        World.Scenes.Source = game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
        game.Loop.Add(new InputDevices());
        game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        Networking.Current.Directory = new LocalDirectory([]);
        PBPlayFast.Prepare("LD02", 1, bots: null, EGameMode.Single);
        World.Scenes.Load("PBPlay");
        game.Until(() => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() == "Battlefield", 60);
        VoduzNetworker.MainPlayer.ReplaceAsBot();
        for (int s = 0; s < 120; s++)
        {
            game.Seconds(1);
            Console.WriteLine($"{s,3} " + string.Join(" | ", VoduzBotBaseApp.Instances.Select(b => { var bb = b.BotBlackboard; var p = bb.VoduzNetworker.Object.Position; return $"{bb.BotState.ToString()[..4]} {bb.BotMission,-10} {bb.BotAction.Replace("ActionState", ""),-16} {bb.BotParallelAction,-10} {bb.VoduzNetworker.Life,3:0} {bb.VoduzNetworker.CrystalCount,3} {p.X,3:0},{p.Z,3:0}"; })));
        }
        foreach (var e in game.TakeErrors().GroupBy(e => e).OrderByDescending(g => g.Count()).Take(20)) Console.WriteLine($"{e.Count()} x {e.Key}");
        yield break;
    }
}
