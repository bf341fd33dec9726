using PawBrawl.Online.Matchmaking;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>
/// How much each deed weighs in the grade that a player gets at the end of a match, by map. A part's score is its "Mult"
/// times the amount, never above its "MaxScore".
/// </summary>
public sealed class PerformanceTrackerRSD : BaseRSD, ISheet, ISheetRules
{
    static SheetTable<EPawBrawlMap, PerformanceTrackerRSD>? s_Table;

    static string ISheet.Sheet => "PerformanceTracker";

    [Key] public EPawBrawlMap Map { get; set; }

    /// <summary>Crystals held at the end.</summary>
    public float EoMCMult { get; set; }
    public float EoMCMaxScore { get; set; }

    /// <summary>All crystals gathered; each death takes a share off.</summary>
    public float ACGMult { get; set; }
    public float ACGMaxScore { get; set; }
    [Within(0, 1)] public float ACGDeathPenalty { get; set; }

    /// <summary>Knock-outs; less for those that others had worn down.</summary>
    public float KillMult { get; set; }
    public float KillMaxScore { get; set; }
    public float KSPenalty { get; set; }
    public float MinDmgPerKill { get; set; }

    public float DmgDealtMult { get; set; }
    public float DmgDealtMaxScore { get; set; }

    /// <summary>Seconds that rivals could not act.</summary>
    public float HardCCMult { get; set; }
    public float HardCCMaxScore { get; set; }
    public float DebuffMult { get; set; }
    public float DebuffMaxScore { get; set; }
    public float HealMult { get; set; }
    public float HealMaxScore { get; set; }
    public float BuffMult { get; set; }
    public float BuffMaxScore { get; set; }
    public float DmgAbsorbedMult { get; set; }
    public float DmgAbsorbedMaxScore { get; set; }
    [Within(0, 1)] public float DmgAbsorbedDeathPenalty { get; set; }

    /// <summary>Further deaths cost nothing more.</summary>
    public float MaxDeaths { get; set; }

    /// <summary>Shares taken off the whole for a lost connection, and for each minute without a key pressed.</summary>
    [Within(0, 1)] public float DCPenalty { get; set; }
    [Within(0, 1)] public float AFKPenaltyPerMin { get; set; }

    static SheetTable<EPawBrawlMap, PerformanceTrackerRSD> Table => s_Table ??= new(static row => row.Map,
        static _ => "PerformanceTrackerRSD error, Some Map are missing, please check Map and the RSD Excell file");

    public static void Init() => Table.Init();

    /// <summary>A copy of a map's row, or of LD02's if that may stand in.</summary>
    public static PerformanceTrackerRSD? GetConf(EPawBrawlMap map, bool getDefaultIfNotExist)
    {
        var row = Table.Get(map) ?? (getDefaultIfNotExist ? Table.Get(EPawBrawlMap.LD02) : null);
        return row != null ? Helpers.Copy<PerformanceTrackerRSD>(row) : null;
    }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content) => content.Missing<PerformanceTrackerRSD>(nameof(EPawBrawlMap.LD02), "which stands in for other maps");
}
