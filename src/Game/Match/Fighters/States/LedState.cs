/*
 * Steers a fighter straight towards its controller or away from it, as comes decides. Enter copies
 * the controller and its position from SpecialStateMachine and applies the CharmSpeed effect for
 * as long as the control has left; Update sets the movement anew in each step, and Exit clears it.
 */
using System.Numerics;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Walks slowly towards or away from whoever has it under his spell.</summary>
public abstract class LedState(EFighterSpecialState type, SpecialStateMachine stateMachine, bool comes) : BaseSpecialState(type, stateMachine)
{
    const float c_Near = 1.5f;

    EntityNetworker? m_Controller;
    Vector3 m_ControllerPosition;

    public override void Enter()
    {
        base.Enter();
        (m_Controller, m_ControllerPosition) = (m_StateMachine.Controller, m_StateMachine.ControllerPosition);
        PassiveEffectManager.ApplyPassiveEffect(Fighter, EPassiveEffect.CharmSpeed, m_StateMachine.Duration);
    }

    public override void Update()
    {
        base.Update();
        // Once the controller is gone or out of play, its last known position goes on serving as
        // the point to walk by.
        if (m_Controller != null && m_Controller.EnabledInHierarchy && m_Controller.IsActiveForGameplay) m_ControllerPosition = m_Controller.Object.Position;
        var way = comes ? m_ControllerPosition - Fighter.Object.Position : Fighter.Object.Position - m_ControllerPosition;
        Navigator?.SetMoveControl(way.Length() > c_Near ? way.XZ() / way.Length() : Vector2.Zero, false);
    }

    public override void Exit()
    {
        base.Exit();
        Navigator?.SetMoveControl(Vector2.Zero, false);
    }
}
