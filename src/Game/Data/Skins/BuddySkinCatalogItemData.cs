using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Skins;

/// <summary>Other looks for a buddy.</summary>
public sealed class BuddySkinCatalogItemData : CatalogItemData
{
    const int c_MostOften = 4;

    public BuddySkinCatalogItemData(BackendCatalogItem entry) : base(entry) { }

    public BuddySkinCatalogItemData(string id) : base(new FakeItemData(FriendlyID.Get(id), EItemContentType.BuddySkin, EItemRarity.None, 1)) { }

    public string? SkinName { get; set; }

    /// <summary>The friendly id of the buddy that it dresses.</summary>
    public string? Buddy { get; set; }

    public static BuddySkinCatalogItemData CreateNullSkinInventory() => new(NewGuid());

    /// <summary>A skin for a bot's buddy, or the buddy's own id for its plain looks.</summary>
    /// <param name="considererRarity">The rarer the seldomer.</param>
    public static string? GetRandomSkinFromFriendlyID(FriendlyID? buddyFriendlyId, EItemRarity maxRarityFilter, bool considererRarity)
    {
        if (buddyFriendlyId == null) return null;
        string buddy = buddyFriendlyId;
        var pool = Enumerable.Repeat(buddy, considererRarity ? c_MostOften : 1).ToList();
        foreach (var skin in CatalogItemManager.Current?.GetItemsByType(EItemContentType.BuddySkin).OfType<BuddySkinCatalogItemData>() ?? [])
            if (skin.Rarity <= maxRarityFilter && skin.Buddy == buddy && skin.SkinName != null)
                pool.AddRange(Enumerable.Repeat(skin.SkinName, considererRarity ? Math.Max(0, c_MostOften - (int)skin.Rarity) : 1));
        return pool.GetRandomElement()!;
    }
}
