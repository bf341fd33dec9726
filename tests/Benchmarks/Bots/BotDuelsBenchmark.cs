using System.Collections.Concurrent;
using System.Globalization;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>How much a bot's difficulty counts: its duels against an average player, with each weapon in turn. The environment's DUELS may ask for fewer or more.</summary>
public sealed class BotDuelsBenchmark : Benchmark
{
    static readonly string[] s_Weapons = ["Hammer", "TennisBall", "BasketBall", "Boomrang", "RubberArrows"];

    /// <summary>What they should win, in percent.</summary>
    static readonly (float Difficulty, double Won)[] s_Wanted = [(0, 10), (0.25f, 26), (0.5f, 42), (0.75f, 57), (0.95f, 70)];

    static int Count => int.Parse(Environment.GetEnvironmentVariable("DUELS") ?? "200", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure()
    {
        var wins = new ConcurrentDictionary<float, int[]>();
        Parallel.ForEach(s_Wanted, new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, wanted =>
        {
            using var program = new SeparateProgram(typeof(Duel));
            program.Call("Start", 1);
            wins[wanted.Difficulty] = [.. Enumerable.Range(0, Count).Select(i => program.Call<int>("Fight", wanted.Difficulty, s_Weapons[i % s_Weapons.Length]))];
        });
        foreach (var (difficulty, won) in s_Wanted)
        {
            var decided = wins[difficulty].Where(winner => winner >= 0).ToList();
            yield return new($"difficulty {difficulty:0.0#}: won of {decided.Count} decided, wanted {won} %", 100 * decided.DefaultIfEmpty().Average(), "%");
        }
    }
}
