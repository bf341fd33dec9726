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

    /// <summary>What the missing parts of a bundle cost one by one. None when one of them is not sold, or for another currency.</summary>
    public static int? PriceOfRest(CatalogItemData bundle)
    {
        int total = 0;
        foreach (string id in bundle.ItemReferences.Keys)
        {
            if (ClientPlayFabManager.InventoryItemManager?.CheckIfItemExistsInInventory(id) == true) continue;
            if (CatalogItemManager.Current?.GetItemByID(id) is not { } part || !PurchaseManager.Instance.FindShop(part) || part.GetCurrencyType() != bundle.GetCurrencyType()) return null;
            total += part.GetPrice();
        }
        return total;
    }
}
