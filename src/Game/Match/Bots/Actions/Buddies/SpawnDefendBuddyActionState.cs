/*
 * Tries a Protector first, then a Troublemaker; a Gatherer is left for when the other four are
 * lacking.
 */
using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Bots.Actions;

public sealed class SpawnDefendBuddyActionState(VoduzBotBaseApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnDefendBuddy)
{
    protected override void Spawn() => SpawnFirstOf(EBuddyClass.Protector, EBuddyClass.Troublemaker, EBuddyClass.Supporter, EBuddyClass.Hunter, EBuddyClass.Gatherer);
}
