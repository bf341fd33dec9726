using System.Collections.Concurrent;
using System.Numerics;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>A player who hosts and two others, on a line that loses every twentieth packet.</summary>
public sealed class SharedBuddyTests : IDisposable
{
    /// <summary>There and back, and what is lost comes with the next packet.</summary>
    const double c_RoundTrip = 0.25;

    readonly SimulatedLine m_Line = new(11) { Loss = 0.05 };
    readonly SeparateProgram[] m_Programs = [.. Enumerable.Range(0, 3).Select(static _ => new SeparateProgram(typeof(FightProgram)))];
    double m_Now;

    SeparateProgram Host => m_Programs[0];

    public void Dispose()
    {
        foreach (var program in m_Programs.Reverse()) program.Dispose();
    }

    [Fact]
    public void Everybody_sees_the_same_buddies_come_fight_and_go()
    {
        var network = new SimulatedNetwork(m_Line);
        var sessions = new ConcurrentDictionary<string, string>();
        Func<string, Action<string, byte[]>, Action<string, byte[]>> open = network.Open;
        for (int i = 0; i < 3; i++)
        {
            m_Programs[i].Call("Start", (int)(i == 0 ? EGameMode.Host : EGameMode.Client), sessions, open);
            Until(() => m_Programs[i].Call<bool>("IsReady"));
        }
        int[] players = [.. m_Programs.Select(static p => p.Call<int>("Player"))];
        for (int i = 0; i < 3; i++) Host.Call("AddPlayer", players[i], i * 12f, 0f);
        Until(() => m_Programs.All(static p => p.Call<int>("get_Fighters") == 3));
        Host.Call("GiveBuddies", 1, "Reduruza Vuzizo");
        Host.Call("AddPartner", 12f, 8f, true);
        Run(0.5);

        m_Programs[1].Call("AskBuddy", 0, false, 12f, 5f);
        m_Programs[1].Call("AskBuddy", 0, false, 12f, 5f); // a button repeats its word
        Until(() => Same("Buddies") && Host.Call<string>("Buddies").Length > 0, c_RoundTrip);
        Until(() => Same("Views", 1) && Host.Call<string>("Views", 1) == "Recall Invocation True", 3);
        Assert.Equal("PassiveReduruza", m_Programs[2].Call<string>("Passives", 1));

        for (int i = 0; i < 8; i++)
        {
            Run(0.4);
            float life = Host.Call<float>("Life", 3);
            Until(() => m_Programs.All(p => p.Call<float>("Life", 3) <= life), c_RoundTrip);
            Assert.InRange(Vector3.Distance(BuddyAt(Host), BuddyAt(m_Programs[2])), 0, 1.5f);
        }
        Assert.True(Host.Call<float>("Life", 3) < 100);

        m_Programs[1].Call("AskBuddy", 1, false, 12f, 5f);
        Until(() => Same("Buddies") && Host.Call<string>("Buddies").Contains("Vuzizo"), c_RoundTrip);
        Until(() => Same("Views", 1) && Host.Call<string>("Views", 1) == "CoolDown Recall True", 3);
        m_Programs[1].Call("AskBuddy", 1, true, 0f, 0f);
        Until(() => Same("Buddies") && Host.Call<string>("Buddies").Length == 0, 1.5);
        Until(() => Same("Views", 1) && Host.Call<string>("Views", 1) == "CoolDown CoolDown True", c_RoundTrip);
    }

    static Vector3 BuddyAt(SeparateProgram program) => program.Call<float[]>("BuddyAt") is [var x, var y, var z] ? new(x, y, z) : default;

    bool Same(string what, params object[] arguments) => m_Programs.Select(p => p.Call<string>(what, arguments)).Distinct().Count() == 1;

    void Until(Func<bool> holds, double seconds = 20)
    {
        for (double end = m_Now + seconds; m_Now < end && !holds();) Run(1 / 60.0);
        Assert.True(holds(), string.Join(" | ", m_Programs.Select(static p => p.Call<string>("Buddies"))));
    }

    void Run(double seconds)
    {
        for (double end = m_Now + seconds - 1e-9; m_Now < end; m_Now += TestGame.c_Frame)
        {
            m_Line.Turn(m_Now);
            foreach (var program in m_Programs) program.Call("Frame");
        }
    }
}
