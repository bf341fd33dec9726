using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Actions;

public sealed class BotAttackActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Attack)
{
    /// <summary>Taps whom it is after, as a player would; where he is out of reach the blow goes to whoever is not.</summary>
    protected override void Act()
    {
        if (Blackboard.BotTarget is { } target) VoduzBotNetworker.VoduzController?.VoduzActionTapTarget(target);
        FireAndWait();
    }
}
