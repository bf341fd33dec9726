/*
 * Pushes a fighter at 20 units a second in a direction fixed on entry. GetDuration turns the
 * control's value, a distance, into seconds; SpecialStateMachine counts them down as OwnDuration,
 * and Update adds velocity while some are left. KnockBackOutside changes only the duration, to
 * cover what is missing to the circle's edge.
 */
using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Pushed away over so many units.</summary>
public class KnockBack(SpecialStateMachine stateMachine, EFighterSpecialState type = EFighterSpecialState.KnockBack) : BaseSpecialState(type, stateMachine)
{
    /// <summary>Units a second.</summary>
    protected const float c_KnockBackVelocity = 20;
    const float c_TooClose = 0.1f;

    Vector3 m_KnockBackDirection;
    FxKey m_FxKey;

    public override float GetDuration(float value, Vector3 sourcePosition) => value / c_KnockBackVelocity;

    public override void Enter()
    {
        base.Enter();
        m_KnockBackDirection = Direction();
        m_FxKey = ShowOnFighter(ENetworkVFX.KnockBackTrail, ECharacterAnchor.Feet);
    }

    public override void Update()
    {
        base.Update();
        // The last bit may be shorter than a step.
        float share = Math.Min(1, m_StateMachine.OwnDuration / World.Clock.Delta);
        // With 0.005 seconds left in a step of 0.02, share is 0.25 and the push 5 instead of 20.
        // From 0 on nothing is added, though an older control may keep the state running.
        if (IsPushed && share > 0) Navigator!.RigidBody.AddVelocity(m_KnockBackDirection * (c_KnockBackVelocity * share));
    }

    public override void Exit()
    {
        if (IsPushed) Navigator!.RigidBody.Velocity = Vector3.Zero;
        base.Exit();
        EndEffect(m_FxKey);
    }

    bool IsPushed => Fighter.EnabledInHierarchy && Fighter.IsActiveForGameplay && Navigator != null;

    /// <summary>Away from the source; anywhere from one that stands in the same place.</summary>
    Vector3 Direction()
    {
        // A given direction is not normalised here, so its length scales the push.
        if (m_StateMachine.ControlDirection is { } direction) return direction.NoY();
        var way = (Fighter.Object.Position - m_StateMachine.ControllerPosition).NoY();
        if (way.Length() > c_TooClose) return Vector3.Normalize(way);
        var (sin, cos) = MathF.SinCos(Lehmer.FloatValue * MathF.Tau);
        return new Vector3(cos, 0, sin);
    }
}

/// <summary>Pushed out of a circle.</summary>
public sealed class KnockBackOutside(SpecialStateMachine stateMachine) : KnockBack(stateMachine, EFighterSpecialState.KnockBackOutside)
{
    /// <summary>
    /// At 1 unit from the centre and a value of 5, 4 units remain: 4 / 20 = 0.2 seconds. From the
    /// edge outwards it is 0, and ApplyControl drops the control.
    /// </summary>
    public override float GetDuration(float value, Vector3 sourcePosition) =>
        Math.Max(0, value - Vector2.Distance(sourcePosition.XZ(), Fighter.Object.Position.XZ())) / c_KnockBackVelocity;
}
