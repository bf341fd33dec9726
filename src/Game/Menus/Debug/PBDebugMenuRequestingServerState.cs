/*
 * Gets a server for one player in up to two steps. If the latencies to the regions are already
 * measured, Enter requests the server at once; otherwise it starts the measurement, and the answer
 * triggers the request. Success starts a solo game on the session received, and a failure of
 * either step goes back towards home.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Debug;

/// <summary>Asks for a match server for the player alone and goes there.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuRequestingServerState() : PBBaseDebugMenuState(EPBDebugMenuSubState.RequestingServer)
{
    Text m_MatchmakingStatusText = null!;

    public override void Enter()
    {
        base.Enter();
        FindComponent(out m_MatchmakingStatusText, "MatchmakingStatusText");
        PlayFabMatchmaker.OnMatchmakingStatusChanged += Show;
        PlayFabMatchmaker.OnRequestServerCompleted += OnRequestServerCompleted;
        // The handlers for status and completion are attached above, before this request can raise
        // them.
        if (PlayFabQosHelper.IsMeasured)
        {
            Request();
            PlayFabMatchmaker.AskForTimeToMatchStatistics();
            return;
        }
        PlayFabQosHelper.OnListQosServerLatency += OnMeasured;
        PlayFabQosHelper.OnListQosServerLatencyError += CheckDataReceivedAndGoHome;
        PlayFabQosHelper.TestForBestRegionLatency();
        Show("TestingQoS");
    }

    public override void Exit()
    {
        base.Exit();
        PlayFabMatchmaker.OnMatchmakingStatusChanged -= Show;
        PlayFabMatchmaker.OnRequestServerCompleted -= OnRequestServerCompleted;
        // Also runs when Enter took the short way and never attached these two; removing them is
        // then without effect.
        PlayFabQosHelper.OnListQosServerLatency -= OnMeasured;
        PlayFabQosHelper.OnListQosServerLatencyError -= CheckDataReceivedAndGoHome;
    }

    void OnMeasured(IReadOnlyDictionary<string, int> latencies) => Request();

    void Request()
    {
        if (m_MainMenuManager.Live() is not { PlayFabMatchmaker: { } matchmaker } manager) return;
        Show(nameof(ETicket.WaitingForServer));
        // An empty alias, as the home screen stores for an unknown one, falls back to the main
        // build.
        matchmaker.RequestMultiplayerServer(manager.MatchSettings.BuildAlias is { Length: > 0 } alias ? alias : ClientPlayFabManager.MainBuildAlias);
    }

    void Show(string status) => m_MatchmakingStatusText.Value = Localization.GetLocalizedText("PlayFab" + status);

    void OnRequestServerCompleted(bool success, string? sessionId)
    {
        // A successful answer is relied on to carry a session id.
        if (success) m_MainMenuManager.Live()?.StartSoloGameOn(sessionId!);
        else CheckDataReceivedAndGoHome();
    }
}
