using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

/// <summary>One attack from its start to the moment in which its fighter is free again.</summary>
/// <param name="data">The copy that was made for it.</param>
/// <param name="asset">What that is a copy of: a fighter has one of each in the air.</param>
sealed class Swing(SSAttack data, SSAttack asset, UnitNetworker fighter, EntityNetworker? target, EDamageSource source)
{
    /// <summary>Seconds from the start to the landing of attacks without an event, and how long after it a fighter stands.</summary>
    const float c_LandsAfter = 0.3f, c_Recovery = 0.5f, c_OnHitErrorTimeout = 6, c_ReachOfBlockers = 10;

    static readonly Dictionary<(UnitNetworker Fighter, SSAttack Asset), Swing> s_Running = [];

    EntityNetworker? m_Target = target;
    Vector3 m_Forward;
    BattleAnimationEventListener? m_BattleAnimationEventListener;
    bool m_Resolved, m_ActionDone;

    /// <param name="forward">Where it goes without a target.</param>
    public void Start(Vector3? forward)
    {
        if (s_Running.TryGetValue((fighter, asset), out var older)) older.Resolve();
        s_Running[(fighter, asset)] = this;
        fighter.OnDespawn += StopWaiting;
        fighter.OnInterrupted += Interrupt;

        var way = m_Target != null ? (m_Target.Object.Position - fighter.Object.Position).NoY() : Vector3.Zero;
        m_Forward = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : forward ?? Vector3.Zero;
        float pace = data.AnimationSpeedFactor;
        if (fighter.HasStateAuthority)
        {
            if (fighter is VoduzNetworker avatar) avatar.WeaponAlternativeLook = false;
            fighter.UnitHider.FireRevealAction();
            StartAnimation(c_Recovery / pace);
        }
        if (data.OnHit) WaitForHit();
        else CoroutineManager.Delay(c_LandsAfter / pace, DoAction, (fighter.VoduzMaster.Live() ?? fighter).ActionWorldObject, ECoroutinePersistanceMode.Persistent);
        SFXManager.CreateSFX(fighter.Object.Position, data.SFX, fighter.Hero);
    }

    /// <summary>Lands now, if it has not yet. The fighter is busy with something newer.</summary>
    void Resolve()
    {
        if (m_ActionDone) return;
        m_Resolved = true;
        DoAction();
    }

    /// <summary>What only its movement would have landed is lost, and the fighter is free again.</summary>
    void Interrupt()
    {
        if (m_ActionDone) Recover();
        else if (data.OnHit)
        {
            StopWaiting();
            m_ActionDone = true;
            fighter.OnInterrupted -= Interrupt;
            Release();
        }
    }

    void StartAnimation(float recovery)
    {
        if (fighter.Navigator is { } navigator)
        {
            navigator.ControlAngle = false;
            navigator.RigidBody.Face(m_Forward);
        }
        float speed = (data.Animation.Speed > 0 ? data.Animation.Speed : 1) * fighter.UnitProperties.GetPropertyFactor(EUnitProperty.AttackRate, data.AttackRate);
        data.Animation.PlayAnim(fighter, speed);
        fighter.StopMoving(data.ReleaseDelay / speed + recovery);
    }

    void WaitForHit()
    {
        m_BattleAnimationEventListener = fighter.BattleAnimationEventListener;
        if (m_BattleAnimationEventListener == null)
        {
            TQLog.Error("SSAttack fail to found BattleAnimationEventListener for OnHitEvent");
            return;
        }
        if (fighter.HasInputAuthority && !fighter.HasStateAuthority && m_BattleAnimationEventListener.TakeUnheardHit())
        {
            DoAction();
            return;
        }
        m_BattleAnimationEventListener.OnHit += DoAction;
        CoroutineManager.Delay(c_OnHitErrorTimeout, () =>
        {
            if (!m_ActionDone && fighter != null) TQLog.Error($"Error inside SSAttack configuration for {data.Address}, did you miss to add the animation event \"hit\" ?");
        });
    }

    void DoAction()
    {
        if (m_ActionDone) return;
        m_ActionDone = true;
        StopWaiting();
        if (fighter == null || !fighter.InNetworkPipeline) return;

        if (!m_Resolved && fighter.HasStateAuthority && fighter is VoduzNetworker avatar) avatar.WeaponAlternativeLook = data.UseWeaponAlternative;
        if (fighter.HasStateAuthority)
            foreach (var action in data.ExtraActions) action.Spawn(fighter, fighter.Object.Position, m_Target, m_Target != null, source);
        ApplyEffects();
        if (fighter.HasStateAuthority && data.ShotProjectile.Value != EProjectile.None) Shoot();
        SuperCharge.ResetSuperCharge(fighter, source);
        if (m_Target is UnitNetworker { HasStateAuthority: true } hit) hit.UnitHider.FireRevealAction();
        fighter.RecoversFrom = data;
        CoroutineManager.Delay(data.ReleaseDelay, Recover);
    }

    /// <summary>Not when it does something newer by now, whose movement this would end.</summary>
    void Recover()
    {
        if (fighter == null) return;
        fighter.OnInterrupted -= Interrupt;
        if (fighter.RecoversFrom != data) return;
        fighter.RecoversFrom = null;
        Release();
    }

    void StopWaiting()
    {
        if (s_Running.GetValueOrDefault((fighter, asset)) == this) s_Running.Remove((fighter, asset));
        fighter.OnDespawn -= StopWaiting;
        if (m_BattleAnimationEventListener != null) m_BattleAnimationEventListener.OnHit -= DoAction;
    }

    void ApplyEffects()
    {
        if (m_Target == null || !m_Target.Object.ActiveInHierarchy) return;
        if (BlockerBefore(m_Target, out var blocker)) m_Target = blocker;
        var position = fighter.Object.Position;
        foreach (var effect in data.Effects) effect.ApplyEffectIfTargeted(m_Target, fighter, fighter.Object, position, source, null);
    }

    /// <summary>The enemies' barrier in between takes the blow, if blows hurt it at all.</summary>
    bool BlockerBefore(EntityNetworker target, out EntityNetworker? blocker)
    {
        blocker = null;
        Vector3 from = fighter.Object.Position, to = target.Object.Position;
        float distance = Vector2.Distance(from.XZ(), to.XZ());
        if (!Cast.Ray(from, to - from, c_ReachOfBlockers, AWMask.Detector, out var hit)) return false;
        if (hit.Collider.Get<AWCollider>()?.Networker is not { IsProjectileBlocker: true } found || found.Team == fighter.Team || Vector2.Distance(to.XZ(), hit.Point.XZ()) >= distance) return false;
        blocker = found as UnitNetworker;
        return true;
    }

    /// <summary>At its target, or as far ahead as it reaches.</summary>
    void Shoot()
    {
        if (m_Target != null)
        {
            SkillSystemManager.ActionProjectile(data.ShotProjectile, fighter, m_Target, source);
            return;
        }
        var from = fighter is VoduzNetworker avatar ? avatar.ShotOrigin : fighter.Object.Position;
        SkillSystemManager.ActionProjectile(data.ShotProjectile, fighter, from + (m_Forward != Vector3.Zero ? m_Forward : fighter.Object.Forward) * data.Range, source);
    }

    void Release()
    {
        if (fighter == null || m_Resolved) return;
        data.FireRelease();
        fighter.Navigator?.ControlAngle = true;
        if (!data.DontResetAnimationAtEnd) SSAnimation.ResetAnim(fighter);
    }
}

public static class Swings
{
    extension(SSAttack attack)
    {
        /// <summary>For a fresh copy.</summary>
        /// <param name="asset">What this is a copy of.</param>
        /// <param name="forward">Where it goes without a target.</param>
        public void LaunchAttack(SSAttack asset, UnitNetworker? fighter, EntityNetworker? target, EDamageSource source, Vector3? forward)
        {
            if (fighter == null) return;
            if (attack.DelayBeforeStart > 0) CoroutineManager.Delay(attack.DelayBeforeStart, Start, mode: ECoroutinePersistanceMode.Persistent);
            else Start();

            void Start()
            {
                if (fighter != null) new Swing(attack, asset, fighter, target, source).Start(forward);
            }
        }
    }
}
