using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>Two come from both sides: Reduruza stands before the player.</summary>
public sealed class ReduruzaKnockoutBotState(PBLevelFTUEManager manager)
    : SummonAgainstBotState(manager, EPBLevelFTUESubState.ReduruzaKnockoutBot, EUnitType.Buddy3, c_Bots, EBotMissionState.FTUEAttackMelee,
        EPBLevelFTUESubState.InstructionReduruzaKnockoutBot, EPBLevelFTUESubState.InstructionSummonReduruza,
        EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction, EPBRestrictionType.InvokeBuddy1, EPBRestrictionType.InvokeBuddy2, EPBRestrictionType.InvokeBuddy3)
{
    const int c_Bots = 2;
}
