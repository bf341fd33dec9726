using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Items;

/// <summary>Everything that the player owns.</summary>
public sealed class InventoryItemManager : ItemManager<InventoryItemData>
{
    static InventoryItemManager? s_Current;

    public InventoryItemManager() => s_Current = this;

    /// <summary>None as long as it is not known what the player owns: nobody owns nothing.</summary>
    public static InventoryItemManager? Current => s_Current is { ExistingEntities.Count: > 0 } ? s_Current : null;

    public override void Dispose()
    {
        base.Dispose();
        if (s_Current == this) s_Current = null;
    }

    /// <summary>The first stack of an item.</summary>
    public InventoryItemData? GetItem(CatalogItemData item) => GetItemByFriendlyID(item.FriendlyID);
    public InventoryItemData? GetItem(ID id) => GetItemByID(id);
    public bool DoesItemExistsInInventory(CatalogItemData item) => GetItem(item) != null;
    public InventoryItemData? GetItemFromCatalogID(string catalogId) => CatalogItemManager.Current?.GetItemByID(catalogId) is { } item ? GetItem(item) : null;

    /// <summary>Takes so many away; the stack goes with the last one, also a currency's.</summary>
    public void RemoveItem(FriendlyID? id, int quantity)
    {
        if (GetItemByFriendlyID(id) is not { } item) TQLog.Warning($"InventoryItemManager Remove fail: Item {id} not found");
        else if (item.Quantity - quantity < 1) item.Dispose();
        else item.Quantity -= quantity;
    }

    public InventoryItemData? GetStackIdItem(string stackId)
    {
        var item = GetAll().FirstOrDefault(item => item.InventoryItem.StackId == stackId);
        if (item == null) TQLog.Warning("Item not found in existing entities dictionary. stack id: " + stackId);
        return item;
    }

    /// <summary>Whether any stack of the item with that catalog id is owned.</summary>
    public bool CheckIfItemExistsInInventory(string catalogId) => GetAll().Any(item => item.InventoryItem.Id == catalogId);

    /// <summary>Whether a bundle that is sold once was bought: all that it holds is owned.</summary>
    public bool CheckIfIAPItemExistsInInventory(string catalogId) =>
        CatalogItemManager.Current?.GetItemByID(catalogId)?.ItemReferences is { Count: > 0 } references && references.Keys.All(CheckIfItemExistsInInventory);
}

/// <summary>Owned items of one class.</summary>
public class InventoryItemManager<T> : ItemManager<T> where T : InventoryItemData;

/// <summary>The player's creatures. Waits for its first user.</summary>
public sealed class BuddyInventory : InventoryItemManager<BuddyInventoryItemData>;
