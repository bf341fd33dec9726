using System.Collections.Concurrent;
using System.Globalization;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>What bots spend a match on: to be read after each change of their missions. The environment's MATCHES may ask for more, and STORIES name a folder into which goes what each of them did, second by second.</summary>
public sealed class HabitsBenchmark : Benchmark
{
    static readonly (string Name, string Map, int Team)[] s_Modes = [("six alone", "LD02", 1), ("3 against 3", "LD04", 3), ("2 against 2", "LD02", 2)];

    static int Count => int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "12", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure()
    {
        var played = new ConcurrentBag<(int Mode, string[] Match, string[] Diary)>();
        Parallel.For(0, Count, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, seed =>
        {
            using var program = new SeparateProgram(typeof(BotMatch));
            program.Call("Start", s_Modes[seed % 3].Map, s_Modes[seed % 3].Team, seed + 1, -1f);
            played.Add((seed % 3, program.Call<string[]>("Play"), [.. program.Call<string[]>("Diary"), $"crystals mined;{program.Call<int[]>("Crystals")[0]}"]));
            foreach (string error in program.Call<string[]>("Errors").Distinct().Take(3)) Console.WriteLine("  error: " + error);
            if (Environment.GetEnvironmentVariable("STORIES") is { Length: > 0 } folder) File.WriteAllLines(Path.Combine(folder, $"{s_Modes[seed % 3].Name} {seed}.txt"), program.Call<string[]>("Story"));
        });
        foreach (var mode in played.GroupBy(match => match.Mode).OrderBy(mode => mode.Key))
        {
            string name = s_Modes[mode.Key].Name;
            var heads = mode.Select(match => match.Match[0].Split(';')).ToList();
            yield return new($"{name}: knock-outs a player", mode.Average(match => match.Match.Skip(1).Average(line => Number(line.Split(';')[2]))), "");
            yield return new($"{name}: lead changes in the last two minutes", heads.Average(head => Number(head[0])), "");
            yield return new($"{name}: longest that a bot stood", heads.Max(head => Number(head[2])), "s", 3);
            foreach (string idle in heads.Select(head => head[3]).Where(places => places.Length > 0)) Console.WriteLine("  idle: " + idle);
            foreach (int place in new[] { 0, 2 }) yield return new($"{name}: crystals of place {place + 1}", mode.Average(match => Number(match.Match[place + 1].Split(';')[1])), "");
            int players = mode.Sum(match => match.Match.Length - 1);
            foreach (var entry in mode.SelectMany(match => match.Diary).Select(line => line.Split(';')).GroupBy(line => line[0]).OrderBy(entry => entry.Key))
                yield return new($"{name}, a player: {entry.Key}", entry.Sum(line => Number(line[1])) / players, "");
        }
    }

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
