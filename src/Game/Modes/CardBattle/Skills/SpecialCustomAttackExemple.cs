using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Shows how a skill gets a behaviour of its own. Waits for its first user.</summary>
public sealed class SpecialCustomAttackExemple(BattleCharacterData caster, BattleCharacterSkillsRSD row) : BattleSkill(caster, row, ESingleTargetType.Closest)
{
    public override void ApplySkillSingleTarget(BattleCharacterData target) => base.ApplySkillSingleTarget(target);
}
