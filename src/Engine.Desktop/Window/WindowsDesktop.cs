using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Desktop;

/// <summary>What a program with a window needs on Windows alone. Does nothing elsewhere.</summary>
public static partial class WindowsDesktop
{
    const uint c_ErrorIcon = 0x10, c_BlinkUntilSeen = 0xE;
    const int c_Starter = -1;

    /// <summary>Such a program has no console: takes that from which it was started, for a few words before it ends.</summary>
    public static void OpenConsole()
    {
        if (OperatingSystem.IsWindows()) _ = AttachConsole(c_Starter);
    }

    /// <summary>Says why the program ends. Waits until the player has read it.</summary>
    public static void ShowError(string title, string text)
    {
        if (OperatingSystem.IsWindows()) _ = MessageBox(0, text, title, c_ErrorIcon);
    }

    /// <summary>The window's place in the task bar blinks until the player comes back.</summary>
    internal static unsafe void CallFor(void* window)
    {
        if (!OperatingSystem.IsWindows()) return;
        var blinking = new Blinking { Size = (uint)sizeof(Blinking), Window = (nint)window, Kind = c_BlinkUntilSeen };
        _ = FlashWindowEx(ref blinking);
    }

    struct Blinking
    {
        public uint Size;
        public nint Window;
        public uint Kind, Count, Milliseconds;
    }

    [LibraryImport("kernel32")] private static partial int AttachConsole(int process);
    [LibraryImport("user32")] private static partial int FlashWindowEx(ref Blinking blinking);
    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)] private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
