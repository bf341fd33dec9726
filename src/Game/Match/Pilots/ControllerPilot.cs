using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Pilots;

/// <summary>Holds whoever steers an avatar.</summary>
public sealed class ControllerPilot : TQObject
{
    readonly DynamicFSM m_StateMachine = new("ControllerPilot");

    public static ControllerPilot NewPilot(VoduzNetworker voduzControlled, EPBControllerPilot pilot, PBVoduzController? serverPlayerController)
    {
        var made = voduzControlled.VoduzManager.ComponentContainer.AddTQComponent<ControllerPilot>();
        made.InitStateMachine(voduzControlled, pilot, serverPlayerController);
        return made;
    }

    public override void Update()
    {
        base.Update();
        m_StateMachine.Update();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_StateMachine.Shutdown();
    }

    void InitStateMachine(VoduzNetworker voduzControlled, EPBControllerPilot pilot, PBVoduzController? controller)
    {
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        // Another player's avatar is steered elsewhere.
        if (pilot == EPBControllerPilot.InputPlayer && !voduzControlled.HasInputAuthority || pilot == EPBControllerPilot.InputBot && !voduzControlled.HasStateAuthority) pilot = EPBControllerPilot.None;
        m_StateMachine.RegisterState(pilot switch
        {
            EPBControllerPilot.InputPlayer => new PilotInputPlayerState(voduzControlled, controller),
            EPBControllerPilot.InputBot => new PilotInputBotState(voduzControlled, controller),
            _ => new PilotState(EPBControllerPilot.None, voduzControlled, controller),
        });
        m_StateMachine.ChangeState(pilot);
    }
}

/// <summary>Every avatar has a pilot from the start.</summary>
[AbilityOf<VoduzNetworker>]
sealed class FirstPilot : TQObject
{
    public FirstPilot(VoduzNetworker avatar) => ControllerPilot.NewPilot(avatar, avatar.ControllerPilot, avatar.VoduzController);
}
