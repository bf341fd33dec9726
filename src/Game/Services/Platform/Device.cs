using System.Security.Cryptography;
using System.Text;
using PawBrawl.Services.Input;

namespace PawBrawl.Services.Platform;

/// <summary>The machine that the game runs on. What only phones can do is remembered here and has no effect on desktops.</summary>
public static class Device
{
    /// <summary>Two, as a guest whose identifier is lost can never play his game again.</summary>
    static readonly string[] s_Files = ["Device.txt", "Device.copy.txt"];

    static string? s_UniqueIdentifier;

    /// <summary>Always the same for one folder of saves, so that two players on one machine are two devices. It alone opens a guest's player: never logged or shown.</summary>
    public static string UniqueIdentifier => GivenIdentifier ?? (s_UniqueIdentifier ??= ReadIdentifier());

    /// <summary>Another one for the services that the player has gone to.</summary>
    public static string? GivenIdentifier { get; set; }

    /// <summary>Names what is kept for those services alone; empty where the device is known by its own identifier.</summary>
    public static string Home => GivenIdentifier is { } given ? Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(given)))[..16] : "";

    public static string Name => Environment.MachineName;

    public static bool IsMobile => OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    /// <summary>0 when unknown, as on desktops.</summary>
    public static float ScreenDpi => 0;

    /// <summary>Seconds without input after which the screen may go dark; none for never.</summary>
    public static float? SleepTimeout { get; set; }

    /// <summary>The ways in which the picture may turn with the device.</summary>
    public static HashSet<EScreenOrientation> Rotations { get; } = [];

    /// <summary>Whichever file is whole mends the other one.</summary>
    static string ReadIdentifier()
    {
        var found = Array.ConvertAll(s_Files, Read);
        var id = found.FirstOrDefault(static known => known != null) ?? Guid.NewGuid().ToString("N");
        for (int at = 0; at < s_Files.Length; at++)
            if (found[at] != id) IO.SavePrivateFile(IO.DataPath, s_Files[at], id);
        return id;
    }

    static string? Read(string name)
    {
        var file = Path.Join(IO.DataPath, name);
        if (!IO.FileExists(file) || !Guid.TryParseExact(File.ReadAllText(file).Trim(), "N", out var known)) return null;
        IO.CloseToOthers(file);
        return known.ToString("N");
    }
}
