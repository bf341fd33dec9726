using PawBrawl.Match.Control;

namespace PawBrawl.Match.Bots.Actions;

/// <summary>Presses the avatar's button once, and is done.</summary>
public abstract class VoduzActionBaseActionState(VoduzBotBaseApp bot, EBotAction action) : BotActionState(bot, action)
{
    protected bool IsActionReady => VoduzBotNetworker.CooldownController?.IsReady(VoduzBotNetworker.VoduzAction) == true;

    public override void Enter()
    {
        base.Enter();
        Act();
        TerminateAction();
    }

    protected abstract void Act();

    protected void FireAction() => VoduzBotNetworker.VoduzController?.VoduzAction(EButtonInput.None, VoduzBotNetworker.VoduzAction);
}
