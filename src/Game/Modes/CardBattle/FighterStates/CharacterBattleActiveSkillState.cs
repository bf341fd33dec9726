using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>A buddy's card was played, or it is the boss's turn for it.</summary>
public sealed class CharacterBattleActiveSkillState(BattleController controller) : CharacterBattleAttackState(ECharacterBattleState.ActiveSkill, controller)
{
    protected override string TriggerAnim => "SkillAttack";
    protected override BattleSkill Skill => Character.ActiveSkill;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.ActiveSkill;

    public override void Enter()
    {
        base.Enter();
        Character.Team.TellCastActiveSkill(Buddy);
    }
}
