using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Makes skills from their rows. Most have no class of their own and do what all do.</summary>
public static class SkillFactory
{
    const string c_NotFound = " not found! Use DefaultAttack instead!", c_NoSkill = " class is not a subclass of BattleSkill! Use DefaultAttack instead!";

    /// <summary>Each is told once: most have none.</summary>
    static readonly HashSet<string> s_Told = [];

    public static BattleSkill CreateSkill(BattleCharacterData character, EBattleCharacterSkill skill)
    {
        string? key = character.CharacterRSD.GetSkillKey(skill);
        return Create(character, key, $"{character.ID}.{skill}: {key}");
    }

    /// <summary>What happens where a projectile hits.</summary>
    public static BattleSkill CreateSkill(BattleCharacterData character, SkillsProjectileRSD projectileRSD) =>
        Create(character, projectileRSD.SkillName, $"{character.ID}->{projectileRSD.Name}: {projectileRSD.SkillName}");

    public static BattleSkill CreateSkill(BattleCharacterData character, string skillName) => Create(character, skillName, $"{character.ID}: {skillName}");

    static BattleSkill Create(BattleCharacterData character, string? key, string described)
    {
        var row = BattleCharacterSkillsRSD.GetCharacterSkill(string.IsNullOrEmpty(key) ? BattleCharacterSkillsRSD.c_DefaultAttack : key)!;
        var type = string.IsNullOrEmpty(key) ? null : typeof(BattleSkill).Assembly.GetType($"{typeof(BattleSkill).Namespace}.{key}");
        if (type?.IsSubclassOf(typeof(BattleSkill)) == true) return (BattleSkill)Activator.CreateInstance(type, character, row)!;
        if (s_Told.Add(key ?? "")) TQLog.Warning(described + (type == null ? c_NotFound : c_NoSkill));
        return new DefaultAttack(character, row);
    }
}
