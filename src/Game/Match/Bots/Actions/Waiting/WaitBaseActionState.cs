namespace PawBrawl.Match.Bots.Actions;

/// <summary>Lets some time pass.</summary>
public abstract class WaitBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    /// <summary>Seconds; asked at each start.</summary>
    protected abstract float WaitingTime { get; }

    public override void Enter()
    {
        base.Enter();
        (ActionTimeOut, EndsWithTimeOut) = (WaitingTime, true);
    }
}
