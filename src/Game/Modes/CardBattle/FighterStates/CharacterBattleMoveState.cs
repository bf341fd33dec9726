using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Walks along its lane until it meets somebody.</summary>
public sealed class CharacterBattleMoveState(BattleController controller) : CharacterBattleState(ECharacterBattleState.Move, controller)
{
    public override void Enter()
    {
        base.Enter();
        if (!AttackWhoIsNear()) m_Controller.Navigator?.SetMoveControl(new(0, m_Transform.Forward.Z), cinematicMove: false);
    }

    public override void Exit()
    {
        m_Controller.Navigator?.StopMoving(stopVelocity: false, turnKinematic: false);
        base.Exit();
    }

    public override void FrontFixedUpdate()
    {
        base.FrontFixedUpdate();
        AttackWhoIsNear();
    }

    bool AttackWhoIsNear()
    {
        if (IsOver() || !m_Controller.SkillController.CheckCollisionForAttack()) return false;
        SetState(ECharacterBattleState.AutoAttack);
        return true;
    }
}
