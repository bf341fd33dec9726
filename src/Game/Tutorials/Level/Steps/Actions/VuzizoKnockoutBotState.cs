using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>A rival at the end of a long lane, who strikes who comes near: Vuzizo runs there for the player.</summary>
public sealed class VuzizoKnockoutBotState(PBLevelFTUEManager manager)
    : SummonAgainstBotState(manager, EPBLevelFTUESubState.VuzizoKnockoutBot, EUnitType.Buddy2, c_Bots, EBotMissionState.FTUEImmobileAttackMelee,
        EPBLevelFTUESubState.InstructionVuzizoKnockoutBot, EPBLevelFTUESubState.InstructionSummonVuzizo,
        EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction, EPBRestrictionType.InvokeBuddy1, EPBRestrictionType.InvokeBuddy2)
{
    const int c_Bots = 1;
}
