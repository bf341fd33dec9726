/*
 * Hands FireAndWait() the result of a range check, height included, at each Act(); without a
 * target or an attack that result is false.
 */
using System.Numerics;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>For the tutorial: strikes only who is within reach.</summary>
public sealed class BotMeleeAttackActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Attack)
{
    bool TargetIsInRange => Blackboard.BotTarget is { } target && VoduzBotNetworker.GetSSAttack() is { } attack
        && Vector3.Distance(target.Object.Position, VoduzBotNetworker.Object.Position) <= attack.Range;

    protected override void Act() => FireAndWait(TargetIsInRange);
}
