/*
 * Waits the seconds given at construction, which the base takes as its time-out at each start.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <param name="seconds">Always the same.</param>
public sealed class WaitCustomTimeActionState(VoduzBotBaseApp bot, float seconds) : WaitBaseActionState(bot, EBotAction.WaitCooldown)
{
    protected override float WaitingTime => seconds;
}
