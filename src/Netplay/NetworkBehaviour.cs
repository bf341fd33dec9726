using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay;

/// <summary>
/// A component with <see cref="NetworkedAttribute"/> properties and <see cref="RpcAttribute"/> calls. Both can be used
/// from the moment the object is spawned until it has been despawned.
/// </summary>
public abstract class NetworkBehaviour : Component
{
    int[]? m_Words;
    int m_Offset;

    /// <summary>None before the spawn.</summary>
    [NotSetting] public NetworkObject? Network { get; private set; }

    /// <summary>Place among the networked components of the object; the same on all peers.</summary>
    [NotSetting] public int NetworkIndex { get; private set; }

    /// <summary>The session that the object belongs to; none before the spawn.</summary>
    public NetworkRunner? Runner => Network?.World.Runner;

    public bool HasStateAuthority => Network is { HasStateAuthority: true };
    public bool HasInputAuthority => Network is { HasInputAuthority: true };

    /// <summary>On every peer, once; first values and those set by the spawner are in place.</summary>
    protected virtual void Spawned() { }

    /// <summary>On every peer; the last values can still be read.</summary>
    protected virtual void Despawned() { }

    /// <summary>Each simulation tick, on every peer.</summary>
    protected virtual void NetworkTick() { }

    /// <summary>State authority, just before the spawn: takes first values over from the component's own fields.</summary>
    public virtual void CopyBackingFieldsToState() { }

    /// <summary>Just after the despawn: puts the last values back into the component's own fields.</summary>
    public virtual void CopyStateToBackingFields() { }

    /// <summary>What the object's player does this tick. False where that is not known: for bots, and on other players' peers.</summary>
    public bool GetInput<T>(out T input) where T : struct, INetworkInput<T>
    {
        input = default;
        if (Network is not { } o || Runner.Live()?.InputOf(o.InputAuthority) is not { } packed) return false;
        input = T.Unpack(packed);
        return true;
    }

    /// <summary>
    /// With its object this ends the networked one, on the deciding peer for all. Alone, the component only leaves it.
    /// Whoever overrides this calls the base version.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (Network is not { IsSpawned: true } o) return;
        if (Object is { IsDying: false }) o.Remove(this);
        else o.World.Lose(o);
    }

    internal void Attach(NetworkObject network, int[] words, int offset, int index)
    {
        Network = network;
        NetworkIndex = index;
        m_Offset = offset;
        m_Words = words;
    }

    internal void Detach() => m_Words = null;

    internal void Leave()
    {
        m_Words = null;
        Network = null;
    }

    internal void RunSpawned()
    {
        if (Network != null) Spawned(); // another component's hook may have taken it out
    }

    internal void RunDespawned() => Despawned();

    internal void RunTick()
    {
        if (Network != null) NetworkTick();
    }

    // What follows is called by generated code.

    public const int __WordEnd = 0, __RpcEnd = 0;

    public virtual int __WordCount => 0;
    public virtual string __Schema => "";
    public virtual void __Describe(Span<EWordKind> words) { }
    public virtual void __Changed(ReadOnlySpan<int> was, ReadOnlySpan<int> now) { }
    public virtual RpcRule __Rule(int rpc) => default;
    /// <summary>False when the arguments cannot be read or there is no such call.</summary>
    public virtual bool __Receive(int rpc, ref BitReader arguments, in RpcInfo info) => false;

    public int __Get(int at, string property)
    {
        var words = m_Words;
        if (words == null) throw NotSpawned(property);
        return words[m_Offset + at];
    }

    public ReadOnlySpan<int> __Get(int at, int count, string property)
    {
        var words = m_Words;
        if (words == null) throw NotSpawned(property);
        return words.AsSpan(m_Offset + at, count);
    }

    public void __Set(int at, int word, string property)
    {
        var words = m_Words;
        if (words == null) throw NotSpawned(property);
        if (!Network!.HasStateAuthority || words[m_Offset + at] == word) return;
        words[m_Offset + at] = word;
        Network.Touched = true;
    }

    public void __Set(int at, ReadOnlySpan<int> value, string property)
    {
        var words = m_Words;
        if (words == null) throw NotSpawned(property);
        if (!Network!.HasStateAuthority) return;
        value.CopyTo(words.AsSpan(m_Offset + at));
        Network.Touched = true;
    }

    protected float __GetBlended(int at, double step, EBlend blend, string property)
    {
        int now = __Get(at, property);
        if (!Shown(out var a, out var b, out float between)) return WordForm.Unpack(now, step);
        float from = WordForm.Unpack(a[m_Offset + at], step), way = WordForm.Unpack(b[m_Offset + at], step) - from;
        if (blend == EBlend.Angle) way = MathF.IEEERemainder(way, 360);
        return from + way * between;
    }

    protected Vector3 __GetBlended3(int at, double step, string property)
    {
        var now = WordForm.UnpackVector3(__Get(at, 3, property), step);
        if (!Shown(out var a, out var b, out float between)) return now;
        return Blend.Line(WordForm.UnpackVector3(a[(m_Offset + at)..], step), WordForm.UnpackVector3(b[(m_Offset + at)..], step), between);
    }

    bool Shown(out ReadOnlySpan<int> a, out ReadOnlySpan<int> b, out float between)
    {
        a = b = default;
        between = 0;
        return Network!.IsProxy && Network.World.Shown(Network, out a, out b, out between);
    }

    /// <summary>A component is its object's id and its own place in it.</summary>
    protected void __SetBehaviour(int at, NetworkBehaviour? value, string property)
    {
        __Set(at, value != null && value.Network is { } network ? network.Id : 0, property);
        __Set(at + 1, value != null ? value.NetworkIndex : 0, property);
    }

    protected NetworkObject? __Find(int id) => Network!.World.Find(id);

    protected T? __Find<T>(int id, int index) where T : class =>
        __Find(id) is { } found && (uint)index < (uint)found.Parts.Length ? found.Parts[index] as T : null;

    protected T? __Find<T>(ReadOnlySpan<int> words) where T : class => __Find<T>(words[0], words[1]);

    /// <summary>Checks the caller's right and, when others are to hear of it, opens the call for its arguments.</summary>
    protected ERpcWay __Call(int rpc, PlayerRef? target, string name, out BitWriter arguments)
    {
        if (m_Words != null) return Network!.World.Calls.Begin(this, rpc, target, name, out arguments);
        arguments = null!;
        Log.Warning($"{name} was called before its object was spawned; dropped", this);
        return ERpcWay.None;
    }

    protected void __Send() => Network!.World.Calls.Send();

    protected RpcInfo __Here => new(Network!.World.LocalPlayer, Network.World.Tick);

    static InvalidOperationException NotSpawned(string property) =>
        new($"Error when accessing {property}. Networked properties can only be accessed when Spawned() has been called.");
}

/// <summary>Rights and timing of one call.</summary>
/// <param name="HasTarget">Each call names the player that it goes to, whatever the roles.</param>
public readonly record struct RpcRule(ENetworkRole From, ENetworkRole To, bool OnTick, bool HasTarget);

[Flags]
public enum ERpcWay { None = 0, Here = 1, Away = 2 }
