/*
 * Keeps one row per buddy in a table that is built on first use, filled through Init and then
 * searched by friendly id.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>From where each buddy's entry skill hits.</summary>
public sealed class BuddySkillsInfosRSD : BaseRSD, ISheet
{
    static SheetTable<FriendlyID, BuddySkillsInfosRSD>? s_Table;

    static string ISheet.Sheet => "BuddySkillsInfos";

    [Key, AllOf(typeof(EBuddy))] public EBuddy Buddy { get; set; } = EBuddy.None;
    public EAttackRange EntryAttackType { get; set; }

    static SheetTable<FriendlyID, BuddySkillsInfosRSD> Table => s_Table ??= new(static row => FriendlyID.Get(row.Buddy.ToString()),
        static buddy => $"BuddySkillsInfosRSD error, {buddy} is there twice");

    public static void Init() => Table.Init();
    public static BuddySkillsInfosRSD? GetConf(FriendlyID? buddy) => Table.Get(buddy);
    /// <summary>
    /// The enum name converts to a FriendlyID, and the table's keys come from Buddy.ToString(), so
    /// both sides spell "Reduruza" alike.
    /// </summary>
    public static BuddySkillsInfosRSD? GetDefaultConf() => GetConf(nameof(EBuddy.Reduruza));
}
