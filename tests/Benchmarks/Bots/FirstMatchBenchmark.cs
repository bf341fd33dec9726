using System.Collections.Concurrent;
using System.Globalization;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Whether a newcomer wins his first match, as he should nearly always, and has a good chance in the next. The environment's MATCHES may ask for more.</summary>
public sealed class FirstMatchBenchmark : Benchmark
{
    static int Count => int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "24", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure()
    {
        var first = Play(isFirst: true);
        yield return Figure.Share("first matches that a newcomer does not win", first.Select(static match => match[0] > 1), 5);
        yield return new("his place", first.Average(static match => match[0]), "");
        yield return new("his crystals", first.Average(static match => match[1]), "");
        yield return new("crystals of his best rival", first.Average(static match => match[2]), "");
        yield return new("how often he falls", first.Average(static match => match[3]), "");
        yield return new("how often he makes others fall", first.Average(static match => match[4]), "");
        yield return new("longest that a rival stood", first.Max(static match => match[5]) / 10.0, "s", 4);
        var second = Play(isFirst: false);
        yield return Figure.Share("second matches that he does not win", second.Select(static match => match[0] > 1), 50);
        yield return new("his place in them", second.Average(static match => match[0]), "");
        yield return new("how often he falls in them", second.Average(static match => match[3]), "");
    }

    static ConcurrentBag<int[]> Play(bool isFirst)
    {
        var played = new ConcurrentBag<int[]>();
        Parallel.For(0, Count, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, seed =>
        {
            using var program = new SeparateProgram(typeof(FirstMatch));
            played.Add(program.Call<int[]>("Play", seed + 1, isFirst));
            foreach (string error in program.Call<string[]>("Errors").Distinct().Take(3)) Console.WriteLine("  error: " + error);
        });
        return played;
    }
}
