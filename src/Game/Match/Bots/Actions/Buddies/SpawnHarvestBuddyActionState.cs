/*
 * Puts the Gatherer first and the Hunter last, who comes only if no other class is possessed.
 */
using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Bots.Actions;

public sealed class SpawnHarvestBuddyActionState(VoduzBotBaseApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnHarvestBuddy)
{
    protected override void Spawn() => SpawnFirstOf(EBuddyClass.Gatherer, EBuddyClass.Protector, EBuddyClass.Supporter, EBuddyClass.Troublemaker, EBuddyClass.Hunter);
}
