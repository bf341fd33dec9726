namespace PawBrawl.Benchmarks;

/// <summary>
/// Something measured. Every class derived from this is run by ./bench, and alone by ./bench with a part of its name.
/// </summary>
public abstract class Benchmark
{
    const int c_Rests = 8, c_Rest = 400;

    public abstract IEnumerable<Figure> Measure();

    /// <summary>What runs all day has long been compiled: a few rests while it warms up give the compiler its time.</summary>
    /// <param name="work">The whole warm-up, in as many parts as there are rests.</param>
    protected static void WarmUp(Action work)
    {
        for (int i = 0; i < c_Rests; i++)
        {
            work();
            Thread.Sleep(c_Rest);
        }
    }

    /// <summary>Milliseconds of one call: the middle of several rounds, after a warm-up.</summary>
    protected static double Time(Action work, int rounds = 15, int callsARound = 1)
    {
        work();
        var times = new double[rounds];
        for (int r = 0; r < rounds; r++)
        {
            var clock = System.Diagnostics.Stopwatch.StartNew();
            for (int i = 0; i < callsARound; i++) work();
            times[r] = clock.Elapsed.TotalMilliseconds / callsARound;
        }
        Array.Sort(times);
        return times[rounds / 2];
    }

    /// <summary>Bytes that one call allocates on this thread, after a warm-up.</summary>
    protected static double Allocated(Action work, int calls = 100)
    {
        for (int i = 0; i < 3; i++) work();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < calls; i++) work();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)calls;
    }

    /// <summary>Megabytes that are still in use.</summary>
    protected static double Held()
    {
        // What has a finalizer goes a collection later, and with it all that it holds.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        return GC.GetTotalMemory(forceFullCollection: true) / 1e6;
    }
}

/// <param name="Budget">The most it may be; none for figures kept for the record.</param>
/// <param name="Chance">So much above the budget means nothing yet.</param>
public readonly record struct Figure(string Name, double Measured, string Unit, double? Budget = null, double Chance = 0)
{
    public bool IsOver => Measured > Budget + Chance;

    /// <summary>How many of some matches went one way, in percent. Few of them say little: more than chance explains, once in forty times, is over.</summary>
    public static Figure Share(string name, IEnumerable<bool> cases, double? most = null)
    {
        var all = cases.ToList();
        double expected = (most ?? 0) / 100;
        return new(name, 100.0 * all.Count(static one => one) / all.Count, "%", most, 200 * Math.Sqrt(expected * (1 - expected) / all.Count));
    }

    public override string ToString() =>
        $"{Name,-64} {Measured,10:0.###} {Unit,-6} {(Budget is { } b ? $"{b:0.###}" : "-"),10}  {(IsOver ? "over" : Measured > Budget ? $"ok, {Chance:0} more may be chance" : "ok")}";
}
