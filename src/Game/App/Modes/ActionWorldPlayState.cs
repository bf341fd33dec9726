/*
 * Builds a nested state machine of exploration, capture and facility states when the play state is
 * entered, and starts it in exploration. Enter and Exit are a pair: the machine is pushed on the
 * way in and removed on the way out, both under ESubFsm.ActionWorld.
 */
using PawBrawl.App.Flow;

namespace PawBrawl.App.Modes;

/// <summary>Runs the exploration world: walking about, catching a wild buddy, or a visit inside.</summary>
public sealed class ActionWorldPlayState() : PlayState(EGameScene.ActionWorld)
{
    public DynamicFSM? SubFSM { get; private set; }

    public override void Enter()
    {
        base.Enter();
        InitSubStateMachine();
        Play(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveSubFsm(ESubFsm.ActionWorld);
        SubFSM = null;
    }

    void InitSubStateMachine()
    {
        SubFSM = new DynamicFSM(ESubFsm.ActionWorld);
        SubFSM.SetDefaultOption(FSM.EQueue.Push);
        SubFSM.SetDefaultOption(FSM.EStack.Replace);
        SubFSM.SetDefaultOption(FSM.EExit.DoNothing);
        PushSubFsm(SubFSM);
        SubFSM.RegisterState(new ExplorationSubState(this));
        SubFSM.RegisterState(new CaptureSubState(this));
        SubFSM.RegisterState(new FacilitySubState(this));
        // Comes after the registrations, since the state is named here by its key alone.
        SubFSM.SetState(EActionWorldSubState.Exploration);
    }
}
