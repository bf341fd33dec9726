using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop;

/// <summary>Without a display or a new enough card Raylib crashes. This hears it fail, tells the player and ends the program.</summary>
static unsafe partial class WindowFailure
{
    static string? s_Title;
    static Func<string>? s_Why;

    public static void Open(int width, int height, string title, Func<string>? why)
    {
        (s_Title, s_Why) = (title, why);
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* arguments)
    {
        string said = Logging.GetLogMessage((nint)text, (nint)arguments);
        Log.Warning(said);
        if (!Fails().IsMatch(said)) return;
        string why = s_Why?.Invoke() ?? "A display and a graphics card with OpenGL 3.3 are needed.";
        Log.Error(why);
        // The console of a program that was started by a double click closes with it.
        WindowsDesktop.ShowError(s_Title!, why);
        Environment.Exit(1);
    }

    /// <summary>No display; no OpenGL, too old a one, no fitting format of pixels, no context. Other errors leave a window.</summary>
    [GeneratedRegex("^GLFW: (Failed to initialize|Error: (65542|65543|65545|65544 .*context))")]
    private static partial Regex Fails();
}
