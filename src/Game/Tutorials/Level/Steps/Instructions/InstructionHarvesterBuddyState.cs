using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>What Ridev is good for.</summary>
public sealed class InstructionHarvesterBuddyState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionHarvesterBuddy, EPBLevelFTUESubState.ReachMarkerAfterRidev,
    Says("HarvesterBuddy", EDrZavaruzaExpression.Cheeky));
