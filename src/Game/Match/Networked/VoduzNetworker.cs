using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Body;
using PawBrawl.Match.Fighters.Navigation;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.States;
using PawBrawl.Match.Skills.States.Skill;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>
/// A player's fighter. His own program moves it at once and asks the host for everything else; all others show what the
/// host says.
/// </summary>
public sealed partial class VoduzNetworker : UnitNetworker
{
    const string c_ColliderName = "DetectorCollider";

    static readonly List<VoduzNetworker> s_Players = [];
    static VoduzNetworker? s_MainPlayer;

    VoduzPassiveEffectIniter m_PassiveEffectIniter = null!;
    PBVoduzController? m_VoduzController;
    NoHitHeal? m_NoHitHeal;
    AWCollider? m_DetectorCollider;
    WeaponModel? m_WeaponModel;

    /// <summary>On the host: what the player wants, once it is allowed.</summary>
    public event Action<EVoduzActionInput>? OnActionInput;
    public event Action<Vector2>? OnMoveInput, OnActionTargeting;
    public event Action? OnActionReleaseTarget;
    public event Action<EntityNetworker>? OnActionTapTarget;

    /// <summary>On the player's own program, when the host refuses what was shown already.</summary>
    public event Action<EButtonInput, EVoduzActionInput>? OnActionRollback;
    public event Action? OnRespawn, OnKillCountChange;

    /// <summary>Its player has left; from now on it is a bot's. On every peer.</summary>
    public event Action? OnPlayerDisconnected;
    public event Action<float>? OnUltimateChargeChanged;
    public event Action? OnUltimateChange;

    public static event Action? OnMainPlayerSpawn;
    public static event Action<VoduzNetworker>? OnNewVoduzSpawn;

    /// <summary>All avatars, as they came.</summary>
    public static IReadOnlyList<VoduzNetworker> Players => s_Players;

    /// <summary>The avatar of the player at this program. Ask <see cref="IsMainPlayerSet"/> first.</summary>
    public static VoduzNetworker MainPlayer
    {
        get
        {
            if (s_MainPlayer == null) TQLog.Error("MAIN PLAYER IS NULL! Check with IsMainPlayerSet");
            return s_MainPlayer!;
        }
    }

    public static bool IsMainPlayerSet => s_MainPlayer != null;

    /// <summary>Name of the equipped weapon.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshAttack))] public partial string Weapon { get; set; }
    [Networked(Cap = 32, Changed = nameof(OnChangedWeapon))] public partial string WeaponInHand { get; set; }
    [Networked] public partial EVoduzActionInput VoduzAction { get; set; }
    [Networked(Changed = nameof(OnChangedWeapon))] public partial bool WeaponAlternativeLook { get; set; }
    [Networked] public partial int PlayerNumber { get; set; }

    /// <summary>How fast its body moves on the host.</summary>
    [Networked] public partial Vector3 Velocity { get; private set; }

    /// <summary>Name of the equipped ultimate.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshUltimate))] public partial string Ultimate { get; set; }

    /// <summary>What the charge is made of: time, deeds, and gifts.</summary>
    [Networked(Step = 0.01f, Smooth = true, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeDuration { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddPerf { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddBonus { get; set; }
    [Networked] public partial float UltimateChargeCost { get; set; }
    [Networked(Changed = nameof(RefreshKillCount))] public partial int Kill { get; set; }

    /// <summary>Who knocked it out last.</summary>
    [Networked] public partial PlayerRef AttackerPlayerRef { get; set; }

    /// <summary>What is left to chance about its looks comes out the same on every peer.</summary>
    [Networked(Cap = 32)] public partial string PlayerSeed { get; private set; }

    /// <summary>Who steers it; to be set before the spawn.</summary>
    [Networked] public partial EPBControllerPilot ControllerPilot { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInput(EButtonInput button, EVoduzActionInput input);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputTargeting(Vector2 direction);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_VoduzActionInputReleaseTarget();
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_InputTapTarget(string networkerID);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_VoduzActionInputRollback(EButtonInput button, EVoduzActionInput action);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_SetFreezClient(bool freezEnable);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_Teleport(Vector3 pos);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_EnableWeapon(bool enable);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_OnRespawn();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_CollectPickup(EPickup pickup);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_PlayerDisconnected();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_MoveOFF(bool moveOff);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_FlommphBarrierCollision(string ridazovBarrierUID, string buddyUID);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_OnCrunchTime();
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_CameraUltimate();

    public VoduzManager VoduzManager { get; private set; } = null!;
    public PBVoduzController? VoduzController => m_VoduzController;

    public float UltimateCharge => UltimateChargeDuration + UltimateChargeAddPerf + UltimateChargeAddBonus;

    public bool IsLocalPlayer => s_MainPlayer != null && s_MainPlayer == this;

    public override EPBType PBType => EPBType.Avatar;
    public override EUnitType Unit => EUnitType.Avatar;
    public override ECharacter Character => ECharacter.VoduzPB;
    public override VoduzNetworker VoduzMaster => this;
    public override AWCollider? DetectorCollider => m_DetectorCollider;
    public override Navigator? GetNavigator() => VoduzManager != null ? VoduzManager.Navigator : null;
    public override FighterStateMachine? GetFighterStateMachine() => VoduzManager != null ? VoduzManager.StatePawBrawl?.FighterStateMachine : null;

    /// <summary>Its own player stops it as soon as he attacks, before the host says so.</summary>
    public override bool IsImmobile => base.IsImmobile || World.Clock.SinceSceneLoad < m_HoldsStillUntil;

    /// <summary>The avatar of a player; of the one at this program without a number.</summary>
    public static VoduzNetworker? GetPlayerFromRef(PlayerRef? player) =>
        player is { } wanted ? s_Players.Find(avatar => avatar.GetPlayerRef() == wanted.PlayerId) : MainPlayer;

    /// <summary>For the host.</summary>
    public void FillUtimate() => UltimateChargeDuration = UltimateChargeCost;

    /// <summary>From now on it heals by itself, once it was neither hurt nor struck for so many seconds. For the host.</summary>
    public void HealWhenNotHit(float noHitDuration, int healPerSecond) => m_NoHitHeal = new NoHitHeal(this, noHitDuration, healPerSecond);

    /// <summary>Back into the fight, whole. For the host.</summary>
    public void Respawn(Vector3 position)
    {
        if (!HasStateAuthority) return;
        RPC_Teleport(position);
        Life = LifeMax;
        IsActiveForGameplay = true;
        FighterStateMachine?.Resurection();
        RPC_OnRespawn();
    }

    public override void AttachObjectToGeometrie(SceneObject o)
    {
        var turn = o.LocalRotation;
        o.SetParent(Anchors.Live()?.Get(ECharacterAnchor.Feet).Live() ?? Geometrie);
        o.LocalRotation = turn;
    }

    /// <summary>Nothing holds who lies on the ground.</summary>
    protected override void FireKilled()
    {
        base.FireKilled();
        FighterStateMachine?.SpecialStateMachine.StopAllControl();
    }

    /// <summary>For the host: shows or hides the weapon where it is not so yet.</summary>
    public void RPC_SmartEnableWeapon(bool enable)
    {
        if (HasStateAuthority && m_WeaponModel != null && m_WeaponModel.IsShown != enable) RPC_EnableWeapon(enable);
    }

    internal void FireActionInput(EVoduzActionInput input) => OnActionInput?.Invoke(input);
    internal void FireMoveInput(Vector2 direction) => OnMoveInput?.Invoke(direction);
    internal void FireActionTargeting(Vector2 direction) => OnActionTargeting?.Invoke(direction);
    internal void FireActionReleaseTarget() => OnActionReleaseTarget?.Invoke();
    internal void FireActionTapTarget(EntityNetworker entity) => OnActionTapTarget?.Invoke(entity);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        VoduzManager = Get<VoduzManager>()!;
        VoduzManager.Navigator.DisableDirectionSmoother();
        VoduzManager.Navigator.NetworkAnimator = NetworkAnimator;
        m_WeaponModel = Object.GetBelow<WeaponModel>(includeInactive: true);
        FindComponent(c_ColliderName);
        m_PassiveEffectIniter = new VoduzPassiveEffectIniter(UnitProperties, this);
    }

    protected override void SpawnedInput()
    {
        base.SpawnedInput();
        if (ControllerPilot != EPBControllerPilot.InputPlayer) return;
        s_MainPlayer = this;
        ShowHealthAtEdges();
        OnSpawn += FocusCamera;
        OnRespawn += FocusCamera;
        if (!World.Options.Headless) Object.Add<TargetMarker>();
        OnMainPlayerSpawn?.Invoke();
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        if (UnitName.Length == 0) UnitName = BotNameRSD.GetRandomBotName();
        PlayerSeed = Guid.NewGuid().ToString("N");
        LifeMax = Math.Max(1, PBGameplayRSD.Instance.VoduzMaxHealth);
        Life = LifeMax;
        ShieldMax = PBGameplayRSD.Instance.VoduzMaxShield;
        CrystalCountMax = 1000000;
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        s_Players.Add(this);
        if (HasStateAuthority) m_VoduzController = new PBVoduzController(this);
        Control.ControllerPilot.NewPilot(this, ControllerPilot, m_VoduzController);
        VoduzManager.StartPawBrawlState();
        if (!World.Options.Headless) Object.GetBelow<AvatarSkin>()?.GenerateRandomSkin(seed: PlayerSeed);
    }

    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        m_PassiveEffectIniter.InitProperties();
        OnNewVoduzSpawn?.Invoke(this);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_Players.Remove(this);
        if (s_MainPlayer == this) s_MainPlayer = null;
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (!IsStoped) m_NoHitHeal?.Update(World.Clock.Delta);
        if (!Killed && !IsStoped) UltimateChargeDuration += PBGameplayRSD.Instance.Ultimate_ChargePerSecond * World.Clock.Delta;
        if (WeaponAlternativeLook && CooldownController!.IsReady(EVoduzActionInput.Attack)) WeaponAlternativeLook = false;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        Velocity = Navigator?.RigidBody.Velocity ?? Vector3.Zero;
    }

    void FindComponent(string name)
    {
        m_DetectorCollider = Object.Find(name)?.Get<AWCollider>();
        if (m_DetectorCollider.IsValid("VoduzNetworker.DetectorCollider")) (m_DetectorCollider!.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
    }

    void RefreshAttack()
    {
        ForgetAttack();
        m_PassiveEffectIniter.AP_AttackRate();
        WeaponInHand = Weapon;
    }

    void OnChangedWeapon()
    {
        if (m_WeaponModel != null) m_WeaponModel.Show(WeaponInHand, WeaponAlternativeLook);
    }

    /// <summary>Each player pays for his own.</summary>
    void RefreshUltimate()
    {
        if (HasStateAuthority) UltimateChargeCost = SkillSystemManager.GetUltimateChargeCost(Ultimate);
        OnUltimateChange?.Invoke();
    }

    void RefreshUltimateCharge() => OnUltimateChargeChanged?.Invoke(UltimateCharge);
    void RefreshKillCount() => OnKillCountChange?.Invoke();

    void ReceiveVoduzActionInput(EButtonInput button, EVoduzActionInput input)
    {
        if (!IsStoped && input is (EVoduzActionInput.Attack or EVoduzActionInput.Ultimate)) m_VoduzController?.VoduzAction(button, input);
    }

    /// <summary>A client may not reach further by sending a longer direction.</summary>
    void ReceiveVoduzActionInputTargeting(Vector2 direction)
    {
        if (IsStoped || !float.IsFinite(direction.X) || !float.IsFinite(direction.Y)) return;
        m_VoduzController?.VoduzActionTargeting(direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction);
    }

    void ReceiveVoduzActionInputReleaseTarget()
    {
        if (!IsStoped) m_VoduzController?.VoduzActionReleaseTarget();
    }

    void ReceiveInputTapTarget(string networkerID)
    {
        if (IsStoped) return;
        if (GetInstance<EntityNetworker>(networkerID) is { } entity) m_VoduzController?.VoduzActionTapTarget(entity);
        else TQLog.Warning("Networker not found on TapInput", this);
    }

    void ReceiveVoduzActionInputRollback(EButtonInput button, EVoduzActionInput action)
    {
        m_HoldsStillUntil = 0;
        OnActionRollback?.Invoke(button, action);
    }

    void ReceiveSetFreezClient(bool freezEnable) => Navigator?.SetFreezMode(freezEnable);

    void ReceiveTeleport(Vector3 pos)
    {
        if (Navigator is not { } navigator) return;
        navigator.RigidBody.Velocity = Vector3.Zero;
        navigator.RigidBody.Teleport(pos);
        Get<VoduzInputControllerNetworker>()?.ForgetPrediction();
    }

    void ReceiveEnableWeapon(bool enable)
    {
        if (m_WeaponModel != null) m_WeaponModel.IsShown = enable;
    }

    void ReceiveOnRespawn()
    {
        VFXManager.CreateFX(ENetworkVFX.SpawnerEffect, Object.Position);
        OnRespawn?.Invoke();
    }

    void ReceiveCollectPickup(EPickup pickup) => PickupManager.CollectPickup(this, pickup);

    void ReceivePlayerDisconnected()
    {
        if (HasStateAuthority) ControllerPilot = EPBControllerPilot.InputBot;
        TQLog.Info($"Player {UnitName} Disconnected");
        OnPlayerDisconnected?.Invoke();
    }

    void ReceiveMoveOFF(bool moveOff)
    {
        if (HasStateAuthority || HasInputAuthority) Navigator?.SetMoveOFF(moveOff);
    }

    static void ReceiveFlommphBarrierCollision(string ridazovBarrierUID, string buddyUID)
    {
        if (GetInstance<UnitNetworker>(ridazovBarrierUID) is { } barrier && GetInstance<UnitNetworker>(buddyUID) is { } buddy)
            SkillStateRidazovBarrier.InitRidazovBarrierCollisions(barrier, buddy);
    }
}
