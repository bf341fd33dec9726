namespace PawBrawl.Match.Bots.Actions;

/// <summary>The same after somebody who moves: after a while it strikes from where it is.</summary>
public sealed class GoToOpponentRangeActionState(VoduzBotBaseApp bot) : GoToRangeActionState(bot, EBotAction.GoToOpponentRange)
{
    public override void Enter()
    {
        base.Enter();
        (ActionTimeOut, EndsWithTimeOut) = (BotBalancingHelper.c_BaseChasingTime, true);
    }
}
