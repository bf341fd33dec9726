namespace PawBrawl.Match.Bots.Actions;

public sealed class BotAttackActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Attack)
{
    protected override void Act() => FireAndWait();
}
