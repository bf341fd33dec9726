using PawBrawl.Data.Creatures;

namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>Three heaps are too much for one: Ridev helps.</summary>
public sealed class RidevHarvestState(PBLevelFTUEManager manager)
    : HarvestCrystalState(manager, EPBLevelFTUESubState.RidevCollectCrystal, "RidevHarvest", c_Crystals, EPBLevelFTUESubState.InstructionHarvesterBuddy, EPBLevelFTUESubState.InstructionSummonRidev,
        EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction, EPBRestrictionType.InvokeBuddy1)
{
    const int c_Crystals = 20;

    protected override EPBRestrictionType Taught => EPBRestrictionType.InvokeBuddy1;

    protected override void StartStep()
    {
        base.StartStep();
        ShowHints();
        ShowObjective();
        HighlightBuddyInvoker(EUnitType.Buddy1, true);
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        HighlightBuddyInvoker(EUnitType.Buddy1, false);
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        HighlightBuddyInvoker(EUnitType.Buddy1, false);
    }
}
