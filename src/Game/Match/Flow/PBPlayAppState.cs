using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Online.Boot;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Flow;

/// <summary>Runs the arena's scene: the stages of a match, from the map's loading to its end.</summary>
[StateOf<GameAppState>]
public sealed class PBPlayAppState() : PlayState(EGameScene.PBPlay), IMatchCourse
{
    /// <summary>Seconds after the end, when the host has not called anybody anywhere. A server waits for its last players for almost as long.</summary>
    const float c_EndDuration = 11;

    DynamicFSM? m_StateMachine;
    MatchReports? m_Reports;
    bool m_IsServerLost;

    /// <summary>The player has come into the arena's scene.</summary>
    public static event Action? OnEntered;

    /// <summary>On every peer: the fight begins.</summary>
    public static event Action? OnGameStart;

    /// <summary>None outside of a match.</summary>
    public static PBPlayAppState? Instance { get; private set; }

    public DynamicFSM? StateMachine => m_StateMachine;
    public bool IsGameStarted { get; private set; }
    public bool IsGameOver { get; private set; }
    public int PlayerCount => PawBrawlRunner.Instance.Live()?.ConnectedPlayerCount ?? 0;
    public bool IsDecided => GameplayEventsManager.Instance.Live() is { IsGameOver: true };

    /// <summary>This program has left the match by itself.</summary>
    public bool IsGameAborded { get; private set; }

    public override void Enter()
    {
        base.Enter();
        MatchCourse.Current = Instance = this;
        PBPlayFast.Instance.Live()?.Reset();
        (IsGameStarted, IsGameOver, IsGameAborded, m_IsServerLost) = (false, false, false, false);
        EndGameRewardsManager.LastRewards = null;
        if (PawBrawlGameManager.IsServer || PBPlayFast.Instance.Live() != null) MatchExperience.Forget();
        else MatchExperience.Begin();
        InternetConnectivityManager.IsInMatch = static () => PawBrawlRunner.Runner is { IsRunning: true, Mode: not Netplay.EGameMode.Single };
        m_Reports = AddTQComponent<MatchReports>();
        InitStateMachine();
        MatchScreens.Controls?.SetEnableUI(false);
        MatchScreens.All?.Hide();
        if (MatchScreens.All is { } ui) ui.OnGameStopped += ExitGameScene;
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Announcement_Jingle));
        PlayAmbience(EFmodEvent.PawBrawl_ArenaAmbient);
        OnEntered?.Invoke();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveTQComponent(m_StateMachine!);
        RemoveTQComponent(m_Reports!);
        (m_StateMachine, Instance, MatchCourse.Current, InternetConnectivityManager.IsInMatch) = (null, null, null, null);
        // Nobody is hurt or in a hurry outside of a match.
        if (RendererFeaturesManager.IsInstanciated) RendererFeaturesManager.Instance.DeactivateRendererFeatures();
    }

    /// <summary>The only way to another stage. Nothing follows the end, nor the loss of the server.</summary>
    public void ChangeState(EPBPlaySubState state)
    {
        if (IsGameOver || m_IsServerLost) return;
        m_IsServerLost = state == EPBPlaySubState.ServerLost;
        TQLog.Info($"Match: {state}");
        // Replaces a change that still waits: after a long frame several may come at once, and the last one counts.
        if (m_StateMachine is { NextStatesCount: > 0 } changing) changing.RestartState(state);
        else m_StateMachine?.ChangeState(state);
    }

    /// <summary>Time is up or somebody has won.</summary>
    public void GameOver()
    {
        if (IsGameOver) return;
        // Players who are knocked out leave that screen, so that they see the end too.
        ChangeState(ServerNetworker.Instance.Live() is { HasStateAuthority: true } ? EPBPlaySubState.BattleSettle : EPBPlaySubState.Battlefield);
        IsGameOver = true;
        TQLog.Info("GameOver");
        UnfinishedMatch.End();
        UnitNetworker.StopAll();
        MatchScreens.Controls?.SetEnableUI(false);
        MatchScreens.Controls?.Hide();
        if (VoduzNetworker.IsMainPlayerSet) MatchScreens.All?.LaunchFinishUI();
        // Normally the host sends everybody to the scene after the match. This leads home if the host is gone.
        CoroutineManager.Delay(c_EndDuration, static () => { if (GameManager.Instance.Live() is { GameEnd: EGameEnd.Count }) ExitGameScene(); });
    }

    /// <summary>Leaves the session; the others go on.</summary>
    public void AbortGame()
    {
        IsGameAborded = true;
        PawBrawlRunner.Instance.Live()?.Disconnect();
    }

    /// <summary>The player came too late. The lobby tells him so.</summary>
    public void TurnAway(string detail)
    {
        if (IsGameAborded) return;
        LobbyNotice.RegisterErrorMessage(Localization.GetLocalizedText("ConnectionFailed_GameStarted"), detail);
        AbortGame();
        ExitGameScene();
    }

    /// <summary>To the lobby, also from the screens after a match; a server waits for its next match.</summary>
    public static void ExitGameScene()
    {
        if (PBPlayDataManager.IsInstanciated) PBPlayDataManager.Instance.Destroy();
        GameManager.Instance.Live()?.ChangeScene(
            PawBrawlGameManager.IsServer ? EGameScene.PBServer : PBPlayFast.Instance.Live() is { RelaunchGameAtEnd: true } ? EGameScene.PBDebugMenu : EGameScene.PBMainLobby);
    }

    internal void TellGameStart()
    {
        IsGameStarted = true;
        // To the practice of a server that waits for its match nobody comes.
        if (PawBrawlGameManager.IsServer && NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static seat => !seat.IsBot)) BattleSettleState.TellFighters();
        OnGameStart?.Invoke();
        MatchCourse.TellGameStart();
    }

    void InitStateMachine()
    {
        m_StateMachine = new DynamicFSM("PBPlaySubStateFSM");
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateMachine.RegisterStatesOf<PBPlayAppState>();
        // A match waits for no menu, so its machine stands by itself.
        AddExistingTQComponent(m_StateMachine);
        m_StateMachine.ChangeState(EPBPlaySubState.LoadingMap);
    }
}
