using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;

namespace PawBrawl.Harness;

/// <summary>
/// A bare game on a virtual clock. Disposing ends it, puts all statics back and fails the test on any error in the log
/// that the test did not take with <see cref="TakeErrors"/>.
/// </summary>
public sealed class TestGame : IDisposable
{
    public const double c_Frame = 1.0 / 60;
    const double c_Patience = 30;

    /// <summary>A frame while other threads are waited for: slower than real time, so that nothing in the game gives up.</summary>
    const double c_SlowFrame = 0.0005;

    readonly List<LogEntry> m_Log = [];
    readonly nint m_FailureBefore = Marshal.GetExceptionPointers();

    public TestGame(GameOptions? options = null)
    {
        Statics.Remember();
        Log.Written += m_Log.Add;
        Loop = new GameLoop(options ?? new GameOptions { Headless = true });
    }

    public GameLoop Loop { get; }

    /// <summary>Errors that say one of these are a slow machine's or the test's own, not the game's.</summary>
    public string[] Forgives { get; set; } = [];

    public IReadOnlyList<LogEntry> Lines => m_Log;

    public void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++) Loop.Frame(c_Frame);
    }

    public void Seconds(double seconds) => Frames((int)Math.Ceiling(seconds / c_Frame - 1e-9));

    /// <summary>
    /// Steps frames until the condition holds; an error when it does not within that much game time. Work on other
    /// threads gets some real seconds on top, in which the game's clock goes half as fast.
    /// </summary>
    public void Until(Func<bool> holds, double seconds = 10)
    {
        var real = Stopwatch.StartNew();
        var frame = new Stopwatch();
        for (double t = 0; !holds(); t += c_Frame)
        {
            if (t <= seconds)
            {
                Frames();
                continue;
            }
            if (real.Elapsed.TotalSeconds > c_Patience) throw new TimeoutException($"Not reached within {seconds} s of game time.\n{string.Join('\n', m_Log)}");
            Thread.Sleep(1);
            double passed = Math.Clamp(frame.Elapsed.TotalSeconds / 2, c_SlowFrame, c_Frame);
            frame.Restart();
            Loop.Frame(passed);
        }
    }

    /// <summary>All content that its options name a folder for, with the game's classes, which a bare game lacks. Sheets and packages are opened apart.</summary>
    public Assets AddContent()
    {
        var assets = Loop.Add(new Assets(Loop.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, Assembly.Load("PawBrawl.Game"))));
        Loop.Scenes.Source = assets;
        return assets;
    }

    public bool HasLogged(string part) => m_Log.Exists(l => l.Text.Contains(part));

    /// <summary>The errors so far that are not forgiven; then they no longer fail the test.</summary>
    public List<string> TakeErrors()
    {
        var errors = m_Log.Where(l => l.Level == ELogLevel.Error && !Array.Exists(Forgives, l.Text.Contains)).Select(l => l.Text).ToList();
        m_Log.RemoveAll(l => l.Level == ELogLevel.Error);
        return errors;
    }

    public void Dispose()
    {
        Loop.Dispose();
        Statics.PutBack();
        if (TakeErrors() is not { Count: > 0 } errors) return;
        string report = "Errors in the log:\n" + string.Join('\n', errors);
        if (!IsFailing()) throw new InvalidOperationException(report);
        Console.WriteLine(report);
    }

    /// <summary>An exception is on its way out of the test: another one would take its place.</summary>
    bool IsFailing() => Marshal.GetExceptionPointers() is not 0 and var failure && failure != m_FailureBefore;
}
