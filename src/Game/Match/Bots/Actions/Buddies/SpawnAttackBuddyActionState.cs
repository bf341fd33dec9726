/*
 * Prefers a Hunter; a Gatherer is called only when none of the four classes before it is
 * possessed.
 */
using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Bots.Actions;

public sealed class SpawnAttackBuddyActionState(VoduzBotBaseApp bot) : SpawnBuddyBaseActionState(bot, EBotAction.SpawnAttackBuddy)
{
    protected override void Spawn() => SpawnFirstOf(EBuddyClass.Hunter, EBuddyClass.Troublemaker, EBuddyClass.Supporter, EBuddyClass.Protector, EBuddyClass.Gatherer);
}
