/*
 * Drives the search for a public match and shows its progress. Enter finds the widgets, subscribes
 * to the matchmaker, starts the clock and only then starts the search in the chosen queue; from
 * there on events decide. A found match starts the game, an expired ticket leads to the request
 * for a server, and a cancelled search goes back towards home. Exit takes off every handler that
 * Enter attached.
 */
using PawBrawl.App.Timing;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Menus.Debug;

/// <summary>Searches a public match; without one, a server of the player's own.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuFindingMatchState() : PBBaseDebugMenuState(EPBDebugMenuSubState.FindingMatch)
{
    /// <summary>
    /// The backslash is needed, as a custom TimeSpan format takes a colon only when escaped. 75
    /// seconds show as 01:15.
    /// </summary>
    const string c_Cancel = "CancelMatchmakingButton", c_Time = @"mm\:ss";

    TimeLimiter m_UpdateTimeElapsedTimeLimiter = null!;
    Text m_TimeElapsedHeader = null!, m_TimeEstimateHeader = null!, m_MatchmakingStatusText = null!;
    Button m_CancelButton = null!;
    /// <summary>
    /// The clock's reading at the start of the search, not a duration; ShowTime subtracts it from
    /// the present reading.
    /// </summary>
    double m_TimeSinceSearchBegan;

    public override void Enter()
    {
        base.Enter();
        FindComponent(out m_TimeElapsedHeader, "TimeElapsedHeader");
        FindComponent(out m_TimeEstimateHeader, "TimeEstimateHeader", setActive: false);
        FindComponent(out m_MatchmakingStatusText, "MatchmakingStatusText");
        FindComponent(out m_CancelButton, c_Cancel);
        // These events are static and outlive the state, so each line here needs its counterpart
        // in Exit. They are attached before StartMatchmaking, so that an answer raised during that
        // call is not missed.
        PlayFabMatchmaker.OnMatchFound += OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingStatusChanged += OnStatusChanged;
        PlayFabMatchmaker.OnMatchmakingCanceled += CheckDataReceivedAndGoHome;
        PlayFabMatchmaker.OnMatchmakingTicketExpired += OnTicketExpired;
        PlayFabMatchmaker.OnGetQueueStatisticsCompleted += OnStatistics;
        InternetConnectivityManager.OnConnectionLost += AskForceCancel;
        m_TimeSinceSearchBegan = World.Clock.RealTime;
        m_UpdateTimeElapsedTimeLimiter = new TimeLimiter(ShowTime, 1);
        // Writes 00:00 at once instead of leaving the template's text until the limiter first
        // fires.
        ShowTime();
        if (m_MainMenuManager.Live() is not { PlayFabMatchmaker: { } matchmaker } manager) return;
        matchmaker.StartMatchmaking(manager.MatchSettings.PublicQueueName);
        PlayFabMatchmaker.AskForTimeToMatchStatistics();
    }

    public override void Exit()
    {
        base.Exit();
        PlayFabMatchmaker.OnMatchFound -= OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingStatusChanged -= OnStatusChanged;
        PlayFabMatchmaker.OnMatchmakingCanceled -= CheckDataReceivedAndGoHome;
        PlayFabMatchmaker.OnMatchmakingTicketExpired -= OnTicketExpired;
        PlayFabMatchmaker.OnGetQueueStatisticsCompleted -= OnStatistics;
        InternetConnectivityManager.OnConnectionLost -= AskForceCancel;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_UpdateTimeElapsedTimeLimiter.TryAction();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != c_Cancel) return false;
        AskForceCancel();
        return true;
    }

    void ShowTime() => m_TimeElapsedHeader.Value = TimeSpan.FromSeconds(World.Clock.RealTime - m_TimeSinceSearchBegan).ToString(c_Time);

    /// <summary>The search ends with the next answer of the services; the first one can take long, and is not waited for.</summary>
    void AskForceCancel()
    {
        m_MainMenuManager.Live()?.PlayFabMatchmaker.Live()?.AskForceCancelMatchmaking(analytics: false);
        if (!PlayFabQosHelper.IsMeasured) CheckDataReceivedAndGoHome();
    }

    void OnStatusChanged(string status)
    {
        m_MatchmakingStatusText.Value = Localization.GetLocalizedText("PlayFab" + status);
        // From these statuses on the search can no longer be cancelled by the player, and nothing
        // in this class makes the button usable again.
        if (status is nameof(ETicket.WaitingForServer) or nameof(ETicket.Canceled) or nameof(ETicket.Matched)) m_CancelButton.Interactable = false;
    }

    /// <summary>
    /// The estimate stays hidden from Enter until this answer comes; 90 seconds show as ~01:30.
    /// </summary>
    void OnStatistics(double seconds)
    {
        m_TimeEstimateHeader.Object.SetActive(true);
        m_TimeEstimateHeader.Value = "~" + TimeSpan.FromSeconds(seconds).ToString(c_Time);
    }

    void OnTicketExpired()
    {
        TQLog.Info("No match found, starting solo game...");
        ForceEndTopStateAndSetState(EPBDebugMenuSubState.RequestingServer);
    }

    /// <summary>
    /// Team and players are stored before StartGame, so that they are in place for whatever it sets
    /// off. The match is sized by the players found.
    /// </summary>
    void OnMatchFound(string matchId, string? myTeamId, IReadOnlyList<MatchmakingPlayer> players)
    {
        (MatchmakingData.TeamId, MatchmakingData.Players) = (myTeamId, players);
        m_MainMenuManager.Live()?.StartGame(matchId, "", players.Count, PBMainMenuManagerBase.MatchDuration, addBotsForMissingPlayers: true, isPublic: true, solo: false, ftue: false);
    }
}
