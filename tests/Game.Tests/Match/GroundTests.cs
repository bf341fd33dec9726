using PawBrawl.Game.Tests.Match.Shared;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match;

/// <summary>What lies and stands in the arena of a whole match.</summary>
public sealed class GroundTests
{
    [Fact]
    public void Each_cycle_deals_a_heart_and_other_power_ups_to_each_set_of_places()
    {
        using var program = new RoadProgram();
        program.Start((int)EGameMode.Single, team: 1, players: 0, []);
        program.Until(() => program.Stage() == "Battlefield");
        program.StandStill();
        program.Until(() => program.Pads(0) == "Life AttackBoost SpeedBoost");
        program.Walk(0, 9, 0);
        program.Until(() => program.Pads(0) == "- AttackBoost SpeedBoost");
        program.Walk(0, 28, 0);
        for (int cycle = 0; cycle < 3; cycle++)
        {
            program.JumpTo(program.TimeLeft() - 10);
            program.Frame();
            int left = program.TimeLeft();
            program.Until(() => !program.Pads(0).Contains('-'));
            if (cycle == 0) Assert.InRange(left - program.TimeLeft(), 4, 6); // what was just taken waits
            for (int set = 0; set < 2; set++)
            {
                string[] dealt = program.Pads(set).Split(' ');
                Assert.Equal((3, 1), (dealt.Distinct().Count(), dealt.Count(kind => kind == "Life")));
                Assert.DoesNotContain(dealt, kind => kind.StartsWith("Crystal"));
            }
        }
    }

    [Fact]
    public void Whose_map_loads_last_finds_the_same_ground()
    {
        using var road = new SharedRoad(players: 1);
        road.Until(() => road.Server.Call<string>("Ground").Length > 0);
        Assert.Empty(road.Clients[0].Call<string>("Ground"));
        road.Server.Call("Break", 1);
        road.Server.Call("Mine", 2, 9);
        road.Server.Call("Spill", 14);
        road.Until(() => road.Ask("Ground") is var ground && ground[0] == ground[1]);
        Assert.Contains("Deposit2 31 False", road.Clients[0].Call<string>("Ground"));
    }
}
