/*
 * Plays one server and two clients side by side over a simulated line and checks what each of them
 * sees of the same entity. The constructor writes the entity's template to a temporary directory,
 * starts the programs one after another and lets the server spawn the entity for player 0. The
 * tests then act on one program by name, call Run to pass time, and compare the strings the
 * programs return. Time moves nowhere but in Run, so a change made in one program can't reach
 * another before it.
 */
using System.Collections.Concurrent;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Units;

/// <summary>A server, player 0 who controls an entity, and player 1 who only watches it.</summary>
public sealed class NetworkerTests : IDisposable
{
    /// <summary>
    /// The two children carry one NetworkedStats each, which gives a single entity two components
    /// of the same type to tell apart.
    /// </summary>
    const string c_Template = """
        <Object name='Entity'>
          <Recorder/><NetworkAnimator animator='Entity'/><Animator/>
          <Object name='Buddy'><NetworkedStats/></Object><Object name='Avatar'><NetworkedStats/></Object>
        </Object>
        """;

    readonly string m_Content = Directory.CreateTempSubdirectory("match").FullName;
    readonly SimulatedLine m_Line = SimulatedLine.Perfect();
    readonly SeparateProgram m_Server, m_Owner, m_Watcher;
    readonly string m_Entity;
    double m_Now;

    public NetworkerTests()
    {
        File.WriteAllText(Path.Combine(m_Content, "Entity.xml"), c_Template);
        var network = new SimulatedNetwork(m_Line);
        var sessions = new ConcurrentDictionary<string, string>();
        SeparateProgram Start(EGameMode mode, string name)
        {
            var program = new SeparateProgram(typeof(MatchProgram));
            // Both clients are started with the same mode and so build their transports with the
            // same text. The name in front keeps their addresses apart, while the server opens its
            // address unchanged.
            Func<string, Action<string, byte[]>, Action<string, byte[]>> open = (address, receive) => network.Open($"{name} {address}", receive);
            program.Call("Start", m_Content, (int)mode, sessions, mode == EGameMode.Server ? network.Open : open);
            return program;
        }
        m_Server = Start(EGameMode.Server, "server");
        // The owner joins first and has half a second before the watcher starts, so it becomes
        // player 0, the one Spawn names below. Swapping the two would swap their roles.
        m_Owner = Start(EGameMode.Client, "owner");
        Run(0.5);
        m_Watcher = Start(EGameMode.Client, "watcher");
        Run(0.5);
        m_Entity = m_Server.Call<string>("Spawn", 0);
        Run(0.3);
    }

    [Fact]
    public void Hooks_run_by_what_a_peer_is_to_the_object()
    {
        const string Frame = "FixedUpdateCommon FixedUpdate{0} UpdateNetworkCommon UpdateNetwork{0} LateUpdateNetwork UpdateCommon Update{0}";
        // Puts the role into each {0}, so "Remote" gives FixedUpdateRemote, UpdateNetworkRemote
        // and UpdateRemote.
        string Hooks(string role) => string.Format(Frame, role);
        // The owner is input and clone at once, so it runs both kinds of hook, input first.
        string both = "FixedUpdateCommon FixedUpdateInput FixedUpdateClone UpdateNetworkCommon UpdateNetworkInput UpdateNetworkClone LateUpdateNetwork UpdateCommon UpdateInput UpdateClone";
        // Reading the hooks also empties them, so after these three lines the lists hold just what
        // the next Run adds.
        Assert.StartsWith("SpawnedCommon SpawnedRemote LateSpawned", Spawned(m_Server));
        Assert.StartsWith("SpawnedCommon SpawnedInput SpawnedClone LateSpawned", Spawned(m_Owner));
        Assert.StartsWith("SpawnedCommon SpawnedClone LateSpawned", Spawned(m_Watcher));
        Run(1 / 60.0);
        Assert.Equal((Hooks("Remote"), both, Hooks("Clone")), (Heard(m_Server), Heard(m_Owner), Heard(m_Watcher)));

        m_Watcher.Call("StopNetwork", m_Entity);
        Run(1 / 60.0);
        // Without the network the UpdateNetwork hooks and LateUpdateNetwork stop, while the
        // ordinary updates go on in the clone's role.
        Assert.Equal("FixedUpdateCommon FixedUpdateClone UpdateCommon UpdateClone", Heard(m_Watcher));
    }

    [Fact]
    public void Teams_come_from_the_host_and_ids_name_the_same_entity_everywhere()
    {
        m_Owner.Call("WatchTeam", m_Entity);
        m_Owner.Call("ChangeTeam", m_Entity, "Red");
        // A client's own change does nothing: the team is still the Blue from Spawn, and no change
        // was heard.
        Assert.Equal("Blue", m_Owner.Call<string>("Teams"));
        m_Server.Call("ChangeTeam", m_Entity, "Green");
        Run(0.3);
        Assert.Equal("Green Green", m_Owner.Call<string>("Teams"));

        m_Owner.Call("Despawn", m_Entity);
        Run(0.3);
        // A client's Despawn has no effect on the server; the server's own, next, removes the
        // entity from all three programs.
        Assert.True(m_Server.Call<bool>("Knows", m_Entity));
        m_Server.Call("Despawn", m_Entity);
        Run(0.3);
        foreach (var program in (SeparateProgram[])[m_Server, m_Owner, m_Watcher])
            Assert.Equal((false, 0), (program.Call<bool>("Knows", m_Entity), program.Call<int>("Entities")));
    }

    [Fact]
    public void Animators_follow_the_host_except_a_players_own()
    {
        // With compensation on, the owner keeps its own speed of 4, while the watcher's 9 gives
        // way to the server's 0.12345.
        m_Owner.Call("Compensate", m_Entity);
        m_Owner.Call("SetSpeed", m_Entity, 4f);
        m_Watcher.Call("SetSpeed", m_Entity, 9f);
        m_Watcher.Call("SetBool", m_Entity, "Stun");                   // neither sent nor played
        m_Server.Call("Walk", m_Entity, 0.12345f);
        Run(0.3);
        Assert.Equal(("4 False", "0.123 False"), (m_Owner.Call<string>("Shown", m_Entity), m_Watcher.Call<string>("Shown", m_Entity)));
        m_Server.Call("SetBool", m_Entity, "Stun");
        Run(0.4);
        // Compensation does not shut the host out: the owner takes over Stun from the server and
        // still keeps its speed of 4.
        Assert.Equal(("4 True", "0.123 True"), (m_Owner.Call<string>("Shown", m_Entity), m_Watcher.Call<string>("Shown", m_Entity)));
    }

    [Fact]
    public void A_component_taken_out_is_forgotten_and_the_rest_goes_on()
    {
        Assert.Equal(2, m_Server.Call<int>("Networkers"));
        m_Server.Call("RemoveAnimator", m_Entity);
        // The team change comes after the removal to show that the remaining component still works
        // without the animator.
        m_Server.Call("ChangeTeam", m_Entity, "Red");
        Run(0.3);
        Assert.Equal((1, true), (m_Server.Call<int>("Networkers"), m_Server.Call<bool>("Knows", m_Entity)));
    }

    [Fact]
    public void Statistics_of_one_object_are_told_apart()
    {
        m_Server.Call("CountKill", m_Entity, 1);
        Run(0.3);
        // The kill is counted on the server and read on the watcher. Index 1 is the second
        // component, so the one ending in b3 has 1 and the one ending in b2 stays at 0.
        Assert.Equal($"a{m_Entity}b2:0 a{m_Entity}b3:1", m_Watcher.Call<string>("Stats", m_Entity));
    }

    string Heard(SeparateProgram program) => program.Call<string>("Hooks", m_Entity);

    /// <summary>
    /// The comparison heeds case, so names such as "DespawnedCommon", with a small s, are left out.
    /// </summary>
    string Spawned(SeparateProgram program) => string.Join(" ", Heard(program).Split(' ').Where(h => h.Contains("Spawned")));

    void Run(double seconds)
    {
        // m_Now grows by adding fractions, which leaves tiny errors. Taking 1e-9 off the end keeps
        // such an error from adding one more frame, which would double the hooks in the test that
        // compares a single one.
        for (double end = m_Now + seconds - 1e-9; m_Now < end; m_Now += TestGame.c_Frame)
        {
            m_Line.Turn(m_Now);
            // The constructor already calls Run while m_Watcher is still null, hence the nullable
            // array and the "?.".
            foreach (var program in (SeparateProgram?[])[m_Server, m_Owner, m_Watcher]) program?.Call("Frame");
        }
    }

    public void Dispose()
    {
        // The programs go before the directory, because their assets were opened on it.
        foreach (var program in (SeparateProgram[])[m_Watcher, m_Owner, m_Server]) program.Dispose();
        Directory.Delete(m_Content, recursive: true);
    }
}
