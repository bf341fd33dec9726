using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The battle is over: it stands still.</summary>
public sealed class CharacterBattleEndState(BattleController controller) : CharacterBattleState(ECharacterBattleState.End, controller)
{
    public override void Enter()
    {
        base.Enter();
        // What a boss was gathering its strength for will not come.
        m_CharacAnimator.Live()?.SetTrigger("StopSkillLoop");
    }
}
