namespace PawBrawl.Data.Sheets.Battle;

/// <summary>What buddies and bosses of the card battle have in common.</summary>
public abstract class BattleCharactersRSD : BaseRSD
{
    readonly Dictionary<string, BattleCharacterSkillsRSD> m_Skills = [];

    [Within(1, 10000)] public int Vitality { get; set; }
    [Within(0, 1000)] public int Strength { get; set; }
    [Within(0, 1000)] public int Dexterity { get; set; }

    [RefersTo(typeof(BattleCharacterSkillsRSD))] public string EntrySkill { get; set; } = "";
    [RefersTo(typeof(BattleCharacterSkillsRSD))] public string AutoAttack { get; set; } = "";
    [RefersTo(typeof(BattleCharacterSkillsRSD))] public string ActiveSkill { get; set; } = "";
    [RefersTo(typeof(BattleCharacterSkillsRSD))] public string Ultimate { get; set; } = "";

    /// <summary>Seconds of rest after each kind of skill.</summary>
    [Within(0, 60)] public float RestTimeEnTrySkill { get; set; }
    [Within(0, 60)] public float RestTimeAutoAttack { get; set; }
    [Within(0, 60)] public float RestTimeActiveSkill { get; set; }
    [Within(0, 60)] public float RestTimeSpecialAttack { get; set; }
    [Within(0, 60)] public float RestTimeUltimate { get; set; }

    public List<EStatusType>? Immunities { get; set; }

    public float GetSkillRestTime(EBattleCharacterSkill skill) => skill switch
    {
        EBattleCharacterSkill.EntrySkill => RestTimeEnTrySkill,
        EBattleCharacterSkill.AutoAttack => RestTimeAutoAttack,
        EBattleCharacterSkill.ActiveSkill => RestTimeActiveSkill,
        EBattleCharacterSkill.SpecialAttack => RestTimeSpecialAttack,
        EBattleCharacterSkill.Ultimate => RestTimeUltimate,
        _ => 0,
    };

    public bool HasImmunity(EStatusType status) => Immunities?.Contains(status) ?? false;

    public virtual string? GetSkillKey(EBattleCharacterSkill buddySkill) => buddySkill switch
    {
        EBattleCharacterSkill.EntrySkill => EntrySkill,
        EBattleCharacterSkill.AutoAttack => AutoAttack,
        EBattleCharacterSkill.ActiveSkill => ActiveSkill,
        EBattleCharacterSkill.Ultimate => Ultimate,
        _ => null,
    };

    public BattleCharacterSkillsRSD? GetSkill(EBattleCharacterSkill skill) => GetSkill(skill.ToString());
    public BattleCharacterSkillsRSD? GetSkill(string key) => m_Skills.GetValueOrDefault(key);

    /// <summary>Its species or name, for messages.</summary>
    internal abstract string DescribeSelf();

    /// <summary>Looks the skills up; a kind without one gets the default attack.</summary>
    internal void SetSkills()
    {
        for (var kind = EBattleCharacterSkill.EntrySkill; kind < EBattleCharacterSkill.Count; kind++)
        {
            string key = GetSkillKey(kind) is { Length: > 0 } own ? own : BattleCharacterSkillsRSD.c_DefaultAttack;
            var skill = BattleCharacterSkillsRSD.GetCharacterSkill(key);
            if (skill == null)
            {
                TQLog.Error("BattleCharactersRSD error, can't get the corresponding skill : " + key);
                return;
            }
            if (!m_Skills.TryAdd(kind.ToString(), skill)) TQLog.Error($"BattleCharactersRSD error, Some skills are duplicated: {kind}");
        }
    }
}
