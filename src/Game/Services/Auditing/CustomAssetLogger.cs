using System.Text;

namespace PawBrawl.Services.Auditing;

/// <summary>Notes what an audit has done, for the console and, if asked, a file. Waits for its first user.</summary>
public sealed class CustomAssetLogger(string className, List<AssetDescription> assets, string? logFile = null)
{
    readonly record struct LogEntry(bool IsWarning, string Method, string Message);

    const string c_LogDir = "Logs";

    readonly bool m_LogToFile = !string.IsNullOrEmpty(logFile);
    readonly List<LogEntry> m_Log = [];

    public string ClassName => className;

    /// <param name="err">Marks an error.</param>
    public void Record(bool err, string method, string message) => m_Log.Add(new(err, method, message));

    public void RecordAssetState(string kind, string[]? paths)
    {
        var message = paths == null ? "" : paths.Length == 0 ? $"No {kind} found" : kind + string.Join(", ", paths);
        Record(false, nameof(RecordAssetState), message);
    }

    /// <summary>Gives the paths of all assets.</summary>
    public string RecordAssetsList(string message, bool log = true)
    {
        if (assets.Count == 0) return "";
        var list = ": " + string.Join(", ", assets.Select(asset => asset.FullPath));
        if (log) Record(false, nameof(RecordAssetsList), message + list);
        return list;
    }

    public string GetHeader() => $"\n---------- {className} : {DateTime.Now} --------------------";

    /// <summary>Writes all notes out and forgets them.</summary>
    public void WriteLogger()
    {
        if (m_Log.Count == 0) return;
        var lines = m_Log.Select(entry => $"{(entry.IsWarning ? "ERROR: " : "")}{className}.{entry.Method} {entry.Message}").ToList();
        if (m_LogToFile) File.AppendAllLines(GetDefaultLogFile(), lines.Prepend(GetHeader()).Select(line => line.ReplaceLineEndings("")), Encoding.UTF8);
        else lines.ForEach(line => TQLog.Info(line));
        m_Log.Clear();
    }

    /// <summary>Beside the project's folder.</summary>
    public string GetDefaultLogFile()
    {
        var folder = Path.GetFullPath(Path.Combine(World.Options.ContentFolder, "..", "..", c_LogDir));
        Directory.CreateDirectory(folder);
        return Path.Combine(folder, className + ".txt");
    }

    public void ShowReccords()
    {
        foreach (var entry in m_Log) TQLog.Info($"{className}.{entry.Method}() {(entry.IsWarning ? "Error" : "")} - {entry.Message}");
    }
}
