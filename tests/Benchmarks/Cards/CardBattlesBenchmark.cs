/*
 * Has the computer play raids at two paces and duels between two teams, and reports wins, lengths
 * and errors. Raids and Duels both go through Play, which spreads the battles over worker threads
 * and reads each result line into a Battle. A worker keeps one SeparateProgram for a batch of
 * battles, collects its errors and then starts a new one. Measure is lazy, so a group is played
 * only when its first figure is asked for.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using PawBrawl.Harness;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Benchmarks.Cards;

/// <summary>What card battles come to when the computer plays them, on the rules of the game itself.</summary>
public sealed class CardBattlesBenchmark : Benchmark
{
    /// <summary>
    /// Battles that one program plays in a row before a new one takes its place.
    /// </summary>
    const int c_BattlesAGame = 50;

    sealed record Battle(bool IsWon, double Seconds, double BossLife, double Hearts, double OtherHearts, double Ultimates, string[] Own, string[] Others);

    static int Threads => Math.Max(1, Environment.ProcessorCount / 2);

    /// <summary>Of each kind. The environment's MATCHES may ask for fewer.</summary>
    static int Count => int.Parse(Environment.GetEnvironmentVariable("MATCHES") ?? "1000", CultureInfo.InvariantCulture);

    /// <summary>
    /// Pace 0 leaves the computer's own pace as it is; any other sets the seconds between the
    /// player's cards.
    /// </summary>
    public override IEnumerable<Figure> Measure() => Raids("beginner, a card every 5.5 s", 0).Concat(Raids("keen player, a card every 1.5 s", 1.5f)).Concat(Duels());

    static IEnumerable<Figure> Raids(string player, float pace)
    {
        // The keen player gets a quarter of the battles, 250 of 1000, but at least one.
        var raids = Play(EBattleMode.Raid, pace, pace > 0 ? Math.Max(1, Count / 4) : Count, out int errors);
        yield return new($"raids, {player}: errors", errors, "", 0);
        yield return new($"raids, {player}: won", 100 * raids.Average(static b => b.IsWon ? 1 : 0), "%");
        // If no raid was won, DefaultIfEmpty makes this 0, where Average alone would throw.
        yield return new($"raids, {player}: seconds of those won", raids.Where(static b => b.IsWon).Select(static b => b.Seconds).DefaultIfEmpty().Average(), "s");
        yield return new($"raids, {player}: life left of the boss when lost", raids.Where(static b => !b.IsWon).Select(static b => b.BossLife).DefaultIfEmpty().Average(), "");
        yield return new($"raids, {player}: ultimates", raids.Average(static b => b.Ultimates), "");
    }

    static IEnumerable<Figure> Duels()
    {
        var duels = Play(EBattleMode.PVP, 0, Count, out int errors);
        yield return new("versus: errors", errors, "", 0);
        yield return new("versus: won by the first side", 100 * duels.Average(static b => b.IsWon ? 1 : 0), "%");
        yield return new("versus: seconds", duels.Average(static b => b.Seconds), "s");
        // Reckons with 6 hearts for both sides together: 2 and 1 left make 3 lost.
        yield return new("versus: hearts lost by both", duels.Average(static b => 6 - b.Hearts - b.OtherHearts), "");
        yield return new("versus: decided before the time is up", 100 * duels.Average(static b => b.Hearts <= 0 || b.OtherHearts <= 0 ? 1 : 0), "%");
        // Each battle counts for both teams, with the result turned round for the second. A
        // species that stands on both sides thus gets one win and one loss.
        foreach (var species in duels.SelectMany(static b => b.Own.Select(s => (Species: s, b.IsWon)).Concat(b.Others.Select(s => (Species: s, IsWon: !b.IsWon)))).GroupBy(static s => s.Species).OrderBy(static s => s.Key))
            yield return new($"versus: {species.Key} on the winning side", 100 * species.Average(static s => s.IsWon ? 1 : 0), "%");
    }

    static List<Battle> Play(EBattleMode mode, float pace, int count, out int errors)
    {
        var results = new ConcurrentBag<Battle>();
        // A lambda cannot capture an out parameter, so the workers add up their errors in a local,
        // which is copied once all are done.
        int next = 0, wrong = 0;
        var clock = Stopwatch.StartNew();
        Task.WaitAll([.. Enumerable.Range(0, Math.Min(Threads, count)).Select(_ => Task.Factory.StartNew(() =>
        {
            // Spares starting a program when no seed is left. Another worker may still take the
            // last one in between; then the inner loop ends at once.
            while (next < count)
            {
                using var program = new SeparateProgram(typeof(CardBattles));
                // The batch limit is tested before a seed is drawn, so a full batch does not use
                // up a seed that nobody would play.
                for (int i = 0; i < c_BattlesAGame && Interlocked.Increment(ref next) is var seed && seed <= count; i++) results.Add(Read(program.Call<string>("Play", (int)mode, seed, pace)));
                // Must be asked for before the program is disposed. Three errors are printed, but
                // all are counted.
                string[] log = program.Call<string[]>("Errors");
                foreach (string error in log.Take(3)) Console.WriteLine("  " + error);
                Interlocked.Add(ref wrong, log.Length);
            }
        }, TaskCreationOptions.LongRunning))]);
        errors = wrong;
        Console.WriteLine($"{count} battles of kind {mode} took {clock.Elapsed.TotalSeconds:0} s");
        return [.. results];
    }

    /// <summary>
    /// The order of fields is that of the line which CardBattles.Play puts together; change both at
    /// once. The second team may have no buddies, and then its list is empty.
    /// </summary>
    static Battle Read(string line)
    {
        var parts = line.Split(';');
        double Number(int i) => double.Parse(parts[i], CultureInfo.InvariantCulture);
        return new(parts[0] == "1", Number(1), Number(2), Number(3), Number(4), Number(5), parts[6].Split(','), parts[7].Split(',', StringSplitOptions.RemoveEmptyEntries));
    }
}
