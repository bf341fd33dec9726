namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays near whom the mission is about until it can strike again; all but good bots take some time longer.</summary>
public abstract class ChaseBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    /// <summary>Seconds.</summary>
    const float c_GentleHesitates = 0.25f, c_BestHesitates = 0.2f;

    protected abstract float GetAttackRange();

    /// <summary>Each step of difficulty below 0 is a second more.</summary>
    float Hesitation => float.Lerp(c_GentleHesitates, c_BestHesitates, Math.Clamp(Blackboard.BotDifficulty, 0, 1)) - Math.Min(0, Blackboard.BotDifficulty);

    public override void Enter()
    {
        base.Enter();
        if (Blackboard.BotTarget == null || Blackboard.ActionCooldown <= 0) AbortAction();
        else (ActionTimeOut, EndsWithTimeOut) = (Blackboard.ActionCooldown + Hesitation, true);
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
