using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>The same after somebody who moves: after a while it strikes from where it is, and at once where it is walled in. Whoever has gone is not run after.</summary>
public sealed class GoToOpponentRangeActionState(VoduzBotBaseApp bot) : GoToRangeActionState(bot, EBotAction.GoToOpponentRange)
{
    const float c_Moved = 0.5f, c_StuckFor = 1.2f, c_StartsWithin = 0.6f, c_Gains = 2;

    Vector3 m_At;
    double m_StuckAt;
    float m_From;

    public override void Enter()
    {
        base.Enter();
        (ActionTimeOut, EndsWithTimeOut) = (BotBalancingHelper.c_BaseChasingTime, true);
        m_From = Distance;
        // Kept when the action starts again, or a bot that is walled in would never count as stuck.
        m_StuckAt = Math.Max(m_StuckAt, World.Clock.SinceSceneLoad + c_StartsWithin);
    }

    public override void Exit()
    {
        base.Exit();
        if (StateTime >= ActionTimeOut && Distance > m_From - c_Gains && Blackboard.BotTarget is { } target) Blackboard.LetGo(target);
    }

    public override void Update()
    {
        base.Update();
        if (IsOver()) return;
        if (Blackboard.BotTarget == null)
        {
            AbortAction();
            return;
        }
        var position = VoduzBotNetworker.Object.Position;
        if (Vector3.Distance(position, m_At) > c_Moved) (m_At, m_StuckAt) = (position, World.Clock.SinceSceneLoad + c_StuckFor);
        else if (World.Clock.SinceSceneLoad > m_StuckAt) TerminateAction();
    }
}
