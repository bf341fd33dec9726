using System.Numerics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Knocked out, at first flying away from whoever did it.</summary>
public sealed class KOState(FighterStateMachine stateMachine) : BaseFighterState(EFighterState.KO, stateMachine)
{
    /// <summary>Units a second, seconds, and seconds for a point of damage. The shortest tumble goes over 2 units, the longest over 4.</summary>
    const float c_KnockBackVelocity = 20, c_MinimumKnockbackDuration = 0.45f, c_MaximumKnockbackDuration = 0.63f, c_KnockbackDamageMultiplier = 0.1f;

    Vector3? m_KnockBackDirection;
    float m_KnockbackDuration;

    public void SetupKO(float damage, UnitNetworker? attacker)
    {
        if (attacker == null) return;
        var way = Fighter.Object.Position - attacker.Object.Position;
        if (way == Vector3.Zero) return;
        m_KnockBackDirection = way.NormalizedSafe();
        m_KnockbackDuration = Math.Clamp(damage * c_KnockbackDamageMultiplier, c_MinimumKnockbackDuration, c_MaximumKnockbackDuration);
    }

    public override void Update()
    {
        base.Update();
        if (m_KnockBackDirection is not { } direction || m_KnockbackDuration <= 0) return;
        if (Fighter.EnabledInHierarchy && Fighter.InNetworkPipeline && Fighter.Navigator is { } navigator)
        {
            navigator.RigidBody.IsKinematic = false;
            navigator.RigidBody.AddVelocity(direction * (c_KnockBackVelocity * m_KnockbackDuration));
        }
        m_KnockbackDuration -= World.Clock.Delta;
    }

    public override void Exit()
    {
        base.Exit();
        m_KnockBackDirection = null;
    }
}
