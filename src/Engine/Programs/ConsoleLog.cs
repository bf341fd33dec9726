using System.Text.RegularExpressions;

namespace PawBrawl.Engine.Programs;

/// <summary>Shows the log on the console, errors on its error side.</summary>
public static partial class ConsoleLog
{
    /// <summary>Of one entry: letters and lines. An error says in its first ones where it was.</summary>
    const int c_Longest = 4000, c_MostLines = 40;

    static bool s_IsForOwner;

    /// <param name="isForOwner">Somebody who looks at it after days wants to know what went wrong, and when; not how the program works.</param>
    public static void Open(bool isForOwner = false)
    {
        s_IsForOwner = isForOwner;
        Log.Written += Write;
    }

    static void Write(LogEntry entry)
    {
        if (s_IsForOwner && entry.Level == ELogLevel.Info) return;
        string text = Tame(entry.Text);
        if (s_IsForOwner) text = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {text}";
        if (entry.Level == ELogLevel.Error) Console.Error.WriteLine(text);
        else Console.WriteLine(text);
    }

    /// <summary>Some of what is logged was written by strangers. It begins no line of its own, tells the terminal nothing, and has an end.</summary>
    public static string Tame(string text)
    {
        string[] lines = (text.Length > c_Longest ? text[..c_Longest] : text).ReplaceLineEndings("\n").Split('\n');
        return Orders().Replace(string.Join("\n    ", lines.Take(c_MostLines)), "?");
    }

    /// <summary>Those that turn the direction of writing, too.</summary>
    [GeneratedRegex(@"[\p{Cc}\p{Cf}-[\n\t]]")]
    private static partial Regex Orders();
}
