using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Has reached the other side's goal: cheers, and leaves the field whatever comes.</summary>
public sealed class CharacterBattleVictoryState(BattleController controller) : CharacterBattleState(ECharacterBattleState.Victory, controller)
{
    const float c_DelayBeforeDisappear = 3;

    public override void Enter()
    {
        base.Enter();
        PlayAnim("Victory");
        After(c_DelayBeforeDisappear, () => m_Controller.LeaveField(1));
    }
}
