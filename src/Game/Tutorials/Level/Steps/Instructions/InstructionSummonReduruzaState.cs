/*
 * Presents Reduruza in four speeches, with the rivals of the next fight called in before the base
 * step starts.
 */
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>The third buddy, who protects.</summary>
public sealed class InstructionSummonReduruzaState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionSummonReduruza, EPBLevelFTUESubState.ReduruzaKnockoutBot,
    Says("Reduruza", EDrZavaruzaExpression.Standard, EBuddyToShow.Reduruza),
    Says("Defender1", EDrZavaruzaExpression.Excited, EBuddyToShow.Reduruza),
    Says("Defender2", EDrZavaruzaExpression.Standard, EBuddyToShow.Reduruza),
    Says("ReduruzaEntrySkill", EDrZavaruzaExpression.Excited, EBuddyToShow.Reduruza))
{
    protected override void StartStep()
    {
        // Names the fight that follows and not this step, since the rivals are the ones to be
        // beaten there.
        SpawnBotsFor(EPBLevelFTUESubState.ReduruzaKnockoutBot);
        base.StartStep();
    }
}
