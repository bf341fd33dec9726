/*
 * Reads the player's equipment as friendly ids, ranged weapons and ultimates alike. Both classes
 * share Owned for what is possessed, and nothing is cached, so each call shows the present state
 * of ClientPlayFabManager.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Loadouts;

/// <summary>The weapons that the player can choose from.</summary>
public static class VoduzWeaponsDatabase
{
    public static List<FriendlyID> GetPossessedRangedWeapons() => Owned(EItemContentType.RangedWeapon);
    public static FriendlyID? GetCurrentWeapon() => FriendlyID.Get(ClientPlayFabManager.UserData?.FashionLoadout?.Equipment?.IDWeapon);

    /// <summary>
    /// Without an inventory the list is empty, not null. OfType drops items that have no friendly
    /// id.
    /// </summary>
    internal static List<FriendlyID> Owned(EItemContentType type) => [.. (ClientPlayFabManager.InventoryItemManager?.GetItemsByType(type) ?? []).Select(static item => item.FriendlyID).OfType<FriendlyID>()];
}

/// <summary>The same for ultimates.</summary>
public static class VoduzUltimatesDatabase
{
    public static List<FriendlyID> GetUltimates() => VoduzWeaponsDatabase.Owned(EItemContentType.Ultimate);
    public static FriendlyID? GetCurrentUltimate() => FriendlyID.Get(ClientPlayFabManager.UserData?.FashionLoadout?.Equipment?.IDUltimate);
}
