using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Statuses;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Can do nothing until it wears off.</summary>
public sealed class CharacterBattleStunState(BattleController controller) : CharacterBattleState(ECharacterBattleState.Stun, controller)
{
    const string c_Anim = "Stun";

    public override void Enter()
    {
        base.Enter();
        m_CharacAnimator.Live()?.SetBool(c_Anim, true);
        Character.Status.OnDissipatedStatus += OnDissipatedStatus;
        // A very short one may be over before the fighter gets here.
        if (!Character.Status.isStatusTypeActive(EStatusType.Stun)) GoToDefaultState();
    }

    public override void Exit()
    {
        m_CharacAnimator.Live()?.SetBool(c_Anim, false);
        Character.Status.OnDissipatedStatus -= OnDissipatedStatus;
        base.Exit();
    }

    void OnDissipatedStatus(BaseStatusData status)
    {
        if (status.Type == EStatusType.Stun) GoToDefaultState();
    }
}
