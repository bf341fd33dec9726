using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Goes to the very place; its height does not matter.</summary>
public sealed class GoOnPositionActionState(VoduzBotBaseApp bot) : GoToBaseActionState(bot, EBotAction.GoOnPosition)
{
    protected override bool HasReachTarget => Blackboard.GoToTarget is { } target && Vector2.Distance(target.XZ(), VoduzBotNetworker.Object.Position.XZ()) <= BotBalancingHelper.c_MaxDistOnPosition;
}
