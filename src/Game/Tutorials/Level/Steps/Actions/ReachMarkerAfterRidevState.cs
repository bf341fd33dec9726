namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>From the fan into the lane.</summary>
public sealed class ReachMarkerAfterRidevState(PBLevelFTUEManager manager)
    : WalkThroughGateState(manager, EPBLevelFTUESubState.ReachMarkerAfterRidev, EPBLevelFTUESubState.InstructionSummonVuzizo, EPBLevelFTUESubState.InstructionHarvesterBuddy, EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction, EPBRestrictionType.InvokeBuddy1);
