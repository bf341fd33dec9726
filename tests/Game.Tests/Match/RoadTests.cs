using PawBrawl.Game.Tests.Match.Shared;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match;

/// <summary>From the arena's scene to the end of the match.</summary>
public sealed class RoadTests
{
    [Fact]
    public void Alone_against_bots_a_match_begins_and_ends_with_the_clock()
    {
        using var program = new RoadProgram();
        program.Start((int)EGameMode.Single, team: 1, players: 0, []);
        program.SetBots(new PBPlayerSet { ForceTeam = EPawBrawlTeam.Black });
        program.Until(() => program.Stage() == "Battlefield");
        Assert.Equal("FFA", program.Rules());
        Assert.Equal("Red Blue Orange Green Yellow Black", program.Teams());
        program.Until(() => program.TimeLeft() < 240);

        program.KnockOut(0);
        program.Until(() => program.Life(0) == 0);
        program.Until(() => program.Life(0) > 0);
        program.Until(() => program.Stage() == "Battlefield");
        program.JumpTo(1);
        program.Until(program.IsOver);
    }

    [Fact]
    public void Players_on_a_server_begin_together_and_see_the_same()
    {
        using var road = new SharedRoad(players: 2);
        road.Until(() => road.AllAreAt("Battlefield"));
        Assert.Equal(["TeamVS", "TeamVS", "TeamVS"], road.Ask("Rules"));
        Assert.Equal(["Red Red Blue Blue", "Red Red Blue Blue", "Red Red Blue Blue"], road.Ask("Teams"));

        road.Server.Call("Give", 0, 7);
        road.Until(() => road.Clients[0].Call<string>("Scores") == "7 0 0 0");

        // What a developer's player wants, the server does; what only a host may see is not there for him.
        int before = road.Server.Call<int>("TimeLeft");
        Assert.True(road.Clients[0].Call<bool>("Cheat", "Jump +30"));
        Assert.False(road.Clients[0].Call<bool>("Cheat", "BotMissionDisplay"));
        road.Until(() => road.Server.Call<int>("TimeLeft") <= before - 30);
        road.Server.Call("JumpTo", 1);
        road.Until(() => road.All.All(program => program.Call<bool>("IsOver")));
        road.Until(() => road.Clients.All(client => client.Call<string>("Reward") == "0 Crystal"));
    }

    /// <summary>Of his lies, the server's log only holds those about who he is; the others' programs see nothing of them.</summary>
    [Fact]
    public void Whatever_a_changed_game_calls_the_match_goes_its_way()
    {
        using var road = new SharedRoad(players: 2);
        road.Server.Call("Pay");
        var (honest, liar) = (road.Clients[0], road.Clients[1]);
        double end = double.MaxValue;
        road.Until(() =>
        {
            if (end == double.MaxValue && honest.Call<string>("Stage") == "Battlefield") end = road.Now + 6;
            liar.Call<int>("Rave", 6);
            return road.Now > end;
        });
        Assert.InRange(liar.Call<int>("Rave", 0), 2000, int.MaxValue);
        Assert.Equal(("Red Red Blue Blue", 2), (honest.Call<string>("Teams"), road.Server.Call<int>("Players")));
        road.Server.Call("JumpTo", 1);
        road.Until(() => honest.Call<int>("CrystalsOfResults") >= 0);
        liar.Call<List<string>>("TakeErrors");
        Assert.All(road.Server.Call<List<string>>("TakeErrors"), static error => Assert.Matches("not who he says|can't be null|settle a battle", error));
    }

    [Fact]
    public void What_the_server_counts_is_told_by_the_program_of_the_player_it_concerns()
    {
        using var road = new SharedRoad(players: 2);
        road.Until(() => road.AllAreAt("Battlefield"));
        for (int avatar = 0; avatar < 4; avatar++) road.Server.Call("Give", avatar, avatar + 1);
        road.Until(() => road.Clients.All(client => client.Call<int>("OwnCrystals") > 0));
        int[] own = [.. road.Clients.Select(client => client.Call<int>("OwnCrystals"))];
        road.Server.Call("JumpTo", 1);
        road.Until(() => road.Clients.All(client => client.Call<int>("CrystalsOfResults") >= 0));
        Assert.Equal(own, road.Clients.Select(client => client.Call<int>("CrystalsOfResults")));
        Assert.NotEqual(own[0], own[1]);
    }

    [Fact]
    public void Who_hangs_from_his_knock_out_to_his_return_can_play_on()
    {
        using var road = new SharedRoad(players: 1);
        road.Until(() => road.AllAreAt("Battlefield"));
        road.Server.Call("KnockOut", road.Clients[0].Call<int>("OwnAvatar"));
        road.Hang(road.Clients[0], 9);
        double since = road.Now;
        road.Until(() => road.Now > since + 3);
        Assert.Equal("Battlefield", road.Clients[0].Call<string>("Stage"));
    }

    [Theory]
    [InlineData("VersusScreen")]
    [InlineData("PreparationState")]
    public void Who_is_still_on_his_way_when_the_fight_begins_goes_after_the_others(string stage)
    {
        using var road = new SharedRoad(players: 2);
        var slow = road.Clients[1];
        road.Until(() => slow.Call<string>("Stage") == stage);
        road.Hang(slow, 24);
        Assert.Equal("Battlefield", road.Clients[0].Call<string>("Stage"));
        road.Until(() => slow.Call<string>("Stage") == "Battlefield");
        Assert.Equal((2, 2), (road.Server.Call<int>("Players"), road.Server.Call<int>("Bots")));
    }

    [Fact]
    public void Who_hangs_before_the_start_until_he_is_knocked_out_still_begins()
    {
        using var road = new SharedRoad(players: 2);
        var slow = road.Clients[1];
        road.Until(() => slow.Call<string>("Teams") == "Red Red Blue Blue");
        road.Hang(slow, 20);
        for (int avatar = 0; avatar < 4; avatar++) road.Server.Call("KnockOut", avatar);
        road.Hang(slow, 1);
        road.Until(() => slow.Call<bool>("HasBegun") && slow.Call<string>("Stage") == "Battlefield");
    }

    [Fact]
    public void Who_waits_for_nobody_gains_nothing_by_it_before_the_fight_begins_for_all()
    {
        using var road = new SharedRoad(players: 2);
        var (slow, rusher) = (road.Clients[0], road.Clients[1]);
        road.Until(() => road.AllAreAt("VersusScreen"));
        string weapons = road.Server.Call<string>("Weapons"), field = "";
        road.Until(() => Rush("Teams") == "Red Red Blue Blue");
        road.Kill(slow);
        field = road.Server.Call<string>("Field");
        double since = road.Now;
        road.Until(() =>
        {
            string now = Rush("Field");
            if (road.Server.Call<bool>("HasBegun")) return true;
            Assert.Equal(field, now);
            return false;
        });
        Assert.InRange(road.Now - since, 3, 20);
        Assert.Equal(weapons, road.Server.Call<string>("Weapons"));

        string Rush(string question)
        {
            rusher.Call("Rush");
            return road.Server.Call<string>(question);
        }
    }

    [Theory]
    [InlineData(1, 60, 90)]
    [InlineData(2, 9, 18)]        // nor the other one for as long as a slow program may need
    public void Who_never_says_that_he_sees_the_avatars_does_not_keep_the_server_for_ever(int players, double least, double most)
    {
        using var road = new SharedRoad(players);
        road.Until(() => road.Clients[0].Call<string>("Stage") == "VersusScreen");
        road.Clients[0].Call("Stay");
        double since = road.Now;
        road.Until(() => road.Server.Call<bool>("HasBegun"));
        Assert.InRange(road.Now - since, least, most);
    }

    [Theory]
    [InlineData("LoadingMap", false)]
    [InlineData("WaitingRoom", true)]
    [InlineData("PreparationState", false)]
    [InlineData("Battlefield", true)]
    [InlineData("Battlefield", false)]
    public void Whoever_leaves_or_crashes_lets_the_others_play_and_a_bot_fights_for_him(string stage, bool leaves)
    {
        using var road = new SharedRoad(players: 2);
        var client = road.Clients[1];
        road.Until(() => client.Call<string>("Stage") == stage);
        if (leaves) client.Call("Leave");
        else road.Kill(client);

        road.Until(() => road.Clients[0].Call<string>("Stage") == "Battlefield" && road.Server.Call<int>("Bots") == 3);
        Assert.Equal("Red Red Blue Blue", road.Clients[0].Call<string>("Teams"));
        road.Until(() => road.Server.Call<int>("Players") == 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // somebody without a seat stays in the session
    public void When_all_have_left_the_server_is_soon_there_for_others(bool isWatched)
    {
        using var road = new SharedRoad(players: 1);
        road.Until(() => road.AllAreAt("Battlefield"));
        if (isWatched)
        {
            var watcher = road.Start(EGameMode.Client);
            road.Until(() => watcher.Call<string>("Stage") == "LoadingMap");
            watcher.Call("Stay");
            road.Until(() => road.Server.Call<int>("Players") == 2);
        }
        road.Clients[0].Call("Leave");
        double since = road.Now;
        road.Until(() => road.Server.Call<bool>("HasLeft"));
        Assert.InRange(road.Now - since, 0, 20);
    }

    [Fact]
    public void Who_comes_too_late_or_loses_the_server_is_told_and_does_not_wait()
    {
        using var road = new SharedRoad(players: 1);
        road.Until(() => road.AllAreAt("Battlefield"));
        var late = road.Start(EGameMode.Client);
        road.Until(() => late.Call<string>("Notice").Contains("already started"));
        road.Until(() => late.Call<bool>("HasLeft"));

        road.Server.Call("Leave");
        double since = road.Now;
        road.Until(() => road.Clients[0].Call<string>("Stage") == "ServerLost");
        Assert.InRange(road.Now - since, 0, 1);
        road.Until(() => road.Clients[0].Call<bool>("HasLeft"));
    }
}
