using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace PawBrawl.Framework.Logs;

/// <summary>
/// The program's logger. Each line belongs to a channel, a free text; lines of channels that nobody enabled cost one look
/// into a table. Written lines go to the engine's log and into a trace that <see cref="LogAsString"/> gives.
/// </summary>
public static class TQLog
{
    /// <summary>How grave a line is: information, warning or error.</summary>
    public enum EColor { None = 0, Yellow = 1, Red = 2 }

    const string c_Debug = "Debug";
    const string c_Errors = "Errors";

    /// <summary>Characters of the trace. A server writes for months.</summary>
    const int c_LongestTrace = 4 * 1024 * 1024;

    static readonly Dictionary<string, bool> s_LogType = [];
    static StringBuilder? s_LogTrace;

    /// <summary>Switches everything off, errors included.</summary>
    public static bool IsLog { get; set; } = true;

    public static string ProjectName { get; private set; } = "#####";

    /// <summary>Stands between the items of a built line.</summary>
    public static string Serparator { get; set; } = " | ";

    /// <summary>An item that ends with this is not followed by the separator.</summary>
    public static string SerparatorSkipper { get; set; } = ": ";

    /// <summary>The lines written so far; of very many, the latest.</summary>
    public static string LogAsString { get { lock (s_LogType) return s_LogTrace?.ToString() ?? ""; } }

    public static void SetProjectName(string? projName)
    {
        if (!string.IsNullOrEmpty(projName)) ProjectName = projName.EndsWith(' ') ? projName : projName + " ";
    }

    public static void EnableLogType(string type, bool b) => s_LogType[type] = b;
    public static void EnableLogType<T>(T value, bool b) where T : struct, Enum => EnableLogType(value.ToString(), b);

    public static bool IsLogTypeEnabled(string type) => s_LogType.TryGetValue(type, out bool enabled) ? enabled : IsEnabledAtStart(type);
    public static bool IsLogTypeEnabled<T>(T value) where T : struct, Enum => IsLogTypeEnabled(value.ToString());

    public static bool CanLog(string type) => IsLog && IsLogTypeEnabled(type);

    /// <summary>What is wrong, odd or good to know. The context is the object that it concerns.</summary>
    public static void Error(string text, object? context = null) => Write("Error", text, EColor.Red, context: context);
    public static void Error(Exception error, object? context = null) => Error(Engine.Log.Describe(error, context), context);
    public static void Warning(string text, object? context = null) => Write("Warning", text, EColor.Yellow, context: context);
    public static void Info(string text, object? context = null) => Write("Infos", text, EColor.None, context: context);

    public static void Log(string str, bool showTime = true) => Write(c_Debug, str, EColor.None, showTime);
    public static void Log(string type, string str, bool showTime = true) => Write(type, str, EColor.None, showTime);
    public static void Log<T>(T value, string str, bool showTime = true) where T : struct, Enum => Write(value.ToString(), str, EColor.None, showTime);

    /// <summary>The text is only put together when the channel is enabled.</summary>
    public static void Log(string type, [InterpolatedStringHandlerArgument(nameof(type))] ref LogText text)
    {
        if (text.IsWanted) Write(type, text.Take(), EColor.None);
    }

    /// <summary>Lists, arrays and dictionaries are written one item a line, anything else as its text.</summary>
    public static void Log(object obj) => Log(c_Debug, obj);
    public static void Log<T>(T value, object? obj) where T : struct, Enum => Log(value.ToString(), obj);
    public static void Log(string type, object? obj, bool showTime = true)
    {
        if (CanLog(type)) Write(type, obj is IList or IDictionary ? Render(obj) : obj?.ToString() ?? "null", EColor.None, showTime);
    }

    public static void LogYellow(string str, bool showTime = true) => Write(c_Errors, str, EColor.Yellow, showTime);
    public static void LogYellow(string type, string str, bool showTime = true) => Write(type, str, EColor.Yellow, showTime);
    public static void LogYellow<T>(T value, string str) where T : struct, Enum => Write(value.ToString(), str, EColor.Yellow);

    public static void LogRed(string str) => Write(c_Errors, str, EColor.Red);
    public static void LogRed(string type, string str, bool showTime = true) => Write(type, str, EColor.Red, showTime);
    public static void LogRed<T>(T value, string str) where T : struct, Enum => Write(value.ToString(), str, EColor.Red);

    public static void LogWithContext(string type, string str, object? context) => Write(type, str, EColor.None, context: context);
    public static void LogWithContext(string type, string str, bool showTime, object? context) => Write(type, str, EColor.None, showTime, context);
    public static void LogYellowWithContext(string type, string str, object? context) => Write(type, str, EColor.Yellow, context: context);
    public static void LogRedWithContext(string type, string str, object? context) => Write(type, str, EColor.Red, context: context);

    /// <summary>One line built from items; so are those below, in red or with a context object.</summary>
    public static void LB(string type, params ReadOnlySpan<object?> objs) => Build(type, EColor.None, null, objs);
    public static void LBS(string type, params ReadOnlySpan<string?> strs) => Build(type, EColor.None, null, strs);
    public static void LBC(string type, object? context, params ReadOnlySpan<object?> objs) => Build(type, EColor.None, context, objs);
    public static void LBCS(string type, object? context, params ReadOnlySpan<string?> strs) => Build(type, EColor.None, context, strs);
    public static void LBError(string type, params ReadOnlySpan<object?> objs) => Build(type, EColor.Red, null, objs);
    public static void LBSError(string type, params ReadOnlySpan<string?> strs) => Build(type, EColor.Red, null, strs);
    public static void LBCError(string type, object? context, params ReadOnlySpan<object?> objs) => Build(type, EColor.Red, context, objs);
    public static void LBCSError(string type, object? context, params ReadOnlySpan<string?> strs) => Build(type, EColor.Red, context, strs);

    /// <summary>Writes a title and every line so far to a file in the folder "Logs" of the program's data, and returns that text.</summary>
    public static string SaveLogs(string name, string title)
    {
        string text = $"{title}\n{LogAsString}";
        IO.SaveFile(Path.Join(IO.DataPath, "Logs"), name, text, Encoding.UTF8);
        return text;
    }

    static void Build<T>(string type, EColor color, object? context, ReadOnlySpan<T> items)
    {
        if (items.IsEmpty || !CanLog(type)) return;
        var line = new StringBuilder();
        for (int i = 0; i < items.Length; i++)
        {
            string text = items[i]?.ToString() ?? "null";
            line.Append(text);
            if (i < items.Length - 1 && !text.EndsWith(SerparatorSkipper, StringComparison.Ordinal)) line.Append(Serparator);
        }
        Write(type, line.ToString(), color, context: context);
    }

    static void Write(string type, string str, EColor color, bool showTime = true, object? context = null)
    {
        if (!CanLog(type)) return;
        string time = showTime ? " " + World.Time.ToString("F2", CultureInfo.InvariantCulture) : "XX.XX";

        bool continues = str.Length == 0 || str[0] is '\n' or ' ' or '-';
        lock (s_LogType)        // tasks beside the game's thread report their faults too
        {
            s_LogTrace ??= new StringBuilder();
            if (!continues) s_LogTrace.Append(time).Append(" - ").Append(type).Append(" - ");
            s_LogTrace.Append(str).Append('\n');
            if (s_LogTrace.Length > c_LongestTrace) s_LogTrace.Remove(0, s_LogTrace.Length / 2);
        }

        string line = $"{ProjectName}{time} - {type} - {str}";
        if (color == EColor.Red) Engine.Log.Error(line, context);
        else if (color == EColor.Yellow) Engine.Log.Warning(line, context);
        else Engine.Log.Info(line, context);
    }

    static string Render(object collection)
    {
        var text = new StringBuilder();
        Append(text, collection, 0);
        return text.ToString();
    }

    static void Append(StringBuilder text, object? item, int depth)
    {
        if (item is IDictionary table)
        {
            text.Append('\t', depth).Append("{\n");
            foreach (DictionaryEntry entry in table)
            {
                text.Append('\t', depth + 1).Append(entry.Key);
                if (entry.Value is IDictionary or IList) Append(text.Append(":\n"), entry.Value, depth + 1);
                else text.Append(": ").Append(entry.Value).Append('\n');
            }
            text.Append('\t', depth).Append("}\n");
        }
        else if (item is IList list)
        {
            text.Append('\t', depth).Append("[\n");
            foreach (var element in list) Append(text, element, depth + 1);
            text.Append('\t', depth).Append("]\n");
        }
        else text.Append('\t', depth).Append(item).Append('\n');
    }

    static bool IsEnabledAtStart(string type) =>
        type is "Warning" or "Warnings" or "Error" or "Errors" or "Exception" or "Exceptions" or "Infos" or "Object";

    /// <summary>An interpolated text that stays unbuilt when its channel is off.</summary>
    [InterpolatedStringHandler]
    public ref struct LogText
    {
        DefaultInterpolatedStringHandler m_Text;

        public LogText(int literalLength, int formattedCount, string type, out bool isWanted)
        {
            IsWanted = isWanted = CanLog(type);
            m_Text = isWanted ? new(literalLength, formattedCount, CultureInfo.InvariantCulture) : default;
        }

        internal bool IsWanted { get; }
        internal string Take() => m_Text.ToStringAndClear();

        public void AppendLiteral(string text) => m_Text.AppendLiteral(text);
        public void AppendFormatted<T>(T value) => m_Text.AppendFormatted(value);
        public void AppendFormatted<T>(T value, string format) => m_Text.AppendFormatted(value, format);
    }
}
