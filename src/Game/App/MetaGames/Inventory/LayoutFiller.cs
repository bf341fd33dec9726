/*
 * Builds one slot per item by copying a template below its own object, either from the player's
 * stacks or from the catalog. OnCreate subscribes to the data event, and each time it is raised
 * GetAndCreateItems destroys the listed slots and starts a new list. Subclasses choose the
 * template and fill each slot through SetupSlot.
 */
using PawBrawl.Data.Items;
using PawBrawl.Online.Session;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>Fills its layout with a slot for each item of some kinds, and again whenever the player's data has come anew.</summary>
public abstract class LayoutFiller<T> : TQBehaviour where T : TQBehaviour
{
    [Setting] List<EItemContentType>? m_Type;

    /// <summary>One for each owned stack instead of each entry of the catalog.</summary>
    [Setting] bool m_GetFromInventory;
    [Setting] SceneObject? m_PrefabTemplate;

    public List<T> Slots { get; private set; } = [];

    protected virtual SceneObject? LoadPrefabTemplate => m_PrefabTemplate.Live();

    public void GetAndCreateItems()
    {
        foreach (var old in Slots) old.Live()?.Object.Destroy();
        // A new list replaces the old one, so whoever kept Slots from before holds destroyed slots
        // and must read the property again.
        Slots = [];
        if (m_GetFromInventory)
            foreach (var item in GetInventoryItems()) AddInventoryItem(null, item);
        else
            foreach (var item in GetCatalogItems()) AddInventoryItem(item, null);
    }

    public T? AddInventoryItem(CatalogItemData? catalogItem, InventoryItemData? inventoryItem)
    {
        if (LoadPrefabTemplate is not { } template)
        {
            TQLog.Error("InventoryLayoutFiller template is null", this);
            return null;
        }
        var slot = template.Copy(Object).Get<T>();
        if (slot == null) return null;
        // Setup comes before listing, so SetupSlot does not yet find its slot in Slots. A rebuild
        // passes just one of the two data arguments, the other is null.
        SetupSlot(slot, catalogItem, inventoryItem);
        Slots.Add(slot);
        return slot;
    }

    public List<InventoryItemData> GetInventoryItems() => InventoryItemManager.Current?.GetItemsByTypes(m_Type) ?? [];
    public List<CatalogItemData> GetCatalogItems() => CatalogItemManager.Current?.GetItemsByTypes(m_Type) ?? [];

    protected virtual void SetupSlot(T slot, CatalogItemData? catalogItem, InventoryItemData? inventoryItem) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Without types there is no subscription either, and the layout is filled only by direct
        // calls.
        if (m_Type == null) return;
        ClientPlayFabManager.AllDataRequestSuccess += GetAndCreateItems;
        if (ClientPlayFabManager.IsInventoryReady) GetAndCreateItems();
    }

    protected override void OnDestroyed()
    {
        // The event is static and would otherwise keep this object referenced and call it after
        // its end.
        ClientPlayFabManager.AllDataRequestSuccess -= GetAndCreateItems;
        base.OnDestroyed();
    }
}

/// <summary>The same with slots that follow the inventory.</summary>
public sealed class InventoryLayoutFiller : LayoutFiller<InventorySlot>
{
    protected override void SetupSlot(InventorySlot slot, CatalogItemData? catalogItem, InventoryItemData? inventoryItem) => slot.Setup(catalogItem ?? inventoryItem?.CatalogItemData);
}
