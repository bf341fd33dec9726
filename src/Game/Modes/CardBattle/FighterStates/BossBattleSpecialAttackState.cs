using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The boss's own skill.</summary>
public sealed class BossBattleSpecialAttackState(BattleController controller) : CharacterBattleAttackState(ECharacterBattleState.SpecialAttack, controller)
{
    protected override string TriggerAnim => "SpecialAttack";
    protected override BattleSkill Skill => Character.SpecialAttack;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.SpecialAttack;
}
