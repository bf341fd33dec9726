namespace PawBrawl.Match.Bots.Actions;

public sealed class BotHarvestActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Harvest)
{
    protected override void Act()
    {
        if (!IsActionReady) return;
        Blackboard.ActionCooldown = 0;
        FireAction();
    }
}
