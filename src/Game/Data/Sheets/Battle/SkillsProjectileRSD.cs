using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Sheets.Battle;

/// <summary>Card-battle skills that shoot.</summary>
public sealed class SkillsProjectileRSD : BattleCharacterSkillsRSD, ISheet, ISheetRules
{
    static SheetTable<string, SkillsProjectileRSD>? s_Table;

    static string ISheet.Sheet => "SkillsProjectile";

    /// <summary>What happens where a shot hits.</summary>
    [RefersTo(typeof(SkillsRSD))] public string SkillName { get; set; } = "";
    [Within(1, 50)] public int NumberOfProjectiles { get; set; }
    [Within(0.1, 100)] public float Speed { get; set; }

    /// <summary>Aims at the first character in reach.</summary>
    public bool Target { get; set; }

    static SheetTable<string, SkillsProjectileRSD> Table => s_Table ??= new(static row => NamedKey(row.Name, "SkillsProjectileRSD error, Some Name key are null"),
        static name => "SkillsProjectileRSD error, Some SkillsProjectile are duplicated: " + name)
    {
        Added = static row =>
        {
            row.Type = EBuddySkillType.Projectile;
            row.SetStatusRSDs();
        },
        Filled = static () => Share(s_Table!.Rows.Values),
    };

    public static void Init() => Table.Init();

    /// <summary>The default attack stands in for an unknown skill.</summary>
    public static SkillsProjectileRSD? GetSkillProjectile(string? key) => Find(Table.Rows, key);

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content) => content.Missing<SkillsProjectileRSD>(BattleCharacterSkillsRSD.c_DefaultAttack, "which stands in for unknown skills");
}
