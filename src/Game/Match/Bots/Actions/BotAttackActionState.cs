using System.Numerics;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Bots.Actions;

public sealed class BotAttackActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Attack)
{
    /// <summary>Taps whom it is after, as a player would; good bots rather an avatar than its buddy. Where that one is out of reach the blow goes to whoever is not.</summary>
    protected override void Act()
    {
        var target = Blackboard.BotTarget;
        if (target is not VoduzNetworker && Lehmer.Range(0f, 1f) < Blackboard.BotDifficulty) target = WeakestInReach().Live() ?? target;
        if (target != null) VoduzBotNetworker.VoduzController?.VoduzActionTapTarget(target);
        FireAndWait();
    }

    VoduzNetworker? WeakestInReach()
    {
        VoduzNetworker? weakest = null;
        for (int i = 0; i < Blackboard.OpponentPlayersInSight.Count; i++)
            if (Blackboard.OpponentPlayersInSight[i].Live() is VoduzNetworker { Killed: false } opponent && Vector3.Distance(opponent.Object.Position, VoduzBotNetworker.Object.Position) <= WeaponRange
                && (weakest == null || opponent.Life < weakest.Life)) weakest = opponent;
        return weakest;
    }
}
