using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The battle is over: it stands still.</summary>
public sealed class CharacterBattleEndState(BattleController controller) : CharacterBattleState(ECharacterBattleState.End, controller)
{
    public override void Enter()
    {
        base.Enter();
        // A boss may still be charging a skill; that loop ends here.
        m_CharacAnimator.Live()?.SetTrigger("StopSkillLoop");
    }
}
