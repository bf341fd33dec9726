/*
 * Takes PlayFabMatchmaker through searches in which the services refuse, answer late or are
 * overtaken by the player's decision. Hold and LetGo fix the moment at which he leaves, between a
 * question and its answer. Where a region is needed, OpenRegion lets a local socket play it, so
 * that the latency can be measured. The tests listen to the matchmaker's static events and check
 * which results still arrive; the last one also runs the real matching screen in a small state
 * machine.
 */
using System.Net;
using System.Net.Sockets;
using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Sparring;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Searching for a match while the services falter, or the player thinks better of it.</summary>
public sealed class SearchTests : IDisposable
{
    readonly FakeServices m_Services = new();
    readonly ContentGame m_Content = new();
    readonly Socket m_Region = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);

    public SearchTests()
    {
        var saves = new SceneObject("Saves");
        saves.Add<MainSave>();
        saves.Add<ProgressionSave>();
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        FakeServices.SignIn(Game);
    }

    TestGame Game => m_Content.Game;

    public void Dispose()
    {
        PBFTUEManager.UserLogout();
        // Closing the socket ends the loop that OpenRegion started; the exception this raises
        // there is caught.
        m_Region.Dispose();
        m_Content.Dispose();
        m_Services.Dispose();
    }

    [Fact]
    public void A_search_that_fails_is_tried_again_ever_more_seldom_until_its_time_is_up()
    {
        m_Services.Answer("ListQosServers", FakeServices.c_Refused);
        var pauses = new List<double>();
        double failedAt = 0;
        bool isAsking = true, isOver = false;
        // Each failure notes its time, and the next change of status closes the pause. The first
        // change has no failure before it and is not counted.
        PlayFabQosHelper.OnListQosServerLatencyError += () => (failedAt, isAsking) = (World.Clock.RealTime, false);
        PlayFabMatchmaker.OnMatchmakingTicketExpired += () => isOver = true;
        PlayFabMatchmaker.OnMatchmakingStatusChanged += _ =>
        {
            if (failedAt > 0) pauses.Add(World.Clock.RealTime - failedAt);
            isAsking = true;
        };
        new SceneObject("Search").Add<PlayFabMatchmaker>();
        Game.Frames(2);
        PlayFabMatchmaker.Instance!.StartMatchmaking("Main");
        while (!isOver)
        {
            // The services' time is not the game's.
            if (isAsking) Game.Until(() => !isAsking, 0);
            Game.Frames();
        }
        // Half a second, one, two, four and eight, each up to a half more or less; the last one is cut by the end.
        Assert.InRange(pauses.Count, 3, 12);
        // The first pause may last 0.5 * 1.5 = 0.75 seconds, the second 1.5, and so on. The factor
        // 0.8 leaves a little room for the length of a frame.
        Assert.All(pauses.Index(), static pause => Assert.InRange(pause.Item, 0, 0.8 * Math.Pow(2, pause.Index)));
        // The last pause may be cut short by the end, so the one before it is compared. At least
        // three pauses are needed for this, or it would be the first itself.
        Assert.True(pauses[^2] > 2 * pauses[0], string.Join(' ', pauses));
        Game.TakeErrors();
    }

    [Fact]
    public void Who_waits_for_a_server_may_leave_at_any_time_and_is_not_taken_to_it_later()
    {
        OpenRegion();
        m_Services.Answer("RequestMultiplayerServer", """{"region":"Here","sessionId":"first","serverId":"1","buildId":"","vmId":""}""", """{"region":"Here","sessionId":"second","serverId":"2","buildId":"","vmId":""}""");
        // Both requests stay open until LetGo, so the answer to the cancelled one arrives after
        // the next has been made.
        m_Services.Hold("RequestMultiplayerServer");
        var ends = new List<string?>();
        PlayFabMatchmaker.OnRequestServerCompleted += (_, session) => ends.Add(session);
        new SceneObject("Search").Add<PlayFabMatchmaker>();
        Game.Frames(2);
        PlayFabQosHelper.TestForBestRegionLatency();
        // The region must be measured before a server is asked for.
        Game.Until(static () => PlayFabQosHelper.IsMeasured);
        var search = PlayFabMatchmaker.Instance!;
        search.RequestMultiplayerServer("main");
        Game.Until(() => m_Services.Asked("RequestMultiplayerServer").Length == 1);
        search.AskForceCancelMatchmaking(analytics: false);
        // Leaving reports null within the call, without waiting for the services.
        Assert.Equal([null], ends);
        search.RequestMultiplayerServer("main");
        Game.Until(() => m_Services.Asked("RequestMultiplayerServer").Length == 2);
        m_Services.LetGo("RequestMultiplayerServer");
        Game.Until(() => ends.Count > 1);
        // Leaves time for the first server to be told late, which must not happen.
        Game.Seconds(1);
        Assert.Equal([null, "second"], ends);

        // Whoever is taken out of the lobby meanwhile, as by a sign-in elsewhere, hears the end too.
        m_Services.Hold("RequestMultiplayerServer");
        search.RequestMultiplayerServer("main");
        Game.Until(() => m_Services.Asked("RequestMultiplayerServer").Length == 3);
        // Destroying the object ends the open request with null too. The answer let go afterwards
        // adds nothing more.
        search.Object.Destroy();
        Game.Frames(2);
        m_Services.LetGo("RequestMultiplayerServer");
        Game.Seconds(1);
        Assert.Equal([null, "second", null], ends);
    }

    /// <summary>Strangers would wait for those who stay, and soon nobody would be matched with them.</summary>
    [Fact]
    public void Who_leaves_his_party_when_its_match_is_just_found_keeps_the_others_from_nothing()
    {
        OpenRegion();
        m_Services.Answer("CreateMatchmakingTicket", """{"ticketId":"ticket"}""");
        m_Services.Answer("GetMatchmakingTicket", """{"status":"Matched","matchId":"found"}""");
        m_Services.Answer("GetMatch", """{"region":"Here","members":[]}""");
        m_Services.Hold("GetMatch");
        string? found = null;
        PlayFabMatchmaker.OnMatchFound += (match, _, _) => found = match;
        new SceneObject("Search").Add<PlayFabMatchmaker>();
        Game.Frames(2);
        PlayFabMatchmaker.Instance!.StartMatchmaking("Main");
        Game.Until(() => m_Services.Asked("GetMatch").Length == 1);
        // The ticket is already matched and the details of the match are still on their way.
        // EndForParty must let them through, so OnMatchFound still comes.
        PlayFabMatchmaker.Instance.EndForParty();
        m_Services.LetGo("GetMatch");
        Game.Until(() => found == "found");
    }

    [Fact]
    public void Whose_line_breaks_after_his_match_was_found_is_not_sent_there_from_the_lobby()
    {
        // Beginners meet bots on a server of their own.
        for (int i = 0; i < 2; i++) PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        OpenRegion();
        m_Services.Answer("CreateMatchmakingTicket", """{"ticketId":"ticket"}""");
        m_Services.Answer("GetMatchmakingTicket", """{"status":"Matched","matchId":"found"}""");
        // The member's id is that of the signed-in player, whose own entry is thereby part of the
        // match.
        m_Services.Answer("GetMatch", """{"region":"Here","members":[{"entity":{"id":"entity of Ada","type":"title_player_account"},"teamId":"1"}]}""");
        Game.Loop.Add(new InputDevices());
        Game.Loop.Add(new UserInterface());
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        Game.Until(() => packages.IsCompleted);
        var manager = new SceneObject("Menus");
        manager.Add<PlayFabMatchmaker>();
        manager.Add<PBLobbyMenuManager>();
        Game.Frames(2);
        bool isFound = false;
        PlayFabMatchmaker.OnMatchFound += (_, _, _) => isFound = true;
        var screen = new MainMenuLobbyMatchingMenuState();
        var lobby = new DynamicFSM("Lobby");
        lobby.RegisterState(screen);
        lobby.RegisterState(new Hub());
        lobby.ChangeState(EPBAppState.MainMenuLobbyMatching);
        UntilThere(() => isFound);
        // What a lost line does too.
        screen.OnCancelButtonClick();
        UntilThere(() => EPBAppState.MainMenuLobby.Equals(lobby.TopStateReference));
        Game.Seconds(7);
        Assert.DoesNotContain(Game.Lines, static line => line.Text.Contains("Starting game as"));
        lobby.Shutdown();
        // There is neither a whole lobby nor a catalogue.
        Game.TakeErrors();

        void UntilThere(Func<bool> holds) => Game.Until(() =>
        {
            // The state machine is not part of the game's loop, so it is updated here before each
            // check.
            lobby.Update();
            return holds();
        });
    }

    /// <summary>Answers as regions do.</summary>
    void OpenRegion()
    {
        // Port 0 lets the system choose a free one, which can be read after binding and goes into
        // the list of servers. A socket can be bound once, so a test calls this a single time.
        m_Region.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        int port = ((IPEndPoint)m_Region.LocalEndPoint!).Port;
        m_Services.Answer("ListQosServers", $$"""{"servers":[{"region":"Here","serverUrl":"127.0.0.1:{{port}}"}]}""");
        _ = Task.Run(async () =>
        {
            var packet = new byte[64];
            try
            {
                while (true)
                {
                    var from = await m_Region.ReceiveFromAsync(packet, new IPEndPoint(IPAddress.Any, 0));
                    // Sends the same bytes back to where they came from, which is enough to
                    // measure the way there and back.
                    await m_Region.SendToAsync(packet.AsMemory(0, from.ReceivedBytes), from.RemoteEndPoint);
                }
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException) { }
        });
    }

    /// <summary>
    /// Gives the state machine a lobby to return to when the search is cancelled; it does nothing
    /// itself.
    /// </summary>
    sealed class Hub() : FSMState(EPBAppState.MainMenuLobby);
}
