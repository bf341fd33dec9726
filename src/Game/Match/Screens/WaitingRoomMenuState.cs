using PawBrawl.App.Boot;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Graphics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hosting;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Screens;

/// <summary>Whoever has loaded the map gets a seat here and says when he is ready. The host gives the last seats to bots.</summary>
[StateOf<PBPlayAppState>]
public sealed class WaitingRoomMenuState() : PBPlayMenuState(EPBPlaySubState.WaitingRoom), IWaitingRoomStage
{
    const float c_ExpirationTime = 120;

    WaitingRoomScreen? m_Screen;
    float m_ExpirationTimeProgress;
    bool m_IsLeaving;

    static bool IsHost => WaitingRoom.Instance is { HasStateAuthority: true };

    /// <summary>A server may stand empty for as long as it likes. Guests who take no seat do not end the match for those who do.</summary>
    static bool Expires => !MatchmakingData.IsPrivateGame && (!PawBrawlGameManager.IsServer || PawBrawlRunner.Instance.Live() is { ConnectedPlayerCount: > 0 } && !NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static seat => !seat.IsBot));

    public override void Enter()
    {
        base.Enter();
        m_Screen = m_GuiPrefab != null ? AddStateRenderer<WaitingRoomScreen>(m_GuiPrefab) : null;
        (m_ExpirationTimeProgress, m_IsLeaving) = (0, false);
        // Avatars are looked at here from nearby.
        Visuals.Current.Quality = EQuality.Medium;
        SFXManager.PlayGameplayMusic();
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_Welcom, ECall.Phase);
        if (WaitingRoom.Instance is not { } room || PawBrawlRunner.Instance.Live() is not { } runner || ServerNetworker.Instance.Live() is not { } match) return;
        room.Init();
        WaitingRoom.OnAllPlayersReady += Seating.CreateBotsForMissingPlayers;
        runner.OnNetworkPlayerLeft += OnPlayerLeft;
        if (!IsHost) return;
        runner.OnPlayerMapLoaded += Seating.TakeSeat;
        runner.OnNetworkPlayerJoined += Seating.MakeRoom;
        if (match.Runner!.IsPlayer) Seating.TakeSeat(match.Runner.LocalPlayer);
        match.IsServerMapLoaded = true;
        match.RPC_InformServerMaploaded();
        if (PawBrawlGameManager.IsServer) ServerLog.Log($"ready{((Networking.Current.Directory as DirectLine)?.Address is { } address ? $" at {address}" : "")}: {match.ArenaGameMode} on {match.Map}, waits for up to {MatchmakingData.SlotCount} players");
    }

    public override void Exit()
    {
        base.Exit();
        if (MainSave.QualityLevel == EQualityLevel.Low) Visuals.Current.Quality = EQuality.Low;
        WaitingRoom.OnAllPlayersReady -= Seating.CreateBotsForMissingPlayers;
        if (PawBrawlRunner.Instance.Live() is not { } runner) return;
        runner.OnNetworkPlayerLeft -= OnPlayerLeft;
        runner.OnPlayerMapLoaded -= Seating.TakeSeat;
        runner.OnNetworkPlayerJoined -= Seating.MakeRoom;
    }

    /// <summary>False as long as he cannot be shown, or is not to be.</summary>
    public bool CheckCreateAvatarRendererState(NetworkPlayerStatus seat) => m_Screen?.TryShow(seat) == true;

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_IsLeaving || WaitingRoom.Instance.Live() is not { InNetworkPipeline: true } room) return;
        // Asked in each frame, as no event tells of players who do not come.
        if (IsHost && MatchmakingData.PlayersFromSessionConfig != null && Seating.IsAllPlayerReady()) room.StartReadyCountDown();
        if (room.IsTooLate) Match.TurnAway("WaitingRoom.GameStarted is true");
        else if (room.AreAllBotsReady && NetworkPlayerStatus.GetAllNetworkPlayerStatus().All(static seat => seat.IsFilled)) GoToNext();
        else if (!Expires) m_ExpirationTimeProgress = 0;
        else if ((m_ExpirationTimeProgress += World.Clock.Delta) > c_ExpirationTime) AbortGame();
    }

    void GoToNext()
    {
        m_IsLeaving = true;
        // An open pop-up with the rules would stay over the fight.
        Main.DismissPopUps();
        if (PawBrawlGameManager.Instance is { SkipWaitingRoom: true }) Match.ChangeState(EPBPlaySubState.PreparationState);
        else Fade(toBlack: true, static () =>
        {
            // The rules may have been opened during the fade.
            Main.DismissPopUps();
            Match.ChangeState(EPBPlaySubState.VersusScreen);
        });
    }

    void AbortGame()
    {
        m_IsLeaving = true;
        TQLog.Info("Abort game");
        AmplitudeAnalytics.Instance.SendGameStartFailed(0, "WaitingRoom: Expiration", MatchmakingData.Map, EMatchmakingRange.None);
        Match.ChangeState(EPBPlaySubState.ServerLost);
        Match.AbortGame();
    }

    static void OnPlayerLeft(NetworkRunner runner, PlayerRef player) => Seating.FreeSeat(player);
}
