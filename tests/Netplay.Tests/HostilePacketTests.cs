/*
 * Lets one player send false calls, broken bytes, forged objects and floods, and checks that the
 * others' calls, state and traffic stay as they should. The match tests use the server, clients
 * and synthetic match from the constructor and advance them with Tick. The tests of shared
 * sessions build a relay and two players with Share and advance them with TurnShared. In both,
 * sending is a direct call into the receiver, and a seat is the player's place in the list of
 * clients. Clients speak only when a test calls SendInput.
 */
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Synthetic;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Tests;

/// <summary>Player 5 sends whatever it likes; the other five play.</summary>
public class HostilePacketTests
{
    const int c_Liar = 5;

    /// <summary>
    /// The seed is fixed, so a failure comes again with the same bytes. One more draw anywhere
    /// changes all that follow it in that test.
    /// </summary>
    readonly Random m_Random = new(3);
    readonly ServerSession m_Server = new(new NetworkWorld(isServer: true, new PlainFactory()));
    readonly SyntheticMatch m_Match;
    readonly List<ClientSession> m_Clients = [];
    /// <summary>
    /// The latest datagram of each seat, from which Damaged makes its own. An entry is null until
    /// that seat has sent, so all must have sent once before Damaged is called.
    /// </summary>
    readonly byte[][] m_LastSent = new byte[SyntheticMatch.c_Players][];
    readonly List<byte[]> m_Snapshots = [];
    int m_HonestCalls, m_ForeignCalls, m_LiarsCalls;

    public HostilePacketTests()
    {
        m_Match = new SyntheticMatch(m_Server.World, 30, seed: 1);
        for (int i = 0; i < m_Match.Avatars.Count; i++)
        {
            int owner = i;
            m_Match.Avatars[i].Cast += number =>
            {
                // Honest casts carry the number of the round, below 600, and Pretend's carry
                // 1,000,000. A big number on the liar's own avatar is his right, but on any other
                // it is a call that should not have run.
                if (number < 1_000_000) m_HonestCalls++;
                else if (owner == c_Liar) m_LiarsCalls++;
                else m_ForeignCalls++;
            };
        }
        m_Server.Send = (seat, datagram) =>
        {
            if (seat == 0) m_Snapshots.Add(datagram.ToArray());
            // Checked for each snapshot sent, so a test also fails when the server's own output is
            // refused by a client while the liar is at work.
            Assert.True(m_Clients[seat].Receive(datagram));
        };
        // Runs before anybody has joined: m_Clients is still empty, and Send would find no client
        // there.
        Tick();
        for (int i = 0; i < SyntheticMatch.c_Players; i++)
        {
            int seat = i;
            m_Clients.Add(new ClientSession(new NetworkWorld(isServer: false, new PlainFactory()))
            {
                Send = datagram =>
                {
                    // Copied because the datagram is only lent for the call, while Damaged needs
                    // it later.
                    m_LastSent[seat] = datagram.ToArray();
                    m_Server.Receive(seat, datagram);
                },
            });
            m_Server.Join(new PlayerRef(i));
        }
    }

    [Fact]
    public void Lies_and_damage_change_nothing_for_others()
    {
        const int Ticks = 600;
        int made = 0;
        for (int t = 0; t < Ticks; t++)
        {
            Tick();
            for (int seat = 0; seat < c_Liar; seat++)
            {
                // Casts in rounds 5, 20 and so on to 590, which is 40 for each of five players, so
                // 200 in all. By round 5 the snapshots have brought each client its avatar, which
                // OwnAvatar needs.
                if (t % 15 == 5) { OwnAvatar(seat).RPC_Cast(t, default); made++; }
                m_Clients[seat].SendInput(m_Server.World.Tick + 1, 0);
            }
            if (t > 5) Pretend();
            m_Clients[c_Liar].SendInput(m_Server.World.Tick + 1, 0);
            // These follow the liar's proper packet. The server reads only so many packets of a
            // seat between two snapshots, and the proper one has to be among them for his own
            // calls to run.
            for (int i = 0; i < 50; i++) m_Server.Receive(c_Liar, Damaged());
        }
        // Sends the last state out, so that client 0 can be compared with the server word by word.
        Tick();
        Assert.Equal((made, 0), (m_HonestCalls, m_ForeignCalls));
        Assert.InRange(m_LiarsCalls, 1, Ticks * 4);                     // its own calls run, a few a tick
        Assert.True(m_Server.Malformed > Ticks);
        Assert.True(m_Server.Figures(c_Liar).Strikes > 300);
        Assert.Equal(0, m_Server.Figures(0).Strikes);
        foreach (var o in m_Server.World.Objects) Assert.Equal(o.Words, m_Clients[0].World.Find(o.Id)!.Words);
    }

    [Fact]
    public void Damaged_snapshots_never_throw()
    {
        for (int t = 0; t < 40; t++)
        {
            Tick();
            foreach (var client in m_Clients) client.SendInput(m_Server.World.Tick + 1, 0);
        }
        for (int round = 0; round < 400; round++)
        {
            var client = new ClientSession(new NetworkWorld(isServer: false, new PlainFactory()));
            // At least one good snapshot goes before the damaged one, so the client has something
            // to build on. Whether a damaged one is accepted is not asked, only that nothing is
            // thrown.
            int at = m_Random.Next(1, m_Snapshots.Count);
            foreach (var snapshot in m_Snapshots.Take(at)) client.Receive(snapshot);
            for (int i = 0; i < 20; i++) client.Receive(Flip(m_Snapshots[at]));
        }
    }

    [Fact]
    public void States_of_objects_that_no_session_has_are_refused()
    {
        var relay = new ServerSession(new NetworkWorld(isServer: true, new PlainFactory(), isShared: true));
        int seat = relay.Join(new PlayerRef(0));
        var packet = new BitWriter();
        packet.Put((uint)EPacket.Input, 3);
        // Two writes, since the 35 zero bits are more than one 32-bit value holds.
        packet.Put(0, 16 + 16 + 3 - 8);
        packet.Put(0, 8);
        packet.Golomb(1, 0);                                            // one object
        packet.Golomb(7, 6);
        // Kinds count from 0. Nothing was ever spawned in this relay, so number 3 names no kind,
        // and the packet must count as malformed.
        packet.Golomb(3, 2);                                            // of the fourth kind
        packet.Put(0, 32);
        relay.Receive(seat, packet.Written());
        Assert.Equal(1, relay.Malformed);
    }

    [Fact]
    public void In_a_shared_session_a_player_acts_for_himself_and_within_measure()
    {
        var (relay, first, liar) = Share();
        Turn();
        Assert.Equal(("user 0", "user 1"), (liar.UserId(new PlayerRef(0)), first.UserId(new PlayerRef(1))));

        liar.World.Spawn<PlayerRecord>(new PlayerRef(0));
        liar.World.Spawn(nameof(PlayerRecord), 1, [new PlayerRecord()]);    // stands in a scene, says he
        // Each of the two claims that the other has left. Afterwards both must still be counted,
        // and neither of the liar's two spawns above may have arrived.
        foreach (var (player, other) in new[] { (liar, 0), (first, 1) }) player.World.Emit(EEvent.Left, player.World.Tick).Body.Player(new PlayerRef(other));
        Turn();
        Assert.Equal((0, 2), (relay.World.Objects.Count, relay.PlayerCount));

        for (int i = 0; i < 100; i++) liar.World.Spawn<PlayerRecord>(new PlayerRef(1));
        Turn();
        Assert.InRange(relay.World.Objects.Count, 1, 16);
        relay.Leave(1);                                                     // what he made for nobody would be another's now
        Turn();
        first.World.Spawn<PlayerRecord>(new PlayerRef(0));
        Turn();
        // One object shows two things: all that the liar had made went with him, and the other
        // player can still spawn.
        Assert.Single(relay.World.Objects);

        void Turn() => TurnShared(relay, first, liar);
    }

    /// <summary>Whoever had made up all that a session has room for kept his friends from seeing each other.</summary>
    [Fact]
    public void Made_up_kinds_of_objects_leave_room_for_those_of_others()
    {
        var (relay, first, liar) = Share();
        TurnShared(relay, first, liar);
        // Each object is despawned again, so only the thirty different names could use up room,
        // not the number of objects.
        for (int i = 0; i < 30; i++)
        {
            var made = liar.World.Spawn($"made up {i}", 0, []);
            TurnShared(relay, first, liar);
            liar.World.Despawn(made);
        }
        first.World.Spawn<PlayerRecord>(new PlayerRef(0));
        TurnShared(relay, first, liar);
        Assert.Single(relay.World.Objects);

        // In their next session, which knows what they need, there is no room for any.
        (relay, first, liar) = Share();
        // Has to come before the first turn. From then on a kind that is not in the list is
        // refused, as "made up" is below.
        relay.World.Know([ObjectLayout.Of(nameof(PlayerRecord), [new PlayerRecord()])]);
        liar.World.Spawn("made up", 0, []);
        TurnShared(relay, first, liar);
        Assert.Empty(relay.World.Objects);
    }

    /// <summary>One such packet once ended the session for everybody, or cut the others' own objects short.</summary>
    [Theory]
    [InlineData(true, 100), InlineData(true, -30), InlineData(false, 100), InlineData(false, -30)]
    public void A_false_form_of_a_known_object_harms_nobody(bool isKnown, int longer)
    {
        var (relay, first, liar) = Share();
        TurnShared(relay, first, liar);
        // The forged form comes once after the real one and once before it, since whichever is
        // first could be taken as the form of that name.
        if (isKnown) TakePart();
        var real = ObjectLayout.Of(nameof(PlayerRecord), [new PlayerRecord()]);
        var kinds = new EWordKind[real.WordCount + longer];
        // Source and schema are those of the real record, and only the number of words differs, by
        // 100 more or 30 fewer.
        var forged = new ObjectLayout(real.Source, real.Schema, [kinds.Length], kinds);
        // The event is written by hand, as Spawn would write only a true layout. The order of the
        // fields must be the one the reader expects, or the packet would fail for another reason
        // than its false form.
        var spawn = liar.World.Emit(EEvent.Spawn, liar.World.Tick).Body;
        forged.Write(spawn);
        spawn.Golomb(2 << NetworkWorld.c_OwnerShift | 1, 6);
        spawn.Golomb(0, 0);
        spawn.Player(new PlayerRef(1));
        Placement.Write(spawn, null);
        SpawnRecord.WriteWords(spawn, forged, [.. kinds.Select(static _ => 1)]);
        TurnShared(relay, first, liar);
        if (!isKnown) TakePart();
        // The forged words are all 1, while TakePart sets this tally to 3. So the liar must see
        // the real record once, with its words in place, and objects without behaviours are passed
        // over.
        Assert.Equal([3], liar.World.Objects.Where(static o => o.Behaviours.Count > 0).Select(static o => o.Get<PlayerRecord>()!.Tally[2]));

        void TakePart()
        {
            first.World.Spawn<PlayerRecord>(new PlayerRef(0), static record => record.Tally.Set(2, 3));
            TurnShared(relay, first, liar);
        }
    }

    /// <summary>What waited for somebody whose line had faltered for a second once grew too long to reach him ever again.</summary>
    [Fact]
    public void Who_calls_without_end_cuts_nobody_off()
    {
        var (relay, first, liar) = Share();
        var send = relay.Send;
        TurnShared(relay, first, liar);
        liar.World.Spawn<PlayerRecord>(new PlayerRef(1));
        TurnShared(relay, first, liar);
        // Found by its name at run time: if the field is renamed, this line breaks without any
        // warning from the compiler.
        var said = (Outbox)typeof(ClientSession).GetField("m_Outbox", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.GetValue(liar)!;
        // The first player hears nothing from here on. He is not asked for input in the loop
        // either, so what is meant for him can only pile up.
        relay.Send = (seat, datagram) => { if (seat == 1) send(seat, datagram); };
        for (int i = 0; i < 60; i++)
        {
            for (int calls = 0; calls < 4; calls++)
            {
                var call = liar.World.Emit(EEvent.Call, liar.World.Tick).Body;
                call.Golomb((uint)liar.World.Objects[0].Id, 6);
                call.Golomb(0, 0);
                call.Golomb(0, 2);
                call.Player(new PlayerRef(1));
                call.Put(false);
                // 200 words are 800 bytes, so four calls make about 3.2 kB a round and 192 kB in
                // sixty rounds.
                for (int word = 0; word < 200; word++) call.Put((uint)m_Random.Next(), 32);
            }
            // He does not wait until one has arrived.
            for (int packets = 0; packets < 5; packets++)
            {
                liar.SendInput(relay.World.Tick + 1, 0);
                // Drops the oldest entry as if it had arrived, so the next packet goes on with
                // newer ones. Five packets a round are more than the four calls, which keeps his
                // own outbox from growing.
                said.DropUpTo(said.First);
            }
            // The steps of TurnShared are written out here, because the liar has already sent his
            // input and the other player must stay silent.
            relay.World.BeginTick();
            relay.World.EndTick();
            relay.EndTick();
            relay.SendSnapshots();
        }
        relay.Send = send;
        TurnShared(relay, first);
        // After sixty rounds with the line restored, he must have caught up to within two ticks,
        // so the backlog did not shut him out.
        Assert.InRange(relay.World.Tick - first.World.Tick, 0, 2);
    }

    /// <summary>
    /// The order matters: each client is in the list before its seat joins, because Send looks it
    /// up by seat. The relay gets a factory without objects, and only the players build real
    /// behaviours.
    /// </summary>
    static (ServerSession Relay, ClientSession First, ClientSession Liar) Share()
    {
        var relay = new ServerSession(new NetworkWorld(isServer: true, new NoObjects(), isShared: true));
        var players = new List<ClientSession>();
        relay.Send = (seat, datagram) => players[seat].Receive(datagram);
        for (int i = 0; i < 2; i++)
        {
            int seat = i;
            players.Add(new ClientSession(new NetworkWorld(isServer: false, new PlainFactory(), isShared: true)) { Send = datagram => relay.Receive(seat, datagram) });
            relay.Join(new PlayerRef(i), $"user {i}");
        }
        return (relay, players[0], players[1]);
    }

    /// <summary>
    /// Plays sixty rounds. Whoever is left out of players still gets snapshots but sends no input,
    /// and so confirms nothing.
    /// </summary>
    static void TurnShared(ServerSession relay, params ReadOnlySpan<ClientSession> players)
    {
        for (int i = 0; i < 60; i++)
        {
            relay.World.BeginTick();
            relay.World.EndTick();
            relay.EndTick();
            relay.SendSnapshots();
            foreach (var player in players) player.SendInput(relay.World.Tick + 1, 0);
        }
    }

    /// <summary>Each time he is told all again that has happened since: once 274 kB a second, for five of his own.</summary>
    [Fact]
    public void Who_never_says_what_has_come_does_not_fill_the_line()
    {
        const int Seconds = 28;
        var send = m_Server.Send;
        for (int t = 0; t < Seconds * 60; t++)
        {
            // After the first second the liar's snapshots are dropped here, though the server
            // still counts their bytes. He goes on sending input, so he is no player whose line is
            // dead, only one who confirms nothing new.
            if (t == 60) m_Server.Send = (seat, datagram) => { if (seat != c_Liar) send(seat, datagram); };
            for (int i = 0; i < 4; i++) m_Match.Avatars[c_Liar].RPC_Boom(i, default);
            Tick();
            foreach (var client in m_Clients) client.SendInput(m_Server.World.Tick + 1, 0);
        }
        // A mean of 33,000 bytes a second over the whole run, 924,000 in all, although four new
        // calls are made each tick.
        Assert.InRange(m_Server.Figures(c_Liar).Bytes, 0, Seconds * 33_000);
        Assert.InRange(m_Server.Figures(0).Silence, 0, 2);
    }

    [Fact]
    public void Packets_in_excess_are_not_read()
    {
        for (int round = 1; round <= 3; round++)
        {
            for (int i = 0; i < 1000; i++) m_Server.Receive(c_Liar, [0]);
            // The count adds up over the rounds: of 1000 packets only the permitted number is read
            // and found malformed, and each SendSnapshots opens the next allowance.
            Assert.Equal(round * ServerSession.c_PacketsPerSnapshot, m_Server.Malformed);
            m_Server.SendSnapshots();
        }
    }

    /// <summary>Makes the client believe that it is everybody, the server included, so that it calls for all.</summary>
    void Pretend()
    {
        var world = m_Clients[c_Liar].World;
        foreach (var o in world.Objects.ToArray())
            if (o.Get<Avatar>() is { } avatar)
            {
                // The client checks for itself who may call, so it has to take each avatar's
                // player for its own before the call goes out at all. What is tested is the
                // server's check.
                world.LocalPlayer = o.InputAuthority;
                avatar.RPC_Cast(1_000_000, default);
            }
        // Put back, so that the input sent next is the liar's own again.
        world.LocalPlayer = new PlayerRef(c_Liar);
    }

    /// <summary>
    /// Picks one of five kinds with equal chance, from the last packet of any player: noise, a cut
    /// packet, an unchanged one, one with 1200 zero bytes behind it, or one with flipped bits.
    /// Unchanged ones can be another player's, sent from the liar's seat.
    /// </summary>
    byte[] Damaged()
    {
        var source = m_LastSent[m_Random.Next(SyntheticMatch.c_Players)];
        switch (m_Random.Next(5))
        {
            case 0:
                var noise = new byte[m_Random.Next(1500)];
                m_Random.NextBytes(noise);
                // Half of the noise gets 2 in the low three bits of its first byte, as 0xFF
                // becomes 0xFA, and the rest stays random.
                if (noise.Length > 0 && m_Random.Next(2) == 0) noise[0] = (byte)(noise[0] & 0xF8 | 2);
                return noise;
            case 1: return source[..m_Random.Next(source.Length)];
            case 2: return source;
            case 3: return [.. source, .. new byte[1200]];
            default: return Flip(source);
        }
    }

    /// <summary>
    /// Flips one to eight bits of a copy, and the source must not be empty. The same bit can be hit
    /// twice and return to what it was, so a result equal to the source is possible.
    /// </summary>
    byte[] Flip(byte[] source)
    {
        var copy = (byte[])source.Clone();
        for (int i = m_Random.Next(1, 9); i > 0; i--) copy[m_Random.Next(copy.Length)] ^= (byte)(1 << m_Random.Next(8));
        return copy;
    }

    /// <summary>
    /// Throws when the client has no avatar of its own yet, so a snapshot with it must have come
    /// before.
    /// </summary>
    Avatar OwnAvatar(int seat) => m_Clients[seat].World.Objects.Where(o => o.HasInputAuthority).Select(o => o.Get<Avatar>()).First(a => a != null)!;

    /// <summary>
    /// The match has to step between BeginTick and EndTick, so that its changes belong to the tick
    /// whose snapshot goes out at the end.
    /// </summary>
    void Tick()
    {
        m_Server.World.BeginTick();
        m_Match.Step();
        m_Server.World.EndTick();
        m_Server.EndTick();
        m_Server.SendSnapshots();
    }
}
