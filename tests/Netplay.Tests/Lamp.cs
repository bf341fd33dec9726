/*
 * Gives tests a component whose networked state and calls leave a written trace. The Receive
 * methods, Spawned, Despawned and the change hook Note each add one line to Log through Write, so
 * a test can compare the exact order of events on several peers. The networked properties and the
 * RPC_ methods are partial and get their bodies from the generator; a call to RPC_Any on one peer
 * ends in ReceiveAny on the peers it is meant for.
 */
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Tests;

/// <summary>A networked component that writes down everything that happens to it.</summary>
public partial class Lamp : NetworkBehaviour
{
    /// <summary>
    /// Note is handed the former value and reads the new one from Light. A fresh lamp logs "spawned
    /// 7" and then "0&gt;7": the default is in place before Spawned runs, and the hook still
    /// reports it as a change from 0.
    /// </summary>
    [Networked(Changed = nameof(Note), Default = nameof(m_DefaultLight))] public partial int Light { get; set; }
    [Networked(Cap = 8)] public partial string Label { get; set; }
    [Networked] public partial Lamp? Neighbour { get; set; }
    [Networked(Cap = 2, TextCap = 4)] public partial NetworkMap<string, int> Switches { get; }
    [Networked(Cap = 2)] public partial NetworkList<Bulb> Bulbs { get; }

    int m_DefaultLight = 7;

    public List<string> Log { get; } = [];

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_Up(int n);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.All)] public partial void RPC_UpToAll(int n);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_Far(int n);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_Own(int n);
    [Rpc(ENetworkRole.All, ENetworkRole.All)] public partial void RPC_Any(int n);
    [Rpc(ENetworkRole.All, ENetworkRole.All)] public partial void RPC_One([RpcTarget] PlayerRef only, string text, Lamp? lamp);

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_Late(int n);

    /// <summary>What a changed program could send: a call for the host, addressed to a player.</summary>
    public void Misdirect(PlayerRef to)
    {
        // Builds the call by hand, because RPC_Up has no parameter for a target. The one int
        // written matches its one parameter.
        __Call(__rRPC_Up_Int32, to, "Lamp.Misdirect", out var arguments);
        arguments.WriteInt(1);
        __Send();
    }

    void ReceiveUp(int n) => Write("up");
    void ReceiveUpToAll(int n) => Write("upToAll");
    void ReceiveFar(int n) => Write("far");
    void ReceiveOwn(int n) => Write("own");
    void ReceiveAny(int n, RpcInfo info) => Write($"any from {info.Source}");
    void ReceiveLate(int n) => Write("late");
    void ReceiveOne(string text, Lamp? lamp) => Write($"{text} {(lamp == this ? "myself" : "other")}");

    protected override void Spawned() => Write($"spawned {Light}");
    protected override void Despawned() => Write($"despawned {Light}");
    void Note(int was) => Write($"{was}>{Light}");

    void Write(string what) => Log.Add(what);
}

public readonly record struct Bulb(string Maker, float Watts) : INetworkStruct<Bulb>
{
    public const int WordCount = 6;

    /// <summary>
    /// Five words hold Maker and the sixth holds the bits of Watts, which makes the 6 of WordCount.
    /// Pack has to keep the same layout.
    /// </summary>
    public static Bulb Unpack(ReadOnlySpan<int> words) => new(WordForm.UnpackText(words[..5]), WordForm.UnpackBits(words[5]));

    public void Pack(Span<int> words)
    {
        WordForm.Pack(Maker, words[..5]);
        words[5] = WordForm.PackBits(Watts);
    }
}
