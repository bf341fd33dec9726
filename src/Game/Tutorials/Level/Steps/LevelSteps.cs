/*
 * Builds the steps of the training arena for one manager, from the greeting to EndFTUEState. The
 * steps change over by themselves, by the EPBLevelFTUESubState they were given, so the array shows
 * the course but does not drive it.
 */
using PawBrawl.Tutorials.Level.Steps.Actions;
using PawBrawl.Tutorials.Level.Steps.Instructions;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>All steps, as they are played. The one after the first knock-out interrupts that fight.</summary>
static class LevelSteps
{
    /// <summary>
    /// Makes new steps at each call, as they carry state such as BotToKill and IsCleared. To move a
    /// step, change its neighbours' successors too.
    /// </summary>
    public static PBLevelFTUESubState[] Make(PBLevelFTUEManager level) =>
    [
        new InstructionStartState(level), new ReachMarkerFirstMoveState(level),
        new InstructionHarvestState(level), new PlayerHarvestState(level), new ReachMarkerAfterHarvestState(level),
        new InstructionPlayerKnocktoutBot(level), new PlayerKnockoutBotState(level), new InstrcuctionPlayerHasKnockoutABot(level), new InstructionEndFirstPartState(level), new ReachMarkerAfterKillingState(level),
        new InstructionSummonRidevState(level), new RidevHarvestState(level), new InstructionHarvesterBuddyState(level), new ReachMarkerAfterRidevState(level),
        new InstructionSummonVuzizoState(level), new VuzizoKnockoutBotState(level), new InstructionVuzizoKnockoutBotState(level), new ReachMarkerAfterVuzizoState(level),
        new InstructionSummonReduruzaState(level), new ReduruzaKnockoutBotState(level), new InstructionReduruzaKnockoutState(level),
        new EndFTUEState(level),
    ];
}
