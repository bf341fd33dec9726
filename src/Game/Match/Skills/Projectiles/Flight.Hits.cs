using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>What the shot meets: it looks along each bit of its way, so that nobody is too thin or too near to be hit.</summary>
sealed partial class Flight
{
    const float c_DefaultInterceptableColliderRadius = 2, c_ObstacleAhead = 0.1f;

    static readonly List<EntityNetworker> s_Met = [];

    /// <summary>By number and place in the volley.</summary>
    static readonly Dictionary<(int, int), Flight> s_Flying = [];
    static int s_Numbers;

    /// <summary>Whom it is just passing; they are hit once.</summary>
    readonly List<EntityNetworker> m_Inside = [];
    int m_ThroughCount;
    bool m_HasHit;

    SSInterceptable Rules => data.Interceptable;

    public static int NextNumber() => ++s_Numbers;

    /// <summary>The host has decided it. A shot that has not come so far yet, or has gone too far, ends all the same.</summary>
    public static void ShowHit(int number, int ofVolley, EProjectile projectile, UnitNetworker? owner, EntityNetworker? entity, Vector3 from, bool ends)
    {
        if (owner == null || entity == null || PawBrawlRessourcesHelper.LoadProjectile(projectile) is not { } data) return;
        foreach (var effect in data.Effects)
            if (!IsLimited(data, effect, ofVolley)) effect.ApplyEffectIfTargeted(entity, owner, null, from, EDamageSource.None, null);
        if (data.SuperChargeInitiator.Activated) SuperCharge.ResetSuperCharge(owner, data.SuperChargeInitiator.SuperChargeID, self: true);
        if (ends && s_Flying.TryGetValue((number, ofVolley), out var flight)) flight.EndAt(from);
    }

    /// <summary>A wall ends the way. Units, and what belongs to a deposit, are met instead; but not who is carried along, or he would pass all walls.</summary>
    bool IsStopped(Vector3 from, Vector3 to, out Vector3 at)
    {
        at = to;
        float length = Vector3.Distance(from, to);
        if (length <= float.Epsilon) return false;
        if (Cast.Down(to.Up(10), 20, AWMask.Detector, out var below) && below.Collider.Get<AWCollider>() is { Networker: UnitNetworker met } && (m_Passenger == null || met != m_Owner)) return false;
        // Shots may leave the walkable ground, but not with somebody whom they carry: he could not come back.
        uint obstacles = data.TransportShooter.Activated ? AWMask.RangedAttackObstacles | AWMask.NotAutoJumpable : AWMask.RangedAttackObstacles;
        if (!Cast.Ray(from, to - from, length + c_ObstacleAhead, obstacles, out var hit) || hit.Collider.Object.GetAbove<EntityNetworker>() != null) return false;
        at = hit.Point;
        return true;
    }

    /// <summary>From the nearest on; who is still inside was met before.</summary>
    void Intercept(Vector3 from, Vector3 to)
    {
        ZoneDetector.DetectAlong(from, to, Rules.InterceptableColliderRadius > 0 ? Rules.InterceptableColliderRadius : c_DefaultInterceptableColliderRadius, s_Met);
        for (int i = m_Inside.Count - 1; i >= 0; i--)
            if (!s_Met.Contains(m_Inside[i])) m_Inside.RemoveAt(i);
        while (!m_HasHit && NextMet(from) is { } entity)
        {
            m_Inside.Add(entity);
            if (IsIntercepted(entity)) Meet(entity);
        }
    }

    EntityNetworker? NextMet(Vector3 from)
    {
        EntityNetworker? next = null;
        float least = float.PositiveInfinity;
        foreach (var entity in s_Met)
        {
            if (m_Inside.Contains(entity)) continue;
            float distance = Vector3.DistanceSquared(from, entity.Object.Position);
            if (distance < least) (next, least) = (entity, distance);
        }
        return next;
    }

    bool IsIntercepted(EntityNetworker entity)
    {
        if (!entity.InNetworkPipeline || !entity.IsActiveForGameplay || entity is UnitNetworker { Killed: true }) return false;
        if (entity == m_Owner && Rules.BySelf) return true;
        bool isAlly = entity.Team == m_Owner!.Team;
        if (entity.IsProjectileBlocker && !isAlly) return true;
        return (isAlly ? Rules.ByAllies : Rules.ByEnemies) && Lists(Rules.CanIntercept, entity);
    }

    void Meet(EntityNetworker entity)
    {
        bool passes = !entity.IsProjectileBlocker && Rules.ThroughTargets != null && Lists(Rules.ThroughTargets, entity) && (Rules.ThroughCountLimit == 0 || Rules.ThroughCountLimit != m_ThroughCount);
        if (entity.IsProjectileBlocker || Lists(Rules.ApplyEffectTo, entity)) ApplyEffects(entity, ends: !passes);
        if (passes)
        {
            m_ThroughCount++;
            return;
        }
        m_HasHit = true;
        Abort();
    }

    /// <summary>A list that is missing holds all kinds, an empty one none.</summary>
    static bool Lists(EPBType[]? types, EntityNetworker entity) => types == null || Array.IndexOf(types, entity.PBType) >= 0;

    void ApplyEffects(EntityNetworker? entity, bool ends)
    {
        if (m_Owner == null) return;
        if (entity != null)
        {
            if (!m_Owner.HasStateAuthority) return;
            SSSkillNetworkManager.Instance.Live()?.RPC_ProjectileHit(number, m_CloneNumber, projectile, m_Owner.UID, entity.UID, data.Object.Position, ends);
        }
        var direction = m_ProjectileDirection ?? (m_Origin != m_TargetPos ? Vector3.Normalize(m_TargetPos - m_Origin) : null);
        foreach (var effect in data.Effects)
            if (!IsLimited(data, effect, m_CloneNumber)) effect.ApplyEffectIfTargeted(entity, m_Owner, data.Object, data.Object.Position, source, direction);
        if (data.SuperChargeInitiator.Activated) SuperCharge.ResetSuperCharge(m_Owner, data.SuperChargeInitiator.SuperChargeID, self: true);
    }

    void EndAt(Vector3 position)
    {
        data.Object.Position = position;
        m_HasHit = true;
        if (!m_BoomrangMoveBack && Way.Boomerang.Activated) Abort();
        else Rest();
    }
}
