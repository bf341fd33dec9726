/*
 * Measures whole game frames of a headless single-player match on LD02 with six added avatars.
 * After the set-up has settled for a second, Run steps the game tick by tick, has LetGo fire one
 * avatar's ultimate at fixed intervals, and notes the time and the allocated bytes of each tick in
 * two shared lists. A warm-up goes through the same Run, and its samples are thrown away before
 * the run that counts.
 */
using System.Diagnostics;
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Objects;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Control;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks;

/// <summary>The server's share of six avatars who shoot at each other all the time and let an ultimate go every few seconds.</summary>
public sealed class ShotsBenchmark : Benchmark
{
    /// <summary>
    /// With 97 ticks between ultimates and six avatars, each one has its turn every 582 ticks,
    /// about 9.7 seconds at 60 a second.
    /// </summary>
    const int c_WarmUp = 8, c_Seconds = 30, c_Rate = 60, c_EveryTicks = 97;

    /// <summary>
    /// Runs in step with s_Ultimates by index; its length also sets how many avatars there are.
    /// </summary>
    static readonly string[] s_Weapons = ["TennisBall", "BasketBall", "Boomrang", "RubberArrows", "Hammer", "TennisBall"];
    static readonly string[] s_Ultimates = ["Aegis", "TotemOfBlessing", "MeateorCreator", "CounterStrike", "SecondWind", "TotemOfBlessing"];

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        World.Scenes.Source = game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        World.Scenes.Load("LD02");
        game.Frames(3);
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "benchmark"));
        game.Until(() => start.IsCompleted);
        for (int i = 0; i < s_Weapons.Length; i++)
        {
            // Places avatar i on a circle of radius 3, 60 degrees further than the last, so six of
            // them close the ring.
            var way = Vector3.Transform(new(3, 0, 0), Angles.ToRotation(0, 60 * i, 0));
            start.Result!.AddPartner(i % 2 == 0 ? EPawBrawlTeam.Red : EPawBrawlTeam.Blue, way with { Y = 0.5f }, s_Weapons[i]).Ultimate = s_Ultimates[i];
        }
        game.Seconds(1);

        var (times, bytes) = (new List<double>(), new List<double>());
        void Run(int seconds)
        {
            for (int tick = 0; tick < seconds * c_Rate; tick++)
            {
                // Tick 0 takes player 0, tick 97 player 1, and tick 582 player 0 again, so Players
                // must hold at least six.
                if (tick % c_EveryTicks == 0) LetGo(VoduzNetworker.Players[tick / c_EveryTicks % s_Weapons.Length]);
                long allocated = GC.GetAllocatedBytesForCurrentThread(), before = Stopwatch.GetTimestamp();
                game.Frames();
                times.Add(Stopwatch.GetElapsedTime(before).TotalMilliseconds);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - allocated);
            }
        }
        WarmUp(() => Run(c_WarmUp));
        times.Clear();
        bytes.Clear();
        Run(c_Seconds);
        // Sorting puts the median in the middle: 30 seconds give 1800 samples, and index 900 is
        // read.
        times.Sort();
        bytes.Sort();
        yield return new("six avatars with shots and spells: server, a tick", times[times.Count / 2], "ms", 0.3);
        yield return new("six avatars with shots and spells: allocated, usual tick", bytes[bytes.Count / 2], "B", 512);
        yield return new("six avatars with shots and spells: allocated, on average", bytes.Average(), "B");
    }

    static void LetGo(VoduzNetworker avatar)
    {
        // Has to come before the press, which would otherwise depend on how much the avatar had
        // charged by fighting.
        avatar.FillUtimate();
        avatar.VoduzController!.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
    }
}
