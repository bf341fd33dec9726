using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Arena;

/// <summary>A place of the arena where power-ups appear, one at a time. The host puts them down while the match runs.</summary>
public sealed class ArenaItemDispatcher : TQNetworker
{
    const float c_LooksFrom = 3, c_LooksDown = 10, c_Height = 1;

    [Setting] ESpawnerMode m_SpawnMode = ESpawnerMode.Cycling;

    /// <summary>Each cycle replaces it.</summary>
    [Setting] EPickup m_FixedPickup = EPickup.Life;

    /// <summary>Seconds from the taking to the next one, in fixed mode.</summary>
    [Setting] float m_FixedRespawnTime = 10;
    [Setting] bool m_ItemAtStart = true, m_OnGround = true;

    ItemNetworker? m_CurrentItem;
    Vector3? m_CachedSpawnPos;
    Action<float>? m_ModeMethode;
    float m_ProgressTime;
    bool m_SpawnItem, m_PickupRecycled;

    /// <summary>All that are spawned.</summary>
    public static List<ArenaItemDispatcher> Instances { get; } = [];

    /// <summary>Those that are dealt new kinds together.</summary>
    public static Dictionary<EPickupSet, List<ArenaItemDispatcher>> CyclingSets { get; } = [];

    public EPickupSet CycleSet { get; set; } = EPickupSet.None;

    /// <summary>What lies there now. Known to the host.</summary>
    public ItemNetworker? CurrentItem => m_CurrentItem.Live();

    /// <summary>Puts another kind in the place of what lies there. A place that was emptied a moment ago waits first.</summary>
    public void NewPickup(EPickup pickup, bool forceInstantRefresh)
    {
        if (m_CurrentItem.Live() is { } old)
        {
            m_PickupRecycled = true;
            old.Despawn();
        }
        if (forceInstantRefresh) m_ProgressTime = -1;
        (m_FixedPickup, m_SpawnItem) = (pickup, true);
    }

    /// <summary>For maps of the arena.</summary>
    public static Color GetItemColor(EPickup pickup) => pickup switch
    {
        EPickup.AttackBoost => new(1, 0, 0),
        EPickup.Crystal or EPickup.Crystal10 or EPickup.Crystal50 => new(0.2901961f, 0.1372549f, 0.3529412f),
        EPickup.HarvestBoost => new(0.6470588f, 0.4117647f, 0.7411765f),
        EPickup.Life => new(0.6627451f, 0.1960784f, 0.1490196f),
        EPickup.ShieldUp => new(0, 0.3921569f, 1),
        EPickup.SpeedBoost => new(0.8470588f, 0.8823529f, 0.1686275f),
        EPickup.UltimateCharge => new(1, 1, 1),
        _ => new(0.5f, 0.5f, 0.5f),
    };

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instances.Add(this);
        if (m_SpawnMode != ESpawnerMode.Cycling) return;
        if (CycleSet == EPickupSet.None) TQLog.Error("ArenaItemDispatcher is on Cycling mode but CycleSet is not set", this);
        else if (CyclingSets.TryGetValue(CycleSet, out var set)) set.Add(this);
        else CyclingSets[CycleSet] = [this];
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        m_ModeMethode = m_SpawnMode == ESpawnerMode.Cycling ? UpdateCycling : UpdateFixed;
        m_SpawnItem = m_ItemAtStart;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        Instances.Remove(this);
        if (CyclingSets.TryGetValue(CycleSet, out var set)) set.Remove(this);
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (MatchCourse.Current is { IsGameStarted: true, IsGameOver: false }) m_ModeMethode?.Invoke(Runner!.DeltaTime);
    }

    void UpdateFixed(float seconds)
    {
        if (m_SpawnItem)
        {
            SpawnItem();
            m_ProgressTime = m_FixedRespawnTime;
        }
        if (m_CurrentItem == null && (m_ProgressTime -= seconds) <= 0) m_SpawnItem = true;
    }

    void UpdateCycling(float seconds)
    {
        if (m_CurrentItem == null && m_ProgressTime >= 0) m_ProgressTime -= seconds;
        if (!m_SpawnItem || m_ProgressTime >= 0) return;
        m_ProgressTime = 0;
        SpawnItem();
    }

    void SpawnItem()
    {
        m_SpawnItem = false;
        m_CurrentItem = PickupManager.DropItem(m_FixedPickup, GetSpawnPos(), bouncePower: 0, dispatcherItem: true);
        if (m_CurrentItem != null)
        {
            m_CurrentItem.OnDespawn += FireItemTake;
            return;
        }
        m_ProgressTime = 0;
        TQLog.Error("Pickup not spawned", this);
    }

    void FireItemTake()
    {
        m_CurrentItem = null;
        if (m_SpawnMode == ESpawnerMode.Cycling && !m_PickupRecycled) m_ProgressTime = GameRules.Current?.PickupCycling.PickupRespawnDelay ?? 0;
        m_PickupRecycled = false;
    }

    Vector3 GetSpawnPos()
    {
        if (m_CachedSpawnPos is { } known) return known;
        var place = Object.Position;
        if (m_OnGround && Cast.Down(place.Up(c_LooksFrom), c_LooksDown, AWMask.FlyOver, out var ground)) place = ground.Point;
        m_CachedSpawnPos = place = place.Up(c_Height);
        return place;
    }
}
