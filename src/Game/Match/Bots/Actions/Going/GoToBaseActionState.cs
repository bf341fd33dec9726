namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes to the mission's target, or after whom it is about.</summary>
public abstract class GoToBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    const float c_LongestWay = 20, c_Step = 0.5f, c_StuckFor = 1.5f;

    float m_Nearest, m_NearestAt;

    protected abstract bool HasReachTarget { get; }

    public override void Enter()
    {
        base.Enter();
        ActionTimeOut = c_LongestWay;
        m_Nearest = float.PositiveInfinity;
        if (Blackboard.BotTarget == null) VoduzBotApp.BotIAMove.SetOut();
    }

    public override void Update()
    {
        base.Update();
        if (IsOver()) return;
        UpdateGoToPosition();
        if (HasReachTarget)
        {
            StopBotMove();
            TerminateAction();
        }
        else if (IsStuck()) AbortAction();
        else MoveToNetworker();
    }

    /// <summary>It comes no nearer: something stands in the way, or the place cannot be reached.</summary>
    bool IsStuck()
    {
        if (Distance < m_Nearest - c_Step || VoduzBotNetworker.IsImmobile || VoduzBotNetworker.IsUnderSkillControl) (m_Nearest, m_NearestAt) = (Distance, StateTime);
        return Blackboard.BotTarget == null && StateTime - m_NearestAt > c_StuckFor;
    }
}
