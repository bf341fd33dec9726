namespace PawBrawl.Data.Sheets.Battle;

/// <summary>Card-battle skills without a projectile.</summary>
public sealed class SkillsRSD : BattleCharacterSkillsRSD, ISheet, ISheetRules
{
    static SheetTable<string, SkillsRSD>? s_Table;

    static string ISheet.Sheet => "Skills";

    static SheetTable<string, SkillsRSD> Table => s_Table ??= new(static row => NamedKey(row.Name, "SkillsRSD error, Some Name key are null"),
        static name => "SkillsRSD error, Some Skills are duplicated: " + name)
    {
        Added = static row => row.SetStatusRSDs(),
        Filled = static () => Share(s_Table!.Rows.Values),
    };

    public static void Init() => Table.Init();

    /// <summary>The default attack stands in for an unknown skill.</summary>
    public static SkillsRSD? GetSkill(string? key) => Find(Table.Rows, key);

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content) => content.Missing<SkillsRSD>(BattleCharacterSkillsRSD.c_DefaultAttack, "which stands in for unknown skills");
}
