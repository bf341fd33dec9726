using System.Diagnostics;
using System.Globalization;
using System.Runtime;
using System.Runtime.InteropServices;
using System.Text;

namespace PawBrawl.Engine.Programs;

/// <summary>
/// Writes down what every frame costs and on what it was spent, between the lines of the log. Each program that is started with a
/// folder in PAWBRAWL_FRAMES keeps such a file there; benchmarks read them. Frames are lines of "frame", seconds since the
/// machine's start, milliseconds of the main thread, methods that it had to compile, milliseconds that went into collecting, and its parts.
/// </summary>
public sealed partial class FrameRecord : IDisposable
{
    public const string c_Variable = "PAWBRAWL_FRAMES", c_Ending = ".frames", c_Frame = "frame", c_Log = "log";

    /// <summary>Milliseconds; shorter parts are left out.</summary>
    const double c_Least = 0.05;

    const int c_LinuxThreadTime = 3;

    readonly StreamWriter m_File;
    readonly List<(string Name, string? Step, double Time)> m_Parts = [];
    readonly StringBuilder m_Line = new();
    double m_Began, m_Last, m_Seen;
    long m_Compiled;
    TimeSpan m_Collecting;

    public FrameRecord(string folder)
    {
        Directory.CreateDirectory(folder);
        m_File = new(Path.Combine(folder, $"{AppDomain.CurrentDomain.FriendlyName}-{Environment.ProcessId}{c_Ending}"));
        Log.Written += Hear;
    }

    /// <summary>On the clock of all programs of this machine.</summary>
    public static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    /// <summary>Milliseconds that this thread has worked; waiting for others does not count where the system can tell.</summary>
    static double Worked => OperatingSystem.IsLinux() && GetTime(c_LinuxThreadTime, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : Now * 1e3;

    public void Dispose()
    {
        Log.Written -= Hear;
        m_File.Dispose();
    }

    internal void Begin()
    {
        (m_Compiled, m_Collecting) = (JitInfo.GetCompiledMethodCount(currentThread: true), GC.GetTotalPauseDuration());
        m_Parts.Clear();
        m_Began = m_Last = Worked;
        m_Seen = Now;
    }

    /// <summary>What was done since the last part ended.</summary>
    /// <param name="step">The call of a system that has several: "s => s.Draw()".</param>
    internal void EndPart(string name, string? step)
    {
        // To ask for the thread's own time takes a microsecond, and a frame has thousands of parts.
        double passed = (Now - m_Seen) * 1e3;
        m_Seen = Now;
        if (passed < c_Least) return;
        double now = Worked, worked = Math.Min(passed, now - m_Last);
        if (worked >= c_Least) m_Parts.Add((name, step, worked));
        (m_Last, m_Seen) = (now, Now);
    }

    internal void End()
    {
        double whole = Worked - m_Began;
        m_Line.Clear();
        m_Line.Append(CultureInfo.InvariantCulture,
            $"{c_Frame} {Now:0.000} {whole:0.00} {JitInfo.GetCompiledMethodCount(currentThread: true) - m_Compiled} {(GC.GetTotalPauseDuration() - m_Collecting).TotalMilliseconds:0.00}");
        foreach (var (name, step, time) in m_Parts) m_Line.Append(CultureInfo.InvariantCulture, $" {name}{step?[step.LastIndexOf('.')..^2]}={time:0.00}");
        // Other threads write to the log.
        lock (m_File) m_File.WriteLine(m_Line);
    }

    void Hear(LogEntry entry)
    {
        string line = string.Create(CultureInfo.InvariantCulture, $"{c_Log} {Now:0.000} {entry.Text.ReplaceLineEndings(" ")}");
        lock (m_File) m_File.WriteLine(line);
    }

    struct Time
    {
        public nint Seconds, Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Time time);
}
