using System.Globalization;
using PawBrawl.Engine;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay;

/// <summary>
/// A scene object whose networked components share one state on all peers. It exists from its spawn to its despawn.
/// </summary>
public sealed class NetworkObject
{
    NetworkBehaviour?[] m_Parts = [];
    PlayerRef m_StateHolder;

    internal NetworkObject(NetworkWorld world, int id, ObjectLayout layout, int place, PlayerRef inputAuthority)
    {
        World = world;
        Id = id;
        Layout = layout;
        Place = place;
        InputAuthority = inputAuthority;
        Words = new int[layout.WordCount];
    }

    /// <summary>The same on every peer, and never given twice in a session.</summary>
    public int Id { get; }

    public string UID => Id.ToString("x", CultureInfo.InvariantCulture);

    /// <summary>Who controls the object; may be a bot that no peer stands for.</summary>
    public PlayerRef InputAuthority { get; }

    /// <summary>The peer that decides the object's state; nobody stands for the server.</summary>
    public PlayerRef StateAuthority
    {
        get => m_StateHolder;
        internal set
        {
            m_StateHolder = value;
            HasStateAuthority = value.IsNone ? World.IsServer : value == World.LocalPlayer;
        }
    }

    public bool HasStateAuthority { get; private set; }
    public bool HasInputAuthority => !InputAuthority.IsNone && InputAuthority == World.LocalPlayer;
    public bool IsProxy => !HasStateAuthority && !HasInputAuthority;

    /// <summary>The scene object that carries the first component, and the rest below it.</summary>
    public SceneObject Root => Behaviours[0].Object;

    /// <summary>Networked components in hierarchy order, without those removed since.</summary>
    public IReadOnlyList<NetworkBehaviour> Behaviours { get; private set; } = [];

    public bool IsSpawned { get; internal set; }

    public T? Get<T>() where T : class
    {
        foreach (var part in Behaviours)
            if (part is T found) return found;
        return Behaviours.Count > 0 && Behaviours[0].Object is { } root ? root.Get<T>() : null;
    }

    /// <summary>
    /// Takes a component out of the object, after its despawn hook; its words stay unused. Must happen on all peers alike.
    /// </summary>
    public void Remove(NetworkBehaviour part)
    {
        int index = Array.IndexOf(m_Parts, part);
        if (index < 0) return;
        m_Parts[index] = null;
        if (IsSpawned) NetworkWorld.Guard(part, static p => p.RunDespawned());
        part.Leave();
        Behaviours = [.. Behaviours.Where(p => !ReferenceEquals(p, part))];
    }

    internal NetworkWorld World { get; }
    internal ObjectLayout Layout { get; }
    /// <summary>Number of the object among the networked ones of its scene, from 1; 0 for copies of templates.</summary>
    internal int Place { get; }
    /// <summary>Where it was put when it was spawned; none for the template's own place.</summary>
    internal Placement? Placement { get; set; }
    /// <summary>Its number in snapshots; reused after a despawn. -1 while only this peer knows the object.</summary>
    internal int Slot { get; set; } = -1;
    internal int BornAt { get; set; }
    /// <summary>The words at the end of the tick in which it was spawned.</summary>
    internal int[] FirstWords { get; set; } = [];
    internal int[] Words { get; }
    /// <summary>Shared sessions: what the holder's states are written against on their way to the server.</summary>
    internal int[] HeldBase { get; set; } = [];
    /// <summary>Shared sessions: the values that the holder's own callbacks have been told.</summary>
    internal int[]? Told { get; set; }
    internal WordHistory? History { get; set; }
    internal bool Touched { get; set; }
    internal bool IsLeaving { get; set; }
    internal bool IsBound => m_Parts.Length > 0;
    internal ReadOnlySpan<NetworkBehaviour?> Parts => m_Parts;

    internal void Bind(NetworkBehaviour[] parts)
    {
        m_Parts = parts;
        Behaviours = [.. parts];
        int at = 0;
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].Attach(this, Words, at, i);
            at += Layout.PartWords[i];
        }
    }

    internal void Unbind()
    {
        foreach (var part in Behaviours) part.Detach();
        m_Parts = [];
    }

    internal ENetworkRole RoleOf(PlayerRef player)
    {
        ENetworkRole role = 0;
        if (player == StateAuthority || StateAuthority.IsNone && player == World.HostPlayer) role |= ENetworkRole.StateAuthority;
        if (!player.IsNone && player == InputAuthority) role |= ENetworkRole.InputAuthority;
        return role == 0 ? ENetworkRole.Proxies : role;
    }

    public override string ToString() => $"{Layout.Source} {UID}";
}
