using PawBrawl.App.Flow;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Modules;

namespace PawBrawl.Menus.Matching;

/// <summary>
/// The whole way from the lobby into a match, alone or with the party, for as long as no screen shows it: others who search,
/// else a server with bots. It ends in the match or tells that there is none.
/// </summary>
public static class MatchSearch
{
    static Action? s_Failed;

    public static bool IsRunning { get; private set; }

    /// <param name="failed">The player stays where he is. What went wrong he has been told already.</param>
    public static void Begin(Action? failed = null)
    {
        if (IsRunning || PBMainMenuManagerBase.Instance.Live() is not { PlayFabMatchmaker: { } matchmaker }) return;
        (IsRunning, s_Failed) = (true, failed);
        PlayFabMatchmaker.OnMatchFound += OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingTicketExpired += OnTicketExpired;
        PlayFabMatchmaker.OnMatchmakingCanceled += End;
        PlayFabMatchmaker.OnRequestServerCompleted += OnRequestServerCompleted;
        FusionPartyManager.UpdatePlayerMatchmakingStateForParty(true);
        AmplitudeAnalytics.Instance.SendGameLobbyEntered();
        AmplitudeAnalytics.Instance.StartMatchmakingTimer();
        matchmaker.StartMatchmaking(PlayFabMultiplayerData.GetMainAliasName());
    }

    static void Stop()
    {
        IsRunning = false;
        PlayFabMatchmaker.OnMatchFound -= OnMatchFound;
        PlayFabMatchmaker.OnMatchmakingTicketExpired -= OnTicketExpired;
        PlayFabMatchmaker.OnMatchmakingCanceled -= End;
        PlayFabMatchmaker.OnRequestServerCompleted -= OnRequestServerCompleted;
    }

    static void End()
    {
        Stop();
        FusionPartyManager.UpdatePlayerMatchmakingStateForParty(false);
        s_Failed?.Invoke();
    }

    static void OnTicketExpired() => PBMainMenuManagerBase.Instance.Live()?.StartDedicatedGame(showLoadingScreen: false);

    static void OnMatchFound(string matchId, string? myTeamId, IReadOnlyList<MatchmakingPlayer> players)
    {
        Stop();
        (MatchmakingData.TeamId, MatchmakingData.Players) = (myTeamId, players);
        PBMainMenuManagerBase.Instance.Live()?.StartGame(matchId, "", players.Count, PBMainMenuManagerBase.MatchDuration, addBotsForMissingPlayers: true, isPublic: true, solo: false, ftue: false);
    }

    /// <summary>The others of a party get none of their own: the leader's takes them along.</summary>
    static void OnRequestServerCompleted(bool success, string? sessionId)
    {
        if (!success)
        {
            End();
            return;
        }
        Stop();
        bool isAlone = !FusionPartyManager.IsActive;
        MatchmakingData.NetworkGameMode = EGameMode.Client;
        PBMainMenuManagerBase.Instance.Live()?.StartGame(sessionId!, "", isAlone ? 1 : 2 * FusionPartyManager.CurrentMembers.Count, PBMainMenuManagerBase.MatchDuration,
            addBotsForMissingPlayers: true, isPublic: !isAlone, solo: true, ftue: isAlone && PBFTUEManager.FTUEBotGameEnabled && !PBFTUEManager.IsFirstGameVSBot);
    }
}
