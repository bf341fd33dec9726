/*
 * Supplies the arrival test for the base's going: within 3.1 of the target, whatever the weapon's
 * range.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes next to it.</summary>
public sealed class GoToProximityActionState(VoduzBotBaseApp bot) : GoToBaseActionState(bot, EBotAction.GoToProximity)
{
    protected override bool HasReachTarget => Distance <= BotBalancingHelper.c_MaxDistProximity;
}
