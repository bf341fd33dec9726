/*
 * Ties one catalog item to a child stock slot and redraws that slot whenever the player's
 * inventory is refreshed. OnStart runs PrepareSlot at once when the inventory is ready, otherwise
 * after AllDataRequestSuccess. PrepareSlot resolves the stored id, limits the stock to the item's
 * content type, fills it and joins the static lists by type, through which RefreshAllSlots reaches
 * it. Setup only stores the id, so it has to come before PrepareSlot. OnDestroyed takes back the
 * subscriptions and the list entry.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Online.Session;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>Keeps a stock up to date with how many of one item the player owns.</summary>
public sealed class InventorySlot : TQBehaviour
{
    /// <summary>
    /// Prepared slots by content type. When the last slot of a type leaves, its key goes too, so
    /// GetInstances answers null for it and not an empty list.
    /// </summary>
    static readonly Dictionary<EItemContentType, List<InventorySlot>> s_Instances = [];

    [Setting("FriendlyID")] string? m_FriendlyID;

    ItemSlotStock? m_SlotStock;
    bool m_IsWaitingForInventory, m_RegisteredToInventory, m_Instancied;

    public CatalogItemData? Item { get; private set; }
    public ItemSlotStock? Stock => m_SlotStock.Live();

    public static List<InventorySlot>? GetInstances(EItemContentType type) => s_Instances.GetValueOrDefault(type);

    public static void AddToInstances(InventorySlot slot)
    {
        if (slot.Item is not { } item) return;
        slot.m_Instancied = true;
        if (!s_Instances.TryGetValue(item.ContentType, out var slots)) s_Instances[item.ContentType] = slots = [];
        slots.Add(slot);
    }

    public static void RemoveToInstances(InventorySlot slot)
    {
        // m_Instancied turns a second call, or one for a slot that never joined, into nothing.
        if (!slot.m_Instancied || slot.Item is not { } item || GetInstances(item.ContentType) is not { } slots) return;
        slot.m_Instancied = false;
        slots.Remove(slot);
        if (slots.Count == 0) s_Instances.Remove(item.ContentType);
    }

    public static void RefreshAllSlots(EItemContentType type)
    {
        // The loop walks the live list, so a refresh must not add or remove slots of this type.
        foreach (var slot in GetInstances(type) ?? []) slot.LoadInventoryItem();
    }

    public void Setup(CatalogItemData? item)
    {
        m_FriendlyID = item?.FriendlyID;
        if (item == null) TQLog.Error("Item of CatalogItemData is null, cannot setup.", this);
        else if (m_FriendlyID == null) TQLog.Error("Item Friendly ID is null. Item: " + item, this);
    }

    public void PrepareSlot()
    {
        // Waiting ends first, so a later AllDataRequestSuccess does not prepare and register the
        // slot again.
        StopWaiting();
        if (FriendlyID.Get(string.IsNullOrEmpty(m_FriendlyID) ? null : m_FriendlyID) is not { } id)
        {
            TQLog.Error("FriendlyID not found from string id: " + m_FriendlyID, this);
            return;
        }
        // An item unknown to the catalog, or a missing stock part, ends here before any
        // registration, so OnDestroyed then has nothing more to undo.
        if (CatalogItemManager.Current?.GetItemByFriendlyID(id) is not { } item || m_SlotStock == null) return;
        Item = item;
        m_SlotStock.SetWhiteList(item.ContentType);
        LoadInventoryItem();
        m_RegisteredToInventory = true;
        ClientPlayFabManager.InventoryRefreshed += LoadInventoryItem;
        AddToInstances(this);
    }

    /// <summary>What is not owned any more is shown as missing.</summary>
    public void LoadInventoryItem()
    {
        if (Item is not { } item || m_SlotStock == null) return;
        if (InventoryItemManager.Current?.GetItem(item) is { } owned) m_SlotStock.LoadItem(owned);
        else m_SlotStock.LoadItemPreview(item);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_SlotStock = Object.Find("SlotStock")?.Get<ItemSlotStock>();
        m_SlotStock.IsValid("InventorySlot.SlotStock");
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (ClientPlayFabManager.IsInventoryReady)
        {
            PrepareSlot();
            return;
        }
        m_IsWaitingForInventory = true;
        ClientPlayFabManager.AllDataRequestSuccess += PrepareSlot;
    }

    protected override void OnDestroyed()
    {
        StopWaiting();
        if (m_RegisteredToInventory) ClientPlayFabManager.InventoryRefreshed -= LoadInventoryItem;
        RemoveToInstances(this);
        base.OnDestroyed();
    }

    void StopWaiting()
    {
        if (m_IsWaitingForInventory) ClientPlayFabManager.AllDataRequestSuccess -= PrepareSlot;
        m_IsWaitingForInventory = false;
    }
}
