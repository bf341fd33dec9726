/*
 * Chases like its base, but keeps to a fixed distance whatever the weapon's range.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <summary>Waits for its first user.</summary>
public sealed class ChaseProximityActionState(VoduzBotBaseApp bot) : ChaseBaseActionState(bot, EBotAction.ChaseProximity)
{
    protected override float GetAttackRange() => BotBalancingHelper.c_MaxDistProximity;
}
