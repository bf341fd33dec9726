/*
 * Presents Ridev in five speeches and calls up a crystal mine, which the following step,
 * RidevCollectCrystal, needs.
 */
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>The first buddy, and how one calls it.</summary>
public sealed class InstructionSummonRidevState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionSummonRidev, EPBLevelFTUESubState.RidevCollectCrystal,
    Says("Ridev1", EDrZavaruzaExpression.Excited, EBuddyToShow.Ridev),
    Says("Ridev2", EDrZavaruzaExpression.Standard, EBuddyToShow.Ridev),
    Says("Ridev3", EDrZavaruzaExpression.Cheeky, EBuddyToShow.Ridev),
    Says("EntrySkill", EDrZavaruzaExpression.Standard, EBuddyToShow.Ridev),
    Says("SummoningRidev", EDrZavaruzaExpression.Excited, EBuddyToShow.Ridev))
{
    protected override void StartStep()
    {
        base.StartStep();
        // PBLevelFTUESubState passes over crystals that are gone and takes a null list as empty.
        SpawnCrystalMine();
    }
}
