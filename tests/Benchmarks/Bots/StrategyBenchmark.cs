/*
 * Plays matches in which one player follows a plan among bots, and turns them into figures for
 * each mode and plan. Measure lists the wanted matches and hands them to Play, which first takes
 * over what the RESULTS file already holds and then shares out the rest among worker threads. Each
 * match runs in a SeparateProgram of its own, where Follow comes before Start, Start before Play,
 * and the results are asked for last. The results come back in no fixed order, so Measure picks
 * them by mode and plan.
 */
using System.Collections.Concurrent;
using System.Globalization;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>
/// What pays: one player follows a plan among bots. No plan may win most of the time, and a match must not be decided early.
/// The environment's MATCHES are played with each plan in each mode; PLANS and TEAM (1 or 3) ask for some of them,
/// and RESULTS names a file to which each match is written once it is over: a second run plays only what is missing there.
/// </summary>
public sealed class StrategyBenchmark : Benchmark
{
    /// <summary>
    /// Counted in entries of Leaders and Leads from the end; the figures read one entry as one
    /// second.
    /// </summary>
    const int c_Late = 30;

    /// <summary>
    /// A null bound means none: MostWins and MostKept go to the figure as they are, and a
    /// comparison with a null FewestChanges is false, so that figure is left out.
    /// </summary>
    static readonly (string Name, string Map, int Team, double MostWins, double? MostKept, double? FewestChanges)[] s_Modes =
        [("six alone", "LD02", 1, 30, null, null), ("3 against 3", "LD04", 3, 65, 70, 1)];

    static int Count => int.Parse(Ask("MATCHES") ?? "30", CultureInfo.InvariantCulture);

    public override IEnumerable<Figure> Measure()
    {
        string[] plans = Ask("PLANS")?.Split(' ') ?? Enum.GetNames<EPlan>();
        // TEAM is compared as text: 3 keeps only the mode with teams of three, and a number that
        // no mode has leaves nothing to play.
        var modes = s_Modes.Where(static mode => Ask("TEAM") is not { } team || team == $"{mode.Team}").ToArray();
        // The seed is the outermost loop, so every plan and mode meets the same seeds, and a run
        // that is broken off has covered the plans about evenly.
        var played = Play([.. from seed in Enumerable.Range(1, Count) from plan in plans from mode in modes select (mode.Name, mode.Map, mode.Team, plan, seed)]);
        foreach (var mode in modes)
        {
            foreach (string plan in plans)
            {
                // The follower's four numbers are the place counted from 1, crystals, knock-outs,
                // and times knocked out.
                var mine = played.Where(match => match.Mode == mode.Name && match.Plan == plan).Select(static match => match.Player).ToList();
                string name = $"{mode.Name}, {plan}";
                // A mixture is no plan in five words, and a bot is one.
                yield return Figure.Share($"{name}: won", mine.Select(static player => player[0] == 1), plan is nameof(EPlan.Mix) or nameof(EPlan.Bot) ? null : mode.MostWins);
                yield return new($"{name}: crystals", mine.Average(static player => player[1]), "");
                yield return new($"{name}: knock-outs", mine.Average(static player => player[2]), "");
                yield return new($"{name}: knocked out", mine.Average(static player => player[3]), "");
            }
            // Matches of all the plans are pooled here. Shorter ones are left out, because the
            // ranges from the end need 30 entries; Leads must be as long as Leaders for the same
            // reason.
            var late = played.Where(match => match.Mode == mode.Name && match.Leaders.Length > c_Late).ToList();
            var leaders = late.Select(static match => match.Leaders[^c_Late..]).ToList();
            yield return new($"{mode.Name}: lead 30 s before the end", late.Average(static match => match.Leads[^c_Late]), "");
            yield return Figure.Share($"{mode.Name}: who led 30 s before the end won", leaders.Select(static last => last[0] == last[^1]), mode.MostKept);
            // Pairs each entry with the one after it, 29 pairs in all: leaders 1, 1, 2, 1 would
            // give two changes.
            double changes = leaders.Average(static last => last.Zip(last.Skip(1)).Count(static pair => pair.First != pair.Second));
            yield return new($"{mode.Name}: lead changes in the last 30 s", changes, "");
            // Turns a minimum into a figure with the bound 0: an average of 0.4 changes where 1 is
            // wanted is reported as 0.6 missing.
            if (changes < mode.FewestChanges) yield return new($"{mode.Name}: lead changes missing", mode.FewestChanges.Value - changes, "", 0);
        }
    }

    static List<(string Mode, string Plan, int[] Player, int[] Leaders, int[] Leads)> Play((string Mode, string Map, int Team, string Plan, int Seed)[] matches)
    {
        var results = new ConcurrentBag<(string, string, int[], int[], int[])>();
        if (Ask("RESULTS") is { } known && File.Exists(known))
            foreach (string[] match in File.ReadLines(known).Select(static line => line.Split(';')))
            {
                // A line counts only if its mode, plan and seed are still wanted. A second line
                // for the same match finds nothing, since the first has taken the match off the
                // list.
                int i = Array.FindIndex(matches, one => (one.Mode, one.Plan, $"{one.Seed}") == (match[0], match[1], match[2]));
                if (i < 0) continue;
                // Fields 3 to 6 are the player's numbers, 7 the leaders and 8 the leads. This must
                // agree with the line written below, whose last field is not read back.
                results.Add((match[0], match[1], [.. match[3..7].Select(int.Parse)], Numbers(match[7]), Numbers(match[8])));
                matches = [.. matches[..i], .. matches[(i + 1)..]];
            }
        // Starts at -1 because Increment returns the new value, so the first worker gets index 0
        // and no two get the same match.
        int next = -1;
        Task.WaitAll([.. Enumerable.Range(0, Math.Max(1, Environment.ProcessorCount / 2)).Select(_ => Task.Factory.StartNew(() =>
        {
            for (int i; (i = Interlocked.Increment(ref next)) < matches.Length;)
            {
                var (mode, map, team, plan, seed) = matches[i];
                using var program = new SeparateProgram(typeof(BotMatch));
                program.Call("Follow", plan);
                program.Call("Start", map, team, seed, -1f);
                string[] lines = program.Call<string[]>("Play");
                var (player, leaders, leads) = (program.Call<int[]>("FollowersResult"), program.Call<int[]>("Leaders"), program.Call<int[]>("Leads"));
                results.Add((mode, plan, player, leaders, leads));
                if (Ask("RESULTS") is not { } file) continue;
                // The workers share one file, so the lock keeps their lines whole. Semicolons part
                // the fields and are therefore replaced within the match's own lines.
                lock (results) File.AppendAllText(file, $"{mode};{plan};{seed};{string.Join(';', player)};{string.Join(' ', leaders)};{string.Join(' ', leads)};{string.Join('|', lines.Select(static line => line.Replace(';', ',')))}\n");
            }
        }, TaskCreationOptions.LongRunning))]);
        return [.. results];
    }

    static int[] Numbers(string line) => [.. line.Split(' ').Select(int.Parse)];

    /// <summary>
    /// An empty variable counts as unset, so the defaults apply to it as well.
    /// </summary>
    static string? Ask(string name) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : null;
}
