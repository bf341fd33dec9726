namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays near whom the mission is about until it can strike again; gentle bots take up to a second longer.</summary>
public abstract class ChaseBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    protected abstract float GetAttackRange();

    public override void Enter()
    {
        base.Enter();
        if (Blackboard.BotTarget == null || Blackboard.ActionCooldown <= 0) AbortAction();
        else (ActionTimeOut, EndsWithTimeOut) = (Blackboard.ActionCooldown + 1 - Blackboard.BotDifficulty, true);
    }

    public override void Update()
    {
        base.Update();
        if (IsOver()) return;
        UpdateGoToPosition();
        if (Blackboard.BotTarget == null) TerminateAction();
        else MoveToNetworker(GetAttackRange());
    }

    public override void Exit()
    {
        base.Exit();
        StopBotMove();
    }
}
