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
        var idle = new double[6]; var last = new System.Numerics.Vector3[6]; var prev = System.Diagnostics.Stopwatch.StartNew();
        var time = new Dictionary<string, int>();
        for (int s = 0; s < 1200 && !PBPlayAppState.Instance!.IsGameOver; s++)
        {
            game.Seconds(0.2);
            int n = 0;
            foreach (var b in VoduzBotBaseApp.Instances)
            {
                var bb = b.BotBlackboard; var p = bb.VoduzNetworker.Object.Position;
                time[bb.BotMission.ToString()] = time.GetValueOrDefault(bb.BotMission.ToString()) + 1;
                if (System.Numerics.Vector3.Distance(p, last[n]) > 0.5f || bb.VoduzNetworker.Killed || bb.VoduzNetworker.CooldownController!.GetRemainingTime(PawBrawl.Match.Control.EVoduzActionInput.Attack) > 0) { if (idle[n] > 2.5) Console.WriteLine($"   bot {n} idled {idle[n]:0.0} until {s / 5.0}"); (idle[n], last[n]) = (0, p); }
                else if ((idle[n] += 0.2) is > 2.5 and < 2.75) Console.WriteLine($"   bot {n} idle at {s / 5.0}: {bb.BotState} {bb.BotMission} {bb.BotAction} {bb.BotParallelAction} life {bb.VoduzNetworker.Life} at {p} to {bb.GoToTarget} {bb.BotTarget}");
                n++;
            }
            if (s % 25 == 0) Console.WriteLine($"{s / 5,3} " + string.Join(" | ", VoduzBotBaseApp.Instances.Select(b => { var bb = b.BotBlackboard; var p = bb.VoduzNetworker.Object.Position; return $"{bb.BotMission,-8} {bb.VoduzNetworker.Life,3:0} {bb.VoduzNetworker.CrystalCount,3} {p.X,3:0},{p.Z,3:0}"; })));
        }
        Console.WriteLine($"real {prev.Elapsed.TotalSeconds:0.0} s, kills {VoduzNetworker.Players.Sum(p => p.Kill)}; " + string.Join(", ", time.Select(t => $"{t.Key} {t.Value / 60.0:0.0}%")));
        foreach (var e in game.TakeErrors().GroupBy(e => e).OrderByDescending(g => g.Count()).Take(20)) Console.WriteLine($"{e.Count()} x {e.Key}");
        yield break;
    }
}
