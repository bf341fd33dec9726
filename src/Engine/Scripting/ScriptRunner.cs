/*
 * Plays a script: the constructor reads the whole file and makes an instance of each command
 * class, and BeginFrame then works through the lines with one command under way at a time. m_Next
 * and m_Running carry the place in the script from frame to frame. Words cuts up a line; its first
 * word picks the command and the rest goes to Begin. An exception on the way marks the script as
 * failed and calls World.Quit.
 */
using System.Reflection;

namespace PawBrawl.Engine.Scripting;

/// <summary>
/// Plays a game by the lines of a file. Words are parted by blanks, "quoted text" is one word, # begins a comment.
/// </summary>
public sealed class ScriptRunner : LoopSystem
{
    readonly string m_File;
    readonly string[] m_Lines;
    readonly Dictionary<string, ScriptCommand> m_Commands;
    /// <summary>
    /// Index of the next line to read. It is raised on reading, so in an error text it is the
    /// number, counted from 1, of the line under way.
    /// </summary>
    int m_Next;
    ScriptCommand? m_Running;

    public ScriptRunner(string file, params ReadOnlySpan<Assembly> assemblies)
    {
        m_File = Path.GetFileName(file);
        m_Lines = File.ReadAllLines(file);
        m_Commands = [];
        foreach (var assembly in assemblies)
            foreach (var type in assembly.GetTypes())
                if (!type.IsAbstract && typeof(ScriptCommand).IsAssignableFrom(type))
                {
                    // One instance serves all lines with its word, so Begin must set its state
                    // anew. The class needs a public constructor without parameters, and a first
                    // word used twice makes Add throw.
                    var command = (ScriptCommand)Activator.CreateInstance(type)!;
                    m_Commands.Add(command.Usage.Split(' ')[0], command);
                }
    }

    /// <summary>Nothing is left to do.</summary>
    public bool HasEnded => HasFailed || m_Running == null && m_Next == m_Lines.Length;

    /// <summary>A line could not be carried out.</summary>
    public bool HasFailed { get; private set; }

    protected internal override void BeginFrame()
    {
        try
        {
            while (!World.Loop.IsQuitting)
            {
                // Also asked right after Begin, in the same frame, so commands that are done at
                // once let several lines run in one frame.
                if (m_Running != null && !m_Running.IsDone()) return;
                m_Running = null;
                if (m_Next == m_Lines.Length) return;
                var words = Words(m_Lines[m_Next++]);
                if (words.Length == 0) continue;
                if (!m_Commands.TryGetValue(words[0], out var command))
                    throw new FormatException($"'{words[0]}' is none of these:\n{string.Join('\n', m_Commands.Values.Select(static known => known.Usage).Order(StringComparer.Ordinal))}");
                // Set before Begin, so that a word missing from args is reported with this
                // command's usage.
                m_Running = command;
                command.Begin(words[1..]);
            }
        }
        catch (Exception e)
        {
            HasFailed = true;
            Log.Error($"{m_File}({m_Next}): {(e is IndexOutOfRangeException && m_Running != null ? $"too few words for '{m_Running.Usage}'" : e.Message)}");
            World.Quit();
        }
    }

    static string[] Words(string line)
    {
        var words = new List<string>();
        // A # counts only where a word would begin: a#b stays one word, and so does "a # b" in
        // quotes.
        for (int i = 0; i < line.Length && line[i] != '#';)
        {
            if (char.IsWhiteSpace(line[i])) { i++; continue; }
            bool quoted = line[i] == '"';
            int from = quoted ? i + 1 : i;
            int to = from;
            while (to < line.Length && (quoted ? line[to] != '"' : !char.IsWhiteSpace(line[to]))) to++;
            words.Add(line[from..to]);
            // Steps over the closing quote. Without one the word runs to the end of the line, and
            // i lands behind it, which ends the loop.
            i = quoted ? to + 1 : to;
        }
        return [.. words];
    }
}
