using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.Desktop.Gallery;

namespace PawBrawl.Benchmarks;

/// <summary>
/// The program itself, played by a script on whatever screen there is. Without a graphics card the processor draws, so
/// the times of the main thread mean little there; the counts are the same everywhere.
/// </summary>
public sealed partial class DrawingBenchmark : Benchmark
{
    static readonly (string Exhibit, string Name)[] s_Views = [("FullMatch", "full match"), ("Fight", "fight of ten"), ("Crowd", "crowd of 40"), ("Lobby", "lobby")];

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("drawing").FullName, script = Path.Combine(folder, "drawing.txt");
        File.WriteAllLines(script, [.. s_Views.SelectMany(v => new[] { $"gallery {v.Exhibit}", "measure 5" }), "quit"]);
        string program = Path.ChangeExtension(typeof(Exhibit).Assembly.Location, ".dll");
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, "--data", folder, "--size", "640x360", "--gallery", s_Views[0].Exhibit, "--script", script]) { RedirectStandardOutput = true })!;
        string log = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        Directory.Delete(folder, recursive: true);

        if (FirstPicture().Match(log) is { Success: true } first) yield return new("start to first picture", Number(first, 1), "s", 1);
        var measured = Measured().Matches(log);
        for (int i = 0; i < measured.Count; i++)
        {
            yield return new($"{s_Views[i].Name}: draw calls", Number(measured[i], 1), "", 300);
            yield return new($"{s_Views[i].Name}: triangles, all passes", Number(measured[i], 2), "", 150_000);
            yield return new($"{s_Views[i].Name}: main thread, drawing included", Number(measured[i], 3), "ms");
        }
        if (measured.Count != s_Views.Length) throw new InvalidOperationException("The game ended early:\n" + log);
    }

    static double Number(System.Text.RegularExpressions.Match match, int group) => double.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("First picture ([0-9.]+) s")]
    private static partial Regex FirstPicture();

    [GeneratedRegex("Measured: ([0-9]+) draw calls, ([0-9]+) triangles, ([0-9.]+) ms")]
    private static partial Regex Measured();
}
