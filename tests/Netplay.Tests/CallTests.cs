/*
 * Joins one server session and three client sessions in memory, so that a test can call or write
 * on one copy of a lamp and read what each copy logged. Datagrams go straight from one session's
 * Send into the other's Receive, and Turn drives the ticks and packets that carry them. A test
 * clears the logs with Forget, acts on a lamp from LampOf, runs Turn and compares Heard. Player
 * numbers 0 to 2 are also seats and places in m_Clients, and -1 means the server's lamp.
 */
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Tests;

/// <summary>Who may call whom: a server, three players, and a lamp that player 1 controls.</summary>
public class CallTests
{
    sealed class LampFactory : IObjectFactory
    {
        public NetworkBehaviour[] Create(NetworkObject o, string source, int place) => [new Lamp()];
        public void Release(NetworkObject o) { }
    }

    readonly ServerSession m_Server;
    readonly List<ClientSession> m_Clients = [];
    readonly Lamp m_Lamp = new();

    public CallTests()
    {
        m_Server = new ServerSession(new NetworkWorld(isServer: true, new LampFactory()));
        m_Server.Send = (seat, datagram) => m_Clients[seat].Receive(datagram);
        for (int i = 0; i < 3; i++)
        {
            // The lambda needs its own copy: the loop variable is one for all rounds and would be
            // 3 by the time anything is sent.
            int seat = i;
            m_Clients.Add(new ClientSession(new NetworkWorld(isServer: false, new LampFactory())) { Send = d => m_Server.Receive(seat, d) });
            m_Server.Join(new PlayerRef(i));
        }
        m_Server.World.Spawn("Lamp", 0, [m_Lamp], new PlayerRef(1));
        // LampOf finds nothing on a client until a snapshot has brought the lamp there.
        Turn();
    }

    /// <summary>
    /// The logs are not cleared between the two checks, so inAll also holds what atOnce had: player
    /// 1's upToAll runs on his own copy first, and on the others after Turn.
    /// </summary>
    [Theory]
    [InlineData(1, "RPC_Up", "", "S:up")]
    [InlineData(0, "RPC_Up", "", "")]                                   // not the controlling player
    [InlineData(1, "RPC_UpToAll", "1:upToAll", "0:upToAll 1:upToAll 2:upToAll S:upToAll")]
    [InlineData(-1, "RPC_Far", "", "0:far 2:far")]
    [InlineData(1, "RPC_Far", "", "")]                                  // only the server may
    [InlineData(-1, "RPC_Own", "", "1:own")]
    [InlineData(2, "RPC_Any", "2:any from 2", "0:any from 2 1:any from 2 2:any from 2 S:any from 2")]
    public void A_call_runs_where_its_roles_say(int caller, string call, string atOnce, string inAll)
    {
        Forget();
        var lamp = LampOf(caller);
        typeof(Lamp).GetMethod(call)!.Invoke(lamp, [1]);
        Assert.Equal(atOnce, Heard());
        Turn();
        Assert.Equal(inAll, Heard());
    }

    [Fact]
    public void A_call_to_one_player_reaches_nobody_else()
    {
        Forget();
        // The lamp passed is client 2's copy. Player 0 logs it as "myself", so it has become his
        // own copy on the way, while null gives "other".
        LampOf(2).RPC_One(new PlayerRef(0), "hello", LampOf(2));
        LampOf(-1).RPC_One(new PlayerRef(2), "hi", null);
        m_Lamp.RPC_One(PlayerRef.None, "nobody", null);
        Turn();
        Assert.Equal("0:hello myself 2:hi other", Heard());
    }

    [Fact]
    public void A_call_for_the_host_cannot_be_sent_to_a_player()
    {
        Forget();
        LampOf(1).Misdirect(new PlayerRef(0));
        Turn();
        Assert.Equal(("", 1), (Heard(), m_Server.World.Calls.Refused));
    }

    [Fact]
    public void A_call_that_waits_for_its_tick_still_runs_when_its_object_goes_first()
    {
        Forget();
        // Taken before the despawn, because LampOf searches the client's world, where the lamp
        // will be gone.
        var lamp = LampOf(0);
        // Five ticks behind the server, the client has to hold the call back, and the despawn
        // overtakes it.
        m_Clients[0].World.Show(m_Server.World.Tick - 5);
        m_Lamp.RPC_Late(1);
        m_Server.World.Despawn(m_Lamp.Network!);
        Turn();
        Assert.Equal(["late", "despawned 7"], lamp.Log);
    }

    [Fact]
    public void State_is_shown_to_all_and_written_by_the_server_alone()
    {
        var error = Assert.Throws<InvalidOperationException>(() => new Lamp().Light);
        Assert.Equal("Error when accessing Lamp.Light. Networked properties can only be accessed when Spawned() has been called.", error.Message);

        // Written on a client, so it stays there: client 2 must still show 7.
        LampOf(0).Light = 99;
        m_Lamp.Label = "Straßenlampe 🏮";
        m_Lamp.Neighbour = m_Lamp;
        m_Lamp.Bulbs.Add(new Bulb("Glow", 0.1f));
        m_Lamp.Bulbs.Add(new Bulb("Shine", 40));
        Assert.True(m_Lamp.Switches.Set("kitchen", 1));
        // Keys are cut to four letters, so this is "kitc" again and overwrites the 1. With "door"
        // the map then has its two entries, and "roof" finds no room.
        Assert.True(m_Lamp.Switches.Set("kitchens are the same in four letters", 2));
        Assert.True(m_Lamp.Switches.Set("door", 3));
        Assert.False(m_Lamp.Switches.Set("roof", 4));                   // full
        Turn();

        var copy = LampOf(2);
        Assert.Equal((7, "Straßenl", copy), (copy.Light, copy.Label, copy.Neighbour));
        Assert.Equal((2, new Bulb("Glow", 0.1f), new Bulb("Shin", 40)), (copy.Bulbs.Count, copy.Bulbs[0], copy.Bulbs[1]));
        Assert.Equal((2, 2, 3), (copy.Switches.Count, copy.Switches["kitc"], copy.Switches["door"]));
        Assert.True(m_Lamp.Switches.Remove("kitchen"));
        m_Lamp.Bulbs.RemoveAt(0);
        Turn();
        Assert.Equal("door", string.Concat(Keys(copy.Switches)));
        Assert.Equal("Shin", copy.Bulbs[0].Maker);
    }

    [Fact]
    public void A_write_and_its_undoing_within_a_tick_raise_nothing()
    {
        Forget();
        m_Lamp.Light = 8;
        // 7 is what the lamp had before, so at the end of the tick there is no difference to tell.
        m_Lamp.Light = 7;
        Turn();
        Assert.Equal("", Heard());
    }

    static IEnumerable<string> Keys(NetworkMap<string, int> map)
    {
        var keys = new List<string>();
        foreach (var entry in map) keys.Add(entry.Key);
        return keys;
    }

    Lamp LampOf(int player) => player < 0 ? m_Lamp : m_Clients[player].World.Find(m_Lamp.Network!.Id)!.Get<Lamp>()!;

    void Forget()
    {
        for (int i = -1; i < 3; i++) LampOf(i).Log.Clear();
    }

    /// <summary>
    /// Players come first and the server last, whatever the order of the calls. Empty logs add
    /// nothing, so "" means that nobody heard anything.
    /// </summary>
    string Heard() => string.Join(" ", Enumerable.Range(0, 3).Append(-1).SelectMany(i => LampOf(i).Log.Select(l => $"{(i < 0 ? "S" : i)}:{l}")));

    /// <summary>
    /// One round is not enough for a call from a client: its input leaves after the server's
    /// snapshot, so the server can pass it on in the next round at the earliest.
    /// </summary>
    void Turn()
    {
        for (int i = 0; i < 4; i++)
        {
            m_Server.World.BeginTick();
            m_Server.World.EndTick();
            m_Server.EndTick();
            m_Server.SendSnapshots();
            foreach (var client in m_Clients) client.SendInput(m_Server.World.Tick + 2, 0);
        }
    }
}
