using System.ComponentModel;
using System.Diagnostics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Platform;

/// <summary>Short notices on the player's desktop, for when he does not see the game.</summary>
public static class DesktopNotices
{
    const string c_AppleScript = "on run argv\ndisplay notification (item 2 of argv) with title (item 1 of argv)\nend run";

    /// <returns>False on desktops without such notices.</returns>
    public static bool Show(string title, string text)
    {
        string[]? command = OperatingSystem.IsLinux() ? ["notify-send", "--", title, text] : OperatingSystem.IsMacOS() ? ["osascript", "-e", c_AppleScript, title, text] : null;
        if (World.Options.Headless) return false;
        Visuals.Current.CallPlayer?.Invoke();
        if (command == null) return false;
        try
        {
            Process.Start(new ProcessStartInfo(command[0], command[1..]))?.Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
