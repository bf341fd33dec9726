/*
 * Lets several players, each in a separate program, form parties while one of them, mal, breaks
 * the rules. Start launches a player, Gather makes a party led by the first one named and returns
 * its code, and Call sends a command by its name. Since the programs run side by side, a test
 * gives its orders and then polls with Until for what the others see; Pass lets time go by where a
 * wrong effect might come late. m_Running holds the started players for checks on the whole group.
 */
using System.Globalization;
using PawBrawl.Harness;

namespace PawBrawl.EndToEnd;

/// <summary>One of a party has a changed game.</summary>
public sealed class StrangerTests : FriendsTests
{
    [Fact]
    public void Nobody_leads_a_party_but_its_leader_poses_as_another_or_stays_against_his_will()
    {
        var (ada, ben, mal) = (Start(), Start(), Start());
        string code = Gather(isPrivate: false, ada, ben);
        ben.Call("Close");
        Pass(1);
        mal.Call("Join", code, false);
        Until(() => Members(ada) == 3 && Members(ben) == 3 && Members(mal) == 3);
        string adasName = ada.Call<string>("Name");
        mal.Call("Usurp", "nowhere@WestEurope");
        // The script does nothing but wait, which gives the attempt above time to have an effect.
        // Afterwards ada and ben must both still see three members, ada as leader, no room and no
        // seats.
        ben.Call("Play", "wait 120");
        Until(() => !ben.Call<bool>("IsPlaying"));
        Assert.Equal([(3, adasName, "", 0), (3, adasName, "", 0)], new[] { ada, ben }.Select(friend => (Members(friend), friend.Call<string>("Leader"), Room(friend), friend.Call<int>("Seats"))));

        // The party's session knows whose ticket he came with.
        mal.Call("Pose", ada.Call<string>("Id"));
        Until(() => Members(ada) == 2 && Members(ben) == 2 && Members(mal) == 0);
        Assert.Equal(adasName, ben.Call<string>("Leader"));

        ben.Call("IgnoreLeader");
        // Places count from 0 with the leader, so with mal gone 1 is ben. He has been told to
        // ignore his leader, and yet must end up outside.
        ada.Call("SendAway", 1);
        Until(() => Members(ada) == 1 && Members(ben) == 0);

        // Nor could he open it for himself while its members are away, to lead it when they come back: there is none for him any more.
        ben.Call("TypeCode", code);
        Until(() => ben.Call<string>("Report").Contains("Refused.SentAway"));
        ben.Call("ForgetRefusal", "Refused.SentAway");
    }

    [Fact]
    public void Whoever_stays_in_a_party_has_it_only_once_its_founder_has_left_for_good()
    {
        var (ada, mal, ben) = (Start(), Start(), Start());
        string code = Gather(isPrivate: false, ada, mal);
        ben.Call("Join", code, false);
        Until(() => m_Running.TrueForAll(friend => Members(friend) == 3));
        // GoAway and Leave are different things here: after GoAway the lead is kept for ada and
        // she gets it back, after Leave, further down, it passes to mal and stays with him when
        // she returns.
        ada.Call("GoAway");
        Until(() => Members(ada) == 0 && Members(mal) == 2 && Members(ben) == 2);
        const string c_Refusal = "Refused.LeaderExpected";
        mal.Call("SendAway", 1);
        Until(() => mal.Call<bool>("HasLogged", c_Refusal));
        mal.Call("ForgetRefusal", c_Refusal);
        // The refusal is logged already; the pause shows that ben is not sent away after all a
        // moment later.
        Pass(1);
        Assert.Equal((2, 2), (Members(mal), Members(ben)));
        ada.Call("TypeCode", code);
        Until(() => Members(ada) == 3 && Members(mal) == 3 && mal.Call<string>("Leader") == ada.Call<string>("Name"));

        // He is the next, at once, and stays so.
        ada.Call("Leave");
        Until(() => Members(ada) == 0 && Members(mal) == 2);
        ada.Call("TypeCode", code);
        Until(() => Members(ada) == 3 && ada.Call<string>("Leader") == mal.Call<string>("Name"));
        // Ada came back last, so the places are mal, ben, ada, and 1 is ben. That this works now
        // proves that mal really has the lead.
        mal.Call("SendAway", 1);
        Until(() => Members(ben) == 0 && Members(mal) == 2 && Members(ada) == 2);
    }

    [Fact]
    public void Who_comes_to_a_party_for_a_moment_does_not_end_its_search()
    {
        var (ada, mal) = (Start(), Start());
        string code = Gather(isPrivate: false, ada, mal);
        mal.Call("Leave");
        Until(() => Members(ada) == 1 && Members(mal) == 0);
        ada.Call("Play", "play");
        Until(() => IsSearching(ada));
        mal.Call("TypeCode", code);
        Until(() => Members(ada) == 2);
        mal.Call("Leave");
        Until(() => Members(ada) == 1);
        Pass(1);
        // He may have tried to join it.
        if (mal.Call<bool>("HasLogged", "There is no such search.")) mal.Call("ForgetRefusal", "There is no such search.");
        // Between the two there is a moment in which a server is found for her.
        Until(() => IsSearching(ada) || Room(ada) != "");
    }

    [Fact]
    public void Who_is_back_first_after_a_match_shuts_nobody_out()
    {
        var (ada, ben, mal) = (Start(), Start(), Start());
        string code = Gather(isPrivate: false, ada, ben, mal);
        foreach (var friend in m_Running) friend.Call("GoAway");
        // So long their session waits for them.
        Pass(25);
        mal.Call("Join", code, false);
        Until(() => Members(mal) == 1);
        mal.Call("Close");
        Pass(1);
        // Ben goes before ada on purpose: she is the last of the three to return and must lead
        // nevertheless, so the order of return does not decide it.
        foreach (var friend in new[] { ben, ada }) friend.Call("Join", code, false);
        Until(() => m_Running.TrueForAll(friend => Members(friend) == 3 && friend.Call<string>("Leader") == ada.Call<string>("Name")));
    }

    [Fact]
    public void Nobody_holds_up_a_party_by_silence_nor_keeps_others_in_his_own()
    {
        var (ada, mal) = (Start(), Start());
        Gather(isPrivate: false, ada, mal);
        mal.Call("Pose", "");
        ada.Call("Play", "screen FriendParty\nat FriendParty 30s");
        Until(() => ada.Call<string>("Places") == $"{ada.Call<string>("Name")} {mal.Call<string>("Name")}" && ada.Call<bool>("CanPress", "PlayButton") && ada.Call<bool>("CanPress", "RemovePlayerButton1"));
        ada.Call("SendAway", 1);
        Until(() => Members(ada) == 1 && Members(mal) == 0 && !ada.Call<bool>("IsPlaying"));

        Gather(isPrivate: false, mal, ada);
        mal.Call("Mislead");
        Pass(40);
        // First she must be off the party's screen, drawn into one of his searches; otherwise the
        // wait after it could be met before any search had begun.
        Until(() => ada.Call<string>("Screen") != "FriendParty");
        // Between two of his searches there is time to look at the screen.
        Until(() => ada.Call<string>("Screen") == "FriendParty" && ada.Call<bool>("CanPress", "QuitPartyBtn"));
        ada.Call("Play", "wait 60\npress QuitPartyBtn\npress Validate\nat MainMenuLobby 30s");
        Until(() => Members(ada) == 0 && !ada.Call<bool>("IsPlaying"));
        ada.Call("ForgetRefusal", "There is no such search.");
    }

    [Fact]
    public void Who_is_kept_in_a_search_can_leave_his_party()
    {
        var (mal, ada) = (Start(), Start());
        Start(); // somebody who could join, or the search would be over at once
        Gather(isPrivate: false, mal, ada);
        mal.Call("Detain");
        Until(() => IsSearching(ada));
        // Escape must not take her out: after it she still has to be on the matching screen. Only
        // the cancel button, which reads "Leave party" for her, leads to the lobby, and it takes
        // her out of the party, not just out of the search.
        ada.Call("Play", "see \"Leave party\"\nkey Escape down\nwait 2\nkey Escape up\nwait 10\nat MainMenuLobbyMatching 1s\npress MatchingCancelButton\nat MainMenuLobby 30s");
        Until(() => !ada.Call<bool>("IsPlaying") && Members(ada) == 0 && Members(mal) == 1);
    }

    /// <summary>She would be missed there.</summary>
    [Fact]
    public void Who_could_leave_a_search_stays_once_strangers_were_found_for_it()
    {
        var (mal, ada, ben) = (Start(), Start(), Start());
        Gather(isPrivate: false, mal, ada);
        Gather(isPrivate: false, ben);
        mal.Call("Detain");
        Until(() => ada.Call<bool>("CanPress", "MatchingCancelButton"));
        ben.Call("Play", "play");
        // Either status will do, since the search may have moved on to the next one between two
        // polls. From then on the button must be shut.
        Until(() => ada.Call<bool>("HasLogged", "Matchmaking status: WaitingForServer") || ada.Call<bool>("HasLogged", "Matchmaking status: Matched"));
        Assert.False(ada.Call<bool>("CanPress", "MatchingCancelButton"));
        Until(() => Room(ada) != "" && Room(ben) != "");
        Assert.Equal(Room(ben), Room(ada));
    }

    /// <summary>They would wait for her, and after the second time she would meet nobody but bots.</summary>
    [Fact]
    public void Nobody_follows_his_leader_away_from_strangers_who_were_found()
    {
        var (mal, ada, ben) = (Start(), Start(), Start());
        Gather(isPrivate: false, mal, ada);
        Gather(isPrivate: false, ben);
        mal.Call("Lure", ada.Call<string>("Id"));
        // The trick has to be in place before anyone searches, or the test could pass without it.
        Until(() => mal.Call<bool>("HasTrick"));
        foreach (var player in new[] { mal, ben }) player.Call("Play", "play");
        Until(() => Room(ada) != "" && Room(ben) != "");
        Assert.Equal(Room(ben), Room(ada));
    }

    [Fact]
    public void In_a_match_that_pays_he_gets_what_he_owns_and_by_leaving_it_nothing()
    {
        var (ada, mal) = (Start(), Start());
        Gather(isPrivate: false, ada, mal);
        // Taken from mal before the match and used for ada as well, so the test relies on two new
        // players starting with the same rating.
        var (_, start) = Record(mal);
        ada.Call("Play", "play");
        Until(() => m_Running.All(player => HasBeenAt("WaitingRoom", player) && ada.Call<string>("Seat", player.Call<string>("Id")) != ""));
        mal.Call("Cheat", ada.Call<string>("Entity"));
        foreach (var player in m_Running) player.Call("GetReady");
        UntilAllHaveBeenAt("Battlefield");
        mal.Call("Cheat", ada.Call<string>("Entity"));
        // Whoever only stands there is not paid.
        ada.Call("Play", "key Alpha1 down\nwait 10\nkey Alpha1 up\nkey E down\nwait 30\nkey E up");
        Until(() => !ada.Call<bool>("IsPlaying"));
        // Both cheats, in the waiting room and on the battlefield, must have changed nothing: ada
        // is told the same for his seat as for her own.
        Assert.Equal(ada.Call<string>("Seat", ada.Call<string>("Id")), ada.Call<string>("Seat", mal.Call<string>("Id")));

        mal.Call("LeaveMatch");
        ada.Call("Play", "at ResultScreen 60s");
        Until(() => !ada.Call<bool>("IsPlaying"));
        Until(() => Record(ada).Battles == 1);
        // Their side has lost for both of them, or won for her alone.
        Assert.Equal((0, Record(ada).Rating < start), (Record(mal).Battles, Record(mal).Rating < start));
        Assert.True(Record(mal).Rating <= start);

        (int Battles, float Rating) Record(SeparateProgram player)
        {
            player.Call("AskRecord");
            Until(() => player.Call<string>("Record") != "");
            // Expects two parts: "3 1012.5" gives 3 battles and a rating of 1012.5, anything else
            // zeros. The invariant culture keeps the decimal point independent of the machine's
            // language.
            return player.Call<string>("Record").Split(' ') is [var battles, var rating] ? (int.Parse(battles, CultureInfo.InvariantCulture), float.Parse(rating, CultureInfo.InvariantCulture)) : default;
        }
    }
}
