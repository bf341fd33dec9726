/*
 * Plays a small fight between a server and a client over a simulated line and compares what the
 * two programs hold. The constructor starts both, puts a player and a partner on the server and
 * lets a second pass, so a test begins with both avatars in place. Time moves only in Run, which
 * turns the line and then gives the started programs a frame; Until and WalkUp wait through it. A
 * call made between two runs therefore acts at a frozen moment, and the other side cannot know of
 * it before frames have run.
 */
using System.Collections.Concurrent;
using System.Numerics;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>A dedicated server and a player, 100 ms there and back on an uneven line.</summary>
public sealed class SharedFightTests : IDisposable
{
    const int c_Player = 0, c_Partner = 1;

    readonly SimulatedLine m_Line = new(7) { Loss = 0.02 };
    readonly ConcurrentDictionary<string, string> m_Sessions = new();
    readonly Func<string, Action<string, byte[]>, Action<string, byte[]>> m_Open;
    /// <summary>
    /// In the order of their start, the server first: Run gives them frames in this order and
    /// Dispose goes through them backwards.
    /// </summary>
    readonly List<SeparateProgram> m_Programs = [];
    readonly SeparateProgram m_Server, m_Client;
    double m_Now;

    public SharedFightTests()
    {
        m_Open = new SimulatedNetwork(m_Line).Open;
        m_Server = Start(EGameMode.Server);
        m_Client = Start(EGameMode.Client);
        m_Server.Call("AddPlayer", c_Player, 0f, 0f);
        m_Server.Call("AddPartner", 6f, 0f, true);
        Run(1);
    }

    [Fact]
    public void The_same_fight_is_seen_on_both_sides()
    {
        float farthest = 0;
        // The fixed seed gives the same walk in each test run: 30 legs of 0.2 to 0.5 s in
        // directions of length 1.
        var random = new Random(3);
        for (int i = 0; i < 30; i++)
        {
            float angle = random.NextSingle() * MathF.Tau;
            m_Client.Call("Move", MathF.Cos(angle), MathF.Sin(angle));
            Run(0.2 + random.NextDouble() * 0.3);
        }
        // Read before the first blow, so that the number speaks of the walk alone.
        var (walking, _) = m_Client.Call<(int, float)>("Corrections");
        Assert.Equal(0, walking);

        // Ends early once the partner has no life left on the server; if eight blows do not
        // suffice, the IsKilled check below fails.
        for (int i = 0; i < 8 && m_Server.Call<float>("Life", c_Partner) > 0; i++)
        {
            WalkUp();
            m_Client.Call("Attack");
            Run(1.1);
            farthest = Math.Max(farthest, Vector3.Distance(At(m_Server, c_Player), At(m_Client, c_Player)));
            Assert.Equal(m_Server.Call<float>("Life", c_Partner), m_Client.Call<float>("Life", c_Partner));
        }
        Assert.True(m_Client.Call<bool>("IsKilled", c_Partner));
        Run(1.5); // it flies
        Assert.InRange(Vector3.Distance(At(m_Server, c_Partner), At(m_Client, c_Partner)), 0, 0.05f);
        Assert.InRange(farthest, 0, 0.3f);
    }

    [Fact]
    public void A_player_sees_his_own_moves_and_blows_at_once()
    {
        var start = At(m_Client, c_Player);
        m_Client.Call("Move", 0f, 1f);
        // Whoever is ahead of his server leaves out a step now and then.
        Until(() => At(m_Client, c_Player).Z > start.Z);
        // The client has already moved, while the order is still on its way: the server must have
        // him at the old place, to three decimals.
        Assert.Equal(start.Z, At(m_Server, c_Player).Z, 3);
        Run(0.5);
        Assert.InRange(m_Client.Call<float>("Speed", c_Player), 3, 10);
        m_Client.Call("Move", 0f, 0f);
        Run(0.5);
        Assert.Equal(0, m_Client.Call<float>("Speed", c_Player), 2);
        m_Client.Call("Attack");
        Until(() => m_Client.Call<string>("Movement", c_Player) == "HammerAttack");
        // Asked at the very frame in which the client first shows the swing, before the server can
        // have heard of it.
        Assert.NotEqual("HammerAttack", m_Server.Call<string>("Movement", c_Player));
        Run(0.5);
        Assert.Equal(0, m_Client.Call<(int, float)>("Corrections").Item1);
    }

    [Fact]
    public void A_blow_that_the_host_refuses_leaves_nothing_behind()
    {
        // No frame runs between the stun and the attack, so the client strikes without knowing
        // that he is stunned.
        m_Server.Call("Control", c_Player, "Stun", 0.5f, 2f);
        m_Client.Call("Attack");
        Run(1.5);
        Assert.Equal(1, m_Client.Call<float>("Pace", c_Player));
    }

    [Fact]
    public void Who_is_stunned_while_he_walks_stands_in_his_own_window_too()
    {
        for (int i = 0; i < 4; i++)
        {
            m_Client.Call("Move", i % 2 == 0 ? 1f : -1f, 0f);
            // The stun falls 1/60 s later in each round (0.5, 0.517, 0.533, 0.55 s), so it meets
            // different places within a snapshot.
            Run(0.5 + i / 60.0); // a snapshot covers two ticks
            m_Server.Call("Control", c_Player, "Stun", 1f, 0f);
            // Time for the stun to reach the client. He is not told to stop walking, so only the
            // stun can hold him during the next 0.4 s.
            Run(0.4);
            var stands = At(m_Client, c_Player);
            Run(0.4);
            Assert.InRange(Vector3.Distance(stands, At(m_Client, c_Player)), 0, 0.05f);
            Run(0.5);
        }
    }

    [Theory]
    [InlineData("KnockBack", 4)]
    [InlineData("Charm", 1)]
    public void Who_is_pushed_or_led_does_not_leap_in_his_own_window(string control, float value)
    {
        m_Client.Call("Move", 0f, 1f);
        Run(0.5);
        m_Server.Call("Control", c_Player, control, value, -9f);
        // The longest way within one step of 1/60 s, not the whole way: at 20 units a second a
        // push makes about 0.33 a step, which the limit of 0.5 lets through, while a leap to a
        // corrected place would exceed it.
        float farthest = 0;
        for (int i = 0; i < 120; i++)
        {
            var was = At(m_Client, c_Player);
            Run(1 / 60.0);
            farthest = Math.Max(farthest, Vector3.Distance(was, At(m_Client, c_Player)));
        }
        m_Client.Call("Move", 0f, 0f);
        Run(1.2);
        // A push goes 20 units a second.
        Assert.InRange(farthest, 0, 0.5f);
        Assert.InRange(Vector3.Distance(At(m_Server, c_Player), At(m_Client, c_Player)), 0, 0.03f);
    }

    [Theory]
    [InlineData(c_Player)]
    [InlineData(c_Partner)]
    public void Who_is_put_elsewhere_is_there_and_does_not_glide_there(int avatar)
    {
        var (from, to) = (At(m_Client, avatar), new Vector3(0, 0, 15));
        m_Server.Call("Put", avatar, to.X, to.Z);
        float farthest = 0;
        for (int i = 0; i < 60; i++)
        {
            Run(1 / 60.0);
            var at = At(m_Client, avatar);
            // Distance to the nearer of the two places. Who glides from (0, 0, 0) to (0, 0, 15) is
            // 7.5 away from both at half way and fails; who jumps is near one of them in each
            // step.
            farthest = Math.Max(farthest, Math.Min(Vector3.Distance(at, from), Vector3.Distance(at, to)));
        }
        Assert.InRange(farthest, 0, 0.5f);
        Assert.InRange(Vector3.Distance(At(m_Client, avatar), to), 0, 0.1f);
    }

    [Fact]
    public void Spilled_crystals_lie_at_the_same_places_and_go_to_the_same_player()
    {
        m_Server.Call("Spill", 12);
        Run(1.9);
        // Splitting at the name gives one piece more than there are names, so 12 crystals make 13
        // pieces.
        Assert.Equal(12, m_Client.Call<string>("Items").Split("Crystal").Length - 1);
        Run(2);
        Assert.Equal(m_Server.Call<string>("Items"), m_Client.Call<string>("Items"));
        Assert.InRange(m_Server.Call<int>("Crystals", c_Player), 1, 12);
        Assert.Equal(m_Server.Call<int>("Crystals", c_Player), m_Client.Call<int>("Crystals", c_Player));
    }

    [Fact]
    public void An_avatar_fights_on_when_its_player_leaves()
    {
        float life = m_Server.Call<float>("Life", c_Partner);
        Run(1);
        // A second without loss shows that the partner is not being hit while the player is there;
        // only then does the loss after Leave prove anything.
        Assert.Equal(life, m_Server.Call<float>("Life", c_Partner));
        m_Client.Call("Leave");
        Run(5);
        Assert.InRange(m_Server.Call<float>("Life", c_Partner), 0, life - 1);
    }

    [Fact]
    public void Who_comes_late_does_not_see_the_hidden_either()
    {
        m_Server.Call("Hide", c_Partner, 5f);
        // Start runs frames until the newcomer is ready, so the hiding has to outlast his joining
        // for the check below to mean something.
        var late = Start(EGameMode.Client);
        m_Server.Call("AddPlayer", late.Call<int>("Player"), 0f, 5f);
        Until(() => late.Call<int>("get_Fighters") == 3);
        Assert.Equal((false, false, true), (m_Client.Call<bool>("Sees", c_Partner), late.Call<bool>("Sees", c_Partner), late.Call<bool>("Sees", c_Player)));
        Until(() => late.Call<bool>("Sees", c_Partner));
    }

    /// <summary>Each blow pushes the partner back.</summary>
    void WalkUp()
    {
        // At most 100 steps of 0.05 s, thus 5 s. The way is taken anew in each step from the
        // client's view, and the distance above 1.8 keeps Normalize from getting a zero vector.
        for (int i = 0; i < 100 && Distance(m_Client) > 1.8f; i++)
        {
            var way = Vector3.Normalize(At(m_Client, c_Partner) - At(m_Client, c_Player));
            m_Client.Call("Move", way.X, way.Z);
            Run(0.05);
        }
        m_Client.Call("Move", 0f, 0f);
        Run(0.3);
    }

    public void Dispose()
    {
        foreach (var program in Enumerable.Reverse(m_Programs)) program.Dispose();
    }

    SeparateProgram Start(EGameMode mode)
    {
        var program = new SeparateProgram(typeof(FightProgram));
        // Must come before the wait below: Run gives frames only to programs in this list, and
        // Dispose ends only those.
        m_Programs.Add(program);
        program.Call("Start", (int)mode, m_Sessions, m_Open);
        Until(() => program.Call<bool>("IsReady"));
        return program;
    }

    float Distance(SeparateProgram program) => Vector3.Distance(At(program, c_Player), At(program, c_Partner));

    /// <summary>
    /// An answer that is not exactly three numbers, null included, counts as the origin.
    /// </summary>
    static Vector3 At(SeparateProgram program, int avatar) => program.Call<float[]>("Position", avatar) is [var x, var y, var z] ? new(x, y, z) : default;

    void Until(Func<bool> holds)
    {
        // Up to 600 steps, about 10 s of simulated time. The condition is asked before the first
        // step, so one that already holds costs no time, and it is asked once more afterwards, so
        // asking must change nothing.
        for (int i = 0; i < 600 && !holds(); i++) Run(1 / 60.0);
        Assert.True(holds());
    }

    void Run(double seconds)
    {
        // Goes on in whole frames from where the last run stopped. The 1e-9 keeps a rounding error
        // in the sum from adding a frame too many.
        for (double end = m_Now + seconds - 1e-9; m_Now < end; m_Now += TestGame.c_Frame)
        {
            m_Line.Turn(m_Now);
            foreach (var program in m_Programs) program.Call("Frame");
        }
    }
}
