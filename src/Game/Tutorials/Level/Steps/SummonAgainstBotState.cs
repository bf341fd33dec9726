/*
 * Adds a new buddy to a knock-out fight: its invoker is highlighted and the rivals get their
 * mission when the step starts.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>Rivals that are best beaten with a new buddy. They begin when the player may call it.</summary>
public abstract class SummonAgainstBotState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, EUnitType buddy, int bots, EBotMissionState mission, EPBLevelFTUESubState next, EPBLevelFTUESubState retry, params EPBRestrictionType[] free)
    : KnockoutBotState(manager, step, nameof(EPBLevelFTUESubState.VuzizoKnockoutBot), bots, next, retry, free)
{
    /// <summary>
    /// Both enums must list the buddies in the same order: Buddy1 gives InvokeBuddy1 + 0, the value
    /// after it InvokeBuddy1 + 1.
    /// </summary>
    protected override EPBRestrictionType Taught => EPBRestrictionType.InvokeBuddy1 + (buddy - EUnitType.Buddy1);

    protected override void StartStep()
    {
        base.StartStep();
        HighlightBuddyInvoker(buddy, true);
        SendNewMission(mission);
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        HighlightBuddyInvoker(buddy, false);
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        // The step is left only at the respawn, so ExitStep would come too late.
        HighlightBuddyInvoker(buddy, false);
    }
}
