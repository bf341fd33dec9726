namespace PawBrawl.Match.Bots.Actions;

/// <summary>Stays near whom the mission is about until it can strike again; all but good bots take some time longer.</summary>
public abstract class ChaseBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    /// <summary>Seconds at the difficulties 0, 0.25 and so on to 1.</summary>
    static readonly float[] s_Hesitates = [0.7f, 0.65f, 0.6f, 0.5f, 0.22f];

    protected abstract float GetAttackRange();

    float Hesitation
    {
        get
        {
            float place = Math.Clamp(Blackboard.BotDifficulty, 0, 1) * (s_Hesitates.Length - 1);
            int below = Math.Min((int)place, s_Hesitates.Length - 2);
            return float.Lerp(s_Hesitates[below], s_Hesitates[below + 1], place - below) - Math.Min(0, Blackboard.BotDifficulty);
        }
    }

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
