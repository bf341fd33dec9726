using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Sheets.Battle;

/// <summary>The buddies of the card battle.</summary>
public sealed class BuddiesBattleRSD : BattleCharactersRSD, ISheet
{
    static SheetTable<string, BuddiesBattleRSD>? s_Buddies;

    static string ISheet.Sheet => "BuddiesBattle";

    [Key, AllOf(typeof(EBuddy))] public EBuddy Buddy { get; set; } = EBuddy.None;

    public static List<BuddiesBattleRSD> Buddies => [.. Table.Rows.Values];

    static SheetTable<string, BuddiesBattleRSD> Table => s_Buddies ??= new(KeyOf, static name => "BuddiesBattleRSD error, Some Buddies are duplicated: " + name) { Added = static row => row.SetSkills() };

    public static void Init() => Table.Init();
    public static BuddiesBattleRSD? GetBuddy(EBuddy buddy) => GetBuddy(buddy.ToString());
    public static BuddiesBattleRSD? GetBuddy(string key) => Table.Get(key);

    internal override string DescribeSelf() => $"Buddy = {Buddy}";

    static string? KeyOf(BuddiesBattleRSD row)
    {
        if (row.Buddy != EBuddy.None) return row.Buddy.ToString();
        TQLog.Error("BuddiesBattleRSD error, dont forget to add Buddy into enum EBuddy");
        return null;
    }
}
