using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Benchmarks;

/// <summary>
/// How long a player waits: from ./play to its first picture and to the first screen that wants something of him, and from his
/// last press there to the lobby. In a small window, since without a graphics card the drawing would be measured.
/// </summary>
public sealed partial class StartBenchmark : Benchmark
{
    const int c_Rounds = 5;

    const string c_NewPlayer = """
        at TermsOfService 60s
        press AgreeButton
        press GuestLoginButton
        press Validate
        at AvatarCreationMenu 60s
        until "In the lobby" 10s
        quit
        """;

    public override IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        // Builds the program if need be, and fills its caches.
        Start(folder, "Old", "newcomer\nquit");
        var known = Enumerable.Range(0, c_Rounds).Select(_ => Start(folder, "Old", "at MainMenuLobby 60s\nuntil \"First screen\" 10s\nquit")).ToArray();
        var fresh = Enumerable.Range(0, c_Rounds).Select(i => Start(folder, $"New{i}", c_NewPlayer)).ToArray();
        Directory.Delete(folder, recursive: true);
        yield return new("start: first picture", Middle(known, "First picture"), "s", 1);
        yield return new("start: lobby of a known player", Middle(known, "First screen"), "s", 4);
        yield return new("start: terms for a new player", Middle(fresh, "First screen"), "s", 3);
        yield return new("start: last press to lobby", Middle(fresh, "In the lobby"), "s", 3);
    }

    static double Middle(Dictionary<string, double>[] starts, string what) => starts.Select(times => times[what]).Order().ElementAt(c_Rounds / 2);

    static Dictionary<string, double> Start(string folder, string player, string script)
    {
        var file = Path.Combine(folder, "script.txt");
        File.WriteAllText(file, script);
        var play = Path.Combine(ProgramOptions.FindContent(), "..", "play");
        using var game = Process.Start(new ProcessStartInfo(play, ["--size", "320x180", "--data", Path.Combine(folder, player), "--script", file]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var noise = game.StandardError.ReadToEndAsync();
        var log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException(log + noise.Result);
        return TimeOf().Matches(log).ToDictionary(m => m.Groups[1].Value, m => double.Parse(m.Groups[2].Value, CultureInfo.InvariantCulture));
    }

    [GeneratedRegex(@"(First picture|First screen|In the lobby) ([\d.]+) s")]
    private static partial Regex TimeOf();
}
