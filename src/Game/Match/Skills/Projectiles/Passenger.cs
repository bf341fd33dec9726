using System.Numerics;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>A fighter that his own shot carries along. Only his host has him on board; the others see where he is.</summary>
sealed class Passenger
{
    const string c_SkillControlReference = "SSProjectile";

    readonly UnitNetworker m_Fighter;
    readonly SSTransportShooter m_Rules;
    readonly float m_Until;
    bool m_HasLeft, m_IsAnimated;

    Passenger(UnitNetworker fighter, SSTransportShooter rules, float until) => (m_Fighter, m_Rules, m_Until) = (fighter, rules, until);

    /// <summary>None for one that another shot carries already.</summary>
    public static Passenger? Take(UnitNetworker? fighter, SSTransportShooter rules, bool comesBack)
    {
        if (fighter == null || fighter.FighterStateMachine is not { } machine || machine.IsOnSkillControlOf(c_SkillControlReference)) return null;
        machine.StartSkillControl(c_SkillControlReference);
        return new Passenger(fighter, rules, comesBack ? rules.ControlDuration : Math.Min(rules.ControlDuration, 1));
    }

    /// <param name="position">At his feet.</param>
    public void Carry(Vector3 position, float was, float ratio)
    {
        if (m_HasLeft || m_Fighter == null || !m_Fighter.InNetworkPipeline || m_Fighter.Killed) return;
        m_Fighter.Navigator?.RigidBody.Teleport(position);
        foreach (var timed in m_Rules.TimedAnimations)
        {
            if (timed.StartAt < was || timed.StartAt > ratio) continue;
            timed.Animation.PlayAnim(m_Fighter, 1);
            m_IsAnimated = true;
        }
        if (m_Until > 0 && ratio > m_Until) Leave();
    }

    public void Leave()
    {
        if (m_HasLeft) return;
        m_HasLeft = true;
        if (!CanLeave) return;
        if (m_IsAnimated && !m_Rules.DontResetAnimationOnControlEnd) SSAnimation.ResetAnim(m_Fighter);
        CoroutineManager.Delay(m_Rules.DelayAtEnd, () =>
        {
            if (CanLeave) m_Fighter.FighterStateMachine?.StopSkillControl(c_SkillControlReference);
        });
    }

    bool CanLeave => m_Fighter != null && m_Fighter.EnabledInHierarchy && m_Fighter.InNetworkPipeline && m_Fighter.IsActiveForGameplay;
}
