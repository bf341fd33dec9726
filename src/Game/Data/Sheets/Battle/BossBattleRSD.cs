using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Sheets.Battle;

/// <summary>The bosses of the card battle, who act in a fixed order.</summary>
public sealed class BossBattleRSD : BattleCharactersRSD, ISheet
{
    static SheetTable<string, BossBattleRSD>? s_Bosses;

    static string ISheet.Sheet => "BossBattle";

    [Key, AllOf(typeof(EBoss))] public EBoss Boss { get; set; }
    [RefersTo(typeof(BattleCharacterSkillsRSD))] public string SpecialAttack { get; set; } = "";
    public List<EBattleCharacterSkill> SkillOrder { get; set; } = [];

    /// <summary>In place of those that all bosses have.</summary>
    public List<EStatusType>? ImmunitiesOverride { get; set; }

    /// <summary>Seconds in which the ultimate can still be broken.</summary>
    [Within(0, 60)] public float UltimateChargingTime { get; set; }

    public static List<BossBattleRSD> Bosses => [.. Table.Rows.Values];

    static SheetTable<string, BossBattleRSD> Table => s_Bosses ??= new(KeyOf, static name => "BossBattleRSD error, Some Bosses are duplicated: " + name)
    {
        Added = static row =>
        {
            row.SetSkills();
            row.Immunities = row.ImmunitiesOverride ?? BattleRSD.Instance?.BossDefaultImmunities;
        },
    };

    public static void Init() => Table.Init();
    public static BossBattleRSD? GetBoss(EBoss boss) => GetBoss(boss.ToString());
    public static BossBattleRSD? GetBoss(string key) => Table.Get(key);

    public static ECharacterBattleState GetStateFromSkill(EBattleCharacterSkill skill) => skill switch
    {
        EBattleCharacterSkill.EntrySkill => ECharacterBattleState.EntrySkill,
        EBattleCharacterSkill.ActiveSkill => ECharacterBattleState.ActiveSkill,
        EBattleCharacterSkill.Ultimate => ECharacterBattleState.ChargingUltimate,
        EBattleCharacterSkill.SpecialAttack => ECharacterBattleState.SpecialAttack,
        _ => ECharacterBattleState.AutoAttack,
    };

    /// <summary>What the boss does at a place of its order; Count past the end.</summary>
    public ECharacterBattleState GetState(int index) => SkillOrder.IsInRange(index) ? GetStateFromSkill(SkillOrder[index]) : ECharacterBattleState.Count;

    public override string? GetSkillKey(EBattleCharacterSkill buddySkill) =>
        buddySkill == EBattleCharacterSkill.SpecialAttack ? SpecialAttack : base.GetSkillKey(buddySkill);

    internal override string DescribeSelf() => $"Boss = {Boss}";

    static string? KeyOf(BossBattleRSD row)
    {
        if (row.Boss != EBoss.None) return row.Boss.ToString();
        TQLog.Error("BossBattleRSD error, dont forget to add Boss into enum EBoss");
        return null;
    }
}
