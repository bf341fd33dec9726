using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Skills.Projectiles;

public sealed partial class SSProjectile
{
    const float c_DefaultTrajectoryRange = 15;

    SSProjectile? m_Template;
    Flight? m_Flight;

    /// <summary>At the end of the way out, with its place.</summary>
    public event Action<Vector3>? OnTargetReached;

    /// <summary>How far it goes without a target.</summary>
    public float GetRange() => Trajectory.Range > 0 ? Trajectory.Range : c_DefaultTrajectoryRange;

    /// <summary>Where it starts beside its target; none for one that leaves from the shooter.</summary>
    public Vector3? GetFromOffsetPosition() => Trajectory.FromTargetPosition ? Trajectory.TargetOffsetPosition : null;

    /// <summary>A copy at its start. Its target and then its owner are to be set before the next frame.</summary>
    internal SSProjectile Launch(Vector3 origin, EProjectile projectile, EDamageSource source, int number)
    {
        var shot = ReusedCopies.Take(Object, origin, Quaternion.Identity).Get<SSProjectile>()!;
        shot.m_Template = this;
        shot.Setup(projectile, source, number);
        return shot;
    }

    /// <param name="number">By which the host tells of its hits.</param>
    public void Setup(EProjectile projectile, EDamageSource source, int number) => m_Flight = new Flight(this, projectile, source, number);

    public void SetTarget(Vector3 position) => m_Flight!.SetTarget(position);
    public void SetTarget(EntityNetworker? entity) => m_Flight!.SetTarget(entity);
    public void SetOwner(UnitNetworker? owner) => m_Flight!.SetOwner(owner);

    /// <summary>One more of the same volley, on its own way.</summary>
    internal Flight LaunchAnother(Vector3 origin, EProjectile projectile, EDamageSource source, int number) => (m_Template.Live() ?? PawBrawlRessourcesHelper.LoadProjectile(projectile))!.Launch(origin, projectile, source, number).m_Flight!;

    internal void FireTargetReached(Vector3 position) => OnTargetReached?.Invoke(position);

    /// <summary>The flight is over.</summary>
    internal void Rest()
    {
        if (m_Template == null) Object.Destroy();
        else
        {
            SkillLook.End(m_Template.Object, Object);
            ReusedCopies.Return(m_Template.Object, Object);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_Flight?.Update();
    }

    /// <summary>Also when its scene goes.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_Flight?.Clear();
        (m_Flight, OnTargetReached) = (null, null);
    }
}
