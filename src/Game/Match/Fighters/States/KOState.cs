using System.Numerics;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Knocked out, at first flying away from whoever did it.</summary>
public sealed class KOState(FighterStateMachine stateMachine) : BaseFighterState(EFighterState.KO, stateMachine)
{
    /// <summary>Units a second, seconds, and seconds for a point of damage.</summary>
    const float c_KnockBackVelocity = 20, c_MaximumKnockbackDuration = 2, c_KnockbackDamageMultiplier = 0.1f;

    Vector3? m_KnockBackDirection;
    float m_KnockbackDuration;

    public void SetupKO(float damage, UnitNetworker? attacker)
    {
        if (attacker == null) return;
        var way = Fighter.Object.Position - attacker.Object.Position;
        if (way == Vector3.Zero) return;
        m_KnockBackDirection = way.NormalizedSafe();
        m_KnockbackDuration = Math.Min(damage * c_KnockbackDamageMultiplier, c_MaximumKnockbackDuration);
    }

    public override void Update()
    {
        base.Update();
        if (m_KnockBackDirection is not { } direction || m_KnockbackDuration <= 0) return;
        if (Fighter.EnabledInHierarchy && Fighter.InNetworkPipeline && Fighter.Navigator is { } navigator)
        {
            navigator.RigidBody.IsKinematic = false;
            navigator.RigidBody.AddVelocity(direction * (c_KnockBackVelocity * Math.Min(m_KnockbackDuration, 1)));
        }
        m_KnockbackDuration -= World.Clock.Delta;
    }

    public override void Exit()
    {
        base.Exit();
        m_KnockBackDirection = null;
    }
}
