using System.Diagnostics.Tracing;
using System.Reflection;
using System.Text.RegularExpressions;

namespace PawBrawl.Engine.Programs;

/// <summary>
/// Writes down each method that .NET compiles for the main thread while the program runs, for <see cref="MethodRehearsal"/>: a line with the method's type, its
/// name and, of a generic method, its types, between the lines of the log. Each program that is started on Linux with a folder in PAWBRAWL_COMPILED keeps such a file there;
/// tools/compiled.sh makes the game's list of them.
/// </summary>
public sealed partial class CompiledMethods : EventListener
{
    public const string c_Variable = "PAWBRAWL_COMPILED", c_Ending = ".compiled";
    internal const char c_Separator = '|', c_Log = '#';

    const string c_Runtime = "Microsoft-Windows-DotNETRuntime", c_Loaded = "MethodLoadVerbose";
    const EventKeywords c_Compiling = (EventKeywords)0x10;

    /// <summary>Places of an event's values.</summary>
    const int c_Method = 0, c_Marks = 5;

    /// <summary>Among the marks: that a method has no name; and how it was compiled, of which the first ones are when it was first called.</summary>
    const uint c_Nameless = 1, c_How = 7, c_AtLast = 3;
    const int c_HowFrom = 7;

    /// <summary>.NET tells the type of a generic one's method to nobody else.</summary>
    static readonly MethodInfo s_GetType = typeof(RuntimeMethodHandle).GetMethods(BindingFlags.Static | BindingFlags.NonPublic).First(static m => m.Name == "GetDeclaringType" && m.GetParameters()[0].ParameterType.IsValueType);

    readonly StreamWriter m_File;

    public CompiledMethods(string folder)
    {
        Directory.CreateDirectory(folder);
        m_File = new(Path.Combine(folder, $"{AppDomain.CurrentDomain.FriendlyName}-{Environment.ProcessId}{c_Ending}")) { AutoFlush = true };
        Log.Written += Hear;
        EnableEvents(EventSource.GetSources().First(static source => source.Name == c_Runtime), EventLevel.Verbose, c_Compiling);
    }

    public override void Dispose()
    {
        base.Dispose();
        Log.Written -= Hear;
        lock (m_File) m_File.Dispose();
    }

    protected override void OnEventWritten(EventWrittenEventArgs told)
    {
        // There the first thread has the program's number.
        if (told.OSThreadId != Environment.ProcessId || told.EventName?.StartsWith(c_Loaded) != true || told.Payload is not { } values) return;
        uint marks = (uint)values[c_Marks]!;
        if ((marks & c_Nameless) != 0 || (marks >> c_HowFrom & c_How) is 0 or > c_AtLast) return;
        var method = RuntimeMethodHandle.FromIntPtr((nint)(ulong)values[c_Method]!);
        var type = (Type)s_GetType.Invoke(null, [Activator.CreateInstance(s_GetType.GetParameters()[0].ParameterType, BindingFlags.Instance | BindingFlags.NonPublic, null, [method.Value], null)])!;
        var known = MethodBase.GetMethodFromHandle(method, type.TypeHandle)!;
        string[] words = [NameOf(type), known.Name, .. known.IsGenericMethod ? known.GetGenericArguments().Select(NameOf) : []];
        Write(string.Join(c_Separator, words));
    }

    void Hear(LogEntry entry) => Write($"{c_Log} {entry.Text.ReplaceLineEndings(" ")}");

    /// <summary>.NET tells of its methods on a thread of its own.</summary>
    void Write(string line)
    {
        lock (m_File)
            if (m_File.BaseStream is { CanWrite: true }) m_File.WriteLine(line);
    }

    static string NameOf(Type type) => Release().Replace(type.AssemblyQualifiedName!, "");

    [GeneratedRegex(@", (Version|Culture|PublicKeyToken)=[^,\]]*")] private static partial Regex Release();
}
