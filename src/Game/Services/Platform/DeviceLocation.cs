namespace PawBrawl.Services.Platform;

public enum EPermission { Granted, Denied, DeniedForGood }

public enum ELocationStatus { Stopped, Initializing, Running }

/// <summary>
/// Where the device is and which way it faces. Desktops have nothing that tells: there the service is off and the needle points
/// north until a script or a test says otherwise.
/// </summary>
public static class DeviceLocation
{
    static bool s_IsStarted;

    /// <summary>The device has something that knows its place, whether it may tell or not.</summary>
    public static bool IsThere { get; set; }

    /// <summary>What the player answers when he is asked.</summary>
    public static EPermission Permission { get; set; }

    /// <summary>The device can tell its place, and the player lets it.</summary>
    public static bool IsEnabled { get; set; }

    /// <summary>In degrees; none before the first.</summary>
    public static (double Latitude, double Longitude)? LastReading { get; set; }

    /// <summary>Degrees from north over east; none without a compass.</summary>
    public static float? TrueHeading { get; set; }

    public static ELocationStatus Status => !s_IsStarted ? ELocationStatus.Stopped : LastReading == null ? ELocationStatus.Initializing : ELocationStatus.Running;

    public static void Start() => s_IsStarted = IsEnabled;
    public static void Stop() => s_IsStarted = false;
}
