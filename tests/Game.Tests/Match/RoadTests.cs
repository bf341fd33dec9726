using System.Collections.Concurrent;
using System.Diagnostics;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match;

/// <summary>From the arena's scene to the end of the match.</summary>
public sealed class RoadTests
{
    [Fact]
    public void Alone_against_bots_a_match_begins_and_ends_with_the_clock()
    {
        using var program = new RoadProgram();
        program.Start((int)EGameMode.Single, team: 1, []);
        program.Until(() => program.Stage() == "Battlefield");
        Assert.Equal("FFA", program.Rules());
        Assert.Equal("Red Blue Orange Green Yellow Purple", program.Teams());
        program.Until(() => program.TimeLeft() < 240);

        program.KnockOut(0);
        program.Until(() => program.Life(0) == 0);
        program.Until(() => program.Life(0) > 0);
        program.JumpTo(1);
        program.Until(program.IsOver);
    }

    [Fact]
    public void A_server_and_a_player_go_the_same_way()
    {
        var line = new SimulatedLine(5);
        var network = new SimulatedNetwork(line);
        var sessions = new ConcurrentDictionary<string, string>();
        Func<string, Action<string, byte[]>, Action<string, byte[]>> open = network.Open;
        using var server = new SeparateProgram(typeof(RoadProgram));
        using var client = new SeparateProgram(typeof(RoadProgram));
        double now = 0;

        server.Call("Start", (int)EGameMode.Server, 2, sessions, open);
        Until(() => !sessions.IsEmpty, server);
        client.Call("Start", (int)EGameMode.Client, 2, sessions, open);
        Until(() => Both("Stage") is ("Battlefield", "Battlefield"), server, client);
        Assert.Equal(("TeamVS", "TeamVS"), Both("Rules"));
        Assert.Equal(("Red Red Blue Blue", "Red Red Blue Blue"), Both("Teams"));

        server.Call("Give", 0, 7);
        Until(() => client.Call<string>("Scores") == "7 0 0 0", server, client);
        server.Call("JumpTo", 1);
        Until(() => client.Call<bool>("IsOver") && server.Call<bool>("IsOver"), server, client);

        (string, string) Both(string question) => (server.Call<string>(question), client.Call<string>(question));

        void Until(Func<bool> holds, params SeparateProgram[] programs)
        {
            for (var patience = Stopwatch.StartNew(); !holds(); now += TestGame.c_Frame)
            {
                Assert.True(patience.Elapsed.TotalSeconds < 60, $"{Both("Stage")}");
                line.Turn(now);
                foreach (var program in programs) program.Call("Frame");
            }
        }
    }
}
