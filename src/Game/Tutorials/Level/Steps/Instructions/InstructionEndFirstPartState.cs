using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>Walking, digging, fighting: done.</summary>
public sealed class InstructionEndFirstPartState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionEndFirstPart, EPBLevelFTUESubState.ReachMarkerAfterKilling,
    Says("BotKilled", EDrZavaruzaExpression.Shocked),
    Says("EndPartOne", EDrZavaruzaExpression.Proud));
