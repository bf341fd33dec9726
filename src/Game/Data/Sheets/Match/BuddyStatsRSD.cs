using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>What each buddy can do in the arena. Times are seconds.</summary>
public sealed class BuddyStatsRSD : BaseRSD, ISheet, ISheetRules
{
    static SheetTable<FriendlyID, BuddyStatsRSD>? s_Table;

    static string ISheet.Sheet => "BuddyStats";

    [Key, AllOf(typeof(EBuddy)), CatalogItem(EItemContentType.Buddy)] public string Buddy { get; set; } = "";
    public EBuddyClass Class { get; set; }

    /// <summary>The row of <see cref="PawBrawlClassRSD"/> that it behaves by.</summary>
    [RefersTo(typeof(PawBrawlClassRSD))] public EBehaviorClass ArenaClass { get; set; }

    /// <summary>How many one call brings.</summary>
    [Within(0, 10)] public int HordeCount { get; set; }
    [Within(1, 10000)] public float HP { get; set; }
    [Within(0, 100)] public float InfluenceZoneRadius { get; set; }
    public float HarvestRate { get; set; }
    public int HarvestValue { get; set; }
    public int CrystalBuffer { get; set; }

    /// <summary>Seconds between two attacks.</summary>
    [Within(0.05, 60)] public float FireRate { get; set; }
    [Within(0, 1000)] public float Damage { get; set; }
    public float AutoAttackRange { get; set; }

    /// <summary>How long it rests after a knock-out, how long going home takes, and how long that order shows.</summary>
    [Within(0, 600)] public float KnockoutTime { get; set; }
    [Within(0, 60)] public float RecallTime { get; set; }
    [Within(0, 60)] public float RecallOrderDuration { get; set; }

    /// <summary>Strengths as shown to players, 0 to 6.</summary>
    [Within(0, 6)] public int HPRating { get; set; }
    [Within(0, 6)] public int DamageRating { get; set; }
    [Within(0, 6)] public int HarvestRating { get; set; }

    /// <summary>Whom its passive skill helps, and whether that waits for the entry skill.</summary>
    public List<string>? PassiveSkillTarget { get; set; }
    public bool PassiveSkillStartAfterEntrySkill { get; set; }

    static SheetTable<FriendlyID, BuddyStatsRSD> Table => s_Table ??= new(static row => FriendlyID.Get(row.Buddy),
        static _ => "BuddyStatsRSD error, Some EBuddy are missing, please check EBuddy enum and the RSD Excell file");

    public static void Init() => Table.Init();

    /// <summary>A copy, which the caller may change.</summary>
    public static BuddyStatsRSD? GetConf(FriendlyID? buddy) => Table.Get(buddy) is { } row ? Helpers.Copy<BuddyStatsRSD>(row) : null;

    /// <summary>The row itself, for questions that change nothing.</summary>
    internal static BuddyStatsRSD? Look(FriendlyID? buddy) => Table.Get(buddy);

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var bounds in content.Rows<BoundsBuddyStatsRSD>())
            foreach (var row in content.Rows<BuddyStatsRSD>())
                foreach (var (name, value, min, max) in new[]
                {
                    (nameof(row.HP), row.HP, bounds.HealthMin, bounds.HealthMax), (nameof(row.HarvestRate), row.HarvestRate, bounds.HarvestRateMin, bounds.HarvestRateMax),
                    (nameof(row.Damage), row.Damage, bounds.DamagesMin, bounds.DamagesMax), (nameof(row.KnockoutTime), row.KnockoutTime, bounds.KnockoutTimeMin, bounds.KnockoutTimeMax),
                })
                    if (value < min || value > max) yield return new($"{row.Buddy}, {name}: {value} is not between {min} and {max}, as BoundsBuddyStats says", row);
    }
}
