/*
 * Checks parties before a match: invitations, codes, rooms, reconnecting, refusals and called-off
 * searches. Each player is a game program of its own, and the test steers it through Call. Play
 * only hands over a script and returns; its lines are carried out while Until lets the games in
 * m_Running go on. So each step waits for what the last one should have caused before it reads or
 * presses anything else. IsPlaying looks at the latest script alone and throws when one of its
 * lines has failed, so waiting for its end checks the script too.
 */
namespace PawBrawl.EndToEnd;

/// <summary>How friends find each other, and what they do until a match begins.</summary>
public sealed class PartyTests : FriendsTests
{
    /// <summary>By their screens alone, as players would.</summary>
    [Fact]
    public void Friends_find_each_other_by_invitation_and_by_code()
    {
        var (ada, ben) = (Start(), Start());
        string adasName = ada.Call<string>("Name"), bensName = ben.Call<string>("Name");
        Befriend(ada, ben);

        // The shop that he is looking at closes when he joins.
        ben.Call("Play", "press ShopButton");
        // Cancel is the answer that makes a new party here, while Validate asks for a code. Escape
        // must therefore do neither and leave her at PartySelection, or the second press would
        // find no button.
        ada.Call("Play", "press PrivateRoomButton\nat PartySelection 20s\npress CreatePartyButton\nwait 60\nkey Escape\nwait 60\nat PartySelection 5s\npress CreatePartyButton\npress Cancel\nat FriendParty 30s\npress PlusButton\nat InviteParty 30s\npress CardTemplate(Clone)\npress SendInviteButton");
        Until(() => ben.Call<string>("Question").Contains(adasName));
        ben.Call("Play", "press Validate\nat FriendParty 30s");
        // Both lists must agree, and she stands first because the party was hers before he came.
        Until(() => ben.Call<string>("Places") == $"{adasName} {bensName}" && ada.Call<string>("Places") == $"{adasName} {bensName}");
        // This script stays at its third line until the removal below, so it ends only after he
        // has read the message and gone home.
        ben.Call("Play", "press LoadoutButton\nat BuddiesSelectionTeamMenu 30s\nsee \"The leader has removed you\"\nwait 60\npress BackButton\nat MainMenuLobby 20s");
        // Without this wait she might remove him while he is still at FriendParty, and the removal
        // from another screen would go untested.
        Until(() => ben.Call<string>("Screen") == "BuddiesSelectionTeamMenu");
        // Places count from 0: she has 0 and he has 1, hence RemovePlayerButton1.
        ada.Call("Play", "press RemovePlayerButton1\nat RemoveFriendPopup 20s\npress ValidateButton");
        Until(() => !ben.Call<bool>("IsPlaying") && ada.Call<string>("Places") == adasName);
        // The first question is closed and must keep her in the party, or the second press would
        // find no button. Only Validate takes her home.
        ada.Call("Play", "press QuitPartyBtn\npress Close\nwait 30\npress QuitPartyBtn\npress Validate\nat MainMenuLobby 30s");
        Until(() => ada.Call<string>("Screen") == "MainMenuLobby" && ada.Call<string>("Code") == "");

        ben.Call("Play", "press PrivateRoomButton\nat PartySelection 20s\npress PrivateRoomButton\npress Cancel\nat PrivateRoomParty 30s");
        // The next script has his code written into it when it is built, so his room must exist by
        // then.
        Until(() => Members(ben) == 1);
        // The code is typed in small letters on purpose: it must be found all the same.
        ada.Call("Play", $"press PrivateRoomButton\nat PartySelection 20s\npress PrivateRoomButton\npress Validate\nat MainMenuLobbyJoinParty 30s\npress RoomNameInputField\ntype {ben.Call<string>("Code").ToLowerInvariant()}\nkey Return\nat PrivateRoomParty 30s\npress SwapTeamButton");
        // A room has six places, three to a team. She comes in beside him, and the swap takes her
        // to place 3, the first of the other team.
        Until(() => ben.Call<string>("Places") == $"{bensName} - - {adasName} - -");
        ben.Call("Play", "press Slot3/RemovePlayerButtonRoot/RemovePlayerButton\npress Validate");
        Until(() => ada.Call<string>("Screen") == "MainMenuLobby" && ben.Call<string>("Places") == $"{bensName} - - - - -");
        // Whoever was sent away comes back when he is invited.
        ben.Call("Play", "press InviteFriendsButton\nat InviteParty 30s\npress CardTemplate(Clone)\npress SendInviteButton");
        Until(() => ada.Call<string>("Question").Contains(bensName));
        // Her old place is not kept for her: she comes in on his team again and has to swap once
        // more.
        ada.Call("Play", "press Validate\nat PrivateRoomParty 30s\npress SwapTeamButton");
        Until(() => ben.Call<string>("Places") == $"{bensName} - - {adasName} - -");
        ben.Call("Play", "press FreeForAllToggle\npress PlayButton");
        Until(() => m_Running.All(friend => friend.Call<bool>("IsSeated")));
        foreach (var friend in m_Running) friend.Call("LeaveMatch");
        // Everything is as it was, for the next match.
        Until(() => m_Running.All(friend => friend.Call<string>("Screen") == "PrivateRoomParty" && Members(friend) == 2 && friend.Call<bool>("IsOn", "FreeForAllToggle")));
        Until(() => ben.Call<string>("Places") == $"{bensName} - - {adasName} - -");
    }

    /// <summary>Each waits in a party of his own; one of them is asked to come over.</summary>
    [Fact]
    public void Friends_who_invite_each_other_at_once_meet()
    {
        var (ada, ben) = (Start(), Start());
        Befriend(ada, ben);
        foreach (var friend in m_Running) friend.Call("Play", "party new\nscreen FriendParty\nat FriendParty 30s\npress PlusButton\nat InviteParty 30s\npress CardTemplate(Clone)\npress SendInviteButton");
        // Exists, not All: of two invitations that cross, one question is enough.
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying")) && m_Running.Exists(friend => friend.Call<string>("Question") != ""));
        // Single also fails if both are asked, for then each might leave for the party that the
        // other is giving up.
        m_Running.Single(friend => friend.Call<string>("Question") != "").Call("Play", "press Validate\nat FriendParty 30s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying") && friend.Call<string>("Places").Split(' ').Length == 2));
        Assert.Equal(ada.Call<string>("Places"), ben.Call<string>("Places"));

        // Nor does a gap in the network part them.
        ben.Call("Play", "network off\nwait 60\nnetwork on\nat FriendParty 30s");
        // Both counts are 2 before the network goes too, so only the end of his script shows that
        // the gap is over.
        Until(() => !ben.Call<bool>("IsPlaying") && m_Running.All(friend => Members(friend) == 2));
    }

    /// <summary>The device has its network all the while; the party hears nothing of him for ten seconds and lets him go.</summary>
    [Fact]
    public void Whose_way_to_his_party_was_cut_comes_back_by_himself()
    {
        var (ada, ben) = (Start(), Start());
        string code = Gather(isPrivate: false, ada, ben);
        // Until gives frames to the games in m_Running alone. Taken out, his stands still and
        // sends nothing.
        m_Running.Remove(ben);
        Until(() => Members(ada) == 1);
        m_Running.Add(ben);
        // Nobody calls Join for him: his own game has to find the way back once it runs again.
        Until(() => Members(ada) == 2 && Members(ben) == 2);
        // The same code shows that it is the old party, not a new one.
        Assert.Equal(code, ben.Call<string>("Code"));
        Assert.True(ben.Call<bool>("HasLogged", "Party error: ConnectionTimeout"));
    }

    [Fact]
    public void Who_has_closed_the_game_is_asked_whether_he_goes_back_to_his_party()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        Restart(ada);
        ada.Call("Play", "see \"in a party with friends\"\npress Validate\nat FriendParty 30s");
        Until(() => m_Running.All(static friend => Members(friend) == 2) && !ada.Call<bool>("IsPlaying"));
        Assert.True(ada.Call<bool>("Leads"));

        // Who has left it is not.
        ada.Call("Leave");
        // The party must have seen her go before her game is closed, or this would be the same
        // case as above.
        Until(() => Members(ben) == 1);
        Restart(ada);
        // That no question comes can only be told after giving it time, hence the wait once the
        // lobby is there.
        ada.Call("Play", "at MainMenuLobby 60s\nsee \"Lv. 1\"\nwait 30");
        Until(() => !ada.Call<bool>("IsPlaying"));
        Assert.Equal("", ada.Call<string>("Question"));
    }

    [Fact]
    public void A_friend_who_chooses_other_buddies_is_waited_for_and_brings_them()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        foreach (var friend in m_Running) friend.Call("Play", "screen FriendParty");
        Until(() => m_Running.All(friend => friend.Call<string>("States") == "Ready, Ready"));

        ben.Call("Play", "press LoadoutButton\nat BuddiesSelectionTeamMenu 30s\nwait 30\npress BuddiesCardList/Ridev\npress SwapButton\nwait 30");
        // He counts as away while he chooses, which is what the leader's screen has to show.
        Until(() => ada.Call<string>("States") == "Ready, Away");
        Until(() => !ben.Call<bool>("IsPlaying"));
        ben.Call("Play", "press ReturnToPartyBtn\nat FriendParty 30s");
        Until(() => ada.Call<string>("States") == "Ready, Ready");

        ada.Call("Play", "press PlayButton");
        Until(() => m_Running.All(friend => friend.Call<string>("Buddies") != ""));
        string[] adas = ada.Call<string>("Buddies").Split(' ');
        // Both began with the same three buddies, and he swapped the first two: if hers are A B C,
        // his must arrive as B A C.
        Assert.Equal(string.Join(' ', adas[1], adas[0], adas[2]), ben.Call<string>("Buddies"));
    }

    /// <summary>Each refusal has words of its own.</summary>
    [Fact]
    public void Who_finds_no_place_in_a_party_is_told_why()
    {
        var (ada, ben, cleo, dan) = (Start(), Start(), Start(), Start());
        Refuse(dan, "Z99999", "We found no party");
        // Three fill a party of this kind, so Dan would be the fourth.
        string squad = Gather(isPrivate: false, ada, ben, cleo);
        Refuse(dan, squad, "This party is full");
        string room = Gather(isPrivate: true, ada, ben, cleo);
        // Three of the six places are still free, so the refusal can only come from the closing.
        ada.Call("Close");
        Refuse(dan, room, "This party is closed");

        ada.Call("Play", "screen PrivateRoomParty");
        Until(() => ada.Call<string>("Places").EndsWith("- - -") && !ada.Call<bool>("IsPlaying"));
        // The first team has its three, so he lands at place 3, and the swap back must be refused.
        dan.Call("Play", $"wait 60\nparty {room}\nat PrivateRoomParty 30s\nwait 30\npress SwapTeamButton\nsee \"The other team is full\"");
        Until(() => !dan.Call<bool>("IsPlaying"));
        Assert.EndsWith($"{dan.Call<string>("Name")} - -", ada.Call<string>("Places"));

        // Whoever has tried too many codes does not look for a fault in the next one.
        dan.Call("Play", "party leave\nat MainMenuLobby 30s\nwait 30");
        Until(() => !dan.Call<bool>("IsPlaying"));
        string wrong = room[0] + "99999";
        // Ten wrong codes in a row still get the plain answer; the eleventh, below, gets the other
        // one.
        for (int i = 0; i < 10; i++) Refuse(dan, wrong, "We found no party");
        Refuse(dan, wrong, "That was too often", "Refused.TooOften");
    }

    [Fact]
    public void Whoever_leaves_a_search_strands_nobody()
    {
        // While Cleo is there and might search too, nobody gets bots at once. Beginners search in parties only.
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben);
        Gather(isPrivate: false, cleo);
        ada.Call("Play", "play");
        Until(() => IsSearching(ada) && IsSearching(ben));
        ada.Call("Play", "press MatchingCancelButton\nat FriendParty 30s");
        // The first two are Ada and Ben, in the order of their start; Cleo stays in her own party.
        Until(() => m_Running.Take(2).All(friend => friend.Call<string>("Screen") == "FriendParty"));
        Assert.False(ben.Call<bool>("HasLogged", "Safety net"));

        ada.Call("Play", "play");
        Until(() => IsSearching(ada) && IsSearching(ben));
        End(ben);
        Until(() => !IsSearching(ada));
        // She must not be sent into a match without the friend whose game has ended.
        Assert.Equal("", Room(ada));

        cleo.Call("Play", "play");
        Until(() => IsSearching(cleo));
        cleo.Call("Play", "scene PBDebugMenu\nat Home 30s\npress MainLobbyButton\nat MainMenuLobby 30s\nparty new\nplay");
        // The old search has to be seen ending first, or it would pass for the new one in the next
        // wait.
        Until(() => !IsSearching(cleo));
        Until(() => IsSearching(cleo));
        ada.Call("Play", "play");
        Until(() => IsSearching(ada));
        // Cancelling and starting again happen in one call, with no frame between them, so the new
        // search begins while the old one is only just being called off.
        ada.Call("ChangeMind");
        Until(() => Room(ada) != "" && Room(cleo) != "");
        Assert.Equal(Room(ada), Room(cleo));
    }
}
