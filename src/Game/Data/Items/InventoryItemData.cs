/*
 * Ties an inventory entry, which holds the amount and the stack id, to the catalog record that
 * says what the item is. NewInventoryItem picks the class by content type and creates it by
 * reflection; the constructor then settles the entry and the quantity and merges the entry's
 * display properties into the object. Later changes of amount go through SetQuantity, which writes
 * to the entry, tells listeners and disposes of a stack that has run out.
 */
using System.Reflection;
using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Items;

/// <summary>A stack of an item that the player owns.</summary>
public class InventoryItemData : ItemData
{
    /// <param name="entry">None makes a stack of the extra quantity, which then counts twice.</param>
    public InventoryItemData(BackendInventoryItem? entry, CatalogItemData catalogItem, int extraQuantity) : base(catalogItem.CatalogItem, GetInventoryItemID(entry, catalogItem))
    {
        // Comes before the quantity is set, because SetQuantity reads the catalog record's content
        // type when the amount is 0.
        CatalogItemData = catalogItem;
        InventoryEntry = entry ?? GetFakeInventoryItem(catalogItem, extraQuantity);
        // The sum is written into the entry that was passed in, not into a copy: an entry of 3
        // with 2 extra holds 5 afterwards. No event is fired, since the object is still being
        // built.
        if (extraQuantity > 0) SetQuantity(Quantity + extraQuantity, fireOnUpdateEvent: false);
        // Decided once; an entry that is swapped in later does not change it.
        IsStackable = InventoryEntry.StackId == BackendInventoryItem.c_DefaultStack;
        // Property initialisers of subclasses have already run here, so a buddy's sent Level
        // replaces the initial 1. Without an entry nothing is merged and the initial values stay.
        DeserializePropertiesJSON(entry);
    }

    public InventoryItemData(CatalogItemData catalogItem, int extraQuantity) : this(null, catalogItem, extraQuantity) { }

    [JsonIgnore] public CatalogItemData CatalogItemData { get; }

    /// <summary>A new entry from the inventory brings its amount with it.</summary>
    [JsonIgnore] public BackendInventoryItem InventoryItem { get => InventoryEntry; set => SetInventoryItem(value); }

    [JsonIgnore] public bool IsStackable { get; }

    [JsonIgnore] public int Quantity { get => InventoryEntry.Amount ?? 0; set => SetQuantity(value, fireOnUpdateEvent: true); }

    /// <summary>
    /// The base class demands a setter, but this one drops the value and logs a warning, also when
    /// display properties carry a rarity.
    /// </summary>
    public override EItemRarity Rarity
    {
        get => CatalogItemData.Rarity;
        set => TQLog.Warning($"Rarity should be in catalog display properties only. item: {FriendlyID}, Id: {Id}");
    }

    BackendInventoryItem InventoryEntry { get; set; }

    /// <summary>The record of the class that the item's content type asks for. None, with a line in the log, when the two do not fit.</summary>
    public static InventoryItemData? NewInventoryItem(BackendInventoryItem? entry, CatalogItemData catalogItem, int extraQuantity)
    {
        try
        {
            // Each class named for inventory use needs a public constructor with exactly these
            // three parameters. DoNotWrapExceptions lets the constructor's own exception reach the
            // catch, so the log shows the real cause, such as a failed cast of the catalog record.
            return (InventoryItemData)Activator.CreateInstance(GetInventoryItemDataType(catalogItem.CatalogItem), BindingFlags.DoNotWrapExceptions | BindingFlags.Public | BindingFlags.Instance, null,
                [entry, catalogItem, extraQuantity], null)!;
        }
        catch (Exception e)
        {
            TQLog.Error($"Error on creation of inventory item: {entry?.Id} \n{e}");
            return null;
        }
    }

    /// <summary>
    /// Buddy gives BuddyInventoryItemData. NameCard names just a catalog class, so it ends at the
    /// plain InventoryItemData, as do types without the attribute and unknown ones.
    /// </summary>
    public static Type GetInventoryItemDataType(BackendCatalogItem? entry) =>
        ParseContentType(entry) is var type and not EItemContentType.None && ItemDataTypeAttribute.GetFromEnum(type)?.InventoryContentType is { } kind ? kind : typeof(InventoryItemData);

    /// <summary>The catalog id and the stack's.</summary>
    public static string GetInventoryItemID(BackendInventoryItem? entry, CatalogItemData catalogItem) => $"{catalogItem.Id}_{entry?.StackId ?? BackendInventoryItem.c_DefaultStack}";

    public static BackendInventoryItem GetFakeInventoryItem(CatalogItemData catalogItem, int quantity) => new() { Id = catalogItem.Id.ToString(), Amount = quantity, StackId = BackendInventoryItem.c_DefaultStack };

    /// <summary>Whether a stack goes when nothing is left of it; those of currencies stay.</summary>
    public static bool DisposeOnEmtpy(EItemContentType type) => type is not (EItemContentType.IGC or EItemContentType.PGC);

    /// <summary>
    /// Swaps the entry and tells listeners. It does not dispose at an amount of 0, nor merge the
    /// new entry's display properties.
    /// </summary>
    public void SetInventoryItem(BackendInventoryItem entry)
    {
        InventoryEntry = entry;
        FireOnUpdated();
    }

    /// <summary>Never below 0. An empty stack leaves the inventory.</summary>
    public void SetQuantity(int value, bool fireOnUpdateEvent)
    {
        InventoryEntry.Amount = Math.Max(0, value);
        // Listeners hear of the change before the stack is disposed of, so they can still read the
        // 0. Taking 5 from 3 gives -2, which is stored as 0.
        if (fireOnUpdateEvent) FireOnUpdated();
        if (Quantity == 0 && DisposeOnEmtpy(CatalogItemData.ContentType)) Dispose();
    }

    public void DeserializePropertiesJSON(BackendInventoryItem? entry) => Merge(entry?.DisplayProperties);

    /// <summary>Takes over what a reward changed about this stack.</summary>
    public void UpdateItemWithGraphQLItem(Tarvo.Data.PawBrawl.InventoryItemData? record)
    {
        if (record?.DisplayPropertiesSerializedJSON is not { } properties) return;
        Deserialize(properties);
        // A record without an amount keeps the present quantity.
        SetQuantity(record.Amount ?? Quantity, fireOnUpdateEvent: true);
        FireOnUpdated();
    }

    public T GetCatalogDisplayPropertiesFromContentType<T>() where T : CatalogItemData => (T)CatalogItemData;
    public T GetInventoryDisplayPropertiesFromContentType<T>() where T : InventoryItemData => (T)this;

    public override string ToString() => $"{base.ToString()} x{Quantity}";
}

/// <summary>An owned item whose catalog record is of a known class.</summary>
public class InventoryItemData<T> : InventoryItemData where T : CatalogItemData
{
    /// <summary>
    /// The cast throws when the catalog record is of another class, before the base constructor
    /// runs, so the typed CatalogItemData below can rely on it.
    /// </summary>
    public InventoryItemData(BackendInventoryItem? entry, CatalogItemData catalogItem, int extraQuantity) : base(entry, (T)catalogItem, extraQuantity) { }
    public InventoryItemData(CatalogItemData catalogItem, int extraQuantity) : this(null, catalogItem, extraQuantity) { }

    [JsonIgnore] public new T CatalogItemData => (T)base.CatalogItemData;
}

public sealed class BuddyInventoryItemData : InventoryItemData<BuddyCatalogItemData>
{
    /// <summary>
    /// Level starts at 1 and the minimum is 0, so a buddy is playable unless its data brings a
    /// negative level.
    /// </summary>
    const int c_MinPlayableLevel = 0;

    public BuddyInventoryItemData(BackendInventoryItem? entry, CatalogItemData catalogItem, int extraQuantity) : base(entry, catalogItem, extraQuantity) { }
    public BuddyInventoryItemData(CatalogItemData catalogItem, int extraQuantity) : base(catalogItem, extraQuantity) { }

    public int ExperienceAmount { get; set; }
    public int Level { get; set; } = 1;
    public int BattleCount { get; set; }

    [JsonIgnore] public bool IsPlayable => Level >= c_MinPlayableLevel;
}

public sealed class AvatarSkinInventoryItemData : InventoryItemData<AvatarSkinCatalogItemData>
{
    public AvatarSkinInventoryItemData(BackendInventoryItem? entry, CatalogItemData catalogItem, int extraQuantity) : base(entry, catalogItem, extraQuantity) { }
    public AvatarSkinInventoryItemData(CatalogItemData catalogItem, int extraQuantity) : base(catalogItem, extraQuantity) { }
}
