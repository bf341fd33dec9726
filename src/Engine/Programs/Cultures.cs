using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Programs;

/// <summary>.NET asks a library of the system how languages write numbers, and ends a program that has none on its machine.</summary>
public static class Cultures
{
    const int c_Oldest = 50, c_Newest = 120;

    /// <summary>Lets this program, and those that it starts, do without that library if it is missing. Must come before all else: even a text's beginning asks for a culture.</summary>
    public static void MakeDo()
    {
        if (!OperatingSystem.IsLinux()) return;
        for (int version = c_Newest; version >= c_Oldest; version--)
            if (NativeLibrary.TryLoad($"libicuuc.so.{version}", out _)) return;
        Environment.SetEnvironmentVariable("DOTNET_SYSTEM_GLOBALIZATION_INVARIANT", "1");
        Environment.SetEnvironmentVariable("DOTNET_SYSTEM_GLOBALIZATION_PREDEFINED_CULTURES_ONLY", "0");
    }
}
