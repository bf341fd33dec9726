using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes to the very place; its height does not matter.</summary>
public sealed class GoOnPositionActionState(VoduzBotBaseApp bot) : GoToBaseActionState(bot, EBotAction.GoOnPosition)
{
    protected override bool HasReachTarget => Vector2.Distance(Blackboard.GoToTarget.XZ(), VoduzBotNetworker.Object.Position.XZ()) <= BotBalancingHelper.c_MaxDistOnPosition;
}
