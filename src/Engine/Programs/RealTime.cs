using System.Diagnostics;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Programs;

/// <summary>Drives a game by the real clock until it quits.</summary>
public static partial class RealTime
{
    /// <summary>Seconds from one frame to the next of a game that rests, unless somebody calls it.</summary>
    const double c_Rest = 1;

    /// <param name="framesPerSecond">0 leaves the pace to the frames themselves, as when drawing waits for the screen.</param>
    public static void Run(GameLoop loop, double framesPerSecond = 60)
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Quit);
        using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Quit);
        using var leftAlone = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Quit);
        // Otherwise Windows ends each pause at its next tick only, up to 15.6 ms late.
        if (OperatingSystem.IsWindows()) _ = BeginFineTimer(1);
        var clock = Stopwatch.StartNew();
        double last = 0, next = 0;
        while (!loop.IsQuitting)
        {
            double now = clock.Elapsed.TotalSeconds;
            loop.Frame(now - last);
            last = now;
            double step = loop.IsResting ? c_Rest : framesPerSecond > 0 ? 1 / framesPerSecond : 0;
            // Time that went by in a hurry is not waited for afterwards.
            next = loop.IsHurrying ? now : Math.Max(next + step, now - step);
            double rest = next - clock.Elapsed.TotalSeconds;
            if (rest <= 0) continue;
            if (!loop.IsResting) Thread.Sleep(TimeSpan.FromSeconds(rest));
            else if (loop.MainThread.Wait(TimeSpan.FromSeconds(rest))) next = clock.Elapsed.TotalSeconds;
        }

        // The first signal closes the game as its window does, which saves everything. A second one ends the process at once.
        void Quit(PosixSignalContext signal)
        {
            signal.Cancel = !loop.IsQuitting;
            loop.Quit();
            loop.MainThread.Post(static _ => { }, null);
            // When a console closes, Windows ends its programs as soon as they have heard of it; else it gives them 5 s.
            if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) Thread.Sleep(Timeout.Infinite);
        }
    }

    [LibraryImport("winmm", EntryPoint = "timeBeginPeriod")]
    private static partial uint BeginFineTimer(uint milliseconds);
}
