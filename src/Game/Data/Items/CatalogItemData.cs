using System.Reflection;
using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Services;

namespace PawBrawl.Data.Items;

/// <summary>An item that the game knows. Shops are items too: what they refer to is what they sell.</summary>
public partial class CatalogItemData : ItemData
{
    readonly Dictionary<string, BackendItemReference> m_ItemReferences = [];

    public CatalogItemData(BackendCatalogItem entry) : base(entry, entry.Id)
    {
        CatalogItem = entry;
        foreach (var (type, value) in entry.AlternateIds)
            if (type is "GooglePlay" or "AppleAppStore") SKUId = value;
        SetReferences(entry);
        SetNames(entry);
        Merge(entry.DisplayProperties ?? throw new InvalidDataException("It has no display properties."));
        ItemType = entry.Type;
        Tags = entry.Tags;
    }

    /// <summary>A record for an empty choice, such as no skin, that no catalog knows.</summary>
    protected CatalogItemData(FakeItemData fake) : base(CreateFakeCatalogItem(fake), NewGuid())
    {
        FriendlyID = fake.FriendlyID;
        ContentType = fake.Type;
        Rarity = fake.Rarity;
    }

    /// <summary>None for an empty choice.</summary>
    [JsonIgnore] public BackendCatalogItem? CatalogItem { get; private set; }

    /// <summary>By the catalog ids of the items.</summary>
    [JsonIgnore] public IReadOnlyDictionary<string, BackendItemReference> ItemReferences => m_ItemReferences;

    /// <summary>Its name in the device's store.</summary>
    [JsonIgnore] public string? SKUId { get; }
    [JsonIgnore] public string? ItemType { get; }
    [JsonIgnore] public List<string>? Tags { get; }
    [JsonIgnore] public LocalizedPropertyData? ItemName { get; set; }
    [JsonIgnore] public LocalizedPropertyData? Description { get; private set; }

    /// <summary>The catalog id of the shop that offers it; all prices depend on that.</summary>
    [JsonIgnore] public string FromShop { get; set; } = "";
    [JsonIgnore] public bool IsDiscountItem { get; set; }
    [JsonIgnore] public bool IsLocked { get; set; }
    public override EItemRarity Rarity { get; set; } = EItemRarity.None;

    [JsonIgnore] public Sprite? Sprite => GetItemSprite();

    /// <summary>The record of the class that its content type asks for. None, with a line in the log, when the entry makes no sense.</summary>
    public static CatalogItemData? NewCatalogItem(BackendCatalogItem entry)
    {
        try { return (CatalogItemData)Activator.CreateInstance(GetCatalogItemDataType(entry), BindingFlags.DoNotWrapExceptions | BindingFlags.Public | BindingFlags.Instance, null, [entry], null)!; }
        catch (Exception e)
        {
            TQLog.Error($"Catalog Item creation error: {entry.Id} {entry.AlternateIds.FirstOrDefault()} \n{e}");
            return null;
        }
    }

    public static Type GetCatalogItemDataType(BackendCatalogItem? entry) =>
        ParseContentType(entry) is var type and not EItemContentType.None && ItemDataTypeAttribute.GetFromEnum(type) is { } kind ? kind.CatalogContentType : typeof(CatalogItemData);

    public static string NewCatalogItemID(BackendCatalogItem entry) => entry.Id;

    /// <summary>Takes over a newer entry's names, display properties and references.</summary>
    public void SetCatalogItem(BackendCatalogItem entry)
    {
        CatalogItem = entry;
        SetReferences(entry);
        SetNames(entry);
        Merge(entry.DisplayProperties);
        FireOnUpdated();
    }

    public bool CheckIfTagExists(string tag) => Tags?.Contains(tag) ?? false;

    /// <summary>The folder of its picture, with a slash at the end.</summary>
    public virtual string GetItemSpritePath() => $"{ItemType}/{ContentType}/";

    /// <summary>As menus and matches show it; what those do not know has a picture in the catalog's own package. None for what is photographed.</summary>
    public Sprite? GetItemSprite() => AssetLoader.LoadAsset<Sprite>(EBundle.UI, "Icons/" + (ContentType switch { EItemContentType.IGC => "crystal", EItemContentType.PGC => "gem", _ => FriendlyID?.ToString() }), logError: false)
        ?? CatalogItemResourcesHelper.GetCatalogImage(GetItemSpritePath() + FriendlyID);

    public static BackendCatalogItem CreateFakeCatalogItem(FakeItemData fake)
    {
        string name = fake.FriendlyID?.ToString() ?? "";
        return new BackendCatalogItem
        {
            Id = NewGuid(),
            AlternateIds = [new(BackendAlternateId.c_FriendlyId, name)],
            ContentType = fake.Type.ToString(),
            Title = new() { [BackendCatalogItem.c_AllLanguages] = name },
            Description = new() { [BackendCatalogItem.c_AllLanguages] = "" },
            DisplayProperties = [],
        };
    }

    protected static string NewGuid() => Guid.NewGuid().ToString();

    void SetReferences(BackendCatalogItem entry)
    {
        m_ItemReferences.Clear();
        foreach (var reference in entry.ItemReferences) m_ItemReferences.Add(reference.Id, reference);
    }

    void SetNames(BackendCatalogItem entry)
    {
        ItemName = new LocalizedPropertyData(entry.Title ?? throw new InvalidDataException("It has no title."));
        Description = new LocalizedPropertyData(entry.Description ?? throw new InvalidDataException("It has no description."));
    }
}

/// <summary>What an empty choice looks like.</summary>
public readonly record struct FakeItemData(FriendlyID? FriendlyID, EItemContentType Type, EItemRarity Rarity, int Quantity);
