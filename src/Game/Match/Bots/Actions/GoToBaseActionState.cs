/*
 * Walks until the subclass's HasReachTarget is true, then stops the bot and ends the action,
 * refreshing the target's position before each check.
 */
using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes to the mission's target, or after whom it is about.</summary>
public abstract class GoToBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    const float c_LongestWay = 20;

    protected float Distance => Vector3.Distance(Blackboard.GoToTarget, VoduzBotNetworker.Object.Position);

    protected abstract bool HasReachTarget { get; }

    public override void Enter()
    {
        base.Enter();
        // Must follow base.Enter(), which resets the time-out; after 20 seconds without arrival
        // the action aborts.
        ActionTimeOut = c_LongestWay;
    }

    public override void Update()
    {
        base.Update();
        if (IsOver()) return;
        UpdateGoToPosition();
        if (!HasReachTarget)
        {
            MoveToNetworker();
            return;
        }
        StopBotMove();
        TerminateAction();
    }
}
