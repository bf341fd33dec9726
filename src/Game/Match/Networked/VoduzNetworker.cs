using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Networked;

/// <summary>
/// A player's fighter. His own program moves it at once and asks the host for everything else; all others show what the
/// host says. What it can do stands in files of its own: values and calls in parts of this class, the rest in abilities.
/// </summary>
public sealed partial class VoduzNetworker : UnitNetworker
{
    const string c_ColliderName = "DetectorCollider";

    static readonly List<VoduzNetworker> s_Players = [];
    static VoduzNetworker? s_MainPlayer;

    VoduzPassiveEffectIniter m_PassiveEffectIniter = null!;
    AWCollider? m_DetectorCollider;

    public VoduzNetworker() => PlayerVisibility = new PlayerVisibility(this);

    /// <summary>On every peer: a buddy stands behind a barrier, which comes first.</summary>
    internal event Action<UnitNetworker, UnitNetworker>? OnBarrierPlanted;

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

    /// <summary>How fast its body moves on the host.</summary>
    [Networked] public partial Vector3 Velocity { get; private set; }

    /// <summary>What is left to chance about its looks comes out the same on every peer.</summary>
    [Networked(Cap = 32)] public partial string PlayerSeed { get; private set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_SetFreezClient(bool freezEnable);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.StateAuthority | ENetworkRole.InputAuthority)] public partial void RPC_Teleport(Vector3 pos);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_MoveOFF(bool moveOff);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_FlommphBarrierCollision(string ridazovBarrierUID, string buddyUID);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_OnCrunchTime();

    public VoduzManager VoduzManager { get; private set; } = null!;
    public PlayerVisibility PlayerVisibility { get; }
    public bool IsLocalPlayer => s_MainPlayer != null && s_MainPlayer == this;

    public override EPBType PBType => EPBType.Avatar;
    public override EUnitType Unit => EUnitType.Avatar;
    public override ECharacter Character => ECharacter.VoduzPB;
    public override VoduzNetworker VoduzMaster => this;
    public override AWCollider? DetectorCollider => m_DetectorCollider;
    public override Navigator? GetNavigator() => VoduzManager != null ? VoduzManager.Navigator : null;
    public override FighterStateMachine? GetFighterStateMachine() => VoduzManager != null ? VoduzManager.StatePawBrawl?.FighterStateMachine : null;

    /// <summary>From now on it heals by itself, once it was neither hurt nor struck for so many seconds. For the host, once.</summary>
    public void HealWhenNotHit(float noHitDuration, int healPerSecond) => AddAbility(new NoHitHeal(this, noHitDuration, healPerSecond));

    public override void AttachObjectToGeometrie(SceneObject o)
    {
        var turn = o.LocalRotation;
        o.SetParent(Anchors.Live()?.GetAnchor(ECharacterAnchor.Feet).Live() ?? Geometrie);
        o.LocalRotation = turn;
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        AttackPrediction = new AttackPrediction(this);
        VoduzManager = Get<VoduzManager>()!;
        VoduzManager.Navigator.DisableDirectionSmoother();
        VoduzManager.Navigator.NetworkAnimator = NetworkAnimator;
        FindComponent(c_ColliderName);
        m_PassiveEffectIniter = new VoduzPassiveEffectIniter(UnitProperties, this);
        OnCrystalChanged += (was, _) => OldCrystalCount = was;
    }

    protected override void SpawnedInput()
    {
        base.SpawnedInput();
        if (ControllerPilot != EPBControllerPilot.InputPlayer) return;
        s_MainPlayer = this;
        SFXManager.Hero = Object;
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
        if (HasStateAuthority) VoduzController = new PBVoduzController(this);
        Control.ControllerPilot.NewPilot(this, ControllerPilot, VoduzController);
        VoduzManager.StartPawBrawlState();
        if (!World.Options.Headless) Dress();
    }

    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        m_PassiveEffectIniter.InitProperties();
        VFXManager.CreateFX(ENetworkVFX.SpawnerEffect, Object.Position);
        OnNewVoduzSpawn?.Invoke(this);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_Players.Remove(this);
        if (s_MainPlayer == this) (s_MainPlayer, SFXManager.Hero) = (null, null);
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        UpdateKnockOut();
        Velocity = Navigator?.RigidBody.Velocity ?? Vector3.Zero;
    }

    /// <summary>As its seat says; outside of a match by chance.</summary>
    void Dress()
    {
        if (Object.GetBelow<AvatarSkin>() is not { } skin) return;
        if (Seat?.SkinConfigData is { } config) skin.SetSkinAndLoadAssets(config);
        else skin.GenerateRandomSkin(seed: PlayerSeed);
    }

    void FindComponent(string name)
    {
        m_DetectorCollider = Object.Find(name)?.Get<AWCollider>();
        if (m_DetectorCollider.IsValid("VoduzNetworker.DetectorCollider")) (m_DetectorCollider!.Networker, m_DetectorCollider.ActionWorldObject) = (this, ActionWorldObject);
    }

    void ReceiveSetFreezClient(bool freezEnable) => Navigator?.SetFreezMode(freezEnable);

    void ReceiveTeleport(Vector3 pos)
    {
        if (Navigator is not { } navigator) return;
        navigator.RigidBody.Velocity = Vector3.Zero;
        navigator.RigidBody.Teleport(pos);
        Get<VoduzInputControllerNetworker>()?.ForgetPrediction();
    }

    void ReceiveMoveOFF(bool moveOff)
    {
        if (HasStateAuthority || HasInputAuthority) Navigator?.SetMoveOFF(moveOff);
    }

    void ReceiveFlommphBarrierCollision(string ridazovBarrierUID, string buddyUID)
    {
        if (GetInstance<UnitNetworker>(ridazovBarrierUID) is { } barrier && GetInstance<UnitNetworker>(buddyUID) is { } buddy)
            OnBarrierPlanted?.Invoke(barrier, buddy);
    }

    static void ReceiveOnCrunchTime()
    {
        if (RendererFeaturesManager.IsInstanciated) RendererFeaturesManager.Instance.StartFullScreenPRFAnim(EFullScreenPRF.CrunchTimeVignette, isLooping: true);
    }
}
