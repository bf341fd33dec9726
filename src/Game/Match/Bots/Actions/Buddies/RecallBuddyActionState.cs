/*
 * Recalls the buddy when forced, otherwise with a chance of 0.4, and ends within Enter() either
 * way, so it takes no time.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <param name="forceRecall">Always; now and then without it.</param>
public sealed class RecallBuddyActionState(VoduzBotBaseApp bot, bool forceRecall) : BotActionState(bot, EBotAction.RecallBuddy)
{
    const float c_RecalProba = 0.4f;

    public override void Enter()
    {
        base.Enter();
        if (forceRecall || Lehmer.Range(0f, 1f) < c_RecalProba) VoduzBotApp.Buddies.RecallBuddy();
        TerminateAction();
    }
}
