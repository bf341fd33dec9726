using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// The deciding end of a session: tells every player what differs from what that player has, and takes in their inputs
/// and calls. Nothing a player sends is believed: sizes, ticks, ids and rights are checked before anything is changed.
/// </summary>
public sealed partial class ServerSession(NetworkWorld world)
{
    public const int c_MostPlayers = 32;

    /// <summary>
    /// Packets read from one player between two snapshots; an honest one sends two or three. More are lost, which harms
    /// nobody after a pause of the line: the next packet says all that matters again.
    /// </summary>
    public const int c_PacketsPerSnapshot = 20;

    /// <summary>Calls taken from one player a tick. More wait, unacknowledged, so nothing is lost.</summary>
    const int c_CallsPerTick = 4;

    /// <summary>
    /// Of shared sessions, which pass everything on to all: so much at once, and one more after so many ticks. What waits for a
    /// member whose line falters must stay short enough to reach him.
    /// </summary>
    const int c_MostSharedEvents = 8, c_TicksPerSharedEvent = 15;

    /// <summary>What a datagram costs besides its content.</summary>
    const int c_DatagramBytes = 40;

    /// <summary>In ticks: so often a member of a shared session hears that there is nothing new.</summary>
    const int c_QuietEvery = 6;

    /// <summary>A player not heard of for this many ticks gets every fifth snapshot, until it answers or is given up.</summary>
    const int c_SilentAfter = 30;

    /// <summary>In ticks: so often one of a player's bad packets is forgiven.</summary>
    const int c_ForgiveEvery = 60;

    sealed class Section
    {
        public int Base, Older;
        public readonly BitWriter Bits = new(1024);
    }

    readonly Peer?[] m_Peers = new Peer?[c_MostPlayers];
    readonly BitWriter m_Packet = new(2048);
    readonly byte[] m_Datagram = new byte[Packets.c_MostBytes];
    readonly StateCodec m_Codec = new();
    readonly List<Section> m_Sections = [];
    readonly List<NetworkObject> m_Differing = [];
    readonly HeldStates m_HeldStates = new(world);
    int m_SectionCount;

    public NetworkWorld World => world;

    public SendDatagram Send { get; set; } = (_, _) => { };

    /// <summary>Told to every player who joins.</summary>
    public string Properties { get; set; } = "";

    /// <summary>How far real time is past the last tick, 0 to 1; makes reports on early inputs exact.</summary>
    public float TickPhase { get; set; }

    public int PlayerCount { get; private set; }

    /// <summary>Packets that no honest player can have sent.</summary>
    public int Malformed { get; private set; }

    /// <summary>Takes a player in.</summary>
    /// <param name="userId">As proved by his ticket. In shared sessions the others hear of it, since no host tells them who he is.</param>
    /// <returns>Its seat: what <see cref="Send"/> and <see cref="Receive"/> know it by.</returns>
    public int Join(PlayerRef player, string? userId = null)
    {
        int seat = Array.IndexOf(m_Peers, null);
        if (seat < 0) throw new InvalidOperationException($"A session takes {c_MostPlayers} players at most.");
        var peer = new Peer(player, seat, world) { UserId = world.IsShared ? userId : null, CallsLeft = world.IsShared ? c_MostSharedEvents : 0 };
        WriteJoined(world.Emit(EEvent.Joined, world.Tick).Body, player, peer.UserId);

        // The newcomer hears of everything there is, in the order in which it came about.
        foreach (var layout in world.Layouts) layout.Write(Add(peer, EEvent.Layout));
        foreach (var other in m_Peers)
            if (other != null) WriteJoined(Add(peer, EEvent.Joined), other.Player, other.UserId);
        if (!world.LocalPlayer.IsNone) WriteJoined(Add(peer, EEvent.Joined), world.LocalPlayer, null);
        WriteJoined(Add(peer, EEvent.Joined), player, peer.UserId);
        foreach (var o in world.Objects)
            if (o.History != null) SpawnRecord.Write(Add(peer, EEvent.Spawn), o, o.History.Newest);

        foreach (var owner in world.PlayersWithObject) world.WritePlayerObject(Add(peer, EEvent.PlayerObject), owner);

        m_Peers[seat] = peer;
        PlayerCount++;
        world.Calls.Audience.Add((seat, player));
        peer.Welcome = WelcomeFor(peer);
        return seat;
    }

    public void Leave(int seat)
    {
        if (m_Peers[seat] is not { } peer) return;
        m_Peers[seat] = null;
        PlayerCount--;
        world.Calls.Audience.RemoveAll(a => a.Seat == seat);
        peer.Outbox.Clear();
        if (world.IsShared) m_HeldStates.Leave(peer.Player, FirstPlayer());
        world.Emit(EEvent.Left, world.Tick).Body.Player(peer.Player);
    }

    /// <summary>Shares out the events of the finished tick. Call after every <see cref="NetworkWorld.EndTick"/>.</summary>
    public void EndTick()
    {
        int done = 0;
        foreach (var e in world.Outgoing)
        {
            if (e.Tick > world.Tick) break; // what change callbacks spawned belongs to the next tick
            done++;
            e.Holders++;
            foreach (var peer in m_Peers)
                if (peer != null && (e.Audience >> peer.Seat & 1) != 0) peer.Outbox.Add(e);
            world.Events.Release(e);
        }
        world.Outgoing.RemoveRange(0, done);
        foreach (var peer in m_Peers)
        {
            if (peer == null) continue;
            if (!world.IsShared) peer.CallsLeft = c_CallsPerTick;
            else if (world.Tick % c_TicksPerSharedEvent == 0) peer.CallsLeft = Math.Min(peer.CallsLeft + 1, c_MostSharedEvents);
            if (peer.Strikes > 0 && world.Tick % c_ForgiveEvery == 0) peer.Strikes--;
            peer.KeepOldBase();
        }
    }

    /// <param name="isHeldBack">None is sent. Nothing is lost by that: the next one tells all that this one would have told.</param>
    /// <returns>Bytes on the line.</returns>
    public long SendSnapshots(bool isHeldBack = false)
    {
        m_SectionCount = 0;
        long all = 0;
        foreach (var peer in m_Peers)
        {
            if (peer == null) continue;
            peer.PacketsLeft = c_PacketsPerSnapshot;
            if (isHeldBack || peer.Traffic.Wait(world.Tick) > 0 || world.IsShared && world.Tick - peer.SentAt < c_QuietEvery && IsQuiet(peer)) continue;
            long before = peer.BytesSent;
            SendSnapshot(peer);
            if (peer.BytesSent == before) continue;
            long sent = peer.BytesSent - before + c_DatagramBytes;
            peer.Traffic.Spend(world.Tick, sent);
            all += sent;
        }
        return all;
    }

    bool IsQuiet(Peer peer) => peer.Welcome == null && peer.Outbox.Count == 0 && !world.Objects.Any(o => o.History is { } history && history.LastChange > Math.Max(peer.Base, o.BornAt));

    public void Receive(int seat, ReadOnlySpan<byte> datagram)
    {
        if ((uint)seat >= c_MostPlayers || m_Peers[seat] is not { PacketsLeft: > 0 } peer) return;
        peer.PacketsLeft--;
        if (datagram.Length <= Packets.c_MostBytes && Take(peer, datagram)) return;
        Malformed++;
        peer.Strikes++;
    }

    /// <summary>The player's input for the running tick; a missing one repeats the last. Call once a tick.</summary>
    public uint NextInput(int seat) => m_Peers[seat]?.NextInput() ?? 0;

    /// <summary>Whether a player is known to have everything up to the last tick.</summary>
    public bool IsUpToDate(int seat) => m_Peers[seat] is not { } peer || peer.Welcome == null && peer.Base == world.Tick && peer.Outbox.Count == 0;

    public PeerFigures Figures(int seat) => m_Peers[seat] is { } p
        ? new PeerFigures(p.BytesSent, p.PacketsSent, p.MissedInputs, p.Strikes, p.Slack, p.Welcome == null, world.Tick - p.Base, p.RoundTrip)
        : default;

    void SendSnapshot(Peer peer)
    {
        int tick = world.Tick;
        if (peer.Welcome != null)
        {
            peer.BytesSent += peer.Welcome.SendMissing(tick, peer.Seat, Send);
            return;
        }
        if (tick - peer.Base > c_SilentAfter && tick % 5 != 0) return;

        var to = m_Packet;
        to.Clear();
        int older = peer.OlderBase();
        to.Put((uint)EPacket.Snapshot, 3);
        to.Put((uint)tick & 0xFFFF, 16);
        to.Golomb((uint)(tick - peer.Base), 2);
        to.Put((uint)(older == 0 ? 0 : peer.Base - older), 5);
        to.Put((uint)Math.Clamp((int)(peer.Slack * 2) + 16, 0, 63), 6);
        Packets.WriteRoundTrip(to, peer.RoundTrip);
        to.Put((uint)peer.EventsSeen & 0xFF, 8);
        peer.Outbox.Write(to, tick, tick, int.MaxValue);
        if (peer.HasKeptBase) WriteObjects(to, peer, 0);
        else to.Append(SectionFor(peer, older));
        peer.Sent(tick);
        Ship(peer, to.Written(), tick);
    }

    /// <summary>Players with equal bases share what is written against them.</summary>
    BitWriter SectionFor(Peer peer, int older)
    {
        for (int i = 0; i < m_SectionCount; i++)
            if (m_Sections[i].Base == peer.Base && m_Sections[i].Older == older) return m_Sections[i].Bits;
        if (m_SectionCount == m_Sections.Count) m_Sections.Add(new Section());
        var section = m_Sections[m_SectionCount++];
        (section.Base, section.Older) = (peer.Base, older);
        section.Bits.Clear();
        WriteObjects(section.Bits, peer, older);
        return section.Bits;
    }

    void WriteObjects(BitWriter to, Peer peer, int older)
    {
        m_Differing.Clear();
        foreach (var o in world.Slots)
            if (o?.History is { } history && history.LastChange > Math.Max(peer.Base, o.BornAt)) m_Differing.Add(o);
        to.Golomb((uint)m_Differing.Count, 4);
        m_Codec.BeginPacket();
        int previous = -1;
        double steps = older == 0 ? 0 : (double)(world.Tick - peer.Base) / (peer.Base - older);
        foreach (var o in m_Differing)
        {
            to.Golomb((uint)(o.Slot - previous - 1), 0);
            previous = o.Slot;
            var old = older > 0 && o.BornAt <= older
                ? new Baseline(peer.BaseWords(o), o.History!.At(older), steps)
                : new Baseline(peer.BaseWords(o));
            m_Codec.Write(to, o.Layout, o.History!.Newest, old);
        }
    }

    /// <summary>A packet too long for a datagram goes in parts and counts when all have come.</summary>
    void Ship(Peer peer, ReadOnlySpan<byte> packet, int tick)
    {
        peer.BytesSent += packet.Length;
        peer.PacketsSent++;
        if (packet.Length <= Packets.c_MostBytes)
        {
            Send(peer.Seat, packet);
            return;
        }
        for (int part = 0; part < Packets.PartCount(packet.Length); part++)
            Send(peer.Seat, m_Datagram.AsSpan(0, Packets.WritePart(packet, tick, part, m_Datagram)));
    }

    Welcome WelcomeFor(Peer peer)
    {
        var to = new BitWriter(4096);
        to.Put((uint)EPacket.Welcome, 3);
        to.Put((uint)world.Tick, 32);
        to.Player(peer.Player);
        to.Player(world.HostPlayer);
        to.Put(world.IsShared);
        to.Text(Properties);
        peer.Outbox.Write(to, world.Tick, world.Tick, int.MaxValue);
        return new Welcome(to.Written().ToArray(), world.Tick);
    }

    PlayerRef FirstPlayer()
    {
        var first = PlayerRef.None;
        foreach (var peer in m_Peers)
            if (peer != null && (first.IsNone || peer.Player.PlayerId < first.PlayerId)) first = peer.Player;
        return first;
    }

    static void WriteJoined(BitWriter to, PlayerRef player, string? userId)
    {
        to.Player(player);
        to.Text(userId);
    }

    BitWriter Add(Peer peer, EEvent kind)
    {
        var e = world.Events.Take(kind, world.Tick);
        peer.Outbox.Add(e);
        return e.Body;
    }
}

/// <param name="Slack">By how many ticks the newest input came early.</param>
/// <param name="Silence">Ticks since the newest state that the player is known to have.</param>
/// <param name="RoundTrip">In ticks.</param>
public readonly record struct PeerFigures(long Bytes, int Packets, int MissedInputs, int Strikes, float Slack, bool HasJoined, int Silence, float RoundTrip);
