using System.Diagnostics;
using PawBrawl.Harness;

namespace PawBrawl.EndToEnd;

/// <summary>Friends go into matches together, and come back.</summary>
public sealed class PartyMatchTests : FriendsTests
{
    [Fact]
    public void A_party_stays_together_through_a_match_also_without_the_one_who_began_it()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        string code = Gather(isPrivate: false, ada, ben, cleo);
        Assert.Equal([true, false, false], m_Running.Select(friend => friend.Call<bool>("Leads")));
        End(ada);
        Until(() => Members(ben) == 2 && Members(cleo) == 2);
        var leader = m_Running.Single(friend => friend.Call<bool>("Leads"));

        leader.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        Assert.Equal(Room(ben), Room(cleo));

        // Back first, he does not begin the next match alone, nor lead his friend from now on.
        var follower = m_Running.Single(friend => friend != leader);
        follower.Call("LeaveMatch");
        follower.Call("Play", "at FriendParty 60s\nsee \"Your party's match is still on\"");
        Until(() => !follower.Call<bool>("IsPlaying"));
        Assert.False(follower.Call<bool>("CanPress", "PlayButton"));
        leader.Call("LeaveMatch");
        Until(() => Members(ben) == 2 && Members(cleo) == 2);
        Assert.Equal(code, cleo.Call<string>("Code"));
        Until(() => leader.Call<bool>("Leads") && leader.Call<bool>("CanPress", "PlayButton"));
        Assert.False(follower.Call<bool>("Leads"));
    }

    [Fact]
    public void Friends_who_both_say_so_play_again()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, cleo);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        string first = Room(ada);
        foreach (var friend in m_Running) friend.Call("GetReady");
        // Whoever leaves the fight is not waited for.
        UntilAllHaveBeenAt("Battlefield");
        End(cleo);
        foreach (var friend in m_Running) friend.Call("Play", "at ResultScreen 60s\npress PlayAgainButton");
        Until(() => m_Running.All(friend => PlaysAgain(friend, first)));
        Assert.Equal(Room(ada), Room(ben));
        // Should she come back, she is waited for after her next match.
        Assert.All(m_Running, static friend => Assert.Equal(0, friend.Call<int>("Deserters")));

        // Once more, but not twice: friends who leave this one are left in peace.
        string second = Room(ada);
        foreach (var friend in m_Running) friend.Call("LeaveMatch");
        Until(() => m_Running.All(friend => Members(friend) == 2 && friend.Call<string>("Screen") == "FriendParty"));
        Pass(4);
        Assert.All(m_Running, friend => Assert.Equal("FriendParty", friend.Call<string>("Screen")));
        m_Running.Single(friend => friend.Call<bool>("Leads")).Call("Play", "play");
        Until(() => m_Running.All(friend => PlaysAgain(friend, second)));

        // Whoever goes home is not waited for.
        foreach (var friend in m_Running) friend.Call("GetReady");
        ben.Call("Play", "at ResultScreen 60s\npress HomeButton\nat MainMenuLobby 30s");
        ada.Call("Play", "at ResultScreen 60s\npress PlayAgainButton\nat WaitingRoom 60s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying")));
        Assert.False(ada.Call<bool>("HasLogged", "Not everyone wants to play"));
    }

    /// <summary>Her friend has skipped the best player, and is at home by the time that she answers.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_looks_at_his_results_goes_into_the_next_match_with_his_friends(bool leads)
    {
        var (ada, ben) = (Start(), Start());
        var (leader, other) = leads ? (ada, ben) : (ben, ada);
        Gather(isPrivate: false, leader, other);
        leader.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        string first = Room(ada);
        foreach (var friend in m_Running) friend.Call("GetReady");
        ben.Call("Play", "at MVP 60s\nwait 120\nkey Space down\nwait 2\nkey Space up\nat ResultScreen 5s\nwait 60\npress PlayAgainButton");
        ada.Call("Play", "at ResultScreen 60s\nsee \"Play again 3\"\npress PlayAgainButton");
        Until(() => m_Running.All(friend => PlaysAgain(friend, first)));
        Assert.Equal(Room(ben), Room(ada));
    }

    /// <summary>After it they wait for each other all the same. What he was just asked does not lie over the arena.</summary>
    [Fact]
    public void Who_hears_of_the_match_late_still_counts_the_friend_who_has_gone_ahead()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        ada.Call("Play", "popup question");
        ben.Call("Depart");
        Until(() => Members(ada) == 1 && ada.Call<string>("Question") != "");
        ada.Call("Depart");
        Until(() => ada.Call<string>("Question") == "");
        Assert.Equal([2, 2], m_Running.Select(friend => friend.Call<int>("Companions")));
    }

    [Fact]
    public void Who_signs_in_after_anothers_match_is_not_led_to_that_ones_party()
    {
        var (ada, ben) = (Start(), Start());
        string code = Gather(isPrivate: false, ada, ben);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        ben.Call("GiveAway");
        Until(() => !ben.Call<bool>("IsSignedIn"));
        foreach (var friend in m_Running) friend.Call("LeaveMatch");
        ben.Call("Play", "newcomer");
        Until(() => Members(ada) == 1 && !ben.Call<bool>("IsPlaying"));
        Assert.Equal((code, ""), (ada.Call<string>("Code"), ben.Call<string>("Code")));
    }

    /// <summary>The party's clock ends the waiting, also when the leader has gone home.</summary>
    [Fact]
    public void Who_wants_to_play_again_is_not_held_by_a_friend_who_says_nothing()
    {
        // Whoever was sent home reads why, and begins a new party in peace.
        var silent = PlayAgainDespite("BringClock").Silent;
        silent.Call("Play", "at MainMenuLobby 60s\nsee \"You did not answer in time\"\npress Close\nparty new\nscreen FriendParty\nat FriendParty 30s\nwait 120\nat FriendParty 1s");
        Until(() => !silent.Call<bool>("IsPlaying"));
    }

    [Fact]
    public void Who_stops_the_partys_clock_keeps_nobody_from_playing_again() =>
        PlayAgainDespite("DropClock").Player.Call("ForgetRefusal", "Cannot start countdown");

    /// <param name="trick">Of a changed game.</param>
    (SeparateProgram Player, SeparateProgram Silent) PlayAgainDespite(string trick)
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, cleo);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        string first = Room(ada);
        foreach (var friend in m_Running) friend.Call("GetReady");
        foreach (var friend in m_Running) friend.Call("Play", "at ResultScreen 60s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying") && Members(friend) == 3));

        var leader = m_Running.Single(friend => friend.Call<bool>("Leads"));
        var player = m_Running.First(friend => friend != leader);
        var silent = m_Running.Single(friend => friend != leader && friend != player);
        foreach (var friend in trick == "DropClock" ? m_Running : [silent]) friend.Call(trick);
        player.Call("Play", "wait 120\npress PlayAgainButton\nwait 30");
        Until(() => !player.Call<bool>("IsPlaying"));
        leader.Call("Play", "press HomeButton");
        Until(() => PlaysAgain(player, first));
        return (player, silent);
    }

    [Fact]
    public void Friends_in_a_private_room_fight_as_its_leader_wants()
    {
        var (ada, ben) = (Start(), Start());
        string code = Gather(isPrivate: true, ada, ben);
        // He does not lead.
        ben.Call("SendAway", 0);
        var cleo = Start();
        cleo.Call("Join", code, true);
        Until(() => m_Running.All(friend => Members(friend) == 3));
        ada.Call("OpenRoom");
        Until(() => m_Running.All(friend => friend.Call<bool>("IsSeated")));
        Assert.All(m_Running, static friend => Assert.True(friend.Call<bool>("IsAmongFriends")));
        foreach (var friend in m_Running) friend.Call("GetReady");
        UntilAllHaveBeenAt("Battlefield");
        Assert.Equal(3, ben.Call<string>("Fighters").Split(' ').Distinct().Count());
        // Not those for two: the server has chosen them before anybody came.
        Assert.Equal("FFA", ben.Call<string>("Rules"));

        // Who leaves it early begins no other one while his friends still look at its end.
        cleo.Call("LeaveMatch");
        cleo.Call("Play", "at PrivateRoomParty 60s\nsee \"match is still on\"");
        foreach (var friend in (SeparateProgram[])[ada, ben]) friend.Call("Play", "at ResultScreen 60s");
        Until(() => m_Running.All(static friend => !friend.Call<bool>("IsPlaying")));
        cleo.Call("Play", "see \"still looking at the results\"");
        Until(() => !cleo.Call<bool>("IsPlaying"));
        Assert.False(cleo.Call<bool>("CanPress", "PlayButton"));
    }

    /// <summary>The others and the server are ready to go by the time that he hears of the end.</summary>
    [Fact]
    public void Whose_line_has_a_gap_at_the_end_of_a_match_still_sees_the_results()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        foreach (var friend in m_Running) friend.Call("GetReady");
        Until(() => ben.Call<bool>("HasLogged", "GameOver"));
        m_Running.Remove(ben);
        var gap = Stopwatch.StartNew();
        Until(() => gap.Elapsed.TotalSeconds > 6.5);
        m_Running.Add(ben);
        foreach (var friend in m_Running) friend.Call("Play", "at ResultScreen 60s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying") && Members(friend) == 2));

        // His device loses its network there, and the party waits for him.
        ben.Call("Play", "network off\nwait 180\nnetwork on");
        Until(() => Members(ben) == 0);
        Until(() => m_Running.All(friend => Members(friend) == 2));

        // Nor does he take his friend from hers by leaving the party, coming back and wanting to play again.
        ben.Call("Leave");
        Until(() => Members(ada) == 1 && Members(ben) == 0);
        ben.Call("Join", ada.Call<string>("Code"), false);
        Until(() => Members(ada) == 2 && Members(ben) == 2);
        ben.Call("PlayAgain");
        Pass(3);
        ada.Call("Play", "at ResultScreen 1s");
        Until(() => !ada.Call<bool>("IsPlaying"));
    }

    /// <summary>His friend has left the party for the match by the time that he hears of it.</summary>
    [Fact]
    public void Whose_program_stood_still_follows_his_friends_into_the_match()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben);
        Gather(isPrivate: false, cleo);
        ada.Call("Play", "play");
        cleo.Call("Play", "play");
        Until(() => ada.Call<bool>("HasLogged", "Departing with a party"));
        m_Running.Remove(ben);
        Pass(2);
        m_Running.Add(ben);
        Until(() => Room(ben) == Room(ada));
    }
}
