/*
 * Picks one of the three buddy places at random and calls it through Ask, which skips the
 * difficulty and waiting checks of InvokeBuddy.
 */
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bots.Actions.Tutorial;

/// <summary>Calls any buddy every few seconds, whatever the bot's difficulty says.</summary>
public sealed class FTUESpawnRandomBuddyActionState(VoduzBotBaseApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnRandomBuddy)
{
    const float c_DelayBetweenBuddyInvocation = 5;

    double m_LastInvocationTime = -1;

    protected override void Spawn()
    {
        double now = World.Clock.Time;
        if (now - m_LastInvocationTime <= c_DelayBetweenBuddyInvocation) return;
        VoduzBotApp.Buddies.Ask(BotBuddies.Any(), EBuddyInvokerInput.Invocation, FindSpawnPosition());
        // Noted whether or not a buddy came, so a failed call also costs the full wait.
        m_LastInvocationTime = now;
    }
}
