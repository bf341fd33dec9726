using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Bots.Maps;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>What bots cost, and what matches come to when they play them.</summary>
public sealed class BotsBenchmark : Benchmark
{
    const int c_Begins = 600, c_WarmUp = 300, c_Ticks = 3600, c_TellEach = 20;

    static readonly (string Name, string Map, int Team)[] s_Modes = [("six alone", "LD02", 1), ("3 against 3", "LD04", 3), ("2 against 2", "LD04", 2)];

    static int Threads => Math.Max(1, Environment.ProcessorCount / 2);

    /// <summary>Enough to see that nothing is wrong; for balance, the environment's MATCHES asks for a thousand. RESULTS names a file to which each match is written once it is over.</summary>
    static int Count => int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "60", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure() => Costs().Concat(Matches());

    /// <summary>Six bots in the middle of a match: all that they think, see and steer in a tick, and none of what their avatars do.</summary>
    static IEnumerable<Figure> Costs()
    {
        using var match = new BotMatch();
        match.Start("LD02", 1, seed: 3, difficulty: 0.6f);
        match.Frames(c_Begins);
        var eyes = VoduzBotBaseApp.Instances.Select(static bot => bot.BotBlackboard.VoduzNetworker.Object.Find(nameof(BotZoneDetector))!.Get<BotZoneDetector>()!).ToArray();
        foreach (var bot in VoduzBotBaseApp.Instances) bot.TQActive = false;
        var times = new List<double>();
        var allocated = new List<double>();
        void Run(int ticks)
        {
            for (int tick = 0; tick < ticks; tick++)
            {
                match.Frames(1);
                long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
                for (int i = 0; i < VoduzBotBaseApp.Instances.Count; i++)
                {
                    VoduzBotBaseApp.Instances[i].FixedUpdate();
                    VoduzBotBaseApp.Instances[i].Update();
                }
                InfluenceMapManager.Instance!.UpdateNextMap();
                // Each looks around ten times a second.
                eyes[tick % eyes.Length].Refresh();
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                allocated.Add(GC.GetAllocatedBytesForCurrentThread() - bytes);
            }
        }
        WarmUp(() => Run(c_WarmUp));
        times.Clear();
        allocated.Clear();
        Run(c_Ticks);
        times.Sort();
        yield return new("six bots, a tick", times[times.Count / 2], "ms", 0.1);
        yield return new("six bots, a tick, on average", times.Average(), "ms");
        allocated.Sort();
        yield return new("six bots, allocated in a tick without a blow", allocated[c_Ticks / 2], "B", 0);
        yield return new("six bots, allocated a tick, on average with their blows", allocated.Average(), "B");
    }

    static IEnumerable<Figure> Matches()
    {
        var played = Play();
        for (int i = 0; i < s_Modes.Length; i++)
            foreach (var figure in Figures(s_Modes[i].Name, [.. played.Where(match => match.Mode == i).Select(match => match.Lines)])) yield return figure;
        foreach (var figure in Balance("all modes", [.. played.SelectMany(match => Players(match.Lines))])) yield return figure;
    }

    static IEnumerable<Figure> Figures(string mode, string[][] played)
    {
        if (played.Length == 0) yield break;
        var players = played.SelectMany(match => match.Skip(1).Select(line => line.Split(';'))).ToList();
        var heads = played.Select(match => match[0].Split(';')).ToList();
        yield return new($"{mode}: knock-outs a player", players.Average(p => Number(p[2])), "");
        yield return new($"{mode}: lead changes in the last two minutes", heads.Average(h => Number(h[0])), "");
        yield return new($"{mode}: seconds", heads.Average(h => Number(h[1])), "s");
        yield return new($"{mode}: longest that a bot stood", heads.Max(h => Number(h[2])), "s");
        foreach (string idle in heads.Select(h => h[3]).Where(p => p.Length > 0).Take(10)) Console.WriteLine("  idle: " + idle);
        int half = Half(played[0]);
        foreach (int place in new[] { 0, half, 2 * half - 1 }) yield return new($"{mode}: crystals of place {place + 1}", players.Where(p => Number(p[0]) == place).Average(p => Number(p[1])), "");
        foreach (var figure in Balance(mode, [.. played.SelectMany(Players)])) yield return figure;
    }

    /// <summary>What those had with them who did well.</summary>
    static IEnumerable<Figure> Balance(string mode, List<(string[] Player, bool IsBetter)> players) =>
        from kind in new (string Name, int[] Columns)[] { ("weapon", [3]), ("ultimate", [4]), ("buddy", [5, 6, 7]) }
        from item in kind.Columns.SelectMany(column => players.Select(p => (Item: p.Player[column], p.IsBetter))).GroupBy(p => p.Item).OrderBy(item => item.Key)
        select new Figure($"{mode}: {kind.Name} {item.Key} in the better half", 100 * item.Average(p => p.IsBetter ? 1 : 0), "%");

    /// <summary>The modes take turns, so that whoever breaks it off has something of each.</summary>
    static List<(int Mode, string[] Lines)> Play()
    {
        var results = new ConcurrentBag<(int, string[])>();
        int next = -1;
        string? file = Environment.GetEnvironmentVariable("RESULTS");
        var clock = Stopwatch.StartNew();
        Task.WaitAll([.. Enumerable.Range(0, Math.Min(Threads, Count)).Select(_ => Task.Factory.StartNew(() =>
        {
            for (int i; (i = Interlocked.Increment(ref next)) < Count;)
            {
                int mode = i % s_Modes.Length;
                using var program = new SeparateProgram(typeof(BotMatch));
                program.Call("Start", s_Modes[mode].Map, s_Modes[mode].Team, i + 1, -1f);
                string[] lines = program.Call<string[]>("Play");
                results.Add((mode, lines));
                if (results.Count % c_TellEach == 0) Console.Error.WriteLine($"{results.Count} of {Count} matches after {clock.Elapsed.TotalSeconds:0} s");
                if (file == null) continue;
                lock (results) File.AppendAllLines(file, lines.Select(line => $"{s_Modes[mode].Name};{i};{line}"));
            }
        }, TaskCreationOptions.LongRunning))]);
        Console.WriteLine($"{Count} matches took {clock.Elapsed.TotalSeconds:0} s");
        return [.. results];
    }

    static int Half(string[] match) => (match.Length - 1) / 2;
    static IEnumerable<(string[], bool)> Players(string[] match) => match.Skip(1).Select((line, place) => (line.Split(';'), place < Half(match)));
    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
