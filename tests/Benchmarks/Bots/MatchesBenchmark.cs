using System.Collections.Concurrent;
using System.Diagnostics;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>A hundred whole matches of all modes on both maps, which bots play at full speed: each must end without an error, and with a winner.</summary>
public sealed class MatchesBenchmark : Benchmark
{
    const int c_Matches = 100;

    static readonly (string Map, int Team)[] s_Modes = [("LD02", 1), ("LD02", 2), ("LD02", 3), ("LD04", 1), ("LD04", 2), ("LD04", 3)];

    public override IEnumerable<Figure> Measure()
    {
        ConcurrentBag<string> errors = [], wrongBooks = [];
        ConcurrentBag<(int Team, double Changes, double KnockOuts, int[] Crystals)> matches = [];
        int next = 0, undecided = 0;
        var clock = Stopwatch.StartNew();
        Task.WaitAll([.. Enumerable.Range(0, Math.Max(1, Environment.ProcessorCount / 2)).Select(_ => Task.Factory.StartNew(() =>
        {
            for (int seed; (seed = Interlocked.Increment(ref next)) <= c_Matches;)
            {
                var (map, team) = s_Modes[seed % s_Modes.Length];
                using var program = new SeparateProgram(typeof(BotMatch));
                program.Call("Start", map, team, seed, -1f);
                var lines = program.Call<string[]>("Play");
                matches.Add((team, double.Parse(lines[0].Split(';')[0]), lines.Skip(1).Average(line => double.Parse(line.Split(';')[2])), program.Call<int[]>("Crystals")));
                foreach (string fault in program.Call<string[]>("CrystalFaults")) wrongBooks.Add($"{map}, {team} a side, seed {seed}: {fault}");
                if (!program.Call<bool>("HasWinner")) Interlocked.Increment(ref undecided);
                foreach (string error in program.Call<string[]>("Errors")) errors.Add($"{map}, {team} a side, seed {seed}: {error}");
            }
        }, TaskCreationOptions.LongRunning))]);
        foreach (string error in wrongBooks.Distinct().Take(20).Concat(errors.Distinct().Take(10))) Console.WriteLine("  " + error);
        yield return new("errors in the log of a hundred matches", errors.Count, "", 0);
        yield return new("matches without a winner", undecided, "", 0);
        yield return new("times that crystals came from nowhere, went nowhere or were not on a player's account", wrongBooks.Count, "", 0);
        string[] fates = ["mined", "lost to rivals", "picked up", "left lying"];
        foreach (var (i, fate) in fates.Index()) yield return new($"crystals {fate} in a match", matches.Average(match => match.Crystals[i]), "");
        foreach (var mode in matches.GroupBy(match => match.Team).OrderBy(mode => mode.Key))
        {
            string name = mode.Key == 1 ? "six alone" : $"{mode.Key} against {mode.Key}";
            yield return new($"{name}: knock-outs a player", mode.Average(match => match.KnockOuts), "");
            yield return new($"{name}: lead changes in the last two minutes", mode.Average(match => match.Changes), "");
        }
        yield return new("a match, on one core", clock.Elapsed.TotalSeconds * Math.Max(1, Environment.ProcessorCount / 2) / c_Matches, "s");
    }
}
