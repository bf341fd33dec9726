using System.Diagnostics;

namespace PawBrawl.Backend.Client;

/// <summary>
/// Seasons, days and deals end by the clock of the services, however that of this device is set. This one is never ahead of theirs: what has
/// ended by it has ended for them, too, and can be asked for anew.
/// </summary>
public static class ServicesClock
{
    /// <summary>Longer than any answer takes. One that seems to come from further back says that the services' clock was set back.</summary>
    static readonly TimeSpan s_LongestWay = TimeSpan.FromSeconds(30);

    /// <summary>The time of the services when this program's own watch began, as late as the answers have proved. 0 before the first.</summary>
    static long s_Begun;

    /// <summary>By universal time; that of the device before the first answer. It is behind by two seconds at most, on a usual line.</summary>
    public static DateTimeOffset Now => Volatile.Read(ref s_Begun) is > 0 and var begun ? new(begun + Watch, TimeSpan.Zero) : DateTimeOffset.UtcNow;

    static long Watch => Stopwatch.GetElapsedTime(0).Ticks;

    /// <param name="said">When an answer was sent.</param>
    internal static void Learn(DateTimeOffset said)
    {
        long begun = said.UtcTicks - Watch, known = Volatile.Read(ref s_Begun);
        if (begun > known || begun < known - s_LongestWay.Ticks) Volatile.Write(ref s_Begun, begun);
    }
}
