using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>What Vuzizo is good for.</summary>
public sealed class InstructionVuzizoKnockoutBotState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionVuzizoKnockoutBot, EPBLevelFTUESubState.ReachMarkerAfterVuzizo,
    Says("VuzizoKnockout", EDrZavaruzaExpression.Cheeky));
