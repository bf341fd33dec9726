namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stands until it gives up. For who is knocked out.</summary>
public sealed class StandByActionState(VoduzBotBaseApp bot) : BotActionState(bot, EBotAction.StandByAction)
{
    public override void Enter()
    {
        base.Enter();
        StopBotMove();
    }
}
