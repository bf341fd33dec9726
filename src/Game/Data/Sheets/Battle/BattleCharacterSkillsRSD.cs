using NCalc;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Sheets.Battle;

/// <summary>
/// A skill of the card battle. Both skill sheets fill one shared table, the plain ones first, so that their rows win where
/// a name is in both.
/// </summary>
public abstract class BattleCharacterSkillsRSD : BaseRSD
{
    public const string c_DefaultAttack = "DefaultAttack";
    const string c_Dexterity = "DEX", c_Strength = "STR", c_Vitality = "VIT";

    static readonly Dictionary<string, BattleCharacterSkillsRSD> s_CharacterSkills = [];

    readonly List<StatusRSD> m_StatusRSDs = [];

    [Key] public string Name { get; set; } = "";
    public EBuddySkillCategory Category { get; set; }
    public EBuddySkillType Type { get; set; }

    /// <summary>Size of the hit, and how far in front of the caster it lies.</summary>
    [Within(0, 50)] public float AttackRadius { get; set; }
    [Within(0, 50)] public float ForwardOffset { get; set; }

    /// <summary>From the character's DEX, STR and VIT.</summary>
    [Formula(c_Dexterity, c_Strength, c_Vitality)] public string DamageFormula { get; set; } = "";
    public string FXOverride { get; set; } = "";
    public string SFXOverride { get; set; } = "";
    public string FXStarterOverride { get; set; } = "";
    [RefersTo(typeof(StatusRSD))] public List<string>? StatusNames { get; set; }
    public ETargetType TargetType { get; set; }

    public static void InitChilds()
    {
        SkillsRSD.Init();
        SkillsProjectileRSD.Init();
    }

    /// <summary>The default attack stands in for an unknown skill.</summary>
    public static BattleCharacterSkillsRSD? GetCharacterSkill(string? key)
    {
        InitChilds();
        return Find(s_CharacterSkills, key);
    }

    /// <summary>The states that the skill puts its victims into.</summary>
    public List<StatusRSD> GetStatusRSDs()
    {
        InitChilds();
        return m_StatusRSDs;
    }

    /// <summary>0, with an error in the log, for a formula that makes no sense.</summary>
    public float ComputeDamage(BattleCharactersRSD character)
    {
        try
        {
            var formula = new Expression(DamageFormula)
            {
                Parameters = { [c_Dexterity] = (double)character.Dexterity, [c_Strength] = (double)character.Strength, [c_Vitality] = (double)character.Vitality },
            };
            return Convert.ToSingle(formula.Evaluate());
        }
        catch (Exception e)
        {
            TQLog.Error($"""
                ComputeDamage Error
                {e.Message}
                Skill Name = {Name}
                Skill Category = {Category}
                Skill Type = {Type}
                Damage formula = {DamageFormula}
                Dexterity = {character.Dexterity}
                Strength = {character.Strength}
                Vitality = {character.Vitality}
                {character.DescribeSelf()}
                """);
            return 0;
        }
    }

    internal static T? Find<T>(IReadOnlyDictionary<string, T> skills, string? key) where T : BattleCharacterSkillsRSD
    {
        if (skills.TryGetValue(key ?? "", out var skill) || key == c_DefaultAttack) return skill;
        TQLog.Warning("The given key was not found => return DefaultAttack instead!");
        return skills.GetValueOrDefault(c_DefaultAttack);
    }

    /// <summary>None, with a line in the log, for an empty name.</summary>
    internal static string? NamedKey(string name, string missing)
    {
        if (name.Length > 0) return name;
        TQLog.Error(missing);
        return null;
    }

    /// <summary>Puts a sheet's rows into the shared table in place of those it had before.</summary>
    internal static void Share<T>(IEnumerable<T> skills) where T : BattleCharacterSkillsRSD
    {
        foreach (string old in s_CharacterSkills.Where(s => s.Value is T).Select(s => s.Key).ToArray()) s_CharacterSkills.Remove(old);
        foreach (var skill in skills)
        {
            if (s_CharacterSkills.TryGetValue(skill.Name, out var known) && known is SkillsRSD) continue;
            s_CharacterSkills[skill.Name] = skill;
        }
    }

    internal void SetStatusRSDs()
    {
        foreach (string name in StatusNames ?? [])
        {
            if (StatusRSD.GetStatus(name) is { } status) m_StatusRSDs.Add(status);
            else TQLog.Error($"BattleCharacterSkillsRSD.SetStatusRSDs - can't find the matching StatusRSD of : {name} in the skill : {Name}");
        }
    }
}
