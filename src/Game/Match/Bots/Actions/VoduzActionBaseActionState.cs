using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Presses the avatar's button once, and is done.</summary>
public abstract class VoduzActionBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    /// <summary>Seconds that even the best need to see that they can strike again. Gentle ones hesitate longer while they chase.</summary>
    const float c_Reaction = 0.5f;

    protected bool IsActionReady => VoduzBotNetworker.CooldownController?.IsReady(VoduzBotNetworker.VoduzAction) == true;

    /// <summary>Whoever strikes at nobody stands still for nothing.</summary>
    bool HasTarget => VoduzBotNetworker.VoduzManager.StatePawBrawl?.FightingState?.Target.Live() != null;

    public override void Enter()
    {
        base.Enter();
        Act();
        TerminateAction();
    }

    protected abstract void Act();

    /// <summary>Strikes if it can, and has the next step last until it can again: whoever is quicker with his hands must not lose by it.</summary>
    protected void FireAndWait(bool mayFire = true)
    {
        if (IsActionReady && mayFire && HasTarget) FireAction();
        Blackboard.ActionCooldown = (VoduzBotNetworker.CooldownController?.GetRemainingTime(VoduzBotNetworker.VoduzAction) ?? 0) + c_Reaction;
    }

    protected void FireAction() => VoduzBotNetworker.VoduzController?.VoduzAction(EButtonInput.None, VoduzBotNetworker.VoduzAction);
}
