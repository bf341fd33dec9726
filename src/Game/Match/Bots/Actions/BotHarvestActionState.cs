namespace PawBrawl.Match.Bots.Actions;

public sealed class BotHarvestActionState(VoduzBotBaseApp bot) : VoduzActionBaseActionState(bot, EBotAction.Harvest)
{
    /// <summary>Seconds between two strikes for each point of difficulty below 0.</summary>
    const float c_Dawdles = 1.5f;

    protected override void Act()
    {
        if (!IsActionReady) return;
        Blackboard.ActionCooldown = Math.Max(0, -c_Dawdles * Blackboard.BotDifficulty);
        FireAction();
    }
}
