namespace PawBrawl.Match.Bots.Actions;

public sealed class ChaseProximityActionState(VoduzBotBaseApp bot) : ChaseBaseActionState(bot, EBotAction.ChaseProximity)
{
    protected override float GetAttackRange() => BotBalancingHelper.c_MaxDistProximity;
}
