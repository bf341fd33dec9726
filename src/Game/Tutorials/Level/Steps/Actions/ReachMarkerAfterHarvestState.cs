namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>From the bowl into the ring.</summary>
public sealed class ReachMarkerAfterHarvestState(PBLevelFTUEManager manager)
    : WalkThroughGateState(manager, EPBLevelFTUESubState.ReachMarkerAfterHarvest, EPBLevelFTUESubState.InstructionPlayerKnockoutBot, EPBLevelFTUESubState.ReachMarkerAfterHarvest, EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction);
