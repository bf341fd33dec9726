using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

public sealed partial class SSAttack
{
    /// <summary>Seconds from the start to the landing of attacks without an event, and how long after it a fighter stands.</summary>
    const float c_LandsAfter = 0.3f, c_Recovery = 0.5f, c_OnHitErrorTimeout = 6, c_ReachOfBlockers = 10;

    static readonly Dictionary<(UnitNetworker Fighter, SSAttack Asset), SSAttack> s_RunningAttack = [];

    SSAttack? m_Asset;
    UnitNetworker m_Fighter = null!;
    EntityNetworker? m_Target;
    EDamageSource m_Source;
    Vector3 m_Forward;
    BattleAnimationEventListener? m_BattleAnimationEventListener;
    Action? m_OnAttackRelease;
    bool m_Resolved, m_ActionDone;

    (UnitNetworker, SSAttack) AttackKey => (m_Fighter, m_Asset!);

    /// <summary>Called when the fighter is free again; never when a newer attack came before.</summary>
    public void OnAttackRelease(Action released) => m_OnAttackRelease += released;

    /// <param name="asset">What this is a copy of: a fighter has one of each in the air.</param>
    /// <param name="forward">Where it goes without a target.</param>
    public void LaunchAttack(SSAttack asset, UnitNetworker? fighter, EntityNetworker? target, EDamageSource source, Vector3? forward)
    {
        if (fighter == null) return;
        if (DelayBeforeStart > 0)
        {
            float delay = DelayBeforeStart;
            DelayBeforeStart = 0;
            CoroutineManager.Delay(delay, () => LaunchAttack(asset, fighter, target, source, forward), mode: ECoroutinePersistanceMode.Persistent);
            return;
        }
        (m_Asset, m_Fighter, m_Target, m_Source) = (asset, fighter, target, source);
        if (s_RunningAttack.TryGetValue(AttackKey, out var older)) older.Resolve();
        s_RunningAttack[AttackKey] = this;
        fighter.OnDespawn += StopWaiting;

        var way = target != null ? (target.Object.Position - fighter.Object.Position).NoY() : Vector3.Zero;
        m_Forward = way.LengthSquared() > 1e-8f ? Vector3.Normalize(way) : forward ?? Vector3.Zero;
        float pace = AnimationSpeedFactor;
        if (fighter.HasStateAuthority)
        {
            if (fighter is VoduzNetworker avatar) avatar.WeaponAlternativeLook = false;
            fighter.UnitHider.FireRevealAction();
            StartAnimation(c_Recovery / pace);
        }
        if (OnHit) WaitForHit();
        else CoroutineManager.Delay(c_LandsAfter / pace, DoAction, (fighter.VoduzMaster.Live() ?? fighter).ActionWorldObject, ECoroutinePersistanceMode.Persistent);
        SFXManager.CreateSFX(fighter.Object.Position, SFX);
    }

    /// <summary>Lands now, if it has not yet. The fighter is busy with something newer.</summary>
    public void Resolve()
    {
        if (m_ActionDone) return;
        m_Resolved = true;
        DoAction();
    }

    /// <summary>Somebody hit or stunned it: what only its movement would have landed is lost, and it is free again.</summary>
    internal static void Interrupt(UnitNetworker fighter)
    {
        fighter.RecoversFrom.Live()?.Recover();
        foreach (var (key, running) in s_RunningAttack)
        {
            if (key.Fighter != fighter || !running.OnHit) continue;
            running.StopWaiting(); // allowed while walking
            running.m_ActionDone = true;
            running.Release();
        }
    }

    void StartAnimation(float recovery)
    {
        var navigator = m_Fighter.Navigator;
        if (navigator != null)
        {
            navigator.ControlAngle = false;
            navigator.RigidBody.Face(m_Forward);
        }
        AnimationSpeedFactor = (Animation.Speed > 0 ? Animation.Speed : 1) * m_Fighter.UnitProperties.GetPropertyFactor(EUnitProperty.AttackRate, AttackRate);
        Animation.PlayAnim(m_Fighter, AnimationSpeedFactor);
        m_Fighter.StopMoving(ReleaseDelay / AnimationSpeedFactor + recovery);
    }

    void WaitForHit()
    {
        m_BattleAnimationEventListener = m_Fighter.BattleAnimationEventListener;
        if (m_BattleAnimationEventListener == null)
        {
            TQLog.Error("SSAttack fail to found BattleAnimationEventListener for OnHitEvent");
            return;
        }
        if (m_Fighter.HasInputAuthority && !m_Fighter.HasStateAuthority && m_BattleAnimationEventListener.TakeUnheardHit())
        {
            DoAction();
            return;
        }
        m_BattleAnimationEventListener.OnHit += DoAction;
        CoroutineManager.Delay(c_OnHitErrorTimeout, () =>
        {
            if (!m_ActionDone && m_Fighter != null) TQLog.Error($"Error inside SSAttack configuration for {Address}, did you miss to add the animation event \"hit\" ?");
        });
    }

    void DoAction()
    {
        if (m_ActionDone) return;
        m_ActionDone = true;
        StopWaiting();
        if (m_Fighter == null || !m_Fighter.InNetworkPipeline) return;

        if (!m_Resolved && m_Fighter.HasStateAuthority && m_Fighter is VoduzNetworker avatar) avatar.WeaponAlternativeLook = UseWeaponAlternative;
        if (m_Fighter.HasStateAuthority)
            foreach (var action in ExtraActions) action.Spawn(m_Fighter, m_Fighter.Object.Position, m_Target, m_Target != null, m_Source);
        ApplyEffects();
        if (m_Fighter.HasStateAuthority && ShotProjectile.Value != EProjectile.None) Shoot();
        SuperCharge.ResetSuperCharge(m_Fighter, m_Source);
        if (m_Target is UnitNetworker { HasStateAuthority: true } hit) hit.UnitHider.FireRevealAction();
        m_Fighter.RecoversFrom = this;
        CoroutineManager.Delay(ReleaseDelay, Recover);
    }

    /// <summary>Not when it does something newer by now, whose movement this would end.</summary>
    void Recover()
    {
        if (m_Fighter == null || m_Fighter.RecoversFrom != this) return;
        m_Fighter.RecoversFrom = null;
        Release();
    }

    void StopWaiting()
    {
        if (s_RunningAttack.GetValueOrDefault(AttackKey) == this) s_RunningAttack.Remove(AttackKey);
        m_Fighter.OnDespawn -= StopWaiting;
        if (m_BattleAnimationEventListener != null) m_BattleAnimationEventListener.OnHit -= DoAction;
    }

    void ApplyEffects()
    {
        if (m_Target == null || !m_Target.Object.ActiveInHierarchy) return;
        if (BlockerBefore(m_Target, out var blocker)) m_Target = blocker;
        var position = m_Fighter.Object.Position;
        foreach (var effect in Effects) effect.ApplyEffectIfTargeted(m_Target, m_Fighter, m_Fighter.Object, position, m_Source, null);
    }

    /// <summary>The enemies' barrier in between takes the blow, if blows hurt it at all.</summary>
    bool BlockerBefore(EntityNetworker target, out EntityNetworker? blocker)
    {
        blocker = null;
        Vector3 from = m_Fighter.Object.Position, to = target.Object.Position;
        float distance = Vector2.Distance(from.XZ(), to.XZ());
        if (!Cast.Ray(from, to - from, c_ReachOfBlockers, AWMask.Detector, out var hit)) return false;
        if (hit.Collider.Get<AWCollider>()?.Networker is not { IsProjectileBlocker: true } found || found.Team == m_Fighter.Team || Vector2.Distance(to.XZ(), hit.Point.XZ()) >= distance) return false;
        blocker = found as UnitNetworker;
        return true;
    }

    /// <summary>At its target, or as far ahead as it reaches.</summary>
    void Shoot()
    {
        if (m_Target != null)
        {
            SkillSystemManager.ActionProjectile(ShotProjectile, m_Fighter, m_Target, m_Source);
            return;
        }
        var from = m_Fighter is VoduzNetworker avatar ? avatar.ShotOrigin : m_Fighter.Object.Position;
        SkillSystemManager.ActionProjectile(ShotProjectile, m_Fighter, from + (m_Forward != Vector3.Zero ? m_Forward : m_Fighter.Object.Forward) * Range, m_Source);
    }

    void Release()
    {
        if (m_Fighter == null || m_Resolved) return;
        m_OnAttackRelease?.Invoke();
        m_Fighter.Navigator?.ControlAngle = true;
        if (!DontResetAnimationAtEnd) SSAnimation.ResetAnim(m_Fighter);
    }
}
