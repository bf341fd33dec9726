using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Lies in wait until an opponent comes within reach; he is the target of what follows.</summary>
public sealed class WaitEventActionState : BotActionState
{
    public WaitEventActionState(VoduzBotBaseApp bot) : base(bot, EBotAction.WaitEvent) => Blackboard.OnVoduzOpponentEnterProximity += EventDetected;

    public override void Enter()
    {
        base.Enter();
        ActionTimeOut = BotBalancingHelper.c_WaitEventMaxTime;
    }

    void EventDetected(EntityNetworker entity)
    {
        if (!Active || IsOver()) return;
        Blackboard.BotTarget = entity;
        TerminateAction();
    }
}
