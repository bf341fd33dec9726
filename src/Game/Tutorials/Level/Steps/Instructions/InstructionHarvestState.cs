/*
 * Says two speeches about crystals and calls up the crystal mine as soon as the base step has
 * started; PlayerCollectCrystal, where the mine is needed, follows.
 */
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>Crystals, and how one gets them.</summary>
public sealed class InstructionHarvestState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionHarvest, EPBLevelFTUESubState.PlayerCollectCrystal,
    Says("AttackCrystal", EDrZavaruzaExpression.Standard),
    Says("HarvestCrystal", EDrZavaruzaExpression.Excited))
{
    protected override void StartStep()
    {
        base.StartStep();
        SpawnCrystalMine();
    }
}
