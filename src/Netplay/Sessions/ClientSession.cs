using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>A player's end of a session: follows the server's world, sends inputs and calls.</summary>
public sealed class ClientSession
{
    const int c_MostEventsUp = 20;

    readonly NetworkWorld m_World;
    readonly SnapshotIntake m_Intake;
    readonly HeldStates m_HeldStates;
    readonly Outbox m_Outbox;
    readonly StateCodec m_Codec = new();
    readonly PartCollector m_Parts = new();
    readonly BitWriter m_Packet = new(1024);
    readonly uint[] m_Inputs = new uint[WordHistory.Ticks];
    int m_PacketNumber;

    public ClientSession(NetworkWorld world)
    {
        m_World = world;
        m_Intake = new SnapshotIntake(world);
        m_HeldStates = new HeldStates(world);
        m_Outbox = new Outbox(world.Events);
        m_Intake.PlayerJoined += p => PlayerJoined?.Invoke(p);
        m_Intake.PlayerLeft += p => PlayerLeft?.Invoke(p);
    }

    public event Action<PlayerRef>? PlayerJoined;
    public event Action<PlayerRef>? PlayerLeft;

    public NetworkWorld World => m_World;
    public Action<ReadOnlySpan<byte>> Send { get; set; } = _ => { };

    /// <summary>The whole session has come; from now on snapshots follow.</summary>
    public bool HasJoined { get; private set; }

    public string Properties { get; private set; } = "";

    /// <summary>Shared sessions: who a player is, as his ticket has proved to the server.</summary>
    public string? UserId(PlayerRef player) => m_Intake.UserIds.GetValueOrDefault(player);

    /// <summary>By how many ticks this player's newest input came early; 99 while unknown.</summary>
    public float Slack { get; private set; } = 99;

    /// <summary>In ticks, as the server measures it.</summary>
    public float RoundTrip { get; private set; }

    /// <summary>Snapshots applied so far.</summary>
    public int Snapshots { get; private set; }

    public int Malformed { get; private set; }

    /// <summary>False for a datagram that cannot have come from the server, or not whole.</summary>
    public bool Receive(ReadOnlySpan<byte> datagram)
    {
        if (datagram.Length > 0 && datagram[0] == (byte)EPacket.Part)
            return m_Parts.Add(datagram) is not { } whole || Take(whole);
        return Take(datagram);
    }

    /// <summary>Once a tick: the input goes along with those of the ticks before, and all calls that have not arrived.</summary>
    /// <param name="tick">
    /// The tick for which the server shall use the input; 0 as long as this client's clock does not run, which only
    /// tells what has arrived.
    /// </param>
    public void SendInput(int tick, uint input)
    {
        var to = m_Packet;
        to.Clear();
        if (!HasJoined) WriteProgress(to);
        else WriteInput(to, tick, input);
        Send(to.Written());
    }

    void WriteProgress(BitWriter to)
    {
        to.Put((uint)EPacket.Progress, 3);
        to.Put((uint)m_Parts.Tick & 0xFFFF, 16);
        to.Put((uint)m_Parts.Here, 32);
        to.Put((uint)(m_Parts.Here >> 32), 32);
    }

    void WriteInput(BitWriter to, int tick, uint input)
    {
        bool hasInput = tick > 0;
        if (hasInput) m_Inputs[tick & WordHistory.Ticks - 1] = input;
        else tick = m_World.Tick;
        if (m_World.IsShared) m_HeldStates.TellChanges();
        foreach (var e in m_World.Outgoing)
        {
            e.Tick = tick;
            if (e.Unfinished != null) HeldStates.FinishSpawn(e);
            m_Outbox.Add(e);
        }
        m_World.Outgoing.Clear();

        to.Put((uint)EPacket.Input, 3);
        to.Put((uint)m_World.Tick & 0xFFFF, 16);
        to.Put((uint)tick & 0xFFFF, 16);
        to.Put(hasInput ? (uint)Packets.c_Inputs : 0, 3);
        if (hasInput) WriteInputs(to, tick);
        if (m_World.IsShared) m_HeldStates.Write(to, m_Codec);
        m_Outbox.Write(to, m_PacketNumber++, tick, c_MostEventsUp, Packets.c_MostBytes * 8 - to.BitCount - 64);
    }

    void WriteInputs(BitWriter to, int tick)
    {
        to.Put(m_Inputs[tick & WordHistory.Ticks - 1], 32);
        for (int i = 1; i < Packets.c_Inputs; i++)
        {
            uint older = m_Inputs[tick - i & WordHistory.Ticks - 1], newer = m_Inputs[tick - i + 1 & WordHistory.Ticks - 1];
            to.Put(older == newer);
            if (older != newer) to.Put(older, 32);
        }
    }

    bool Take(ReadOnlySpan<byte> packet)
    {
        var from = new BitReader(packet);
        bool taken = (EPacket)from.Get(3) switch
        {
            EPacket.Snapshot => !HasJoined || TakeSnapshot(ref from),
            EPacket.Welcome => HasJoined || TakeWelcome(ref from),
            _ => false,
        };
        if (!taken) Malformed++;
        return taken;
    }

    bool TakeWelcome(ref BitReader from)
    {
        int tick = (int)from.Get(32);
        PlayerRef player = from.Player(), host = from.Player();
        bool isShared = from.Flag();
        string properties = from.Text(1024);
        if (from.Failed || isShared != m_World.IsShared) return false;
        m_World.LocalPlayer = player;
        m_World.HostPlayer = host;
        Properties = properties;
        HasJoined = m_Intake.TakeWelcome(ref from, tick);
        return HasJoined;
    }

    bool TakeSnapshot(ref BitReader from)
    {
        int tick = Packets.Near(m_World.Tick, from.Get(16));
        int baseAge = from.Golomb(2, 1 << 20), olderAge = (int)from.Get(5);
        float slack = ((int)from.Get(6) - 16) * 0.5f;
        float roundTrip = Packets.ReadRoundTrip(ref from);
        int seen = Packets.Near8(m_Outbox.First - 1, from.Get(8));
        if (from.Failed) return false;
        if (tick <= m_World.Tick) return true; // overtaken by a newer one
        int baseTick = tick - baseAge;
        if (!m_Intake.TakeSnapshot(ref from, tick, baseTick, olderAge == 0 ? 0 : baseTick - olderAge)) return false;
        m_Outbox.DropUpTo(seen);
        Slack = slack;
        RoundTrip = roundTrip;
        Snapshots++;
        return true;
    }
}
