using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Rules;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Menus.Results;

/// <summary>Runs the stage after a match: first its best player, then what it brought.</summary>
[StateOf<GameAppState>]
public sealed class PBEndGamePlayState() : PlayState(EGameScene.PBEndGame)
{
    const string c_StateMachine = "PBEndGamePlayStateFSM";

    public static PBEndGamePlayState? Instance { get; private set; }

    public DynamicFSM? StateMachine { get; private set; }

    protected override string Template => "";

    public override void Initialize()
    {
        base.Initialize();
        Instance = this;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (Instance == this) Instance = null;
    }

    public override void Enter()
    {
        base.Enter();
        InitStateMachine();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveSubFsm(c_StateMachine);
        StateMachine = null;
    }

    void InitStateMachine()
    {
        StateMachine = new DynamicFSM(c_StateMachine);
        StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        StateMachine.SetDefaultOption(FSM.EStack.Replace);
        StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        StateMachine.RegisterStatesOf<PBEndGamePlayState>();
        StateMachine.RegisterState(PBFTUEManager.ShowFTUEMVP && MatchmakingData.IsFTUE ? new FTUEResultScreenMenuState() : new ResultScreenMenuState());
        PushSubFsm(StateMachine);
        StateMachine.ChangeState(EPBPlaySubState.MVP);
    }
}
