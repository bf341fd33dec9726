using PawBrawl.Engine;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>
/// The networked objects of one session as one peer knows them, tick by tick. It has no clock, socket or thread; a
/// session moves it and carries its events to others.
/// </summary>
public sealed partial class NetworkWorld
{
    public const int c_MostObjects = 1024;

    /// <summary>Ids of objects spawned by players of shared sessions carry the player above this bit. Whoever comes and goes is a new one each time, and must not use them up.</summary>
    internal const int c_OwnerShift = 14;

    readonly IObjectFactory m_Factory;
    readonly Dictionary<int, NetworkObject> m_ById = [];
    readonly List<NetworkObject> m_Objects = [];
    readonly List<NetworkObject> m_Changed = [];
    readonly List<NetworkObject> m_Walk = [];
    readonly Dictionary<PlayerRef, int> m_PlayerObjects = [];
    readonly NetworkObject?[] m_Slots = new NetworkObject?[c_MostObjects];
    int m_LastId;
    bool m_InTick;

    /// <param name="isServer">It decides all state that no player of a shared session holds.</param>
    public NetworkWorld(bool isServer, IObjectFactory factory, bool isShared = false)
    {
        IsServer = isServer;
        IsShared = isShared;
        m_Factory = factory;
        Calls = new CallDesk(this);
    }

    public bool IsServer { get; }

    /// <summary>Players decide the state of what they spawn; the server passes it on.</summary>
    public bool IsShared { get; }

    /// <summary>Nobody on a dedicated server.</summary>
    public PlayerRef LocalPlayer { get; set; }

    /// <summary>The player who decides as the server that he also is. Nobody when the server does not play.</summary>
    public PlayerRef HostPlayer { get => IsServer ? LocalPlayer : field; internal set; }

    /// <summary>The last finished tick, or the one that is being simulated. On clients that of the newest snapshot.</summary>
    public int Tick { get; internal set; }

    /// <summary>In the order in which they were spawned.</summary>
    public IReadOnlyList<NetworkObject> Objects => m_Objects;

    public CallDesk Calls { get; }

    /// <summary>The running session that this is the world of; none where only the state is carried.</summary>
    public NetworkRunner? Runner { get; internal set; }

    internal ReadOnlySpan<NetworkObject?> Slots => m_Slots.AsSpan(0, SlotCount);
    internal int SlotCount { get; private set; }
    internal EventPool Events { get; } = new();

    /// <summary>Events of the running tick and of calls between ticks, in order.</summary>
    internal List<NetworkEvent> Outgoing { get; } = [];

    public NetworkObject? Find(int id) => m_ById.GetValueOrDefault(id);

    /// <summary>
    /// Makes a networked object of components that exist already. Peers learn of it with the values it has at the end
    /// of the tick.
    /// </summary>
    /// <param name="source">The template's address, or the scene of a placed object.</param>
    /// <param name="place">The object's number in its scene, from 1; 0 for copies of templates.</param>
    /// <param name="before">Runs before any spawn hook, with the state ready to be written.</param>
    public NetworkObject Spawn(string source, int place, NetworkBehaviour[] parts, PlayerRef input = default, Action<NetworkObject>? before = null, Placement? placement = null)
    {
        if (!IsServer && !IsShared) throw new InvalidOperationException("Only the state authority spawns networked objects.");
        var o = new NetworkObject(this, NextId(), LayoutOf(source, place, parts), place, input)
        {
            StateAuthority = IsServer ? PlayerRef.None : LocalPlayer,
            BornAt = NextTick,
            Placement = placement,
        };
        if (IsServer) Seat(o, FreeSlot());
        Add(o);
        o.Bind(parts);
        var e = Emit(EEvent.Spawn, o.BornAt);
        e.Unfinished = o;

        foreach (var part in parts) Guard(part, static p => p.CopyBackingFieldsToState());
        before?.Invoke(o);
        AnnounceSpawn(o);
        return o;
    }

    /// <summary>Does nothing without state authority.</summary>
    public void Despawn(NetworkObject o)
    {
        if (!o.IsSpawned || o.IsLeaving || !o.HasStateAuthority) return;
        if (IsServer)
        {
            Take(o);
            return;
        }
        // The server takes it from all players alike, this one included.
        o.IsLeaving = true;
        Emit(EEvent.Despawn, Tick).Body.Golomb((uint)o.Id, 6);
    }

    /// <summary>The engine destroyed the object's components.</summary>
    internal void Lose(NetworkObject o)
    {
        if (o.HasStateAuthority) Despawn(o);
        else Disappear(o);
    }

    /// <summary>Server: takes an object from everybody.</summary>
    internal void Take(NetworkObject o)
    {
        FinishSpawn(o);
        Emit(EEvent.Despawn, NextTick).Body.Golomb((uint)o.Id, 6);
        Remove(o);
    }

    public void BeginTick()
    {
        Tick++;
        m_InTick = true;
        Calls.RunHeld(Tick);
    }

    /// <summary>Fixes the tick's values, then tells the objects what has changed. What those write belongs to the next tick.</summary>
    public void EndTick()
    {
        m_InTick = false;
        m_Changed.Clear();
        foreach (var o in m_Objects)
        {
            if (o.BornAt == Tick && o.History == null)
            {
                o.FirstWords = o.Words.AsSpan().ToArray();
                o.History = new WordHistory(Tick, o.Words);
                FinishSpawn(o);
                m_Changed.Add(o);
            }
            else if (o.Touched && o.History != null && !o.History.Newest.SequenceEqual(o.Words))
            {
                o.History.Record(Tick - 1, Tick, o.Words);
                m_Changed.Add(o);
            }
            else continue;
            o.Touched = false;
        }
        foreach (var o in m_Changed)
            TellChanges(o, o.BornAt == Tick ? Zeros(o.Words.Length) : o.History!.At(Tick - 1), o.History!.At(Tick));
    }

    /// <summary>The object that stands for a player, on all peers.</summary>
    public NetworkObject? PlayerObject(PlayerRef player) => Find(m_PlayerObjects.GetValueOrDefault(player));

    public void SetPlayerObject(PlayerRef player, NetworkObject? o)
    {
        m_PlayerObjects[player] = o?.Id ?? 0;
        if (IsServer) WritePlayerObject(Emit(EEvent.PlayerObject, NextTick).Body, player);
    }

    internal IEnumerable<PlayerRef> PlayersWithObject => m_PlayerObjects.Keys;

    internal void WritePlayerObject(BitWriter to, PlayerRef player)
    {
        to.Player(player);
        to.Golomb((uint)m_PlayerObjects[player], 6);
    }

    /// <summary>The session is over for this peer: its objects go, while their last state may still be on its way to others.</summary>
    internal void Abandon()
    {
        foreach (var o in m_Objects.ToArray()) Disappear(o);
    }

    /// <summary>Each simulation tick, on every peer.</summary>
    internal void RunTick()
    {
        m_Walk.Clear();
        m_Walk.AddRange(m_Objects);
        foreach (var o in m_Walk)
            for (int i = 0; i < o.Behaviours.Count && o.IsSpawned; i++) Guard(o.Behaviours[i], static p => p.RunTick());
    }

    /// <summary>Binds an object placed in a scene that has just been loaded, if another peer has spawned it already.</summary>
    /// <returns>False when nobody knows the object yet.</returns>
    public bool BindPlaced(string scene, int place, NetworkBehaviour[] parts)
    {
        var o = m_Objects.Find(o => o.Place == place && !o.IsBound && o.Layout.Source == scene);
        if (o == null) return false;
        Appear(o, parts);
        TellChanges(o, Zeros(o.Words.Length), o.Words);
        Calls.RunHeldFor(o);
        return true;
    }

    internal int NextTick => m_InTick || !IsServer ? Tick : Tick + 1;

    /// <summary>Runs the spawn hooks of an object that is ready in every other way.</summary>
    void AnnounceSpawn(NetworkObject o)
    {
        o.IsSpawned = true;
        foreach (var part in o.Behaviours) Guard(part, static p => p.RunSpawned());
    }

    /// <summary>Gives an object of another peer its components, if they can be had already.</summary>
    internal void Appear(NetworkObject o, NetworkBehaviour[]? parts = null)
    {
        try { parts ??= m_Factory.Create(o, o.Layout.Source, o.Place); }
        catch (Exception e) { Log.Error(e, o); }
        if (parts == null) return;
        if (!o.Layout.Fits(parts))
        {
            Log.Error($"{o} is built differently here than on the peer that spawned it; it is left out");
            if (o.Place == 0 && parts[0].Object is { } copy) copy.Destroy();
            return;
        }
        o.Bind(parts);
        AnnounceSpawn(o);
    }

    /// <summary>Takes an object out on this peer. Its last values can be read until the hooks have run.</summary>
    internal void Remove(NetworkObject o)
    {
        if (!m_ById.Remove(o.Id)) return;
        Calls.RunHeldFor(o);
        m_Objects.Remove(o);
        if (o.Slot >= 0 && m_Slots[o.Slot] == o) m_Slots[o.Slot] = null;
        Disappear(o);
    }

    /// <summary>Runs the despawn hooks and lets go of the components; the state may live on.</summary>
    internal void Disappear(NetworkObject o)
    {
        if (!o.IsSpawned) return;
        o.IsSpawned = false;
        foreach (var part in o.Behaviours) Guard(part, static p => p.RunDespawned());
        foreach (var part in o.Behaviours) Guard(part, static p => p.CopyStateToBackingFields());
        o.Unbind();
        m_Factory.Release(o);
    }

    internal void Add(NetworkObject o)
    {
        m_ById.Add(o.Id, o);
        m_Objects.Add(o);
    }

    internal void Seat(NetworkObject o, int slot)
    {
        o.Slot = slot;
        m_Slots[slot] = o;
        SlotCount = Math.Max(SlotCount, slot + 1);
    }

    internal int FreeSlot()
    {
        int slot = Array.IndexOf(m_Slots, null);
        return slot >= 0 ? slot : throw new InvalidOperationException($"A session holds {c_MostObjects} networked objects at most.");
    }

    internal NetworkEvent Emit(EEvent kind, int tick)
    {
        var e = Events.Take(kind, tick);
        Outgoing.Add(e);
        return e;
    }

    internal void TellChanges(NetworkObject o, ReadOnlySpan<int> was, ReadOnlySpan<int> now)
    {
        int at = 0;
        for (int i = 0; i < o.Parts.Length; i++)
        {
            int words = o.Layout.PartWords[i];
            if (o.Parts[i] is { } part && words > 0)
            {
                var before = was.Slice(at, words);
                var after = now.Slice(at, words);
                if (!before.SequenceEqual(after))
                {
                    try { part.__Changed(before, after); }
                    catch (Exception e) { Log.Error(e, part); }
                }
            }
            at += words;
        }
    }

    /// <summary>The last moment to take an object's first values.</summary>
    void FinishSpawn(NetworkObject o)
    {
        if (!IsServer) return;
        foreach (var e in Outgoing)
        {
            if (e.Unfinished != o) continue;
            SpawnRecord.Write(e.Body, o, o.Words);
            e.Unfinished = null;
        }
    }

    /// <summary>A player who comes back to a session may find objects there that he had made before.</summary>
    int NextId()
    {
        int first = IsServer ? 0 : LocalPlayer.PlayerId + 1 << c_OwnerShift;
        do
            if (++m_LastId >= 1 << c_OwnerShift && !IsServer) throw new InvalidOperationException("This player has given out all his object ids.");
        while (m_ById.ContainsKey(first + m_LastId));
        return first + m_LastId;
    }

    /// <summary>Whether a player of a shared session may give this id to an object.</summary>
    internal static bool IsIdOf(PlayerRef player, int id) => id >> c_OwnerShift == player.PlayerId + 1;

    static ReadOnlySpan<int> Zeros(int count) => new int[count];

    internal static void Guard(NetworkBehaviour part, Action<NetworkBehaviour> hook)
    {
        try { hook(part); }
        catch (Exception e) { Log.Error(e, part); }
    }
}
