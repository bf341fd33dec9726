using System.Collections;
using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.App.Timing;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Modules;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Matching;

/// <summary>
/// The search for a match, alone or with the party: others who search, else a server with bots. Meanwhile the player looks at what he
/// brings. It ends in the match, or where he came from.
/// </summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed partial class MainMenuLobbyMatchingMenuState : BaseMainLobbyMenuState
{
    /// <summary>Seconds after which who does not lead can leave the search, and with it his party.</summary>
    const float c_LongestWithLeader = 15;

    const float c_DelayBeforeGettingBackAsNonPartyLeader = 15, c_MatchFoundDelay = 6, c_MatchmakerCheckDelay = 15;

    /// <summary>Its last beat falls on the way out.</summary>
    const float c_ToMatchLead = 0.8f;
    const string c_PBMatchFoundPopupVariantPath = "PawBrawl/MatchFoundPopupVariant", c_StatusPrefix = "PlayFab", c_MatchingCancelButton = "MatchingCancelButton";

    static readonly string s_QueueName = PlayFabMultiplayerData.GetMainAliasName();

    PBMainMenuManagerBase? m_MainMenuManager;
    Text? m_UIMatchingStatusText;
    Button? m_CancelButton;
    TimeLimiter m_UpdateTimeElapsedTimeLimiter = null!;
    Routine? m_BotSearch, m_ServerRequestSafetyNetCoroutine, m_CheckMatchmakingStateCoroutine, m_StartCoroutine, m_WayOut;
    FSMState? m_MatchFoundPopUp;
    double m_TimeSinceSearchBegan;
    bool m_IsClosing, m_ReturnsToLobby, m_CanLeaveParty;
    string m_LastStatus = "", m_LastTimeSpan = "";

    public MainMenuLobbyMatchingMenuState() : base(EPBAppState.MainMenuLobbyMatching) => m_HasSettings = m_HasBackButton = m_HasHomeButton = m_HasSettingsButton = false;

    PlayFabMatchmaker? Matchmaker => m_MainMenuManager.Live()?.PlayFabMatchmaker;

    /// <summary>The player's first match with others in sight is a lesson.</summary>
    static bool IsLesson => !FusionPartyManager.IsActive && PBFTUEManager.FTUEBotGameEnabled && !PBFTUEManager.IsFirstGameVSBot;

    EPBAppState Back => FusionPartyManager.IsActive && Fsm?.IsStateRegistered(EPBAppState.FriendParty) == true ? EPBAppState.FriendParty : EPBAppState.MainMenuLobby;

    public override void Enter()
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.SendMusicParameter("MenuName", "Matchmaking");
        m_UpdateTimeElapsedTimeLimiter = new(ShowElapsedTime, 1);
        m_LastStatus = "";
        base.Enter();
        m_CheckMatchmakingStateCoroutine ??= CoroutineManager.DelayRealtime(c_MatchmakerCheckDelay, CheckMatchmakingState);
        LockedBlackFadeOut();
        m_IsClosing = m_ReturnsToLobby = m_CanLeaveParty = false;
        m_TimeSinceSearchBegan = World.Clock.RealTime;
        ShowElapsedTime();
        PlayFabMatchmaker.OnMatchFound += OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingStatusChanged += OnStatusChanged;
        PlayFabMatchmaker.OnMatchmakingCanceled += GoBack;
        PlayFabMatchmaker.OnMatchmakingTicketExpired += OnTicketExpired;
        PlayFabMatchmaker.OnRequestServerCompleted += OnRequestServerCompleted;
        InternetConnectivityManager.OnConnectionLost += OnCancelButtonClick;
        Search();
        AmplitudeAnalytics.Instance.SendGameLobbyEntered();
        AmplitudeAnalytics.Instance.StartMatchmakingTimer();
        FusionPartyManager.UpdatePlayerMatchmakingStateForParty(true);
        FusionPartyManager.SetOpen(false);
        if (!FusionPartyManager.IsActive) return;
        FusionPartyUI.ShowPartyInfos(false);
        if (FusionPartyManager.IsLeader) return;
        EnableCancel(false);
        m_WayOut = CoroutineManager.DelayRealtime(c_LongestWithLeader, OfferToLeaveParty);
    }

    public override void Exit()
    {
        base.Exit();
        if (!m_ReturnsToLobby) MainMenuLobbyMenuState.RemoveLent();
        PlayFabMatchmaker.OnMatchFound -= OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingStatusChanged -= OnStatusChanged;
        PlayFabMatchmaker.OnMatchmakingCanceled -= GoBack;
        PlayFabMatchmaker.OnMatchmakingTicketExpired -= OnTicketExpired;
        PlayFabMatchmaker.OnRequestServerCompleted -= OnRequestServerCompleted;
        InternetConnectivityManager.OnConnectionLost -= OnCancelButtonClick;
        Stop(ref m_BotSearch);
        Stop(ref m_WayOut);
        RemoveStateRenderers();
        if (MeshRendererManager.IsInstanciated) MeshRendererManager.Instance.ClearGameObjectRendered();
        FusionPartyManager.UpdatePlayerMatchmakingStateForParty(false);
        FusionPartyManager.SetOpen(true);
        if (FusionPartyManager.IsActive) FusionPartyUI.ShowPartyInfos(true);
        Stop(ref m_ServerRequestSafetyNetCoroutine);
        // It would judge the next search by the age of this one.
        Stop(ref m_CheckMatchmakingStateCoroutine);
        if (m_StartCoroutine == null) return;
        // His line broke after the match or its server was found.
        Stop(ref m_StartCoroutine);
        m_MatchFoundPopUp?.EndState();
    }

    public override void Update()
    {
        base.Update();
        m_UpdateTimeElapsedTimeLimiter.TryAction();
    }

    public void OnCancelButtonClick() => Matchmaker.Live()?.AskForceCancelMatchmaking(analytics: true);

    protected override void GoToPreviousState()
    {
        // Who goes back from a screen by habit does not leave his friends.
        if (m_CancelButton is { Interactable: true } && !m_CanLeaveParty) CallOff();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_MainMenuManager = PBMainMenuManagerBase.Instance.Live();
        if (m_MainMenuManager == null) TQLog.Error("MainMenuLobbyMatchingState.InitUI() Error - PBMainMenuManagerBase not found");
        m_UIMatchingStatusText = m_GuiPrefab!.Find("StatusText")?.Get<Text>();
        m_CancelButton = m_GuiPrefab.Find(c_MatchingCancelButton)?.Get<Button>();
        ShowLoadout();
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        UI.Motion.AnimActivator.PlayAnimations(m_GuiPrefab, "AfterFading");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains(c_MatchingCancelButton)) CallOff();
        else if (button.Name.Contains("LeftArrowButton")) m_TabsRdr?.GoPrevTab();
        else if (button.Name.Contains("RightArrowButton")) m_TabsRdr?.GoNextTab();
        else return false;
        return true;
    }

    /// <summary>Beginners who are alone meet bots at once.</summary>
    void Search()
    {
        if (Matchmaker is not { } matchmaker) return;
        EZenithLeagueRankType? rank = ZenithLeagueDataManager.IsInstanciated && ZenithLeagueDataManager.Instance is { SeasonData: not null, PlayerRankData.RankPoints: { } points } ? MainLobbyHelper.GetLeagueRankFromScore(points) : null;
        matchmaker.PlayerRank = rank;
        if (!FusionPartyManager.IsActive && (IsLesson || rank == EZenithLeagueRankType.Unranked))
            m_BotSearch = CoroutineManager.StartCoroutine(MeetBots());
        else matchmaker.StartMatchmaking(s_QueueName);
        PlayFabMatchmaker.AskForTimeToMatchStatistics();
    }

    /// <summary>Without a ticket: once the nearest region is known, a server is asked for.</summary>
    IEnumerator MeetBots()
    {
        ShowStatus("TestingQoS");
        var measurement = PlayFabQosHelper.MeasureRegions();
        yield return measurement;
        if (measurement.Result == null)
        {
            LobbyNotice.RegisterErrorMessage(Localization.GetLocalizedText("ConnectionFailed"), "no region answers");
            Leave(EPBAppState.MainMenuLobby);
            yield break;
        }
        // There is no ticket to look after, and the request for a server always ends by itself.
        Stop(ref m_CheckMatchmakingStateCoroutine);
        AwaitServer();
    }

    void OnStatusChanged(string status)
    {
        ShowStatus(status);
        if (status is nameof(ETicket.WaitingForServer) or nameof(ETicket.Matched)) KeepUntilMatch();
        else if (status == nameof(ETicket.Canceled)) EnableCancel(false);
    }

    /// <summary>Starting the match takes the player out of his party, which meets again by its name.</summary>
    void OnMatchFound(string matchId, string? myTeamId, IReadOnlyList<MatchmakingPlayer> players)
    {
        (MatchmakingData.TeamId, MatchmakingData.Players) = (myTeamId, players);
        KeepUntilMatch();
        new SoundEvent(EFmodEvent.Menu_PopUp_MatchFound).Play();
        m_MatchFoundPopUp = Main.YesNoPopUp("", title: Localization.GetLocalizedText("PlayFabMatched"), popupVariant: c_PBMatchFoundPopupVariantPath);
        CoroutineManager.DelayRealtime(c_MatchFoundDelay - c_ToMatchLead, static () => new SoundEvent(EFmodEvent.Menu_Transition_ToMatch).Play());
        m_StartCoroutine = CoroutineManager.DelayRealtime(c_MatchFoundDelay, () =>
        {
            m_StartCoroutine = null;
            m_MatchFoundPopUp?.EndState();
            m_MainMenuManager.Live()?.StartGame(matchId, "", players.Count, PBMainMenuManagerBase.MatchDuration, addBotsForMissingPlayers: true, isPublic: true, solo: false, ftue: false);
        });
    }

    /// <summary>Nobody was found.</summary>
    void OnTicketExpired() => AwaitServer();

    /// <summary>The player, or the leader of his party, can still call off the match until the server is there.</summary>
    void AwaitServer()
    {
        ShowStatus(nameof(ETicket.WaitingForServer));
        EnableCancel(!FusionPartyManager.IsActive || FusionPartyManager.IsLeader);
        m_MainMenuManager.Live()?.StartDedicatedGame(showLoadingScreen: false);
    }

    void OnRequestServerCompleted(bool success, string? sessionId)
    {
        bool isAlone = !FusionPartyManager.IsActive;
        if (success)
        {
            KeepUntilMatch();
            new SoundEvent(EFmodEvent.Menu_PopUp_MatchFound).Play();
            MatchmakingData.NetworkGameMode = EGameMode.Client;
            int players = isAlone ? 1 : 2 * FusionPartyManager.CurrentMembers.Count;
            // A server may be there before this screen can be seen.
            m_StartCoroutine = CoroutineManager.DelayUntil(static () => !BlackFader.IsFading, () => m_MainMenuManager.Live()?.StartGame(sessionId!, "", players, PBMainMenuManagerBase.MatchDuration,
                addBotsForMissingPlayers: true, isPublic: !isAlone, solo: true, ftue: IsLesson));
        }
        else if (isAlone) CoroutineManager.DelayOneFrame(() => Leave(EPBAppState.MainMenuLobby));
        else if (FusionPartyManager.IsLeader) GoBack();
        else m_ServerRequestSafetyNetCoroutine ??= AwaitLeader();
    }

    /// <summary>The leader's server takes the members along. When the leader is back at the party's screen, he got none.</summary>
    Routine? AwaitLeader()
    {
        double latest = World.Clock.RealTime + c_DelayBeforeGettingBackAsNonPartyLeader;
        return CoroutineManager.DelayUntil(() => IsLeaderBack() || World.Clock.RealTime >= latest, () =>
        {
            if (!IsLeaderBack()) TQLog.Info("Safety net activated, going back to the party screen");
            GoBack();
        });

        static bool IsLeaderBack() => FusionPartyManager.Leader is { IsReady: true };
    }

    /// <summary>No search hangs without a word.</summary>
    void CheckMatchmakingState()
    {
        m_CheckMatchmakingStateCoroutine = null;
        string? state = Matchmaker.Live()?.LastKnownState;
        TQLog.Info($"Checking matchmaking state: {state}");
        if (string.IsNullOrEmpty(state))
        {
            TQLog.Info("Abnormal state, returning to previous screen");
            if (FusionPartyManager.IsActive) LoadingScreen.Instance.Hide();
            CoroutineManager.DelayOneFrame(GoBack);
        }
        else if (state is nameof(ETicket.WaitingForPlayers) or "TestingQoS")
        {
            TQLog.Info("Waiting for too long, returning to previous screen");
            Matchmaker.Live()?.AskForceCancelMatchmaking(analytics: false);
        }
        else if (state is nameof(ETicket.WaitingForMatch) or nameof(ETicket.WaitingForServer) or nameof(ETicket.Matched) or nameof(ETicket.Canceled)) TQLog.Info("OK");
    }

    void GoBack() => Leave(Back);

    void Leave(EPBAppState next)
    {
        if (m_IsClosing || !Active) return;
        (m_IsClosing, m_ReturnsToLobby) = (true, next == EPBAppState.MainMenuLobby);
        // Or a server would still be asked for, which nobody joins.
        Stop(ref m_BotSearch);
        GoTo(next);
    }

    /// <summary>The player calls off the search himself. If the tour of the lobby sent him here, it begins that step anew.</summary>
    void CallOff()
    {
        ILobbyTutorial.Current?.GETFTUEUIData();
        if (m_CanLeaveParty) FusionPartyManager.Instance.Live()?.LeaveParty();
        OnCancelButtonClick();
    }

    void EnableCancel(bool enable)
    {
        if (m_CancelButton != null) m_CancelButton.Interactable = enable || m_CanLeaveParty;
    }

    /// <summary>A leader could hold his friends in one search after the other.</summary>
    void OfferToLeaveParty()
    {
        if (!FusionPartyManager.IsActive || FusionPartyManager.IsLeader || m_StartCoroutine != null) return;
        m_CanLeaveParty = true;
        if (m_CancelButton.Live()?.Object.Find("Label")?.Get<Text>() is { } label) label.Value = Localization.GetLocalizedText("Leave");
        EnableCancel(true);
    }

    /// <summary>There is a match, and nobody lets the others down any more.</summary>
    void KeepUntilMatch()
    {
        Stop(ref m_WayOut);
        m_CanLeaveParty = false;
        EnableCancel(false);
    }

    void ShowStatus(string status) => UpdateStatus(c_StatusPrefix + status, null);
    void ShowElapsedTime() => UpdateStatus(null, DisplayHelper.DisplayTimer(TimeSpan.FromSeconds(World.Clock.RealTime - m_TimeSinceSearchBegan)));

    /// <summary>What is not given stays.</summary>
    /// <param name="status">The text's id.</param>
    void UpdateStatus(string? status, string? time)
    {
        if (m_UIMatchingStatusText == null) return;
        if (!string.IsNullOrEmpty(status)) m_LastStatus = status;
        m_LastTimeSpan = time ?? m_LastTimeSpan;
        m_UIMatchingStatusText.Value = Localization.Join("{0} {1}", m_LastStatus.Length > 0 ? Localization.GetLocalizedText(m_LastStatus) : "", m_LastTimeSpan);
    }

    static void Stop(ref Routine? routine)
    {
        routine?.Stop();
        routine = null;
    }
}
