using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>Farewell.</summary>
public sealed class InstructionReduruzaKnockoutState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionReduruzaKnockoutBot, EPBLevelFTUESubState.End,
    Says("ReduruzaKnockout", EDrZavaruzaExpression.Proud));
