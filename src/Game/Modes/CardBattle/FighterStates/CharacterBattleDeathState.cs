using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Falls, and is gone a frame later.</summary>
public sealed class CharacterBattleDeathState(BattleController controller) : CharacterBattleState(ECharacterBattleState.Death, controller)
{
    const float c_DelayBeforeDisappear = 0, c_BossScale = 10;

    public override void Enter()
    {
        base.Enter();
        After(c_DelayBeforeDisappear, () =>
        {
            bool isBuddy = Character is BattleBuddyData;
            m_Controller.Play(isBuddy ? EFmodEvent.Battle_BuddyOnKO1 : EFmodEvent.Battle_BossOnKO1);
            m_Controller.LeaveField(isBuddy ? 1 : c_BossScale);
        });
    }
}
