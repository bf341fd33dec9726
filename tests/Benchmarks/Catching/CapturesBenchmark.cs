/*
 * Measures each capture game at each difficulty and derives from that the chance of a catch for
 * each net and age. Worker threads take the kinds one by one, and each keeps its own
 * SeparateProgram of CaptureGames for all that it plays. Only when all are done does a further
 * program reckon the catches, since Catch needs the complete arrays.
 */
using System.Diagnostics;
using System.Globalization;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Harness;
using PawBrawl.Modes.ActionWorld.Capture;

namespace PawBrawl.Benchmarks.Catching;

/// <summary>How often an average hand wins each of the small games, and what that comes to with each net and age.</summary>
public sealed class CapturesBenchmark : Benchmark
{
    const int c_Games = (int)ECaptureQTE.Count, c_Difficulties = (int)EDifficultyQTE.Count, c_Oldest = 5;

    /// <summary>Of each kind. The environment's GAMES may ask for fewer.</summary>
    static int Count => int.Parse(Environment.GetEnvironmentVariable("GAMES") ?? "100", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure()
    {
        // One element for each kind, at game times c_Difficulties plus difficulty. Each index goes
        // to one worker, so the writes need no lock.
        var (won, perfect, seconds) = (new double[c_Games * c_Difficulties], new double[c_Games * c_Difficulties], new double[c_Games * c_Difficulties]);
        var clock = Stopwatch.StartNew();
        int next = -1, errors = 0;
        Task.WaitAll([.. Enumerable.Range(0, Math.Max(1, Environment.ProcessorCount / 2)).Select(_ => Task.Factory.StartNew(() =>
        {
            using var program = new SeparateProgram(typeof(CaptureGames));
            for (int i; (i = Interlocked.Increment(ref next)) < won.Length;)
            {
                // Division and remainder undo the index: with three difficulties, 7 would be game
                // 2, difficulty 1. The seed hangs on the kind and not on the worker that happens
                // to take it.
                double[] played = program.Call<double[]>("Play", i / c_Difficulties, i % c_Difficulties, Count, i + 1);
                (won[i], perfect[i], seconds[i]) = (played[0] / Count, played[1] / Count, played[2] / Count);
            }
            // Asked for once, after the worker's last kind and while its program still runs.
            string[] log = program.Call<string[]>("Errors");
            foreach (string error in log.Take(3)) Console.WriteLine("  " + error);
            Interlocked.Add(ref errors, log.Length);
        }, TaskCreationOptions.LongRunning))]);
        Console.WriteLine($"{won.Length * Count} games took {clock.Elapsed.TotalSeconds:0} s");
        yield return new("captures: errors", errors, "", 0);
        for (int i = 0; i < won.Length; i++)
        {
            string game = $"captures: {(ECaptureQTE)(i / c_Difficulties)}, {(EDifficultyQTE)(i % c_Difficulties)}";
            yield return new(game + ", won", 100 * won[i], "%");
            yield return new(game + ", flawless", 100 * perfect[i], "%");
            yield return new(game + ", length", seconds[i], "s");
        }
        using var rules = new SeparateProgram(typeof(CaptureGames));
        for (int net = 0; net < (int)ENetType.Count; net++)
            for (int age = 1; age <= c_Oldest; age++)
                yield return new($"captures: net {(ENetType)net}, age {age}", 100 * rules.Call<double>("Catch", net, age, won, perfect), "%");
    }
}
