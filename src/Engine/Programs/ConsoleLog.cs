namespace PawBrawl.Engine.Programs;

/// <summary>Shows the log on the console, errors on its error side.</summary>
public static class ConsoleLog
{
    public static void Open() => Log.Written += Write;

    static void Write(LogEntry entry)
    {
        if (entry.Level == ELogLevel.Error) Console.Error.WriteLine(entry.Text);
        else Console.WriteLine(entry.Text);
    }
}
