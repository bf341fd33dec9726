using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Flow;

/// <summary>Runs the arena's scene: the stages of a match, from the map's loading to its end.</summary>
[StateOf<GameAppState>]
public sealed class PBPlayAppState() : PlayState(EGameScene.PBPlay)
{
    /// <summary>Everybody stands still for so long before the lobby comes.</summary>
    const float c_EndDuration = 3;

    DynamicFSM? m_StateMachine;

    /// <summary>On every peer: the fight begins.</summary>
    public static event Action? OnGameStart;

    /// <summary>None outside of a match.</summary>
    public static PBPlayAppState? Instance { get; private set; }

    public DynamicFSM? StateMachine => m_StateMachine;
    public bool IsGameStarted { get; private set; }
    public bool IsGameOver { get; private set; }

    public override void Enter()
    {
        base.Enter();
        Instance = this;
        (IsGameStarted, IsGameOver) = (false, false);
        InitStateMachine();
        PawBrawlUI.Instance.Live()?.SetEnableUI(false);
        if (PawBrawlGameUI.Instance.Live() is { } ui) ui.OnGameStopped += ExitGameScene;
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveTQComponent(m_StateMachine!);
        (m_StateMachine, Instance) = (null, null);
    }

    /// <summary>The only way to another stage. Nothing follows the end.</summary>
    public void ChangeState(EPBPlaySubState state)
    {
        if (IsGameOver) return;
        if (state == EPBPlaySubState.Start) IsGameStarted = true;
        TQLog.Info($"Match: {state}");
        m_StateMachine?.ChangeState(state);
    }

    /// <summary>Time is up or somebody has won.</summary>
    public void GameOver()
    {
        if (IsGameOver) return;
        IsGameOver = true;
        TQLog.Info("GameOver");
        UnitNetworker.StopAll();
        PawBrawlUI.Instance.Live()?.SetEnableUI(false);
        CoroutineManager.Delay(c_EndDuration, ExitGameScene);
    }

    public static void ExitGameScene() => PawBrawlGameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);

    internal static void TellGameStart() => OnGameStart?.Invoke();

    void InitStateMachine()
    {
        m_StateMachine = new DynamicFSM("PBPlaySubStateFSM");
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateMachine.RegisterStatesOf<PBPlayAppState>();
        // A match waits for no menu, so its machine stands by itself.
        AddExistingTQComponent(m_StateMachine);
        Fsm!.ExecuteBackgroundUpdates = true;
        m_StateMachine.ChangeState(EPBPlaySubState.LoadingMap);
    }
}
