/*
 * Tests when a waiting room lets its match begin, who is counted as late and what becomes of those
 * who leave, stay silent or find no seat. Each test builds a SharedRoad, with a server and some
 * clients on one clock, waits with Until for a state and then measures game time from road.Now.
 * Where a test ends with Until, a state that never comes shows as its TimeoutException. Clients
 * holds only the players of the constructor; those who come later are kept in a local variable but
 * get frames all the same.
 */
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>Who gets a seat before a match, and how long the others wait for him.</summary>
public sealed class WaitingRoomTests
{
    [Fact]
    public void In_a_private_room_friends_begin_when_all_of_them_are_ready_and_no_sooner()
    {
        using var road = new SharedRoad(players: 2, isPrivate: true);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        road.Clients[0].Call("GetReady");
        double since = road.Now;
        // Long enough to show that no countdown runs here, yet below the 150 s of game time after
        // which Until may give up.
        road.Until(() => road.Now > since + 130);
        // The server's answer comes first, then those of the two clients.
        Assert.Equal(["WaitingRoom", "WaitingRoom", "WaitingRoom"], road.Ask("Stage"));
        road.Clients[1].Call("GetReady");
        road.Until(() => road.AllAreAt("Battlefield"));
    }

    [Fact]
    public void Who_presses_ready_again_while_nobody_answers_stays_ready()
    {
        using var road = new SharedRoad(players: 2, isPrivate: true);
        // Press is tried in each frame until it returns true, that is until the button can be
        // pressed.
        road.Until(() => road.Clients[0].Call<bool>("Press", "ReadyButton"));
        // No frame has run since the press, so the server cannot have answered it, and the client
        // goes on for 4 s without it.
        road.Hang(road.Server, 4);
        // The server is back but has not had a frame yet: this second press must not take the
        // first one back, or the start below would never come.
        road.Clients[0].Call<bool>("Press", "ReadyButton");
        road.Until(() => road.Clients[1].Call<bool>("Press", "ReadyButton"));
        road.Until(() => road.Server.Call<bool>("IsStarting"));
    }

    [Fact]
    public void Whom_the_server_did_not_call_when_it_had_its_map_comes_into_the_room_all_the_same()
    {
        using var road = new SharedRoad(players: 1, isPrivate: true);
        // The first client has to be in the room before the map is taken away, so that only the
        // newcomer meets a server without one.
        road.Until(() => road.Clients[0].Call<string>("Stage") == "WaitingRoom");
        road.Server.Call("HaveMap", false);
        var next = road.Start(EGameMode.Client);
        road.Until(() => next.Call<bool>("KnowsMatch"));
        road.Server.Call("HaveMap", true);
        road.Until(() => next.Call<string>("Stage") == "WaitingRoom");
    }

    [Fact]
    public void A_room_that_all_have_left_is_as_new()
    {
        using var road = new SharedRoad(players: 1, isPrivate: true);
        road.Until(() => road.Clients[0].Call<int>("Seats") == 4);
        road.Clients[0].Call("GetReady");
        road.Until(() => road.Server.Call<bool>("IsStarting"));
        road.Clients[0].Call("Leave");
        // The newcomer must not start before the server has noticed that the room is empty, else
        // he would join the old one.
        road.Until(() => road.Server.Call<int>("Players") == 0);

        var next = road.Start(EGameMode.Client);
        road.Until(() => next.Call<string>("Stage") == "WaitingRoom" && next.Call<int>("Seats") == 4);
        // The old player's readiness had set the start going; it must not have outlived him.
        Assert.False(next.Call<bool>("IsStarting"));
        next.Call("GetReady");
        double since = road.Now;
        road.Until(() => next.Call<string>("Stage") != "WaitingRoom");
        Assert.InRange(road.Now - since, 0, 6);
    }

    /// <summary>
    /// The numbers are how many clients press ready, how many the server then counts as late, and
    /// at how many seconds left they press. The default of int.MaxValue is met by any countdown, so
    /// they press as soon as the seats are known.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]            // both have let the countdown run
    [InlineData(1, 1)]
    [InlineData(2, 0)]
    [InlineData(1, 0, 4)]         // in the last seconds, when he alone made the others late
    public void Only_who_keeps_others_waiting_is_late(int ready, int late, int secondsLeft = int.MaxValue)
    {
        using var road = new SharedRoad(players: 2);
        // The constructor runs no frame after starting the clients, so the server knows how many
        // to expect before any of them can arrive.
        road.Server.Call("Expect", 2);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4) && road.Server.Call<int>("CountDown") <= secondsLeft);
        foreach (var client in road.Clients[..ready]) client.Call("GetReady");
        road.Until(() => road.AllAreAt("Battlefield"));
        Assert.Equal(late, road.Server.Call<int>("Late"));
    }

    [Fact]
    public void Who_joins_late_and_takes_no_seat_keeps_nobody_for_longer_than_another_one()
    {
        using var road = new SharedRoad(players: 1);
        road.Server.Call("Expect", 2);
        road.Until(() => road.Clients[0].Call<int>("Seats") == 4);
        road.Clients[0].Call("GetReady");
        // Counted from the first player's readiness, not from the arrival of the silent one 3 s
        // later: his coming must not start the wait anew.
        double since = road.Now;
        road.Until(() => road.Now > since + 3);
        var silent = road.Start(EGameMode.Client);
        road.Until(() => silent.Call<string>("Stage") == "LoadingMap");
        // Called while he still loads the map, so he is there but never gets as far as a seat.
        silent.Call("Stay");
        road.Until(() => road.Clients[0].Call<string>("Stage") != "WaitingRoom");
        Assert.InRange(road.Now - since, 15, 23);
    }

    /// <summary>
    /// The server expects two in all rows; come says how many are really started. Leaving needs a
    /// second client, so leaves goes only with come of 2.
    /// </summary>
    [Theory]
    [InlineData(2, true, 0, 6)]       // the other one has come and left
    [InlineData(1, false, 13, 19)]    // he never comes: others arrive 6 s after the server is open
    [InlineData(2, false, 18, 26)]    // or he never gets ready
    public void Who_is_ready_does_not_wait_long_for_a_matched_player_who_is_not(int come, bool leaves, double atLeast, double atMost)
    {
        using var road = new SharedRoad(come);
        road.Server.Call("Expect", 2);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        if (leaves) road.Clients[1].Call("Leave");
        road.Clients[0].Call("GetReady");
        double since = road.Now;
        road.Until(() => road.Clients[0].Call<string>("Stage") != "WaitingRoom");
        Assert.InRange(road.Now - since, atLeast, atMost);
        road.Until(() => road.Clients[0].Call<string>("Stage") == "Battlefield");
        // Both teams have two members, even when the second player left or never came.
        Assert.Equal("Red Red Blue Blue", road.Clients[0].Call<string>("Teams"));
    }

    /// <summary>Nobody else was punctual, so only he was waited for.</summary>
    [Fact]
    public void Who_is_ready_and_then_says_nothing_keeps_nobody_from_the_fight()
    {
        using var road = new SharedRoad(players: 2);
        road.Server.Call("Expect", 2);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        road.Clients[0].Call("GetReady");
        road.Until(() => road.Clients[0].Call<string>("Stage") == "VersusScreen");
        road.Clients[0].Call("Stay");
        // Waits for the bad end as well, so that a lost server fails at once in the check below
        // and not by timeout.
        road.Until(() => road.Clients[1].Call<string>("Stage") is "Battlefield" or "ServerLost");
        Assert.Equal("Battlefield", road.Clients[1].Call<string>("Stage"));
    }

    [Fact]
    public void One_who_is_late_and_one_who_then_says_nothing_cost_the_others_no_more_than_one_of_them()
    {
        using var road = new SharedRoad(players: 3);
        road.Server.Call("Expect", 3);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        var (ready, late, silent) = (road.Clients[0], road.Clients[1], road.Clients[2]);
        ready.Call("GetReady");
        silent.Call("GetReady");
        double since = road.Now;
        // The late one gets ready only after 16 s, which leaves 4 to 12 s of the range below for
        // all that follows.
        road.Until(() => road.Now > since + 16);
        late.Call("GetReady");
        road.Until(() => ready.Call<string>("Stage") == "VersusScreen");
        // Both fall silent on the versus screen, so the one still running must not wait for them
        // one after the other.
        late.Call("Stay");
        silent.Call("Stay");
        road.Until(() => ready.Call<string>("Stage") == "Battlefield");
        // The countdown and the versus screen are never left out.
        Assert.InRange(road.Now - since, 20, 20 + 8);
    }

    /// <summary>In the last second, when he knew what all others had.</summary>
    [Fact]
    public void Who_was_ready_picks_no_other_weapon()
    {
        using var road = new SharedRoad(players: 2);
        road.Server.Call("Expect", 2);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        // Taken before anyone is ready, as the state that must still hold on the battlefield.
        string weapons = road.Server.Call<string>("Weapons");
        road.Clients[0].Call("GetReady");
        // No frame lies between this and GetReady, so the server has not yet answered the
        // readiness when the rush begins.
        road.Clients[0].Call("Rush");
        road.Until(() => road.AllAreAt("Battlefield"));
        Assert.Equal(weapons, road.Server.Call<string>("Weapons"));
        Assert.Equal("Vuzizo", road.Server.Call<string>("ComeAgain", "Vuzizo", "Ridev"));
    }

    /// <summary>They had one match after the other to themselves: nobody else could come in the moment between two.</summary>
    [Fact]
    public void An_open_match_waits_for_others_though_all_who_are_there_are_ready()
    {
        // Four players fill all seats, and without Expect the server is not told of a fixed
        // number.
        using var road = new SharedRoad(players: 4);
        road.Until(() => road.Clients.All(client => client.Call<int>("Seats") == 4));
        double since = road.Now;
        foreach (var client in road.Clients) client.Call("GetReady");
        road.Until(() => road.Server.Call<string>("Stage") != "WaitingRoom");
        Assert.InRange(road.Now - since, 13, 21);
    }

    /// <summary>He had a seat too, so it was three against two; and all waited until the countdown ended.</summary>
    [Fact]
    public void Whom_no_seat_is_left_for_is_told_at_once()
    {
        using var road = new SharedRoad(players: 5);
        // Which of the five finds no seat is left open, so any client may have the notice; the
        // server must also have dropped him from its players.
        road.Until(() => road.Clients.Any(client => client.Call<string>("Notice").Length > 0) && road.Server.Call<int>("Players") == 4);
        road.Until(() => road.Server.Call<string>("Stage") != "WaitingRoom");
        Assert.Equal(4, road.Server.Call<int>("Seats"));
    }

    [Fact]
    public void Who_takes_no_seat_does_not_end_the_match_for_those_who_do()
    {
        using var road = new SharedRoad(players: 1);
        // Set before the client has had its first frame, so it never takes a seat, not even for a
        // moment.
        road.Clients[0].Call("TakeNoSeat");
        // Counted from the start of the road, whose clock begins at zero; a match that ended for
        // want of seated players would be gone by then.
        road.Until(() => road.Now > 90);
        var next = road.Start(EGameMode.Client);
        road.Until(() => next.Call<string>("Stage") is "Battlefield" or "ServerLost");
        Assert.Equal("Battlefield", next.Call<string>("Stage"));
    }
}
