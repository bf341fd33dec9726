/*
 * Plays sessions between complete games that share a simulated network, a session directory and
 * one clock. Start creates a program and begins its session without waiting for the outcome. Run
 * moves the clock and gives each program in m_Programs a frame per step; Until does so in single
 * frames until a condition holds. The tests then compare the texts that LampProgram reports on
 * each side. One test is different: it uses a single LampProgram directly, on real sockets and
 * with a directory that answers late.
 */
using System.Collections.Concurrent;
using PawBrawl.Harness;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Tests;

/// <summary>Whole programs with scenes of their own, side by side on one clock.</summary>
public sealed class ProgramTests : IDisposable
{
    const string c_Version = "1.0.0+5d2e";
    static readonly byte[] s_Key = [1, 2, 3, 4];

    readonly string m_Content = Directory.CreateTempSubdirectory("lamps").FullName;
    readonly SimulatedLine m_Line = new(3) { Loss = 0.05 };
    readonly SimulatedNetwork m_Network;
    /// <summary>
    /// Handed to every program that Start makes, which is how a client finds the session that a
    /// host has announced.
    /// </summary>
    readonly ConcurrentDictionary<string, string> m_Sessions = new();
    readonly List<SeparateProgram> m_Programs = [];
    /// <summary>
    /// Seconds on the simulated clock; only Run moves it.
    /// </summary>
    double m_Now;

    public ProgramTests()
    {
        m_Network = new SimulatedNetwork(m_Line);
        Directory.CreateDirectory(Path.Combine(m_Content, "Things"));
        // The template that Spawn loads as "Things/Lamp". The hall below has two lamps placed in
        // the scene, one of them nested, to be bound by the network instead of spawned.
        File.WriteAllText(Path.Combine(m_Content, "Things", "Lamp.xml"), "<Object name='Lamp'><Lamp/></Object>");
        File.WriteAllText(Path.Combine(m_Content, "Hall.scene"), "<Scene><Object name='Walls'><Object name='Left'><Lamp/></Object></Object><Object name='Right'><Lamp/></Object></Scene>");
    }

    [Fact]
    public void Objects_live_on_all_peers_until_the_host_leaves_and_says_so()
    {
        var host = Start(EGameMode.Host);
        var client = Start(EGameMode.Client);
        Until(() => client.Call<string>("Started") == "Ok");

        int id = host.Call<int>("Spawn", 1);
        Until(() => client.Call<string>("Log", id) != "");
        Assert.Equal(host.Call<string>("Place", id), client.Call<string>("Place", id));
        host.Call("SetLight", id, 9);
        client.Call("SetLight", id, 99); // not its to decide
        client.Call("Call", id);
        Run(0.5);
        // Both logs lack the 99, so the client's write had no effect on either side. They differ
        // in order: the client logs its own call before the host's new light has reached it.
        Assert.Equal("spawned 7, 0>7, 7>9, any from 1", host.Call<string>("Log", id));
        Assert.Equal("spawned 7, 0>7, any from 1, 7>9", client.Call<string>("Log", id));
        host.Call("CallOwner", id);
        Run(0.5);
        Assert.EndsWith(", own", client.Call<string>("Log", id));

        host.Call("Despawn", id);
        Until(() => client.Call<string>("Log", id) == "");
        host.Call("Leave");
        Until(() => client.Call<string>("Events").Contains("end"));
        // The same ending carries a different reason on each side: HostLeft for the one left
        // behind, Ok for the one who chose to go.
        Assert.Equal("+0 +1 end HostLeft", client.Call<string>("Events"));
        Assert.Equal("+0 +1 end Ok", host.Call<string>("Events"));
    }

    [Fact]
    public void Placed_objects_are_bound_whenever_their_scene_arrives()
    {
        var host = Start(EGameMode.Server);
        host.Call("LoadHall");
        Until(() => host.Call<string>("Lamps") == "Left=7 Right=7");
        var client = Start(EGameMode.Client);
        Until(() => client.Call<string>("Started") == "Ok");
        Assert.Equal("", client.Call<string>("Lamps"));
        // Lamps lists by id, so Right is 2. The client is in the session but has no hall yet, and
        // must keep this state until the scene comes.
        host.Call("SetLight", 2, 5);
        Run(0.5);
        client.Call("LoadHall");
        // There is no waiting here: the lamps have to be bound by the time LoadHall returns.
        Assert.Equal("Left=7 Right=5", client.Call<string>("Lamps"));
        // The lamp never shows its default of 7 on this client, because the received state is
        // applied before Spawned.
        Assert.Equal("spawned 5, 0>5", client.Call<string>("Log", 2));

        client.Call("Leave");
        Run(0.5);
        // The hall stays loaded while a new runner starts, so here the scene is there before the
        // session, and its objects must be bound a second time.
        client.Call("Start", (int)EGameMode.Client, 8, Ticket("Player 2"), c_Version);
        Until(() => client.Call<string>("Lamps") == "Left=7 Right=5");
    }

    [Fact]
    public void Refused_players_hear_why()
    {
        Assert.Equal("GameNotFound", Result(EGameMode.Client, ""));
        Start(EGameMode.Host, players: 2);
        // The order of these cases matters: with two places, the host in one and Ann in the other,
        // Bob is the first to find the game full. The refusals before that must not have used up a
        // place.
        Assert.Equal("InvalidAuthentication", Result(EGameMode.Client, "made up"));
        Assert.Equal("InvalidAuthentication", Result(EGameMode.Client, Ticket("Old", minutes: -1)));
        Assert.Equal("SessionExists", Result(EGameMode.Server, ""));
        Assert.Equal("IncompatibleVersion", Result(EGameMode.Shared, ""));
        double asked = m_Now;
        Assert.Equal("IncompatibleVersion", Result(EGameMode.Client, Ticket("Old"), "1.0.0+5d2f"));
        // The refusal has to be an answer from the host within a second, not the end of a long
        // wait.
        Assert.InRange(m_Now - asked, 0, 1);
        Assert.Equal("Ok", Result(EGameMode.AutoHostOrClient, Ticket("Ann")));
        Assert.Equal("GameIsFull", Result(EGameMode.Client, Ticket("Bob")));
        // The first client was refused but stays in the list, so the host is the second program:
        // index 1, with the default name "Player 2".
        Assert.Equal(("Player 2", "Ann"), (m_Programs[1].Call<string>("UserId", 0), m_Programs[1].Call<string>("UserId", 1)));
    }

    [Fact]
    public void A_shared_session_survives_the_player_who_opened_it()
    {
        var first = Start(EGameMode.Shared);
        Until(() => first.Call<string>("Started") == "Ok");
        var second = Start(EGameMode.Shared);
        Until(() => second.Call<string>("Started") == "Ok");
        // One lamp of each kind of ownership: the first player's, nobody's, and the second
        // player's. When the first player leaves, only his own lamp goes.
        int own = first.Call<int>("Spawn", 0), left = first.Call<int>("Spawn", -1), other = second.Call<int>("Spawn", 1);
        Until(() => second.Call<string>("Lamps") == "Lamp(Clone)=7 Lamp(Clone)=7 Lamp(Clone)=7");
        first.Call("SetLight", own, 1);
        second.Call("SetLight", own, 99); // not its to decide
        second.Call("SetLight", other, 2);
        Until(() => first.Call<string>("Lamps") == "Lamp(Clone)=1 Lamp(Clone)=7 Lamp(Clone)=2");
        Until(() => second.Call<string>("Lamps") == "Lamp(Clone)=1 Lamp(Clone)=7 Lamp(Clone)=2");

        first.Call("Leave");
        Until(() => second.Call<string>("Events") == "+0 +1 -0");
        Until(() => second.Call<string>("Lamps") == "Lamp(Clone)=7 Lamp(Clone)=2");
        second.Call("SetLight", left, 3); // handed over
        var third = Start(EGameMode.Shared);
        Until(() => third.Call<string>("Started") == "Ok" && third.Call<string>("Lamps") == "Lamp(Clone)=3 Lamp(Clone)=2");
        // The third player hears of the second and of himself. The number 0 of the one who left is
        // not given out again.
        Assert.Equal("+1 +2", third.Call<string>("Events"));
        third.Call("SetLight", third.Call<int>("Spawn", 2), 4); // of a kind that others have made before
        Until(() => second.Call<string>("Lamps") == "Lamp(Clone)=3 Lamp(Clone)=2 Lamp(Clone)=4");
    }

    [Fact]
    public void In_a_shared_session_all_know_who_the_others_are_and_nobody_puts_them_out()
    {
        var first = Start(EGameMode.Shared, ticket: Ticket("Ann"));
        Until(() => first.Call<string>("Started") == "Ok");
        var second = Start(EGameMode.Shared, ticket: Ticket("Bob"));
        Until(() => second.Call<string>("Started") == "Ok");
        // Each side reads the name of the other, not its own.
        Until(() => (first.Call<string>("UserId", 1), second.Call<string>("UserId", 0)) == ("Bob", "Ann"));
        second.Call("Disconnect", 0);
        first.Call("Disconnect", 1);
        Run(0.5);
        Assert.Equal(("+0 +1", "+0 +1"), (first.Call<string>("Events"), second.Call<string>("Events")));
    }

    [Fact]
    public void A_player_whose_program_hangs_is_let_go()
    {
        var host = Start(EGameMode.Host);
        var client = Start(EGameMode.Client);
        Until(() => client.Call<string>("Started") == "Ok");
        // Outside the list it gets no more frames while the clock runs on, which to the host looks
        // like a hung program. After 20 seconds it is still kept; after 31 it must be gone.
        m_Programs.Remove(client);
        Run(20);
        Assert.Equal("+0 +1", host.Call<string>("Events"));
        Run(11);
        Assert.Equal("+0 +1 -1", host.Call<string>("Events"));
        // Put back so that Dispose reaches it.
        m_Programs.Add(client);
    }

    [Theory]
    [InlineData(EGameMode.Host, false)]
    [InlineData(EGameMode.Client, false)]
    [InlineData(EGameMode.Client, true)]                                // nobody answers at the address
    public void A_start_can_be_given_up_and_leaves_nothing_behind(EGameMode mode, bool knowsAddress)
    {
        using var program = new LampProgram();
        program.SetUpSockets(m_Content, m_Sessions);
        var directory = new SlowDirectory();
        // Has to follow SetUpSockets, which sets a directory of its own.
        Networking.Current.Directory = directory;
        // With the answer given beforehand, Find returns at once and the start is already waiting
        // for the connection when it is given up. Otherwise it is still waiting for the directory.
        if (knowsAddress) directory.Answer.SetResult();
        program.Start((int)mode, 2, "", c_Version);
        program.Frame();
        Assert.Equal("", program.Started());
        program.Leave();
        program.Frame();
        // The directory answers only after the player has left. TrySetResult is needed because in
        // the last case the answer is already set, and SetResult would throw.
        directory.Answer.TrySetResult();
        for (int i = 0; i < 5; i++) program.Frame();
        // Open goes up with Announce and down with Withdraw. A host whose announcement succeeds
        // after he has left must still take it back, or 1 would remain.
        Assert.Equal(("Error", 0), (program.Started(), directory.Open));
    }

    sealed class SlowDirectory : ISessionDirectory
    {
        public TaskCompletionSource Answer { get; } = new();
        public int Open { get; private set; }

        public async Task<SessionEntry?> Find(string name, string region)
        {
            await Answer.Task;
            return new SessionEntry(name, region, "127.0.0.1:9");
        }

        public async Task<bool> Announce(SessionEntry session)
        {
            await Answer.Task;
            Open++;
            return true;
        }

        public Task Withdraw(SessionEntry session)
        {
            Open--;
            return Task.CompletedTask;
        }
    }

    SeparateProgram Start(EGameMode mode, int players = 8, string? ticket = null, string version = c_Version)
    {
        var program = new SeparateProgram(typeof(LampProgram));
        // Added first, because the address and the default user name take their number from the
        // count: the first program is "program 1" and "Player 1".
        m_Programs.Add(program);
        program.Call("SetUp", m_Content, $"program {m_Programs.Count}", m_Sessions, (Func<string, Action<string, byte[]>, Action<string, byte[]>>)m_Network.Open, s_Key);
        program.Call("Start", (int)mode, players, ticket ?? Ticket($"Player {m_Programs.Count}"), version);
        return program;
    }

    /// <summary>
    /// The program stays in the list after its answer and keeps running, so one that got in still
    /// holds its place in the session.
    /// </summary>
    string Result(EGameMode mode, string ticket, string version = c_Version)
    {
        var program = Start(mode, ticket: ticket, version: version);
        Until(() => program.Call<string>("Started") != "");
        return program.Call<string>("Started");
    }

    /// <summary>
    /// Negative minutes make a ticket that has already run out. The time is that of the real clock,
    /// not m_Now.
    /// </summary>
    static string Ticket(string user, int minutes = 5) => new SessionTicket(user, "", DateTimeOffset.UtcNow.AddMinutes(minutes)).Sign(s_Key);

    void Run(double seconds)
    {
        for (double end = m_Now + seconds; m_Now < end; m_Now += TestGame.c_Frame)
        {
            // The line is brought to the current time before the programs run, so all of them see
            // the same moment within a step.
            m_Line.Turn(m_Now);
            foreach (var program in m_Programs) program.Call("Frame");
        }
    }

    void Until(Func<bool> holds)
    {
        // The condition is checked before any time passes. After ten simulated seconds the test
        // fails with the start result, events and lamps of each program.
        for (double end = m_Now + 10; !holds();)
        {
            if (m_Now > end) Assert.Fail(string.Join("\n", m_Programs.Select(p => $"{p.Call<string>("Started")} | {p.Call<string>("Events")} | {p.Call<string>("Lamps")}")));
            Run(TestGame.c_Frame);
        }
    }

    public void Dispose()
    {
        // The programs go first, since they work with the content folder that is deleted next.
        foreach (var program in m_Programs) program.Dispose();
        Directory.Delete(m_Content, recursive: true);
    }
}
