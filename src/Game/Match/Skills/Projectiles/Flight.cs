using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>One shot on its way. Every peer flies it; whom it hits is decided by the shooter's host, who tells the others.</summary>
sealed partial class Flight(SSProjectile data, EProjectile projectile, EDamageSource source, int number) : IRunningSkill
{
    const float c_DefaultDodgeDistance = 3, c_MostDodgeDistance = 100, c_HoverHeight = 1, c_Over = 1.0001f;

    UnitNetworker? m_Owner;

    /// <summary>Who is hit on arrival, and what is followed until then.</summary>
    EntityNetworker? m_TargetNetworker;
    SceneObject? m_Target;

    /// <summary>Start of this leg and of the whole flight.</summary>
    Vector3 m_Origin, m_OriginalOrigin;
    Vector3 m_TargetPos;
    Vector3? m_ProjectileDirection;
    float m_TimeToReach, m_ProgressTime, m_Wait;
    bool m_Started, m_BoomrangMoveBack;
    Passenger? m_Passenger;

    SSTrajectory Way => data.Trajectory;

    /// <summary>0 to 1 on the way out, on to 2 on the way back.</summary>
    float Ratio => m_TimeToReach > 0 ? m_ProgressTime / m_TimeToReach : LegEnd * c_Over;
    int LegEnd => m_BoomrangMoveBack ? 2 : 1;

    public void SetTarget(Vector3 position)
    {
        m_Origin = m_OriginalOrigin = data.Object.Position;
        m_TargetPos = AimPoint(position);
    }

    public void SetTarget(EntityNetworker? entity)
    {
        if (entity == null) return;
        m_TargetNetworker = entity;
        m_Target = Way.DontFollowTarget ? null : entity.Object;
        SetTarget(entity.Object.Position);
    }

    public void SetOwner(UnitNetworker? owner)
    {
        m_Owner = owner;
        s_Flying[(number, m_CloneNumber)] = this; // its hit may be told before its first frame
        if (data.TransportShooter.Activated && m_CloneNumber == 1) m_Passenger = Passenger.Take(owner, data.TransportShooter, comesBack: Way.Boomerang.Activated);
    }

    public void Update()
    {
        // Its owner may be taken away in the frame in which it is let go.
        bool isAlone = m_Owner.Live() is not { InNetworkPipeline: true };
        if (!m_Started && !isAlone) Start();
        if (isAlone)
        {
            Rest();
            return;
        }
        Follow();
        if (data.Timeout > 0 && data.Timeout < m_ProgressTime) Abort();
        float was = Ratio;
        m_Wait -= World.Clock.Delta;
        if (m_Wait < 0) (m_ProgressTime, m_Wait) = (m_ProgressTime - m_Wait, 0);
        float now = Ratio;
        foreach (var wait in Way.WaitEvents)
            if (wait.StartAt > was && wait.StartAt <= now) m_Wait = wait.Duration;
        ShowOnTarget(was, now);
        Move(was, now);
    }

    public void Clear()
    {
        s_Flying.Remove((number, m_CloneNumber));
        m_Passenger?.Leave();
        m_TargetFX.Live()?.Destroy();
        if (data.StopEntrySkillAtEnd && m_Owner.Live() is { InNetworkPipeline: true, HasStateAuthority: true } owner) owner.FighterStateMachine?.ExitEntrySkillState();
    }

    void Start()
    {
        m_Started = true;
        if (m_Owner == null) return;
        if (data.SuperChargeInitiator.Activated) SuperCharge.InitSuperCharge(m_Owner, data.SuperChargeInitiator);
        if (data.Interceptable.Interceptable && Way.HoverTheGround)
        {
            var far = m_Origin + (m_TargetPos - m_Origin).NoY().NormalizedSafe() * Way.Range;
            if (FromAbove(far, AWMask.ProjectileHover) is { } ground) m_TargetPos = ground;
        }
        m_TimeToReach = TimeFor(Vector3.Distance(m_Origin, m_TargetPos));
        if (data.FXOnTarget.StartTime == 0) CreateTargetFX();
        if (m_CloneNumber == 1) FireVolley();
        SkillLook.ShowSide(data.Object, m_Owner.Team);
        SFXManager.CreateSFX(m_Origin, data.SFX, m_Owner.Hero);
        if (data.CameraShakeIntensity > 0) CameraManager.Shake(data.CameraShakeIntensity, m_TimeToReach, data.Object.Position, data.Object);
    }

    float TimeFor(float distance) => data.DurationInsteadOfSpeed > 0 ? data.DurationInsteadOfSpeed : distance / data.Speed;

    /// <summary>Who gets out of its way is lost to it.</summary>
    void Follow()
    {
        if (m_BoomrangMoveBack || m_Target == null) return;
        float dodge = Way.DodgeAcceptedDistance > 0 ? Math.Min(Way.DodgeAcceptedDistance, c_MostDodgeDistance) : c_DefaultDodgeDistance;
        if (Vector3.Distance(m_TargetPos, m_Target.Position) > dodge) (m_Target, m_TargetNetworker) = (null, null);
        else m_TargetPos = AimPoint(m_Target.Position);
    }

    Vector3 AimPoint(Vector3 position)
    {
        if (Way.StopAtDistance <= 0) return position;
        float distance = Vector3.Distance(m_Origin, position);
        return Way.StopAtDistance > distance ? m_Origin : position + (m_Origin - position) / distance * Way.StopAtDistance;
    }

    void Move(float was, float ratio)
    {
        Invoke(ratio);
        var from = data.Object.Position;
        var start = m_BoomrangMoveBack && !Way.Boomerang.ReturnToOrigin ? m_Owner!.Object.Position : m_Origin;
        var to = Way.GetPosition(ratio, m_BoomrangMoveBack, start, m_Origin, m_TargetPos);
        var ground = Way.HoverTheGround ? FromAbove(to, AWMask.ProjectileHover) : null;
        if (ground is { } below) to.Y = below.Y + c_HoverHeight;
        if (data.Interceptable is { Interceptable: true, ByObstacles: true } && IsStopped(from, to, out var obstacle))
        {
            to = obstacle;
            Abort(to);
            Invoke(ratio = LegEnd * c_Over); // a dash lands at a wall too
        }
        m_ProjectileDirection = to == from ? null : Vector3.Normalize(to - from);
        data.Object.Position = to;
        if (m_ProjectileDirection is { } heading) data.Object.Rotation = Angles.Facing(heading);
        m_Passenger?.Carry(ground is { } floor ? to with { Y = floor.Y } : to, was, ratio);
        if (data.Interceptable.Interceptable && m_Owner!.HasStateAuthority) Intercept(from, to);
        if (m_BoomrangMoveBack && m_Passenger == null && !Way.Boomerang.ReturnToOrigin) m_Origin = m_Owner!.Object.Position;
        if (ratio > LegEnd) EndLeg();
    }

    void EndLeg()
    {
        if (m_BoomrangMoveBack)
        {
            Rest();
            return;
        }
        data.FireTargetReached(m_TargetPos);
        // A shot that has hit somebody on its way has had its effect already.
        if (!data.EffectApplication.NoEffectOnReached && !m_HasHit) ApplyEffects(m_TargetNetworker.Live(), ends: true);
        if (Way.Boomerang.Activated)
        {
            TurnBack();
            return;
        }
        if (!m_HasHit) SFXManager.CreateSFX(data.Object.Position, data.MissSFX, m_Owner.Live()?.Hero);
        Rest();
    }

    void TurnBack()
    {
        (m_BoomrangMoveBack, m_HasHit) = (true, false);
        m_Inside.Clear(); // whoever stands at the turning point is met again
        if (Way.Boomerang.NoTransportOnReturn) Leave();
        var start = Way.Boomerang.ReturnToOrigin ? m_Origin : m_Owner!.Object.Position;
        if (!Way.Boomerang.SameReturnTime) m_TimeToReach = TimeFor(Vector3.Distance(start, m_TargetPos));
        m_ProgressTime = m_TimeToReach;
    }

    void Leave()
    {
        m_Passenger?.Leave();
        m_Passenger = null;
    }

    /// <summary>It is over.</summary>
    void Rest()
    {
        if (data.Template is not { } template || template == null)
        {
            data.Object.Destroy();
            return;
        }
        SkillLook.End(template.Object, data.Object);
        ReusedCopies.Return(template.Object, data.Object);
    }

    /// <summary>This leg ends where it is.</summary>
    void Abort() => Abort(data.Object.Position);

    void Abort(Vector3 position)
    {
        (m_Target, m_TargetNetworker, m_TargetPos) = (null, null, position);
        m_ProgressTime = m_TimeToReach * LegEnd;
    }

    /// <summary>The surface below or a little above a point.</summary>
    static Vector3? FromAbove(Vector3 point, uint mask) => Cast.Down(point.Up(10), 20, mask, out var hit) ? hit.Point : null;
}
