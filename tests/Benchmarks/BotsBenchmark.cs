/*
 * Lets bots play the three modes and sums up what the matches report as text. Measure takes one
 * mode after the other; Matches has Play run its share of the matches on several threads, each
 * match in a SeparateProgram, and then reads the returned lines by column. The first line of a
 * match is about the match, and each further line is about one player.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using PawBrawl.Benchmarks.Bots;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>What bots cost, how much difficulty counts, and what matches come to when they play them.</summary>
public sealed class BotsBenchmark : Benchmark
{
    static readonly (string Name, string Map, int Team)[] s_Modes = [("six alone", "LD02", 1), ("3 against 3", "LD04", 3), ("2 against 2", "LD04", 2)];

    /// <summary>The environment's MATCHES may ask for fewer.</summary>
    static int Count => int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "1000", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure() => s_Modes.SelectMany(Matches);

    static IEnumerable<Figure> Matches((string Name, string Map, int Team) mode)
    {
        // Count is for all modes together: 1000 gives each of the three 333 matches, and a small
        // number still gives one.
        var played = Play(mode, Math.Max(1, Count / s_Modes.Length));
        // A player's columns are the place from 0, crystals, knock-outs, weapon, ultimate and
        // three buddies.
        var players = played.SelectMany(match => match.Skip(1).Select(line => line.Split(';'))).ToList();
        // The columns here are lead changes, seconds, the longest time a bot stood, and a note on
        // idling that may be empty.
        var heads = played.Select(match => match[0].Split(';')).ToList();
        yield return new($"{mode.Name}: knock-outs a player", players.Average(p => Number(p[2])), "");
        yield return new($"{mode.Name}: lead changes in the last two minutes", heads.Average(h => Number(h[0])), "");
        yield return new($"{mode.Name}: seconds", heads.Average(h => Number(h[1])), "s");
        yield return new($"{mode.Name}: longest that a bot stood", heads.Max(h => Number(h[2])), "s");
        foreach (string idle in heads.Select(h => h[3]).Where(p => p.Length > 0).Take(10)) Console.WriteLine("  idle: " + idle);
        // Places start at 0, so the highest plus one is their number. With places 0 to 5, half is
        // 3, and the figures below are for places 1, 4 and 6.
        int half = players.Max(p => int.Parse(p[0], CultureInfo.InvariantCulture) + 1) / 2;
        foreach (int place in new[] { 0, half, 2 * half - 1 }) yield return new($"{mode.Name}: crystals of place {place + 1}", players.Where(p => Number(p[0]) == place).Average(p => Number(p[1])), "");
        // The three buddy columns are pooled, so a buddy counts the same in whichever it stands.
        // An item held 50 times, 30 of them in places below half, comes to 60 %.
        foreach (var (kind, columns) in new (string, int[])[] { ("weapon", [3]), ("ultimate", [4]), ("buddy", [5, 6, 7]) })
            foreach (var item in columns.SelectMany(c => players.Select(p => (Item: p[c], Better: Number(p[0]) < half))).GroupBy(p => p.Item).OrderBy(g => g.Key))
                yield return new($"{mode.Name}: {kind} {item.Key} in the better half", 100 * item.Average(p => p.Better ? 1 : 0), "%");
    }

    static List<string[]> Play((string Name, string Map, int Team) mode, int count)
    {
        var results = new ConcurrentBag<string[]>();
        int next = 0;
        var clock = Stopwatch.StartNew();
        // No more workers than matches. The count must be at least 1, as Clamp throws when its
        // upper limit is below the lower one.
        Task.WaitAll([.. Enumerable.Range(0, Math.Clamp(Environment.ProcessorCount / 2, 1, count)).Select(_ => Task.Factory.StartNew(() =>
        {
            // Increment returns the new value, so the seeds run from 1 to count, each played once.
            for (int seed; (seed = Interlocked.Increment(ref next)) <= count;)
            {
                using var program = new SeparateProgram(typeof(BotMatch));
                program.Call("Start", mode.Map, mode.Team, seed, -1f);
                results.Add(program.Call<string[]>("Play"));
            }
        }, TaskCreationOptions.LongRunning))]);
        Console.WriteLine($"{count} matches of {mode.Name} took {clock.Elapsed.TotalSeconds:0} s");
        return [.. results];
    }

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
