using PawBrawl.Services.Input;

namespace PawBrawl.Services.Platform;

/// <summary>The machine that the game runs on. What only phones can do is remembered here and has no effect on desktops.</summary>
public static class Device
{
    const string c_File = "Device.txt";
    const int c_IdLength = 32;

    static string? s_UniqueIdentifier;

    /// <summary>Always the same for one folder of saves, so that two players on one machine are two devices. It alone opens a guest's player: never logged or shown.</summary>
    public static string UniqueIdentifier => s_UniqueIdentifier ??= ReadIdentifier();

    public static string Name => Environment.MachineName;

    public static bool IsMobile => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>0 when unknown, as on desktops.</summary>
    public static float ScreenDpi => 0;

    /// <summary>Seconds without input after which the screen may go dark; none for never.</summary>
    public static float? SleepTimeout { get; set; }

    /// <summary>The ways in which the picture may turn with the device.</summary>
    public static HashSet<EScreenOrientation> Rotations { get; } = [];

    static string ReadIdentifier()
    {
        var file = Path.Join(IO.DataPath, c_File);
        if (IO.FileExists(file) && File.ReadAllText(file).Trim() is { Length: c_IdLength } known)
        {
            IO.CloseToOthers(file);
            return known;
        }
        var id = Guid.NewGuid().ToString("N");
        IO.SavePrivateFile(IO.DataPath, c_File, id);
        return id;
    }
}
