using System.Diagnostics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Services.Packages;

namespace PawBrawl.Benchmarks;

/// <summary>What the screen of a full match costs, painting included: the difference between frames with and without it.</summary>
public sealed class HudBenchmark : Benchmark
{
    const int c_Rounds = 12, c_Frames = 60;

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        game.AddContent();
        game.Loop.Add(new Visuals());
        game.Loop.Add(new InputDevices());
        var ui = game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        game.Until(() => packages.IsCompleted);
        PBPlayFast.Prepare("LD02", 1, null, EGameMode.Single);
        World.Scenes.Load("PBPlay");
        game.Until(() => PBPlayAppState.Instance?.StateMachine?.TopStateReference is EPBPlaySubState.Battlefield, 60);
        VoduzNetworker.MainPlayer.ReplaceAsBot();

        void Frame()
        {
            game.Frames();
            foreach (var _ in ui.Paint()) { }
        }
        for (int i = 0; i < 20 * c_Frames; i++) Frame();
        yield return Compare("match of 6 in full fight: its screen, a frame", Frame, 0.5).Time;
        UnitNetworker.StopAll();
        for (int i = 0; i < 3 * c_Frames; i++) Frame();
        var (time, bytes) = Compare("the same while everybody stands still", Frame, 0.5);
        yield return time;
        yield return bytes;
        game.TakeErrors(); // skills that were stopped half-way say so
    }

    /// <summary>The screen is switched on and off in turns, so that both halves meet the same fight.</summary>
    static (Figure Time, Figure Bytes) Compare(string name, Action frame, double budget)
    {
        List<double>[] times = [[], []], bytes = [[], []];
        for (int round = 0; round < 2 * c_Rounds; round++)
        {
            int half = round % 2;
            PawBrawlGameUI.Instance!.Object.SetActive(half == 0);
            for (int i = 0; i < 10; i++) frame();
            for (int i = 0; i < c_Frames; i++)
            {
                long before = Stopwatch.GetTimestamp(), allocated = GC.GetAllocatedBytesForCurrentThread();
                frame();
                times[half].Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
                bytes[half].Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
            }
        }
        PawBrawlGameUI.Instance!.Object.SetActive(true);
        return (new(name, Middle(times[0]) - Middle(times[1]), "ms", budget), new(name + ": allocated", Middle(bytes[0]) - Middle(bytes[1]), "B", 0));
    }

    static double Middle(List<double> values)
    {
        values.Sort();
        return values[values.Count / 2];
    }
}
