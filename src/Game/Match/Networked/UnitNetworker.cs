using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Effects;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Body;
using PawBrawl.Match.Fighters.Navigation;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Passives;
using PawBrawl.Match.Skills.States;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>
/// Everybody with a life of his own: avatars, buddies, what skills put into the arena. The host decides what a blow does;
/// every peer sees it.
/// </summary>
public abstract partial class UnitNetworker : EntityNetworker
{
    /// <summary>How far a blow pushes.</summary>
    const float c_RecoilDistance = 0.3f;
    const string c_CrystalReboundReference = "CrystalRebound";

    static readonly List<UnitNetworker> s_Instances = [];

    EntityNetworker? m_AutoAttackTarget;
    SSAttack? m_SSAttack;
    Recoil? m_Recoil;

    /// <summary>No ring shows whose it is.</summary>
    [Setting] bool m_NoFloorIndicator;

    /// <summary>On every peer: damage, attacker, source.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamaged;
    /// <summary>On the host, when nothing can hurt it.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamageBlocked;
    /// <summary>On the host: what the shield took.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamageAbsorbed;
    public event Action<float, float>? OnLifeChanged;
    public event Action<int, int>? OnCrystalChanged;
    public event Action<int>? OnHealReceived;
    public event Action? OnStatsChange, OnKilled, OnUnderSkillControlChange, OnFighterStateMachineReady;
    public event Action<EntityNetworker?>? OnTargetChange;
    public event Action<UnitNetworker>? OnBeingTargeted;

    /// <summary>On every peer, for the one who did it: the avatar that was hit or whose unit it was, what was knocked out, and by what.</summary>
    public event Action<VoduzNetworker?, EUnitType, EDamageSource>? OnKill;

    /// <summary>All spawned units.</summary>
    public static IReadOnlyList<UnitNetworker> Units => s_Instances;

    [Networked(Step = 0.1f, Changed = nameof(RefreshLife))] public partial float Life { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float LifeMax { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float Shield { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float ShieldMax { get; set; }
    [Networked(Changed = nameof(RefreshCrystalCount))] public partial int CrystalCount { get; set; }
    [Networked(Changed = nameof(RefreshStats))] public partial int CrystalCountMax { get; set; }
    [Networked(Cap = 16, Changed = nameof(RefreshStats))] public partial string UnitName { get; set; }

    /// <summary>Seconds until it may walk again.</summary>
    [Networked(Smooth = true)] private partial float ImmobileLeft { get; set; }
    [Networked(Changed = nameof(RefreshUnderSkillControl))] public partial bool IsUnderSkillControl { get; set; }

    /// <summary>Hidden from its enemies right now. <see cref="UnitHider"/> decides it.</summary>
    [Networked] public partial bool IsInvisible { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_SetAutoTarget(string targetUid);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AddPassiveEffect(EPassiveEffect effect, double duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_SetBuddyPassiveEffect(EPassiveEffect effect);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_GotAKill(string killedUid, EUnitType unit, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DamageMe(int damage, string attackerUid, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_HealMe(int heal);

    [NotSetting] public double Immobile { get => ImmobileLeft; set => ImmobileLeft = double.IsPositiveInfinity(value) ? c_Forever : (float)value; }
    public virtual bool IsImmobile => ImmobileLeft > 0;

    public abstract ECharacter Character { get; }
    public virtual EUnitType Unit => EUnitType.None;
    public bool NoFloorIndicator => m_NoFloorIndicator;

    /// <summary>The avatar it belongs to; an avatar belongs to itself.</summary>
    public virtual VoduzNetworker? VoduzMaster => null;

    /// <summary>How attacks and zones find it.</summary>
    public virtual AWCollider? DetectorCollider => null;
    public Navigator? Navigator => GetNavigator();

    /// <summary>Only where its state is decided; none for things.</summary>
    public FighterStateMachine? FighterStateMachine => GetFighterStateMachine();
    public PassiveEffectManager UnitProperties { get; private set; } = null!;
    public ActionWorldObject ActionWorldObject { get; private set; } = null!;
    public UnitHider UnitHider { get; private set; } = null!;

    /// <summary>Cooldowns that the host keeps.</summary>
    public CooldownController? CooldownController { get; private set; }
    public CharacterAnchors? Anchors { get; private set; }
    public NetworkAnimator? NetworkAnimator { get; private set; }
    public BattleAnimationEventListener? BattleAnimationEventListener { get; private set; }
    public EntityNetworker? AutoAttackTarget => m_AutoAttackTarget.Live();

    /// <summary>Knocked out.</summary>
    public bool Killed { get; private set; }

    /// <summary>Where it was while it lived.</summary>
    public Vector3 LastAlivePosition { get; private set; }

    /// <summary>Just arriving: nothing can control it.</summary>
    [NotSetting] public bool IsEntrySkillState { get; set; }

    /// <summary>Only damage that ignores immortality hurts it.</summary>
    [NotSetting] public bool InsensibleForDamage { get; set; }

    protected Animator? Animator => (NetworkAnimator.Live()?.Animator).Live() ?? Object.GetBelow<Animator>(includeInactive: true);

    /// <summary>Moves evenly between two steps, unlike the unit itself.</summary>
    public override SceneObject Geometrie => Object.GetBelow<BodyMotion>() is { } body ? body.Object : Object;

    public static SceneObject? GetCharacterAnchor(string uid, ECharacterAnchor anchor) => GetInstance<UnitNetworker>(uid) is { Anchors: { } anchors } ? anchors.Get(anchor) : null;

    /// <summary>Its attack; the same asset for all who have it.</summary>
    public SSAttack? GetSSAttack() => m_SSAttack != null ? m_SSAttack : m_SSAttack = SkillSystemManager.GetAttack(this);
    protected void ForgetAttack() => m_SSAttack = null;

    public virtual Navigator? GetNavigator() => null;
    public virtual FighterStateMachine? GetFighterStateMachine() => null;

    public float GetLifeFillAmount() => Life / LifeMax;
    public float GetCrystalFillAmount() => (float)CrystalCount / CrystalCountMax;

    /// <summary>For at least so many seconds. For the host.</summary>
    public void StopMoving(float duration)
    {
        if (HasStateAuthority) Immobile = Math.Max(duration, Immobile);
        else TQLog.Error("Server side only", this);
    }

    public void ChangeMaxLife(int max)
    {
        LifeMax = max;
        Life = Math.Min(Life, max);
    }

    public void SetAutoTarget(EntityNetworker? target)
    {
        if (target != m_AutoAttackTarget) RPC_SetAutoTarget(target != null ? target.UID : "");
    }

    internal void FireFighterStateMachineReady() => OnFighterStateMachineReady?.Invoke();

    /// <summary>Shown on this peer only: the blow is told to all.</summary>
    internal void PlayHit() => Animator.Live()?.SetTrigger("Hit");

    internal void SetAnimationBool(string name, bool value)
    {
        if (NetworkAnimator != null) NetworkAnimator.SetBool(name, value);
        else Animator.Live()?.SetBool(name, value);
    }

    internal void SetAnimationTrigger(string name)
    {
        if (NetworkAnimator != null) NetworkAnimator.SetTrigger(name);
        else Animator.Live()?.SetTrigger(name);
    }

    internal void SetAnimationSpeed(float speed)
    {
        NetworkAnimator.Live()?.SetAnimationSpeed(speed);
        if (Animator is { } animator) animator.Speed = speed;
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        ActionWorldObject = Get<ActionWorldObject>()!;
        if (!ActionWorldObject.IsValid("ArenaManager.ActionWorldObject")) return;
        Anchors = Object.GetBelow<CharacterAnchors>(includeInactive: true);
        Anchors.IsValid("UnitNetworker.Anchors");
        NetworkAnimator = Get<NetworkAnimator>();
        BattleAnimationEventListener = Object.GetBelow<BattleAnimationEventListener>(includeInactive: true);
        foreach (var other in s_Instances) PassThrough(other);
        s_Instances.Add(this);
        UnitProperties = ActionWorldObject.ComponentContainer.AddTQComponent<PassiveEffectManager>();
        UnitProperties.SetNetworker(this);
        UnitHider = new UnitHider(this);
        OnSpawn += CheckReady;
        if (!HasStateAuthority) return;
        CooldownController = ActionWorldObject.ComponentContainer.AddTQComponent<CooldownController>();
        CooldownController.RegisterCooldown(c_CrystalReboundReference, PBGameplayRSD.Instance.CrystalReboundDelay);
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        LastAlivePosition = Object.Position;
        if (Object.GetBelow<BodyMotion>() is { } body) body.FollowsSteps = HasStateAuthority || HasInputAuthority;
        if (Navigator is not { } navigator) return;
        navigator.NavConf.JumpingEnable = false; // arenas have no gaps to jump
        if (!HasStateAuthority && !HasInputAuthority) return;
        m_Recoil = ActionWorldObject.ComponentContainer.AddTQComponent<Recoil>();
        m_Recoil.Navigator = navigator;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_Instances.Remove(this);
        OnSpawn -= CheckReady;
        (IsReady, IsStoped, m_ReadyChecks) = (false, false, 0);
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        if (Life > 0) LastAlivePosition = Object.Position;
        UnitHider.Show();
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        UnitHider.Decide();
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (ImmobileLeft > 0) ImmobileLeft -= World.Clock.Delta;
    }

    void ReceiveSetAutoTarget(string targetUid)
    {
        var target = GetInstance<EntityNetworker>(targetUid);
        if (target == m_AutoAttackTarget) return;
        m_AutoAttackTarget = target;
        OnTargetChange?.Invoke(target);
        if (target is UnitNetworker unit) unit.OnBeingTargeted?.Invoke(this);
    }

    void ReceiveAddPassiveEffect(EPassiveEffect effect, double duration) => UnitProperties.AddPassiveEffect(effect, duration);
    void ReceiveSetBuddyPassiveEffect(EPassiveEffect effect) => UnitProperties.SetBuddyPassiveEffect(effect);

    void ReceiveGotAKill(string killedUid, EUnitType unit, EDamageSource source)
    {
        var killed = GetInstance<VoduzNetworker>(killedUid);
        if (killed != null) FireKillMade(killed, unit, source);
        OnKill?.Invoke(killed, unit, source);
    }

    void ReceiveDamageMe(int damage, string attackerUid, EDamageSource source)
    {
        var attacker = GetInstance<UnitNetworker>(attackerUid);
        if (attacker != null) m_Recoil?.Push(Object.Position - attacker.Object.Position, c_RecoilDistance);
        OnDamaged?.Invoke(damage, attacker, source);
    }

    void ReceiveHealMe(int heal)
    {
        if (heal > 0) OnHealReceived?.Invoke(heal);
    }
}
