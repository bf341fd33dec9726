using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using PawBrawl.Data.Saves;

namespace PawBrawl.Online.Analytics;

/// <summary>
/// Where all reports end: a file on the player's own machine, one line of JSON for each event. Lines are written in the
/// background; whatever goes wrong, the game goes on.
/// </summary>
public sealed class ReportLog : LoopSystem
{
    public const string c_File = "Reports.jsonl", c_OldFile = "Reports.old.jsonl";

    /// <summary>Bytes. A file that has grown to this takes the place of the old one.</summary>
    public const int c_Limit = 2_000_000;

    /// <summary>Seconds that the end of the program waits for a slow disk.</summary>
    const double c_Patience = 1;

    readonly JsonSerializerOptions m_Format = new()
    {
        Converters = { new JsonStringEnumConverter() },
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    Task m_Writing = Task.CompletedTask;
    bool m_HasFailed;

    /// <summary>None once the program ends.</summary>
    public static ReportLog? Current => !World.IsRunning ? null : World.Loop.TryGet<ReportLog>() ?? World.Loop.Add(new ReportLog());

    /// <param name="service">Whose report it is: several kinds share the file.</param>
    /// <param name="properties">Texts, numbers, flags, enums and lists of them. The map may change afterwards, the lists must not.</param>
    public void Write(string service, string name, IReadOnlyDictionary<string, object?>? properties = null)
    {
        if (!MainSave.AllowsReports || m_HasFailed) return;
        if (m_Writing.IsFaulted)
        {
            m_HasFailed = true;
            TQLog.Warning($"Reports are no longer written: {m_Writing.Exception!.InnerException!.Message}");
            return;
        }
        var line = new Line(DateTime.UtcNow, service, name, properties != null ? new(properties) : null);
        string folder = IO.DataPath;
        m_Writing = m_Writing.ContinueWith(before =>
        {
            before.GetAwaiter().GetResult();
            Append(folder, JsonSerializer.Serialize(line, m_Format) + "\n");
        }, TaskScheduler.Default);
    }

    /// <summary>Waits until all is on the disk, though not for ever.</summary>
    /// <returns>False when it took too long.</returns>
    public bool Flush() => Task.WaitAny([m_Writing], TimeSpan.FromSeconds(c_Patience)) >= 0;

    protected override void Stop() => Flush();

    static void Append(string folder, string line)
    {
        string path = Path.Join(folder, c_File);
        if (new FileInfo(path) is { Exists: true, Length: > c_Limit }) File.Move(path, Path.Join(folder, c_OldFile), overwrite: true);
        IO.CreateDirectory(path);
        bool isNew = !File.Exists(path);
        File.AppendAllText(path, line);
        if (isNew) IO.CloseToOthers(path);
    }

    sealed record Line(DateTime Time, string Service, string Event, Dictionary<string, object?>? Properties);
}
