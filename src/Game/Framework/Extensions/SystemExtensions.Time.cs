/*
 * Converts dates to seconds or milliseconds since an origin and back. The overloads without an
 * origin pass s_DateOrigine in both directions, so the two conversions match to the millisecond.
 * Seconds become dates by way of milliseconds, where the rounding is done.
 */
namespace PawBrawl.Framework.Extensions;

/// <summary>Dates as time since the beginning of 1970, in the device's own time.</summary>
public static partial class SystemExtensions
{
    /// <summary>
    /// Local because subtracting dates compares clock readings and ignores their kind; dates given
    /// without an origin should be local too.
    /// </summary>
    static readonly DateTime s_DateOrigine = DateTime.UnixEpoch.ToLocalTime();

    public static double TotalSeconds(this DateTime date) => date.TotalSeconds(s_DateOrigine);
    public static double TotalSeconds(this DateTime date, DateTime origin) => (date - origin).TotalSeconds;
    public static double TotalMilliseconds(this DateTime date) => date.TotalMilliseconds(s_DateOrigine);
    public static double TotalMilliseconds(this DateTime date, DateTime origin) => (date - origin).TotalMilliseconds;

    /// <summary>To the nearest millisecond.</summary>
    public static DateTime ToDateTimeFromSeconds(this double seconds) => seconds.ToDateTimeFromSeconds(s_DateOrigine);
    public static DateTime ToDateTimeFromSeconds(this double seconds, DateTime origin) => (seconds * 1000).ToDateTimeFromMilliseconds(origin);
    public static DateTime ToDateTimeFromMilliseconds(this double milliseconds) => milliseconds.ToDateTimeFromMilliseconds(s_DateOrigine);
    /// <summary>
    /// Halves round away from zero: 62.5 gives 63 and -62.5 gives -63.
    /// </summary>
    public static DateTime ToDateTimeFromMilliseconds(this double milliseconds, DateTime origin) =>
        origin.AddTicks((long)Math.Round(milliseconds, MidpointRounding.AwayFromZero) * TimeSpan.TicksPerMillisecond);
}
