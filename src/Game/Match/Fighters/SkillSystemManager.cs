using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>Which skills a fighter has, and what their files say. What starts them stands with the skills.</summary>
public static class SkillSystemManager
{
    const float c_UnknownUltimateCost = 500;

    /// <summary>Of its weapon or its species.</summary>
    public static ESSAttack GetAttackEnum(UnitNetworker fighter)
    {
        string? name = fighter.PBType switch
        {
            EPBType.Buddy => $"Buddies__{fighter.Character}Attack",
            EPBType.Avatar => $"VoduzWeapons__{((VoduzNetworker)fighter).Weapon}Attack",
            _ => null,
        };
        if (name == null) TQLog.Error($"Unit Type {fighter.PBType} not implemented for Melee Attack");
        else if (Enum.TryParse(name, out ESSAttack attack)) return attack;
        else TQLog.Error($"SSAttack {name} not found for {fighter.PBType}:{fighter.Character}");
        return ESSAttack.None;
    }

    /// <summary>With which buddies of a species come into the field; none without one.</summary>
    public static ESSAttack GetEntrySkill(string? species) => Enum.TryParse($"Buddies__{species}EntrySkill", out ESSAttack attack) ? attack : ESSAttack.None;

    /// <summary>The shared asset; not to be changed.</summary>
    public static SSAttack? GetAttack(UnitNetworker? fighter) => fighter != null ? PawBrawlRessourcesHelper.LoadSSAttack(GetAttackEnum(fighter)) : null;

    /// <summary>The shared template of a spell or an ultimate.</summary>
    public static SSSpell? GetSSSpell(string spell) => spell.Length > 0 ? PawBrawlRessourcesHelper.LoadSpell(spell) : null;

    /// <summary>Radius of a circle around all that its ultimate reaches; 0 without one.</summary>
    public static float GetSSUltimateRanged(VoduzNetworker avatar) => GetSSSpell(avatar.Ultimate).Live()?.AOE.GetcircleBoxRadius() ?? 0;

    public static float GetUltimateChargeCost(string ultimate) => GetSSSpell(ultimate).Live()?.UltimateChargeCost ?? c_UnknownUltimateCost;

    public static SSPassiveEffect? GetSSPassiveEffect(EPassiveEffect effect) => PawBrawlRessourcesHelper.LoadPassiveEffect(effect);
}
