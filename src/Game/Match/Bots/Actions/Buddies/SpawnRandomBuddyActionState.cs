/*
 * Passes over the order of classes: BotBuddies.Any() picks the buddy, and FindSpawnPosition() the
 * place.
 */
namespace PawBrawl.Match.Bots.Actions;

/// <summary>Waits for its first user.</summary>
public sealed class SpawnRandomBuddyActionState(VoduzBotBaseApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnRandomBuddy)
{
    protected override void Spawn() => VoduzBotApp.Buddies.InvokeBuddy(BotBuddies.Any(), FindSpawnPosition());
}
