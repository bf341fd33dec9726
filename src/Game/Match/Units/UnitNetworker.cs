using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Fighters.Body;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>
/// Everybody with a life of his own: avatars, buddies, what skills put into the arena. The host decides what a blow does;
/// every peer sees it.
/// </summary>
public abstract partial class UnitNetworker : EntityNetworker, IMainStats
{
    internal const int c_HiddenBySkill = int.MinValue, c_AllHidingPlaces = int.MaxValue;

    const float c_Forever = 3600;
    const string c_CrystalReboundReference = "CrystalRebound";

    static readonly List<UnitNetworker> s_Instances = [];

    readonly TQObject m_Abilities = new();
    EntityNetworker? m_AutoAttackTarget;
    SSAttack? m_SSAttack;
    Recoil? m_Recoil;

    /// <summary>No ring shows whose it is.</summary>
    [Setting] bool m_NoFloorIndicator;

    /// <summary>No name and life over it.</summary>
    [Setting] bool m_NoStatsIndicator;

    public event Action? OnUnderSkillControlChange, OnFighterStateMachineReady;
    public event Action<EntityNetworker?>? OnTargetChange;
    public event Action<UnitNetworker>? OnBeingTargeted;

    internal event Action? OnInterrupted;

    /// <summary>On the host.</summary>
    internal event Action<EDamageSource, ESpell, Vector3>? OnCast;

    /// <summary>All spawned units.</summary>
    public static IReadOnlyList<UnitNetworker> Units => s_Instances;

    [Networked(Cap = 18, Changed = nameof(RefreshStats))] public partial string UnitName { get; set; }

    /// <summary>Seconds until it may walk again.</summary>
    [Networked(Smooth = true)] private partial float ImmobileLeft { get; set; }
    [Networked(Changed = nameof(RefreshUnderSkillControl))] public partial bool IsUnderSkillControl { get; set; }

    /// <summary>What hides it: a bit for each hiding place it is in, which others may share, and one for skills, which nobody shares.</summary>
    [Networked] public partial int InvisibilityID { get; internal set; }

    /// <summary>It fought a moment ago, so that hiding does not help.</summary>
    [Networked] public partial bool Revealed { get; internal set; }

    /// <summary>Nothing can hurt it yet.</summary>
    [Networked] public partial bool IsBlinking { get; internal set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_SetAutoTarget(string targetUid);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_AddPassiveEffect(EPassiveEffect effect, double duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_SetBuddyPassiveEffect(EPassiveEffect effect);

    [NotSetting] public double Immobile { get => ImmobileLeft; set => ImmobileLeft = double.IsPositiveInfinity(value) ? c_Forever : (float)value; }
    public virtual bool IsImmobile => ImmobileLeft > 0;

    /// <summary>Out of its enemies' sight, unless one of them is in the same place.</summary>
    public bool IsInvisible => InvisibilityID != 0 && !Revealed;

    public abstract ECharacter Character { get; }
    public virtual EUnitType Unit => EUnitType.None;
    public bool NoFloorIndicator => m_NoFloorIndicator;
    public virtual string ShownName => UnitName;

    public bool NoStatsIndicator => m_NoStatsIndicator;

    /// <summary>How strongly it holds the land around it, in the eyes of bots.</summary>
    public virtual SInfluenceSpreaderSettings InfluenceSpreaderSetting => default;

    /// <summary>The avatar it belongs to; an avatar belongs to itself.</summary>
    public virtual VoduzNetworker? VoduzMaster => null;

    /// <summary>Whose deeds and fate are its own: those of the avatar it belongs to.</summary>
    public SceneObject Hero => (VoduzMaster.Live() ?? this).Object;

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
    public UnitAnimation Animation { get; private set; } = null!;
    public BattleAnimationEventListener? BattleAnimationEventListener { get; private set; }
    public EntityNetworker? AutoAttackTarget => m_AutoAttackTarget.Live();

    /// <summary>Where it was while it lived.</summary>
    public Vector3 LastAlivePosition { get; private set; }

    /// <summary>Just arriving: nothing can control it.</summary>
    [NotSetting] public bool IsEntrySkillState { get; set; }

    /// <summary>Moves evenly between two steps, unlike the unit itself.</summary>
    public override SceneObject Geometrie => Object.GetBelow<BodyMotion>() is { } body ? body.Object : Object;

    public static SceneObject? GetCharacterAnchor(string uid, ECharacterAnchor anchor) => GetInstance<UnitNetworker>(uid) is { Anchors: { } anchors } ? anchors.GetAnchor(anchor) : null;

    /// <summary>The blow that has landed while its hands are not free yet.</summary>
    internal SSAttack? RecoversFrom { get; set; }

    /// <summary>Its attack; the same asset for all who have it.</summary>
    public SSAttack? GetSSAttack() => m_SSAttack != null ? m_SSAttack : m_SSAttack = SkillSystemManager.GetAttack(this);
    protected void ForgetAttack() => m_SSAttack = null;

    public virtual Navigator? GetNavigator() => null;
    public virtual FighterStateMachine? GetFighterStateMachine() => null;

    /// <summary>For at least so many seconds. For the host.</summary>
    public void StopMoving(float duration)
    {
        if (HasStateAuthority) Immobile = Math.Max(duration, Immobile);
        else TQLog.Error("Server side only", this);
    }

    public void SetAutoTarget(EntityNetworker? target)
    {
        if (target != m_AutoAttackTarget) RPC_SetAutoTarget(target != null ? target.UID : "");
    }

    /// <summary>
    /// Something that it can do, in a class of its own. It is updated each frame on this peer, as long as networked values
    /// can be read, and shut down with the despawn.
    /// </summary>
    protected internal T AddAbility<T>(T ability) where T : TQObject => m_Abilities.AddExistingTQComponent(ability);

    /// <summary>None where this peer has no such.</summary>
    public T? GetAbility<T>() where T : TQObject => m_Abilities.GetTQComponent<T>();

    /// <summary>What it was about to do is over: it is knocked out, held by somebody's skill, or has to do something else.</summary>
    internal void Interrupt() => OnInterrupted?.Invoke();

    /// <summary>For the host: that spell, at that place.</summary>
    internal void Cast(EDamageSource source, ESpell spell, Vector3 place) => OnCast?.Invoke(source, spell, place);

    internal void FireFighterStateMachineReady() => OnFighterStateMachineReady?.Invoke();

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        ActionWorldObject = Get<ActionWorldObject>()!;
        if (!ActionWorldObject.IsValid("ArenaManager.ActionWorldObject")) return;
        Anchors = Object.GetBelow<CharacterAnchors>(includeInactive: true);
        Anchors.IsValid("UnitNetworker.Anchors");
        NetworkAnimator = Get<NetworkAnimator>();
        Animation = new UnitAnimation(this);
        BattleAnimationEventListener = Object.GetBelow<BattleAnimationEventListener>(includeInactive: true);
        foreach (var other in s_Instances) RefreshLayerPhysics(other);
        s_Instances.Add(this);
        UnitProperties = ActionWorldObject.ComponentContainer.AddTQComponent<PassiveEffectManager>();
        UnitProperties.SetNetworker(this);
        UnitHider = AddAbility(new UnitHider(this));
        OnSpawn += CheckReady;
        if (!HasStateAuthority) return;
        CooldownController = ActionWorldObject.ComponentContainer.AddTQComponent<CooldownController>();
        CooldownController.RegisterCooldown(c_CrystalReboundReference, PBGameplayRSD.Instance.CrystalReboundDelay);
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        LastAlivePosition = Object.Position;
        foreach (var ability in AbilityAttribute.MakeFor(this)) AddAbility(ability);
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
        m_Abilities.ClearTQComponents();
        (IsReady, IsStoped, m_ReadyChecks) = (false, false, 0);
    }

    protected override void UpdateCommon()
    {
        base.UpdateCommon();
        if (Life > 0) LastAlivePosition = Object.Position;
        m_Abilities.Update();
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
}
