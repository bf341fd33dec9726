using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Benchmarks;

/// <summary>How long a player waits: ./play from its start to its first picture and to its first screen.</summary>
public sealed partial class StartBenchmark : Benchmark
{
    const int c_Rounds = 5;

    public override IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        var script = Path.Combine(folder, "script.txt");
        File.WriteAllText(script, "until \"First screen\" 60s\nwait 200\nquit\n");
        // Builds the program if need be, and fills its caches.
        var fresh = Start(folder, script);
        var starts = Enumerable.Range(0, c_Rounds).Select(_ => Start(folder, script)).ToArray();
        Directory.Delete(folder, recursive: true);
        yield return new("start: first picture", Middle(starts.Select(s => s.Picture)), "s", 1);
        yield return new("start: first screen", Middle(starts.Select(s => s.Screen)), "s", 4);
        yield return new("start: first screen on a new device", fresh.Screen, "s");
        yield return new("start: sign-in with all data", Middle(starts.Select(s => s.SignIn)), "s", 0.5);
        yield return new("start: sign-in with all data on a new device", fresh.SignIn, "s");
    }

    static double Middle(IEnumerable<double> times) => times.Order().ElementAt(c_Rounds / 2);

    static (double Picture, double Screen, double SignIn) Start(string folder, string script)
    {
        var play = Path.Combine(ProgramOptions.FindContent(), "..", "play");
        using var game = Process.Start(new ProcessStartInfo(play, ["--data", Path.Combine(folder, "Data"), "--script", script]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var noise = game.StandardError.ReadToEndAsync();
        var log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return game.ExitCode == 0 ? (Find("First picture"), Find("First screen"), Find("Signed in with all data in")) : throw new InvalidOperationException(log + noise.Result);

        double Find(string first) => double.Parse(TimeOf().Matches(log).First(m => m.Groups[1].Value == first).Groups[2].Value, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"(First picture|First screen|Signed in with all data in) ([\d.]+) s")]
    private static partial Regex TimeOf();
}
