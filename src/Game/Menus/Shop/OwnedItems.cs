using PawBrawl.Data.Items;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Shop;

/// <summary>What the player need not buy any more.</summary>
public static class OwnedItems
{
    /// <summary>A bundle is owned with the last of its parts.</summary>
    public static bool Has(CatalogItemData item) =>
        item.ItemReferences.Count > 0 ? PartsOf(item) == item.ItemReferences.Count : ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(item.FriendlyID) == true;

    /// <summary>How many parts of a bundle the player has.</summary>
    public static int PartsOf(CatalogItemData bundle) => bundle.ItemReferences.Keys.Count(static id => ClientPlayFabManager.InventoryItemManager?.CheckIfItemExistsInInventory(id) == true);
}
