using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Summoning;

/// <summary>What an avatar's buddies are good for.</summary>
public static class BuddyClasses
{
    extension(PawBrawlHelper)
    {
        /// <summary>How many buddies of a class an avatar can call now. For the host.</summary>
        public static int BuddyOfClassAvailableInInvoker(VoduzNetworker avatar, EBuddyClass buddyClass)
        {
            int count = 0;
            for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
                if (avatar.BuddyInvokers.GetValueOrDefault(unit) is { CurrentState.StateEnum: EBuddyInvokerUIState.Invocation } invoker && PawBrawlHelper.IsBuddyBuddyClass(invoker.Buddy.IDBuddy, buddyClass)) count++;
            return count;
        }

        public static bool IsBuddyClassPossessed(VoduzNetworker avatar, EBuddyClass buddyClass) => PawBrawlHelper.BuddyOfClassAvailableInInvoker(avatar, buddyClass) > 0;
    }
}
