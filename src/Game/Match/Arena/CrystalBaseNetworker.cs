using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Arena;

/// <summary>
/// Crystals that stand in the arena to be mined. With few left a deposit bursts, spills the rest and comes back later. The
/// host counts the crystals; every peer shows from their number what happens.
/// </summary>
public abstract partial class CrystalBaseNetworker : EntityNetworker, IDeposit
{
    const int c_EndlessCapacity = 200, c_ReadyRetries = 11;
    const float c_RetryEvery = 0.2f, c_OutOfPlay = 500, c_EmptyScale = 0.4f, c_HeardEverywhere = 0.35f;

    AWCollider? m_DetectorCollider;
    Vector3 m_OriginPosition;
    float m_OriginalScale = 1, m_RespawnDelay;
    double m_DestructedTime;
    bool m_EndlessCapacity, m_Destroyed, m_Disabled;
    int m_SetReadyError;

    /// <summary>There to be mined; gone or used up.</summary>
    public static event Action<CrystalBaseNetworker>? OnCrystalRespawn, OnCrystalDespawn;

    /// <summary>It was in play and broke, or came back.</summary>
    public static event Action<CrystalBaseNetworker>? OnBroken, OnReturned;

    /// <summary>On every peer: a blow took some, it has fewer, it bursts.</summary>
    public event Action<UnitNetworker>? OnHarvested;
    public event Action? OnShrunk, OnBurst;

    /// <summary>All spawned deposits, also those that are broken.</summary>
    public static new List<CrystalBaseNetworker> Instances { get; } = new(3);

    [Networked(Changed = nameof(RefreshCapacity))] public partial int Capacity { get; private set; }

    /// <summary>With so many left it breaks.</summary>
    [Networked(Changed = nameof(CheckCapacity))] public partial int Threshold { get; private set; }

    /// <summary>How many it held at first.</summary>
    [Networked] public partial int FullCapacity { get; private set; }

    public override EPBType PBType => EPBType.Crystal;
    public int Crystal => Capacity;
    public bool IsCrystalFull => Capacity >= FullCapacity;
    public bool IsCrystalDespawned => m_Destroyed;

    /// <summary>Somebody tells the moments of a match. Nobody does where deposits are only looked at.</summary>
    protected static bool IsFollowed => OnBroken != null;

    /// <summary>More crystals for more players.</summary>
    protected int CrystalPlayerIncreaser { get; private set; }
    protected bool RespawnAfterDelay { get; set; }
    protected bool IsDisabled => m_Disabled;

    /// <summary>For the host.</summary>
    public void CollectCrystal(int quantity)
    {
        if (!m_EndlessCapacity) Capacity = Math.Max(0, Capacity - quantity);
    }

    public void ShowHarvest(UnitNetworker collector) => OnHarvested?.Invoke(collector);

    /// <summary>Everything that is left lies on the ground.</summary>
    public void CreateRestAsPickup()
    {
        if (!HasStateAuthority) return;
        PickupManager.CreateCrystalDrop(Object.Position, Capacity);
        Capacity = 0;
    }

    public void DestroyMine(bool noFX = false) => SetDestroyed(true, noFX);
    public void RespawnMine(bool noFX = false) => SetDestroyed(false, noFX);

    /// <summary>Takes it out of play until it is enabled. For the host.</summary>
    public void Disable()
    {
        if (!HasStateAuthority || m_Disabled) return;
        m_Disabled = true;
        DestroyMine(noFX: true);
    }

    public void Enable(bool noFX = true)
    {
        if (!HasStateAuthority || !m_Disabled) return;
        m_Disabled = false;
        RespawnMine(noFX);
    }

    /// <summary>For trying out: the next blow breaks it.</summary>
    public void OneCrystalCapacity()
    {
        m_EndlessCapacity = false;
        Fill(Threshold + 1);
    }

    /// <summary>Fills it, at the spawn and at each return.</summary>
    protected virtual void InitStats()
    {
        var settings = MatchSettingsRSD.Instance;
        m_EndlessCapacity = settings.CrystalEndlessCapacity;
        RespawnAfterDelay = settings.CrystalRespawn;
        m_RespawnDelay = settings.CrystalRespawnTime;
        if (m_EndlessCapacity) FullCapacity = c_EndlessCapacity;
        if (MatchCourse.Current is { } match) CrystalPlayerIncreaser = settings.CrystalDepositMultiplier * match.PlayerCount;
    }

    protected void Fill(int capacity) => FullCapacity = Capacity = capacity;

    /// <summary>It can be found and belongs to nobody. On every peer, once.</summary>
    protected virtual void SpawnedReady() => OnCrystalRespawn?.Invoke(this);

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        m_DetectorCollider = Object.Find("DetectorCollider")?.Get<AWCollider>();
        if (m_DetectorCollider != null) m_DetectorCollider.Networker = this;
        m_OriginalScale = Object.LocalScale.X;
        Instances.Add(this);
        InitStats();
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        IsActiveForGameplay = !m_Destroyed;
        Threshold = GameRules.Current?.Gameplay.CrystalThreshold ?? 0;
        MatchCourse.OnGameStart += FillForAll;
    }

    /// <summary>Who comes late finds it as it is.</summary>
    protected override void SpawnedClone()
    {
        base.SpawnedClone();
        if (Capacity <= Threshold) DestroyMine(noFX: true);
    }

    protected override void LateSpawned()
    {
        base.LateSpawned();
        CheckReady();
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        Instances.Remove(this);
        OnCrystalDespawn?.Invoke(this);
    }

    protected override void DespawnedRemote()
    {
        base.DespawnedRemote();
        MatchCourse.OnGameStart -= FillForAll;
    }

    protected override void UpdateRemote()
    {
        base.UpdateRemote();
        if (m_Destroyed && !m_Disabled && RespawnAfterDelay && GetLifeTime() - m_DestructedTime > m_RespawnDelay) RespawnMine();
    }

    /// <summary>A server has its map before it has players.</summary>
    void FillForAll()
    {
        if (!m_Destroyed && IsCrystalFull) InitStats();
    }

    void CheckReady()
    {
        if (!InNetworkPipeline) return;
        if (m_DetectorCollider != null && Team != EPawBrawlTeam.None) SpawnedReady();
        else if (m_SetReadyError++ < c_ReadyRetries) CoroutineManager.Delay(c_RetryEvery, CheckReady);
        else TQLog.Error("CrystalNetworker never Ready", this);
    }

    void RefreshCapacity(int was)
    {
        if (Capacity < was) OnShrunk?.Invoke();
        CheckCapacity();
    }

    void CheckCapacity()
    {
        if (!m_Destroyed && Capacity <= Threshold)
        {
            CreateRestAsPickup();
            DestroyMine();
        }
        else if (m_Destroyed && Capacity > Threshold) RespawnMine();
        if (!m_EndlessCapacity) Object.LocalScale = new Vector3((m_OriginalScale - c_EmptyScale) * Capacity / Math.Max(1, FullCapacity) + c_EmptyScale);
    }

    void SetDestroyed(bool destroyed, bool noFX)
    {
        if (m_Destroyed == destroyed) return;
        m_Destroyed = destroyed;
        IsActiveForGameplay = !destroyed;
        if (destroyed) Break(noFX);
        else Return(noFX);
    }

    void Break(bool noFX)
    {
        Capacity = 0;
        m_OriginPosition = Object.Position;
        if (!noFX) OnBurst?.Invoke();
        Object.Position += Vector3.UnitY * c_OutOfPlay;
        m_DestructedTime = GetLifeTime();
        if (!noFX) Show(ENetworkVFX.CrystalFall, EFmodEvent.PawBrawl_Crystal_Destroyed);
        // A deposit that never stood there does not count as broken.
        if (!m_Disabled && HasBeenSpawned) OnBroken?.Invoke(this);
        OnCrystalDespawn?.Invoke(this);
    }

    void Return(bool noFX)
    {
        Object.Position = m_OriginPosition;
        if (!noFX) Show(ENetworkVFX.CrystalRespawn, EFmodEvent.PawBrawl_Crystal_Respawn);
        if (HasStateAuthority) InitStats();
        OnReturned?.Invoke(this);
        OnCrystalRespawn?.Invoke(this);
    }

    /// <summary>Everybody in the arena hears of it.</summary>
    void Show(ENetworkVFX fx, Guid sound)
    {
        VFXManager.CreateFX(fx, m_OriginPosition);
        SFXManager.CreateSFX(new SoundEvent(sound), m_OriginPosition, quietest: c_HeardEverywhere);
    }
}
