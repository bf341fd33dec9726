using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>A word of praise in the middle of the fight, which goes on after it.</summary>
public sealed class InstrcuctionPlayerHasKnockoutABot(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstrcuctionPlayerHasKnockoutABot, null,
    Says("KnockoutBot", EDrZavaruzaExpression.Excited));
