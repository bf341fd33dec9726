using PawBrawl.Harness;

namespace PawBrawl.EndToEnd;

/// <summary>Friends who leave a match at different times. It lasts until they have done so, on a busy machine too.</summary>
public sealed class PartyReturnTests() : FriendsTests(seconds: 90)
{
    [Fact]
    public void Who_led_the_party_and_comes_back_last_is_not_left_behind_by_friends_who_search_already()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, cleo);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        string first = Room(ada);
        SeparateProgram[] friends = [ada, ben, cleo];
        Start(); // somebody who could join, or the search would be over at once
        foreach (var friend in friends[1..]) friend.Call("LeaveMatch");
        // Whoever of them came to the party first.
        SeparateProgram? second = null;
        Until(() => Members(ben) == 2 && Members(cleo) == 2 && (second = friends[1..].FirstOrDefault(friend => friend.Call<bool>("CanPress", "PlayButton"))) != null);
        second!.Call("Play", "press PlayButton");
        Until(() => IsSearching(ben) && IsSearching(cleo));
        ada.Call("LeaveMatch");
        Until(() => friends.All(friend => Members(friend) == 3 && friend.Call<string>("Screen") == "FriendParty") && ada.Call<bool>("CanPress", "PlayButton"));
        ada.Call("Play", "press PlayButton");
        Until(() => friends.All(friend => PlaysAgain(friend, first)));
        Assert.Single(friends.Select(Room).Distinct());
    }

    [Fact]
    public void Who_starts_the_game_again_does_not_begin_a_match_while_his_friends_still_fight()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        ada.Call("Play", "play");
        UntilAllHaveBeenAt("WaitingRoom");
        Restart(ada);
        ada.Call("Play", "see \"in a party with friends\"\npress Validate\nat FriendParty 30s\nsee \"Your party's match is still on\"");
        Until(() => !ada.Call<bool>("IsPlaying"));
        Assert.False(ada.Call<bool>("CanPress", "PlayButton"));
        ben.Call("LeaveMatch");
        Until(() => Members(ben) == 2 && ada.Call<bool>("CanPress", "PlayButton"));
    }
}
