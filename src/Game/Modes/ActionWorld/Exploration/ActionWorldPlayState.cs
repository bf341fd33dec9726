using PawBrawl.App.Flow;
using PawBrawl.App.Interactions;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Sound;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Facilities;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Runs the exploration world: walking about, catching a wild buddy, or a visit inside.</summary>
[StateOf<GameAppState>]
public sealed class ActionWorldPlayState() : PlayState(EGameScene.ActionWorld)
{
    FacilitySubState m_FacilitySubState = null!;

    public DynamicFSM? SubFSM { get; private set; }
    public CaptureSubState CaptureSubState { get; private set; } = null!;

    public override void Enter()
    {
        base.Enter();
        InitSubStateMachine();
        VoduzManager.OnCapture += StartCapture;
        VoduzManager.OnCaptureEnd += StopCapture;
        VoduzManager.OnFacility += StartFacility;
        VoduzManager.OnFacilityEnd += GoOut;
        Play(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
        // Each land has an air of its own; the first is the meadow.
        SoundEngine.Current.SetLabel("Land", BaseSceneManager.Map.Replace(nameof(EGameScene.ActionWorld), "") is { Length: > 0 } land ? land : "Meadow");
        PlayAmbience(EFmodEvent.ActionWorld_ActionWorldAmbient1);
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        VoduzManager.OnCapture -= StartCapture;
        VoduzManager.OnCaptureEnd -= StopCapture;
        VoduzManager.OnFacility -= StartFacility;
        VoduzManager.OnFacilityEnd -= GoOut;
        RemoveSubFsm(ESubFsm.ActionWorld);
        SubFSM = null;
    }

    void StartCapture(BuddyManager buddy) => CaptureSubState.StartCapture(buddy);
    void StopCapture() => CaptureSubState.StopCapture();
    void GoOut() => m_FacilitySubState.GoOut();

    void StartFacility(EFacility facility, string id) => m_FacilitySubState.StartFacility(facility, id);

    void InitSubStateMachine()
    {
        SubFSM = new DynamicFSM(ESubFsm.ActionWorld);
        SubFSM.SetDefaultOption(FSM.EQueue.Push);
        SubFSM.SetDefaultOption(FSM.EStack.Replace);
        SubFSM.SetDefaultOption(FSM.EExit.DoNothing);
        PushSubFsm(SubFSM);
        SubFSM.RegisterState(new ExplorationSubState(this));
        SubFSM.RegisterState(CaptureSubState = new CaptureSubState(this));
        SubFSM.RegisterState(m_FacilitySubState = new FacilitySubState(this));
        SubFSM.SetState(EActionWorldSubState.Exploration);
    }
}
