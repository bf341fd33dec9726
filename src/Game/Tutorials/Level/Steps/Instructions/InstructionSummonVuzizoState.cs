/*
 * Presents Vuzizo in three speeches, with the rivals of the next fight called in before the base
 * step starts.
 */
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>The second buddy, who runs at everybody.</summary>
public sealed class InstructionSummonVuzizoState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionSummonVuzizo, EPBLevelFTUESubState.VuzizoKnockoutBot,
    Says("SummoningVuzizo", EDrZavaruzaExpression.Standard, EBuddyToShow.Vuzizo),
    Says("AttackerBuddy1", EDrZavaruzaExpression.Excited, EBuddyToShow.Vuzizo),
    Says("AttackerBuddy2", EDrZavaruzaExpression.Proud, EBuddyToShow.Vuzizo))
{
    protected override void StartStep()
    {
        // Asks for the rivals of VuzizoKnockoutBot, the step that comes after these speeches.
        SpawnBotsFor(EPBLevelFTUESubState.VuzizoKnockoutBot);
        base.StartStep();
    }
}
