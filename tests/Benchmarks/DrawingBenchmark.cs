using System.Diagnostics;
using System.Globalization;
using System.Text.RegularExpressions;
using PawBrawl.Desktop.Gallery;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Benchmarks;

/// <summary>
/// The program itself, played by a script on whatever screen there is. Without a graphics card the processor draws, so
/// the times of the main thread mean little there; the counts are the same everywhere. What a card has to do is reckoned: the
/// pixels that each shader draws, in full HD on the lowest quality, times its instructions. Branches count whether taken or not.
/// </summary>
public sealed partial class DrawingBenchmark : Benchmark
{
    static readonly (string Exhibit, string Name)[] s_Views = [("FullMatch", "full match"), ("Fight", "fight of ten"), ("Crowd", "crowd of 40"), ("Lobby", "lobby"), ("Shop", "menu"), ("Overworld", "map of 169 lands")];

    /// <summary>A part of full HD's width and height, since the processor draws.</summary>
    const int c_Part = 3;
    /// <summary>Million instructions that an integrated card of 2018 does in a sixtieth of a second, and what is worth a line.</summary>
    const double c_Budget = 2200, c_Small = 10;

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("drawing").FullName, script = Path.Combine(folder, "drawing.txt");
        File.WriteAllLines(script, [.. s_Views.SelectMany(v => new[] { $"gallery {v.Exhibit}", "wait 30", "quality medium", "measure 5", "quality low", "measure 1" }), "quit"]);
        string program = Path.ChangeExtension(typeof(Exhibit).Assembly.Location, ".dll");
        string log = Run("dotnet", program, "--data", folder, "--size", $"{1920 / c_Part}x{1080 / c_Part}", "--gallery", s_Views[0].Exhibit, "--script", script);
        Directory.Delete(folder, recursive: true);

        if (FirstPicture().Match(log) is { Success: true } first) yield return new("start to first picture", Number(first, 1), "s", 1);
        var measured = Measured().Matches(log);
        if (measured.Count != s_Views.Length * 2) throw new InvalidOperationException("The game ended early:\n" + log);
        var costs = Cost().Matches(Run(Path.Combine(ProgramOptions.FindContent(), "..", "tools", "shaders.sh"), "--costs")).ToDictionary(m => m.Groups[1].Value, m => Number(m, 2));
        for (int i = 0; i < s_Views.Length; i++)
        {
            var (name, fine, low) = (s_Views[i].Name, measured[i * 2], measured[i * 2 + 1]);
            yield return new($"{name}: draw calls", Number(fine, 1), "", 300);
            yield return new($"{name}: triangles, all passes", Number(fine, 2), "", 170_000);
            yield return new($"{name}: main thread, drawing included", Number(fine, 3), "ms");
            var work = Pixels().Matches(low.Groups[4].Value).Select(m => (Shader: m.Groups[2].Value, Work: WorkOf(m.Groups[2].Value, Number(m, 1)))).ToList();
            foreach (var (shader, million) in work.Where(w => w.Work >= c_Small).OrderByDescending(w => w.Work)) yield return new($"{name}: {shader}", million, "M");
            yield return new($"{name}: pixels x instructions", work.Sum(w => w.Work), "M", c_Budget);
        }

        // The map of shadows is as large on every screen.
        double WorkOf(string shader, double pixels) => pixels * costs[shader] * (shader.Contains("depth") ? 1 : c_Part * c_Part) / 1e6;
    }

    static string Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })!;
        string said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return said;
    }

    static double Number(System.Text.RegularExpressions.Match match, int group) => double.Parse(match.Groups[group].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("First picture ([0-9.]+) s")]
    private static partial Regex FirstPicture();

    [GeneratedRegex("Measured: ([0-9]+) draw calls, ([0-9]+) triangles, ([0-9.]+) ms.*\n((Pixels: .*\n)*)")]
    private static partial Regex Measured();

    [GeneratedRegex("Pixels: ([0-9]+) by (.*)")]
    private static partial Regex Pixels();

    [GeneratedRegex("(.*): ([0-9]+)")]
    private static partial Regex Cost();
}
