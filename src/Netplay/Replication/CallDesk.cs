using PawBrawl.Engine;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>
/// Sends remote calls, checks those that come in and runs them: at once, at their tick, or when their object has come.
/// </summary>
public sealed class CallDesk(NetworkWorld world)
{
    /// <summary>Most bytes of arguments a player may send; the server may send texts of a few pages.</summary>
    const int c_MostFromPlayers = 900, c_MostFromServer = 24 * 1024;

    readonly record struct HeldCall(int Tick, int ObjectId, PlayerRef Sender, byte[] Body);

    readonly List<HeldCall> m_Held = [];
    NetworkEvent? m_Open;

    /// <summary>Calls refused because their sender had no right to make them.</summary>
    public int Refused { get; private set; }

    /// <summary>Who listens: the seat and the player of each connected peer.</summary>
    internal List<(int Seat, PlayerRef Player)> Audience { get; } = [];

    internal ERpcWay Begin(NetworkBehaviour part, int rpc, PlayerRef? target, string name, out BitWriter arguments)
    {
        arguments = null!;
        var o = part.Network!;
        var rule = part.__Rule(rpc);
        var own = o.RoleOf(world.LocalPlayer);
        if ((rule.From & own) == 0)
        {
            Refused++;
            Log.Warning($"{name} may not be called by a peer that is {own} of {o}; dropped", part);
            return ERpcWay.None;
        }
        bool here = IsForUs(o, rule, target);
        uint seats = world.IsServer ? SeatsFor(o, rule.To, target) : 1;
        bool away = world.IsServer ? seats != 0 : target is { } one ? !one.IsNone && one != world.LocalPlayer : (rule.To & ~own) != 0;
        if (away)
        {
            m_Open = world.Events.Take(EEvent.Call, world.Tick);
            m_Open.Audience = seats;
            WriteHead(m_Open.Body, o.Id, part.NetworkIndex, rpc, world.LocalPlayer, target);
            arguments = m_Open.Body;
        }
        return (here ? ERpcWay.Here : 0) | (away ? ERpcWay.Away : 0);
    }

    internal void Send()
    {
        int most = world.IsServer ? c_MostFromServer : c_MostFromPlayers;
        if (m_Open!.Body.BitCount <= most * 8) world.Outgoing.Add(m_Open);
        else Log.Error($"A remote call of {m_Open.Body.BitCount / 8} bytes was dropped; {most} is the most");
        m_Open = null;
    }

    /// <summary>A call from another peer. On a server it is also passed on to whom else it concerns.</summary>
    /// <param name="from">The peer it came from, as known by its connection; nobody for the server.</param>
    /// <returns>False when the sender had no right to it or it cannot be read.</returns>
    internal bool Take(PlayerRef from, ref BitReader body, int tick)
    {
        var copy = body;
        int id = (int)body.Golomb(6), index = body.Golomb(0, 31), rpc = body.Golomb(2, 255);
        var source = body.Player();
        PlayerRef? target = body.Flag() ? body.Player() : null;
        if (body.Failed) return false;
        if (world.Find(id) is not { } o) return true; // despawned while the call was on its way
        if (world.IsServer) source = from;
        if (!o.IsBound)
        {
            if (world.IsServer) return PassOn(o, index, rpc, source, target, ENetworkRole.All, ref body);
            return o.Place == 0 || Hold(tick, id, from, ref copy); // a copy of a template that has no components yet was left out
        }

        if (index >= o.Parts.Length || o.Parts[index] is not { } part) return true;
        var rule = part.__Rule(rpc);
        if (!MayCall(o, rule, source, target))
        {
            Refused++;
            return false;
        }
        if (world.IsServer)
        {
            var arguments = body;
            if (!PassOn(o, index, rpc, source, target, rule.To, ref arguments)) return false;
        }
        if (!IsForUs(o, rule, target)) return true;
        if (rule.OnTick && tick > (world.IsServer ? world.Tick : world.ShownTick)) return Hold(tick, id, from, ref copy);
        return Run(part, rpc, ref body, new RpcInfo(source, tick));
    }

    /// <summary>Runs what was waiting for this tick to be shown.</summary>
    internal void RunHeld(double shownTick)
    {
        for (int i = 0; i < m_Held.Count; i++)
        {
            var call = m_Held[i];
            var o = world.Find(call.ObjectId);
            if (call.Tick > shownTick || o is { IsBound: false }) continue;
            m_Held.RemoveAt(i--);
            if (o != null) Run(call, o);
        }
    }

    /// <summary>Runs everything that waits for one object: it has come, or is about to go.</summary>
    internal void RunHeldFor(NetworkObject o)
    {
        for (int i = 0; i < m_Held.Count; i++)
        {
            var call = m_Held[i];
            if (call.ObjectId != o.Id) continue;
            m_Held.RemoveAt(i--);
            if (o.IsBound) Run(call, o);
        }
    }

    void Run(HeldCall call, NetworkObject o)
    {
        var body = new BitReader(call.Body);
        body.Golomb(6);
        int index = body.Golomb(0, 31), rpc = body.Golomb(2, 255);
        var source = body.Player();
        PlayerRef? target = body.Flag() ? body.Player() : null;
        if (world.IsServer) source = call.Sender;
        if (index >= o.Parts.Length || o.Parts[index] is not { } part) return;
        // What came before the object's components has not been checked yet.
        var rule = part.__Rule(rpc);
        if (MayCall(o, rule, source, target) && IsForUs(o, rule, target)) Run(part, rpc, ref body, new RpcInfo(source, call.Tick));
    }

    static bool MayCall(NetworkObject o, RpcRule rule, PlayerRef source, PlayerRef? target) =>
        (rule.From & o.RoleOf(source)) != 0 && rule.HasTarget == target.HasValue;

    bool IsForUs(NetworkObject o, RpcRule rule, PlayerRef? target) =>
        target is { } only ? !only.IsNone && only == world.LocalPlayer : (rule.To & o.RoleOf(world.LocalPlayer)) != 0;

    static bool Run(NetworkBehaviour part, int rpc, ref BitReader arguments, in RpcInfo info)
    {
        try { return part.__Receive(rpc, ref arguments, info); }
        catch (Exception e)
        {
            Log.Error(e, part);
            return true;
        }
    }

    bool Hold(int tick, int id, PlayerRef from, ref BitReader whole)
    {
        if (m_Held.Count >= 4096) return false;
        m_Held.Add(new HeldCall(tick, id, from, whole.Rest()));
        return true;
    }

    bool PassOn(NetworkObject o, int index, int rpc, PlayerRef source, PlayerRef? target, ENetworkRole to, ref BitReader arguments)
    {
        uint seats = SeatsFor(o, to, target) & ~SeatOf(source);
        if (seats == 0) return true;
        var e = world.Emit(EEvent.Call, world.Tick);
        e.Audience = seats;
        WriteHead(e.Body, o.Id, index, rpc, source, target);
        while (arguments.BitsLeft > 0)
        {
            int bits = Math.Min(32, arguments.BitsLeft);
            e.Body.Put(arguments.Get(bits), bits);
        }
        return true;
    }

    static void WriteHead(BitWriter to, int id, int index, int rpc, PlayerRef source, PlayerRef? target)
    {
        to.Golomb((uint)id, 6);
        to.Golomb((uint)index, 0);
        to.Golomb((uint)rpc, 2);
        to.Player(source);
        to.Put(target != null);
        if (target is { } only) to.Player(only);
    }

    uint SeatsFor(NetworkObject o, ENetworkRole to, PlayerRef? target)
    {
        uint seats = 0;
        foreach (var (seat, player) in Audience)
            if (target is { } only ? only == player : (to & o.RoleOf(player)) != 0) seats |= 1u << seat;
        return seats;
    }

    uint SeatOf(PlayerRef player)
    {
        foreach (var (seat, other) in Audience)
            if (other == player) return 1u << seat;
        return 0;
    }
}
