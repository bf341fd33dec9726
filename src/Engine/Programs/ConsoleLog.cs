namespace PawBrawl.Engine.Programs;

/// <summary>Shows the log on the console, errors on its error side.</summary>
public static class ConsoleLog
{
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
        string text = s_IsForOwner ? $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} {entry.Text}" : entry.Text;
        if (entry.Level == ELogLevel.Error) Console.Error.WriteLine(text);
        else Console.WriteLine(text);
    }
}
