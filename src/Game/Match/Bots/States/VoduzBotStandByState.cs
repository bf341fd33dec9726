namespace PawBrawl.Match.Bots.States;

public sealed class VoduzBotStandByState(VoduzBotBaseApp bot) : VoduzBotState(bot, EVoduzBotState.StandBy)
{
    public override void Enter()
    {
        base.Enter();
        VoduzBotApp.BotIAMove.Stop(false);
    }
}
