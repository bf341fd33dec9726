namespace PawBrawl.Engine;

public enum ELogLevel { Info, Warning, Error }

public readonly record struct LogEntry(ELogLevel Level, string Text, object? Context);

/// <summary>Where everything the program says goes; listeners write it to the console, a file or a test's record.</summary>
public static class Log
{
    public static event Action<LogEntry>? Written;

    public static void Info(string text, object? context = null) => Write(ELogLevel.Info, text, context);
    public static void Warning(string text, object? context = null) => Write(ELogLevel.Warning, text, context);
    public static void Error(string text, object? context = null) => Write(ELogLevel.Error, text, context);

    public static void Error(Exception error, object? context = null) => Error(Describe(error, context), context);

    /// <summary>The error with its trace, behind the object that it came from.</summary>
    public static string Describe(Exception error, object? context) => context == null ? error.ToString() : $"{Describe(context)}: {error}";

    static void Write(ELogLevel level, string text, object? context) => Written?.Invoke(new LogEntry(level, text, context));

    static string Describe(object context) => context is Component c ? $"{c.GetType().Name} on {c.Object}" : context.ToString() ?? context.GetType().Name;
}
