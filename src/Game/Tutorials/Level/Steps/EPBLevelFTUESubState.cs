namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The steps of the training arena. Reports name them.</summary>
public enum EPBLevelFTUESubState
{
    Instruction, InstructionStart, InstructionHarvest, InstructionPlayerKnockoutBot, InstrcuctionPlayerHasKnockoutABot, InstructionPickupTaken, InstructionEndFirstPart,
    InstructionSummonRidev, InstructionHarvesterBuddy, InstructionSummonVuzizo, InstructionVuzizoKnockoutBot, InstructionSummonReduruza, InstructionReduruzaKnockoutBot,
    InstructionFinalBot, InstructionEnd, ReachMarker, ReachMarkerFirstMove, ReachMarkerAfterHarvest, ReachMarkerAfterKilling, ReachMarkerAfterRidev, ReachMarkerAfterVuzizo,
    ReachMarkerAfterReduruza, ReachMarkerEnd, PlayerCollectCrystal, RidevCollectCrystal, PlayerKnockoutBot, VuzizoKnockoutBot, ReduruzaKnockoutBot, FinalBotKnockoutBot, End,
}
