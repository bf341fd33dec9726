using System.Diagnostics;
using System.Globalization;

namespace PawBrawl.Match.Hosting;

/// <summary>What a dedicated server says on its console.</summary>
public static class ServerLog
{
    const int c_LevelWidth = 3;

    /// <summary>The services speak from threads of their own.</summary>
    static readonly Lock s_Lock = new();

    public static void Log(string text) => LogForConsole(text);

    public static void LogForConsole(string text)
    {
        using var _ = s_Lock.EnterScope();
        var before = Console.ForegroundColor;
        Console.ForegroundColor = ConsoleColor.DarkGreen;
        Console.WriteLine(Line(text));
        WriteTrace();
        Console.ForegroundColor = before;
    }

    /// <summary>The same line through the program's log.</summary>
    public static void LogForEditor(string text) => TQLog.Info(Line(text));

    /// <summary>Does nothing: other lines are useful on a server too.</summary>
    public static void HideOtherLog() { }

    /// <summary>Writes an object's tree to the log, one line a name.</summary>
    public static void PrintHierarchy(SceneObject o, int level = 0)
    {
        Log(">".PadLeft(level * c_LevelWidth) + o.Name);
        foreach (var child in o.Children) PrintHierarchy(child, level + 1);
    }

    static string Line(string text) => string.Format(CultureInfo.InvariantCulture, "[Server] - {0:HH:mm:ss} - {1}", DateTime.Now, text);

    [Conditional("DEBUG")]
    static void WriteTrace()
    {
        Console.ForegroundColor = ConsoleColor.DarkGray;
        Console.WriteLine(new StackTrace(skipFrames: 2));
    }
}
