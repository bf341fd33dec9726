namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays near whom the mission is about until it can strike again; gentle bots take up to a second longer.</summary>
public abstract class ChaseBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    const float c_Hesitates = 0.75f, c_Quicker = 0.55f;

    protected abstract float GetAttackRange();

    /// <summary>Average bots hesitate nearly as long as gentle ones: only the best are quick.</summary>
    float Hesitation => Blackboard.BotDifficulty is > 0 and var difficulty ? c_Hesitates - c_Quicker * difficulty * difficulty : c_Hesitates - Blackboard.BotDifficulty;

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
