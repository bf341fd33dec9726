using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>
/// A player's fighter. His own program moves it at once and asks the host for everything else; all others show what the
/// host says. Here stands who it is. What it can do stands in its parts (<see cref="AvatarPart"/>) and abilities.
/// </summary>
public sealed partial class VoduzNetworker : UnitNetworker
{
    static readonly List<VoduzNetworker> s_Players = [];
    static VoduzNetworker? s_MainPlayer;

    VoduzPassiveEffectIniter m_PassiveEffectIniter = null!;

    public VoduzNetworker() => PlayerVisibility = new PlayerVisibility(this);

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

    /// <summary>What is left to chance about its looks comes out the same on every peer.</summary>
    [Networked(Cap = 32)] public partial string PlayerSeed { get; private set; }

    public VoduzManager VoduzManager { get; private set; } = null!;
    public PlayerVisibility PlayerVisibility { get; }
    public bool IsLocalPlayer => s_MainPlayer != null && s_MainPlayer == this;

    public override EPBType PBType => EPBType.Avatar;
    public override EUnitType Unit => EUnitType.Avatar;
    public override ECharacter Character => ECharacter.VoduzPB;
    public override VoduzNetworker VoduzMaster => this;
    public override FighterStateMachine? GetFighterStateMachine() => VoduzManager != null ? VoduzManager.StatePawBrawl?.FighterStateMachine : null;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        VoduzManager = Get<VoduzManager>()!;
        FindBody();
        m_PassiveEffectIniter = new VoduzPassiveEffectIniter(UnitProperties, this);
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
        VoduzManager.OnEvent += FireEvent;
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        s_Players.Add(this);
        VoduzManager.StartPawBrawlState();
    }

    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        m_PassiveEffectIniter.InitProperties();
        VFXManager.CreateFX(ENetworkVFX.SpawnerEffect, Object.Position);
        OnNewVoduzSpawn?.Invoke(this);
    }

    protected override void DespawnedRemote()
    {
        base.DespawnedRemote();
        VoduzManager.OnEvent -= FireEvent;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_Players.Remove(this);
        if (s_MainPlayer == this) (s_MainPlayer, SFXManager.Hero) = (null, null);
    }

    /// <summary>What the world does to its body.</summary>
    void FireEvent(EAWEvent what)
    {
        if (what == EAWEvent.Death) ForceKill();
    }
}
