using System.Text;
using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>
/// What a match brought, until the services have booked it. A file outlives the server that has played the match: the next
/// one sends it. Whoever has it open is at work on it, so that servers can share a folder.
/// </summary>
public sealed class UnbookedBattle
{
    const string c_Folder = "Battles", c_Pattern = "*.json";

    /// <summary>Nobody asks for older ones any more.</summary>
    static readonly TimeSpan c_LongestAge = TimeSpan.FromDays(7);

    readonly FileStream? m_File;

    UnbookedBattle(BattleOutcomeInputData outcome, FileStream? file) => (Outcome, m_File) = (outcome, file);

    public BattleOutcomeInputData Outcome { get; }

    /// <summary>Servers that have a data folder each, only while they run, are told of one that stays.</summary>
    static string Folder => Environment.GetEnvironmentVariable(ServerVariables.c_Battles) is { Length: > 0 } shared ? shared : Path.Join(IO.DataPath, c_Folder);

    /// <summary>Without a file, when the disk refuses one: it can still be sent.</summary>
    public static UnbookedBattle Keep(BattleOutcomeInputData outcome)
    {
        FileStream? file = null;
        try
        {
            Directory.CreateDirectory(Folder);
            file = new FileStream(Path.Join(Folder, Guid.NewGuid() + ".json"), FileMode.CreateNew, FileAccess.ReadWrite, FileShare.None);
            file.Write(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(outcome)));
            file.Flush(flushToDisk: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Error(e); }
        return new(outcome, file);
    }

    /// <summary>Those that nobody is at work on.</summary>
    public static List<UnbookedBattle> TakeLeftOver()
    {
        List<UnbookedBattle> found = [];
        if (Directory.Exists(Folder))
            foreach (string path in Directory.GetFiles(Folder, c_Pattern))
                if (Take(path) is { } battle) found.Add(battle);
        return found;
    }

    /// <summary>The services have answered; nobody needs to tell them again.</summary>
    public void Forget()
    {
        LetGo();
        if (m_File != null) Delete(m_File.Name);
    }

    /// <summary>Another server may try.</summary>
    public void LetGo() => m_File?.Dispose();

    static UnbookedBattle? Take(string path)
    {
        FileStream? file = null;
        try
        {
            file = new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
            var outcome = DateTime.UtcNow - File.GetLastWriteTimeUtc(path) > c_LongestAge ? null
                : JsonConvert.DeserializeObject<BattleOutcomeInputData>(new StreamReader(file).ReadToEnd());
            if (outcome != null) return new(outcome, file);
        }
        catch (JsonException e) { TQLog.Warning($"A battle that was never booked cannot be read: {e.Message}"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
        file!.Dispose();
        Delete(path);
        return null;
    }

    static void Delete(string path)
    {
        try { File.Delete(path); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning(e.Message); }
    }
}
