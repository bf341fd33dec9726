namespace PawBrawl.Match.Bots.Actions;

/// <summary>Until the action before can be done again.</summary>
public sealed class WaitCooldownActionState(VoduzBotBaseApp bot) : WaitBaseActionState(bot, EBotAction.WaitCooldown)
{
    protected override float WaitingTime => Blackboard.ActionCooldown;
}
