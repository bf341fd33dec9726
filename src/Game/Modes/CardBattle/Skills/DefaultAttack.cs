using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Does what its row says.</summary>
public sealed class DefaultAttack(BattleCharacterData caster, BattleCharacterSkillsRSD row) : BattleSkill(caster, row, ESingleTargetType.Closest);
