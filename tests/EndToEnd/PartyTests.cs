using System.Diagnostics;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.EndToEnd;

/// <summary>Friends who play together, each with his own game, on real services and match servers.</summary>
public sealed class PartyTests : IDisposable
{
    const double c_Patience = 90;

    readonly string m_Data = Directory.CreateTempSubdirectory("parties").FullName;
    readonly LocalServer m_Services;
    readonly List<SeparateProgram> m_Running = [];

    public PartyTests() => m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = m_Data, ContentFolder = ShortMatches.MakeContent(m_Data), Launcher = LocalProcesses.Beside("127.0.0.1", m_Data) });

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
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "WaitingRoom"));
        Assert.Equal(Room(ben), Room(cleo));
        foreach (var friend in m_Running) friend.Call("LeaveMatch");
        Until(() => Members(ben) == 2 && Members(cleo) == 2);
        Assert.Equal(code, cleo.Call<string>("Code"));
    }

    [Fact]
    public void Friends_who_both_say_so_play_again()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, cleo);
        ada.Call("Play", "play");
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "WaitingRoom"));
        string first = Room(ada);
        foreach (var friend in m_Running) friend.Call("GetReady");
        // Whoever leaves the fight is not waited for.
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "Battlefield"));
        End(cleo);
        foreach (var friend in m_Running) friend.Call("Play", "at ResultScreen 60s\npress PlayAgainButton");
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "WaitingRoom" && Room(friend) != first));
        Assert.Equal(Room(ada), Room(ben));

        // Whoever goes home is not waited for.
        foreach (var friend in m_Running) friend.Call("GetReady");
        ben.Call("Play", "at ResultScreen 60s\npress HomeButton\nat MainMenuLobby 30s");
        ada.Call("Play", "at ResultScreen 60s\npress PlayAgainButton\nat WaitingRoom 60s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying")));
        Assert.False(ada.Call<bool>("HasLogged", "Not everyone wants to play"));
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

    /// <summary>The party's clock ends the waiting, also when the leader has gone home.</summary>
    [Fact]
    public void Who_wants_to_play_again_is_not_held_by_a_friend_who_says_nothing()
    {
        var (ada, ben, cleo) = (Start(), Start(), Start());
        Gather(isPrivate: false, ada, ben, cleo);
        ada.Call("Play", "play");
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "WaitingRoom"));
        foreach (var friend in m_Running) friend.Call("GetReady");
        foreach (var friend in m_Running) friend.Call("Play", "at ResultScreen 60s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying") && Members(friend) == 3));

        var leader = m_Running.Single(friend => friend.Call<bool>("Leads"));
        var player = m_Running.First(friend => friend != leader);
        player.Call("Play", "press PlayAgainButton\nwait 30");
        Until(() => !player.Call<bool>("IsPlaying"));
        leader.Call("Play", "press HomeButton");
        Until(() => player.Call<string>("Stage") == "WaitingRoom");

        // Whoever was sent home begins a new party in peace.
        var silent = m_Running.Single(friend => friend != leader && friend != player);
        silent.Call("Play", "at MainMenuLobby 60s\nparty new\nscreen FriendParty\nat FriendParty 30s\nwait 120\nat FriendParty 1s");
        Until(() => !silent.Call<bool>("IsPlaying"));
    }

    [Fact]
    public void Friends_in_a_private_room_fight_as_its_leader_wants()
    {
        var (ada, ben) = (Start(), Start());
        string code = Gather(isPrivate: true, ada, ben);
        ben.Call("SendAway", 0);
        ada.Call("SendAway", 1);
        Until(() => Members(ben) == 0 && Members(ada) == 1);
        ben.Call("Join", code, true);
        Until(() => Members(ben) == 2 && Members(ada) == 2);

        ada.Call("OpenRoom");
        Until(() => m_Running.All(friend => friend.Call<bool>("IsSeated")));
        foreach (var friend in m_Running) friend.Call("GetReady");
        Until(() => m_Running.All(friend => friend.Call<string>("Stage") == "Battlefield"));
        Assert.Equal("Red Blue", ben.Call<string>("Fighters"));
    }

    /// <summary>By their screens alone, as players would.</summary>
    [Fact]
    public void Friends_find_each_other_by_invitation_and_by_code()
    {
        var (ada, ben) = (Start(), Start());
        string adasName = ada.Call<string>("Name"), bensName = ben.Call<string>("Name");
        Befriend(ada, ben);

        // The shop that he is looking at closes when he joins.
        ben.Call("Play", "press ShopButton");
        ada.Call("Play", "press PrivateRoomButton\nat PartySelection 20s\npress CreatePartyButton\nwait 60\nkey Escape\nwait 60\nat PartySelection 5s\npress CreatePartyButton\npress Cancel\nat FriendParty 30s\npress PlusButton\nat InviteParty 30s\npress CardTemplate(Clone)\npress SendInviteButton");
        Until(() => ben.Call<string>("Question").Contains(adasName));
        ben.Call("Play", "press Validate\nat FriendParty 30s");
        Until(() => ben.Call<string>("Places") == $"{adasName} {bensName}" && ada.Call<string>("Places") == $"{adasName} {bensName}");
        ben.Call("Play", "press LoadoutButton\nat BuddiesSelectionTeamMenu 30s\nsee \"The leader has removed you\"\nwait 60\npress BackButton\nat MainMenuLobby 20s");
        Until(() => ben.Call<string>("Screen") == "BuddiesSelectionTeamMenu");
        ada.Call("Play", "press RemovePlayerButton1\nat RemoveFriendPopup 20s\npress ValidateButton");
        Until(() => !ben.Call<bool>("IsPlaying") && ada.Call<string>("Places") == adasName);
        ada.Call("Play", "press QuitPartyBtn\npress Close\nwait 30\npress QuitPartyBtn\npress Validate\nat MainMenuLobby 30s");
        Until(() => ada.Call<string>("Screen") == "MainMenuLobby" && ada.Call<string>("Code") == "");

        ben.Call("Play", "press PrivateRoomButton\nat PartySelection 20s\npress PrivateRoomButton\npress Cancel\nat PrivateRoomParty 30s");
        Until(() => Members(ben) == 1);
        ada.Call("Play", $"press PrivateRoomButton\nat PartySelection 20s\npress PrivateRoomButton\npress Validate\nat MainMenuLobbyJoinParty 30s\npress RoomNameInputField\ntype {ben.Call<string>("Code").ToLowerInvariant()}\nkey Return\nat PrivateRoomParty 30s\npress SwapTeamButton");
        Until(() => ben.Call<string>("Places") == $"{bensName} - - {adasName} - -");
        ben.Call("Play", "press Slot3/RemovePlayerButtonRoot/RemovePlayerButton\npress Validate");
        Until(() => ada.Call<string>("Screen") == "MainMenuLobby" && ben.Call<string>("Places") == $"{bensName} - - - - -");
        ada.Call("Play", $"party {ben.Call<string>("Code")}\nat PrivateRoomParty 30s\npress SwapTeamButton");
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
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying")) && m_Running.Exists(friend => friend.Call<string>("Question") != ""));
        m_Running.Single(friend => friend.Call<string>("Question") != "").Call("Play", "press Validate\nat FriendParty 30s");
        Until(() => m_Running.All(friend => !friend.Call<bool>("IsPlaying") && friend.Call<string>("Places").Split(' ').Length == 2));
        Assert.Equal(ada.Call<string>("Places"), ben.Call<string>("Places"));

        // Nor does a gap in the network part them.
        ben.Call("Play", "network off\nwait 60\nnetwork on\nat FriendParty 30s");
        Until(() => !ben.Call<bool>("IsPlaying") && m_Running.All(friend => Members(friend) == 2));
    }

    [Fact]
    public void A_friend_who_chooses_other_buddies_is_waited_for_and_brings_them()
    {
        var (ada, ben) = (Start(), Start());
        Gather(isPrivate: false, ada, ben);
        foreach (var friend in m_Running) friend.Call("Play", "screen FriendParty");
        Until(() => m_Running.All(friend => friend.Call<string>("States") == "Ready, Ready"));

        ben.Call("Play", "press LoadoutButton\nat BuddiesSelectionTeamMenu 30s\nwait 30\npress BuddiesCardList/Ridev\npress SwapButton\nwait 30");
        Until(() => ada.Call<string>("States") == "Ready, Away");
        Until(() => !ben.Call<bool>("IsPlaying"));
        ben.Call("Play", "press ReturnToPartyBtn\nat FriendParty 30s");
        Until(() => ada.Call<string>("States") == "Ready, Ready");

        ada.Call("Play", "press PlayButton");
        Until(() => m_Running.All(friend => friend.Call<string>("Buddies") != ""));
        string[] adas = ada.Call<string>("Buddies").Split(' ');
        Assert.Equal(string.Join(' ', adas[1], adas[0], adas[2]), ben.Call<string>("Buddies"));
    }

    /// <summary>Each refusal has words of its own.</summary>
    [Fact]
    public void Who_finds_no_place_in_a_party_is_told_why()
    {
        var (ada, ben, cleo, dan) = (Start(), Start(), Start(), Start());
        Refuse(dan, "Z99999", "We found no party");
        string squad = Gather(isPrivate: false, ada, ben, cleo);
        Refuse(dan, squad, "This party is full");
        string room = Gather(isPrivate: true, ada, ben, cleo);
        ada.Call("Close");
        Refuse(dan, room, "This party is closed");

        ada.Call("Play", "screen PrivateRoomParty");
        Until(() => ada.Call<string>("Places").EndsWith("- - -") && !ada.Call<bool>("IsPlaying"));
        dan.Call("Play", $"wait 60\nparty {room}\nat PrivateRoomParty 30s\nwait 30\npress SwapTeamButton\nsee \"The other team is full\"");
        Until(() => !dan.Call<bool>("IsPlaying"));
        Assert.EndsWith($"{dan.Call<string>("Name")} - -", ada.Call<string>("Places"));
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
        Until(() => m_Running.Take(2).All(friend => friend.Call<string>("Screen") == "FriendParty"));
        Assert.False(ben.Call<bool>("HasLogged", "Safety net"));

        ada.Call("Play", "play");
        Until(() => IsSearching(ada) && IsSearching(ben));
        End(ben);
        Until(() => !IsSearching(ada));
        Assert.Equal("", Room(ada));

        cleo.Call("Play", "play");
        Until(() => IsSearching(cleo));
        cleo.Call("Play", "scene PBDebugMenu\nat Home 30s\npress MainLobbyButton\nat MainMenuLobby 30s\nparty new\nplay");
        Until(() => !IsSearching(cleo));
        Until(() => IsSearching(cleo));
        ada.Call("Play", "play");
        Until(() => IsSearching(ada));
        ada.Call("ChangeMind");
        Until(() => Room(ada) != "" && Room(cleo) != "");
        Assert.Equal(Room(ada), Room(cleo));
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
        Until(() => IsSearching(ada) && IsSearching(ben));
        m_Running.Remove(ben);
        Until(() => ada.Call<string>("Stage") == "WaitingRoom");
        m_Running.Add(ben);
        Until(() => Room(ben) == Room(ada));
    }

    public void Dispose()
    {
        foreach (var program in m_Running) program.Dispose();
        m_Services.Dispose();
        TestFolder.Delete(m_Data);
    }

    static int Members(SeparateProgram friend) => friend.Call<int>("Members");
    static string Room(SeparateProgram friend) => friend.Call<string>("Room");
    static bool IsSearching(SeparateProgram friend) => friend.Call<bool>("IsSearching");

    SeparateProgram Start()
    {
        var program = new SeparateProgram(typeof(PartyProgram));
        m_Running.Add(program);
        program.Call("Start", m_Services.Address);
        return program;
    }

    void End(SeparateProgram program)
    {
        m_Running.Remove(program);
        program.Dispose();
    }

    void Refuse(SeparateProgram friend, string code, string words)
    {
        friend.Call("Play", $"party {code}\nsee \"{words}\"\npress Close\nwait 30");
        Until(() => !friend.Call<bool>("IsPlaying"));
        friend.Call("ForgetRefusal", words);
        Assert.Equal(0, Members(friend));
    }

    void Befriend(SeparateProgram asks, SeparateProgram accepts)
    {
        asks.Call("Befriend", accepts.Call<string>("Id"));
        Until(() =>
        {
            if (!accepts.Call<bool>("HasAccepted")) accepts.Call("Accept", asks.Call<string>("Id"));
            return accepts.Call<bool>("HasAccepted");
        });
    }

    /// <returns>The party's code.</returns>
    string Gather(bool isPrivate, SeparateProgram leader, params SeparateProgram[] others)
    {
        leader.Call("Begin", isPrivate);
        Until(() => Members(leader) == 1);
        string code = leader.Call<string>("Code");
        foreach (var other in others) other.Call("Join", code, isPrivate);
        Until(() => others.Append(leader).All(friend => Members(friend) == others.Length + 1));
        return code;
    }

    /// <summary>A party's session runs in real time, so no game is faster.</summary>
    void Until(Func<bool> holds)
    {
        for (var time = Stopwatch.StartNew(); !holds();)
        {
            if (time.Elapsed.TotalSeconds > c_Patience) throw new TimeoutException(string.Join("\n", m_Running.Select(program => program.Call<string>("Report"))));
            var frame = Stopwatch.StartNew();
            foreach (var program in m_Running) program.Call("Frame");
            if (TimeSpan.FromSeconds(TestGame.c_Frame) - frame.Elapsed is { Ticks: > 0 } rest) Thread.Sleep(rest);
        }
    }
}
