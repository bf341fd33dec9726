/*
 * Looks up how a class of buddies behaves and turns its written target list into enum values. Both
 * GetConf overloads end in one search by the class's name, and each hit is copied before it
 * leaves. GetTargetPriority then parses the list on whichever instance it is called on.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>How the buddies of each class behave in the arena.</summary>
public sealed class PawBrawlClassRSD : BaseRSD, ISheet
{
    const string c_Avatar = "Voduz";

    static SheetTable<string, PawBrawlClassRSD>? s_Table;

    /// <summary>
    /// Parsed form of TargetPriority, filled by the first GetTargetPriority call; a later change to
    /// the text does not reach it.
    /// </summary>
    EPBType[]? m_TargetPriority;

    static string ISheet.Sheet => "PawBrawlClass";

    [Key, AllOf(typeof(EBehaviorClass))] public EBehaviorClass ArenaClass { get; set; } = EBehaviorClass.None;

    /// <summary>What it goes for, most wanted first: names of <see cref="EPBType"/>, parted by commas.</summary>
    [NamesOf(typeof(EPBType))] public string? TargetPriority { get; set; }
    public bool FollowMaster { get; set; }
    public bool Fidelity { get; set; }
    public bool CounterAttack { get; set; }
    public bool DefendMaster { get; set; }
    public bool Wise { get; set; }

    static SheetTable<string, PawBrawlClassRSD> Table => s_Table ??= new(static row => row.ArenaClass.ToString(),
        static _ => "PawBrawlConfRSD error, Some EArenaClass are missing, please check EArenaClass and the RSD Excell file");

    public static void Init() => Table.Init();

    /// <summary>A copy, which the caller may change.</summary>
    public static PawBrawlClassRSD? GetConf(EBehaviorClass arenaClass) => GetConf(arenaClass.ToString());
    public static PawBrawlClassRSD? GetConf(string arenaClass) => Table.Get(arenaClass) is { } row ? Helpers.Copy<PawBrawlClassRSD>(row) : null;

    public EPBType[]? GetTargetPriority()
    {
        // Without a text this gives null; once parsed, the same array comes back each time, so
        // callers share it.
        if (TargetPriority == null || m_TargetPriority != null) return m_TargetPriority;
        var priority = new List<EPBType>();
        foreach (string word in TargetPriority.Split(','))
        {
            // Enum names match in any case, but the avatar's other name must match exactly; an
            // unknown word is logged and skipped, and the rest keep their order.
            if (Enum.TryParse(word, ignoreCase: true, out EPBType type)) priority.Add(type);
            else if (word == c_Avatar) priority.Add(EPBType.Avatar);
            else TQLog.Error($"EPBType parse error : {word} unknow");
        }
        return m_TargetPriority = [.. priority];
    }
}
