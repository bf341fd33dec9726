/*
 * Starts the built program as a process of its own and judges it by its exit code, by what it
 * writes and by the picture it leaves. Run does this for both tests, and skips them where there is
 * no Linux display.
 */
using System.Diagnostics;
using PawBrawl.Desktop.Gallery;

namespace PawBrawl.EndToEnd;

/// <summary>The program itself, with a window.</summary>
public sealed class WindowTests
{
    [Theory]
    [InlineData("DISPLAY", "")]
    [InlineData("MESA_GL_VERSION_OVERRIDE", "2.1")]
    public void Who_cannot_see_the_game_is_told_why(string variable, string value)
    {
        var (exit, said) = Run(new() { [variable] = value }, "--gallery", "Icons");
        Assert.Equal(1, exit);
        Assert.Contains("a graphics card with OpenGL 3.3", said);
    }

    [Fact]
    public void The_driver_finds_no_fault_in_how_the_game_is_drawn()
    {
        string folder = Directory.CreateTempSubdirectory("window").FullName, script = Path.Combine(folder, "script.txt"), picture = Path.Combine(folder, "lobby.png");
        // The picture is taken before the quality changes, and the waiting afterwards gives the
        // driver time to complain about the low quality too.
        File.WriteAllLines(script, [$"shot {picture}", "quality low", "wait 2", "quit"]);
        var (exit, said) = Run(new() { ["MESA_DEBUG"] = "1" }, "--gallery", "Lobby", "--size", "320x180", "--data", folder, "--script", script);
        Assert.True(exit == 0 && File.Exists(picture), said);
        Assert.DoesNotContain("Mesa: User error", said);
        // Reached only when all went well, so a failed run leaves its folder to look into.
        Directory.Delete(folder, recursive: true);
    }

    static (int Exit, string Said) Run(Dictionary<string, string> environment, params string[] arguments)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "Needs a display whose driver says what it thinks.");
        var start = new ProcessStartInfo("dotnet", [Path.ChangeExtension(typeof(Exhibit).Assembly.Location, ".dll"), .. arguments]) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (var (name, value) in environment) start.Environment[name] = value;
        using var game = Process.Start(start)!;
        // Both streams must be emptied at the same time: if one were read to its end first, the
        // program could block on the other's full pipe and never exit.
        var noise = game.StandardOutput.ReadToEndAsync();
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();
        return (game.ExitCode, said + noise.Result);
    }
}
