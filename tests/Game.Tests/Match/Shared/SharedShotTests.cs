/*
 * Checks that the hits a server counts are the ones its players see, once each and without long
 * delay. Both tests build their own line and programs, start the server before the clients, place
 * the avatars and then fight. Their local Run and Until share the clock variable now: Run turns
 * the line and gives each program a frame, and Until repeats that for at most 600 frames. Sparks
 * stand for what a player has seen, Hits and Life for what the server has counted.
 */
using System.Collections.Concurrent;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>Two players on a bad line, 100 ms each way, with every twentieth packet lost; and a server, or a player who hosts and plays along.</summary>
public sealed class SharedShotTests
{
    /// <summary>The swing has come to its end before the server's word for it arrives.</summary>
    [Fact]
    public void A_player_sees_his_blow_land_over_a_long_line()
    {
        var line = SimulatedLine.Perfect();
        // Each way, so the server's word comes back 0.32 s after the order at the earliest.
        line.Delay = 0.16;
        var sessions = new ConcurrentDictionary<string, string>();
        Func<string, Action<string, byte[]>, Action<string, byte[]>> open = new SimulatedNetwork(line).Open;
        using var server = new SeparateProgram(typeof(FightProgram));
        using var client = new SeparateProgram(typeof(SeeingFightProgram));
        double now = 0;
        server.Call("Start", (int)EGameMode.Server, sessions, open);
        // The client gets frames here although its own Start comes later, so Frame has to bear
        // being called before Start.
        Until(() => server.Call<bool>("IsReady"));
        client.Call("Start", (int)EGameMode.Client, sessions, open);
        Until(() => client.Call<bool>("IsReady"));
        server.Call("AddPlayer", client.Call<int>("Player"), 0f, 0f);
        // The two stand 1.8 apart, so the blow lands without any walking.
        server.Call("AddPartner", 1.8f, 0f, true);
        Until(() => client.Call<int>("get_Fighters") == 2);
        Run(0.5);
        client.Call("Attack");
        Run(0.7);
        Assert.True(server.Call<float>("Life", 1) < 100);
        // Exactly one: none would mean the hit was not shown, two that it was shown both on the
        // swing and on the server's word.
        Assert.Equal(1, client.Call<int>("get_Sparks"));

        void Until(Func<bool> holds)
        {
            for (int i = 0; i < 600 && !holds(); i++) Run(TestGame.c_Frame);
            Assert.True(holds());
        }

        void Run(double seconds)
        {
            for (double end = now + seconds - 1e-9; now < end; now += TestGame.c_Frame)
            {
                line.Turn(now);
                server.Call("Frame");
                client.Call("Frame");
            }
        }
    }

    [Theory]
    [InlineData("RubberArrows", EGameMode.Server)]
    [InlineData("Boomrang", EGameMode.Host)]
    public void Everybody_sees_the_hits_that_count_and_no_others(string weapon, EGameMode mode)
    {
        var line = new SimulatedLine(11) { Loss = 0.05, Delay = 0.1 };
        var network = new SimulatedNetwork(line);
        var sessions = new ConcurrentDictionary<string, string>();
        Func<string, Action<string, byte[]>, Action<string, byte[]>> open = network.Open;
        // A host is asked for its own sparks at the end, so it needs the program that counts them.
        using var server = new SeparateProgram(mode == EGameMode.Host ? typeof(SeeingFightProgram) : typeof(FightProgram));
        using var left = new SeparateProgram(typeof(SeeingFightProgram));
        using var right = new SeparateProgram(typeof(SeeingFightProgram));
        SeparateProgram[] programs = [server, left, right];
        double now = 0, latest = 0;
        var hits = new List<double>();
        server.Call("Start", (int)mode, sessions, open);
        Until(() => server.Call<bool>("IsReady"));
        foreach (var client in new[] { left, right })
        {
            client.Call("Start", (int)EGameMode.Client, sessions, open);
            Until(() => client.Call<bool>("IsReady"));
        }
        server.Call("AddPlayer", left.Call<int>("Player"), -2.5f, 0f);
        server.Call("AddRival", right.Call<int>("Player"), 2.5f, 0f);
        // The host's own avatar starts 12 units aside of the duel, and only avatars 0 and 1 are
        // armed below.
        if (mode == EGameMode.Host) server.Call("AddPlayer", server.Call<int>("Player"), 0f, -12f);
        Run(2);
        for (int i = 0; i < 2; i++) server.Call("Arm", i, weapon);
        Run(0.5);

        var random = new Random(5);
        for (int i = 0; i < 60; i++)
        {
            // Changes side about every three rounds: -1 for 0, +1 for 1 to 3, -1 for 4 to 6. The
            // two step in opposite directions, so some shots miss and the hits are not a matter of
            // course.
            float aside = MathF.Sin(i) > 0 ? 1 : -1;
            left.Call("Move", 0f, aside * random.NextSingle());
            right.Call("Move", 0f, -aside * random.NextSingle());
            left.Call("Attack");
            right.Call("Attack");
            if (mode == EGameMode.Host) server.Call("Move", aside, 0f);
            Run(0.25);
        }
        // Lets the last shots land and the word of them reach both players before the counts are
        // compared.
        Run(1.5);
        int counted = server.Call<int>("get_Hits");
        // Without hits the equalities below would hold for nothing.
        Assert.True(counted > 3, $"{counted} hits");
        Assert.Equal((counted, counted), (left.Call<int>("get_Sparks"), right.Call<int>("get_Sparks")));
        if (mode == EGameMode.Host) Assert.Equal(counted, server.Call<int>("get_Sparks"));
        Assert.InRange(left.Call<int>("get_MostShots"), 1, 3); // one of each, and one that is just landing
        Assert.InRange(latest, 0, 0.35);

        void Until(Func<bool> holds)
        {
            for (int i = 0; i < 600 && !holds(); i++) Run(TestGame.c_Frame);
            Assert.True(holds());
        }

        void Run(double seconds)
        {
            for (double end = now + seconds - 1e-9; now < end; now += TestGame.c_Frame)
            {
                line.Turn(now);
                foreach (var program in programs) program.Call("Frame");
                while (hits.Count < server.Call<int>("get_Hits")) hits.Add(now);
                // The slower of the two counts. It is also the index of the oldest hit that one of
                // them still lacks: with hits at 1.0, 1.2 and 1.5 s and one seen, the delay is
                // measured from 1.2.
                int seen = Math.Min(left.Call<int>("get_Sparks"), right.Call<int>("get_Sparks"));
                // Skipped when both have seen as many hits as were counted, or more, since hits
                // has no entry at that index then.
                if (seen < hits.Count) latest = Math.Max(latest, now - hits[seen]);
            }
        }
    }
}
