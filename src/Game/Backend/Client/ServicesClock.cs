namespace PawBrawl.Backend.Client;

/// <summary>Seasons and deals end by the clock of the services, however that of this device is set.</summary>
public static class ServicesClock
{
    /// <summary>Answers tell whole seconds and have been on their way for a while, so what is less is no difference.</summary>
    static readonly TimeSpan s_Least = TimeSpan.FromSeconds(30);

    static long s_AheadTicks;

    /// <summary>By universal time; that of the device before the first answer.</summary>
    public static DateTimeOffset Now => DateTimeOffset.UtcNow.AddTicks(Volatile.Read(ref s_AheadTicks));

    /// <param name="said">When an answer was sent.</param>
    internal static void Learn(DateTimeOffset said)
    {
        var ahead = said - DateTimeOffset.UtcNow;
        Volatile.Write(ref s_AheadTicks, ahead.Duration() < s_Least ? 0 : ahead.Ticks);
    }
}
