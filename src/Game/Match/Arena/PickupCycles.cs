using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;

namespace PawBrawl.Match.Arena;

/// <summary>New power-ups for the places of the arena, as the rules have it.</summary>
public static class PickupCycles
{
    /// <summary>What cycles may draw by chance; none before the rules are known.</summary>
    static EPickup[]? s_Available;

    extension(PickupManager)
    {
        /// <summary>Reads from the match's rules what cycles may deal.</summary>
        public static void InitPickupCycling()
        {
            if (GameRules.Current?.PickupCycling is not { } rules) return;
            var available = new List<EPickup>();
            for (var kind = (EPickup)0; kind < EPickup.Count; kind++)
                if (!IsAmong(rules.ExcludedPickup, kind) && !IsAmong(rules.MendatoryPickup, kind)) available.Add(kind);
            s_Available = [.. available];
        }

        /// <summary>Deals new kinds to all places that cycle. In each set the mandatory ones come first, the others by chance.</summary>
        /// <param name="forceInstantRefresh">Also where something was taken a moment ago.</param>
        public static void NewPickupCycle(bool forceInstantRefresh = false)
        {
            if (s_Available == null)
            {
                TQLog.Error("Please call InitPickupCycling() before NewPickupCycle");
                return;
            }
            var mandatory = GameRules.Current?.PickupCycling.MendatoryPickup ?? [];
            foreach (var set in ArenaItemDispatcher.CyclingSets.Values)
            {
                var pool = new Queue<EPickup>(mandatory);
                foreach (var dispatcher in PickupManager.Shuffle([.. set], 1))
                {
                    if (pool.Count == 0) pool = new(DrawPool(mandatory));
                    dispatcher.NewPickup(pool.Dequeue(), forceInstantRefresh);
                }
            }
        }
    }

    static bool IsAmong(EPickup[]? kinds, EPickup kind) => Array.Exists(kinds ?? [], one => one == kind);

    /// <summary>Never empty.</summary>
    static List<EPickup> DrawPool(EPickup[] mandatory) =>
        s_Available!.Length > 0 ? PickupManager.Shuffle([.. s_Available], 1) : mandatory.Length > 0 ? PickupManager.Shuffle([.. mandatory], 1) : [EPickup.Life, EPickup.ShieldUp, EPickup.SpeedBoost];
}
