/*
 * Runs one explanation at a time as a state machine of its own. SetState drops the previous
 * machine, registers the given steps and enters the first; from there the steps switch states
 * themselves. They share the MenuState made in OnCreate, which outlives each machine.
 */
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Adventure;

/// <summary>Explains something that was just won, step by step. Each explanation takes the place of the one before.</summary>
public sealed class PBRewardEarnedManager : TQBehaviour
{
    const string c_FSMReference = "FTUE_RewardEarned", c_FSMMenuReference = "FTUE_RewardEarnedMenu";

    FSM? m_FSM;

    public PBRewardEarnedFTUEMenuState MenuState { get; private set; } = null!;

    public void SetState(PBRewardEarnedSubState[] steps, EPBRewardEarnedSubState first)
    {
        ComponentContainer.RemoveTQComponent(m_FSM);
        m_FSM = new FSM(c_FSMReference);
        m_FSM.SetDefaultOption(FSM.EQueue.Push);
        m_FSM.SetDefaultOption(FSM.EStack.Replace);
        m_FSM.SetDefaultOption(FSM.EExit.DoNothing);
        ComponentContainer.AddExistingTQComponent(m_FSM);
        // The key passed as first must belong to one of these steps, so all are registered before
        // it is entered.
        foreach (var step in steps) m_FSM.RegisterState(step);
        m_FSM.SetState(first);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MenuState = PBFTUEInstructionMenuState.Begin<PBRewardEarnedFTUEMenuState>(this, c_FSMMenuReference);
    }
}
