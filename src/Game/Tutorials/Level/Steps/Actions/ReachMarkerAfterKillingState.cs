namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>From the ring to the fan.</summary>
public sealed class ReachMarkerAfterKillingState(PBLevelFTUEManager manager)
    : WalkThroughGateState(manager, EPBLevelFTUESubState.ReachMarkerAfterKilling, EPBLevelFTUESubState.InstructionSummonRidev, EPBLevelFTUESubState.InstructionEndFirstPart, EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction);
