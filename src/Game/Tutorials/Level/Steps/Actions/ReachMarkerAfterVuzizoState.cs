namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>From the lane into the nest.</summary>
public sealed class ReachMarkerAfterVuzizoState(PBLevelFTUEManager manager)
    : WalkThroughGateState(manager, EPBLevelFTUESubState.ReachMarkerAfterVuzizo, EPBLevelFTUESubState.InstructionSummonReduruza, EPBLevelFTUESubState.InstructionVuzizoKnockoutBot, EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction, EPBRestrictionType.InvokeBuddy1, EPBRestrictionType.InvokeBuddy2);
