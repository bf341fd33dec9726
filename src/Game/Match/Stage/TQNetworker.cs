using PawBrawl.FX.Manager;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Stage;

/// <summary>
/// Base of every networked object of the game. It calls each moment's hooks by what this peer is to the object: Common on
/// every peer; Input where its player sits; Remote where its state is decided; Clone everywhere else, so that a client's
/// own avatar gets Input and Clone.
/// </summary>
public abstract class TQNetworker : NetworkBehaviour
{
    static readonly List<TQNetworker> s_instancesPool = [];

    NetworkObject? m_NetworkObject;
    string m_UID = "";
    double m_TimeSinceSpawn;
    bool m_Started, m_Spawned, m_Despawned, m_NetworkStoped;

    /// <summary>Once the component has both started and been spawned.</summary>
    public event Action? OnSpawn;
    public event Action? OnDespawn;
    /// <summary>At the despawn too, right after <see cref="OnDespawn"/>.</summary>
    public new event Action? OnDestroyed;

    /// <summary>Names the object in remote calls; the same text on every peer.</summary>
    public string UID => m_UID;
    public string RawID => m_NetworkObject?.Id.ToString() ?? "";
    public bool HasBeenSpawned => m_Spawned;
    public bool InNetworkPipeline => m_Spawned && !m_Despawned;
    public bool IsDespawned => m_Despawned;
    public bool IsLateSpawned => m_Spawned && m_Started;

    /// <summary>Seconds since the component's first frame, also those before its spawn.</summary>
    public double GetLifeTime() => m_TimeSinceSpawn;

    /// <summary>Number of the player who controls the object; bots have numbers too.</summary>
    public int GetPlayerRef() => (m_NetworkObject?.InputAuthority ?? PlayerRef.None).PlayerId;

    /// <summary>The first living networker of that object; none for an empty id.</summary>
    public static TQNetworker? GetInstance(string? uid)
    {
        if (string.IsNullOrEmpty(uid)) return null;
        foreach (var networker in s_instancesPool)
            if (networker.m_UID == uid) return networker;
        return null;
    }

    public static T? GetInstance<T>(string? uid) where T : class => GetInstance(uid) is { } found ? found.Get<T>() : null;

    /// <summary>The component of that kind of every living networker that has one, in the order in which they were spawned.</summary>
    public static T[] GetInstances<T>() where T : class => [.. s_instancesPool.Select(n => n.Get<T>()).OfType<T>()];

    /// <summary>Takes the object from all peers. Does nothing without state authority.</summary>
    public void Despawn()
    {
        if (HasStateAuthority && Runner is { } runner) runner.Despawn(m_NetworkObject!);
    }

    /// <summary>Ends the per-tick hooks for good.</summary>
    public void StopNetwork() => m_NetworkStoped = true;

    /// <summary>Destroys a component at once. One that is networked also leaves the networked object.</summary>
    public void RemoveNetworkBehaviour<T>() where T : Component => Get<T>()?.DestroyNow();

    protected virtual void SpawnedCommon() { }
    protected virtual void SpawnedClone() { }
    protected virtual void SpawnedInput() { }
    protected virtual void SpawnedRemote() { }
    protected virtual void LateSpawned() { }
    protected virtual void DespawnedCommon() { }
    protected virtual void DespawnedInput() { }
    protected virtual void DespawnedClone() { }
    protected virtual void DespawnedRemote() { }
    protected virtual void UpdateCommon() { }
    protected virtual void UpdateInput() { }
    protected virtual void UpdateClone() { }
    protected virtual void UpdateRemote() { }
    /// <summary>This and the other fixed updates also run before the spawn.</summary>
    protected virtual void FixedUpdateCommon() { }
    protected virtual void FixedUpdateInput() { }
    protected virtual void FixedUpdateClone() { }
    protected virtual void FixedUpdateRemote() { }
    protected virtual void UpdateNetworkCommon() { }
    protected virtual void UpdateNetworkInput() { }
    protected virtual void UpdateNetworkClone() { }
    protected virtual void UpdateNetworkRemote() { }
    protected virtual void LateUpdateNetwork() { }
    /// <summary>Called by units when the match pauses them.</summary>
    protected virtual void OnStoped() { }
    protected virtual void OnResumed() { }

    protected override void Spawned()
    {
        m_NetworkObject = Network;
        m_UID = Network!.UID;
        m_Despawned = false;
        s_instancesPool.Add(this);
        SpawnedCommon();
        if (HasInputAuthority) SpawnedInput();
        if (HasStateAuthority) SpawnedRemote(); else SpawnedClone();
        m_Spawned = true;
        CheckLateSpawned();
    }

    protected override void OnStart()
    {
        m_Started = true;
        CheckLateSpawned();
    }

    protected override void Despawned()
    {
        s_instancesPool.Remove(this);
        m_Despawned = true;
        DespawnedCommon();
        if (HasInputAuthority) DespawnedInput();
        if (HasStateAuthority) DespawnedRemote(); else DespawnedClone();
        VFXManager.RemoveFXFamily(m_UID);
        OnDespawn?.Invoke();
        OnDestroyed?.Invoke();
    }

    protected override void NetworkTick()
    {
        if (!IsLateSpawned || m_NetworkStoped) return;
        UpdateNetworkCommon();
        if (HasInputAuthority) UpdateNetworkInput();
        if (HasStateAuthority) UpdateNetworkRemote(); else UpdateNetworkClone();
        LateUpdateNetwork();
    }

    protected override void OnUpdate()
    {
        m_TimeSinceSpawn += World.Clock.Delta;
        // What a scene holds outlives its session, but not its networked values.
        if (!IsLateSpawned || m_Despawned) return;
        UpdateCommon();
        if (HasInputAuthority) UpdateInput();
        if (HasStateAuthority) UpdateRemote(); else UpdateClone();
    }

    protected override void OnFixedUpdate()
    {
        FixedUpdateCommon();
        if (HasInputAuthority) FixedUpdateInput();
        if (HasStateAuthority) FixedUpdateRemote(); else FixedUpdateClone();
    }

    /// <summary>Spawn and start come in either order; the later one triggers it.</summary>
    void CheckLateSpawned()
    {
        if (!IsLateSpawned) return;
        LateSpawned();
        OnSpawn?.Invoke();
    }
}
