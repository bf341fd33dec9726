/*
 * Enter starts a speech on the manager's menu. Once it ends, the instruction is hidden, and only
 * then does ObjectiveReach run, which a subclass can override to move to the End step.
 */
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Adventure;

/// <summary>The doctor says something about the reward.</summary>
public abstract class RewardEarnedInstruction(PBRewardEarnedManager manager, params FTUEInstructionData[] instructions) : PBRewardEarnedSubState(manager, EPBRewardEarnedSubState.Instruction)
{
    FTUESpeech? m_Speech;

    public override void Enter()
    {
        base.Enter();
        var menu = RewardEarnedManager.MenuState;
        // Kept in a field so that Exit can stop a speech that is still running when the step is
        // left early.
        m_Speech = new(menu, instructions, () => menu.HideInstruction(ObjectiveReach));
        m_Speech.Begin();
    }

    public override void Exit()
    {
        base.Exit();
        m_Speech?.Stop();
        RewardEarnedManager.MenuState.EnableSkipButton(false);
    }

    /// <summary>All was said, and the words have gone.</summary>
    protected virtual void ObjectiveReach() => EndState();

    protected static FTUEInstructionData Says(string key) => new(key, EFTUELocalizationKey.FTUERewardEarnedInstruction, EDrZavaruzaExpression.Standard);
}
