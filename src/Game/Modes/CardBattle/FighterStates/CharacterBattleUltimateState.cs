using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The strongest it can do.</summary>
public sealed class CharacterBattleUltimateState(BattleController controller) : CharacterBattleAttackState(ECharacterBattleState.Ultimate, controller)
{
    protected override string TriggerAnim => "Ultimate";
    protected override BattleSkill Skill => Character.Ultimate;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.Ultimate;

    public override void Enter()
    {
        base.Enter();
        Character.Team.TellCastUltimate(Buddy);
    }
}
