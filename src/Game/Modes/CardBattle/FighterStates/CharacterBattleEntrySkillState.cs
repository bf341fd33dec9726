using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>How a fighter appears.</summary>
public sealed class CharacterBattleEntrySkillState(BattleController controller) : CharacterBattleAttackState(ECharacterBattleState.EntrySkill, controller)
{
    protected override string TriggerAnim => "EntryAttack";
    protected override BattleSkill Skill => Character.EntrySkill;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.EntrySkill;

    public override void Enter()
    {
        base.Enter();
        Character.Team.TellCastEntrySkill(Buddy);
    }
}
