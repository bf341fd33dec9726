using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Items;

/// <summary>Every item that the game knows. The session makes one once it is logged in.</summary>
public sealed class CatalogItemManager : ItemManager<CatalogItemData>
{
    public CatalogItemManager() => Current = this;

    /// <summary>None as long as nobody is logged in.</summary>
    public static CatalogItemManager? Current { get; private set; }

    public override void Dispose()
    {
        base.Dispose();
        if (Current == this) Current = null;
    }

    public CatalogItemData? GetShopItem(EShopType shop) => GetItemByFriendlyID(shop.ToString());

    /// <summary>By the title for all languages.</summary>
    public CatalogItemData? GetCatalogItemFromTitle(string name)
    {
        var found = GetAll().Where(item => item.CatalogItem?.Title?.GetValueOrDefault(BackendCatalogItem.c_AllLanguages) == name).ToList();
        if (found.Count > 1) TQLog.Error("CatalogItem Title not unique");
        if (found.Count == 0) TQLog.Error("CatalogItemManager can't find catalogItemData " + name);
        return found.FirstOrDefault();
    }

    /// <summary>The avatar's pieces that shops of a kind sell, each as a record of its own that knows its shop.</summary>
    /// <param name="category">None takes all shelves.</param>
    public List<AvatarSkinCatalogItemData> GetAllSkins(EItemContentType type, EFashionShopCategory category)
    {
        var skins = new List<AvatarSkinCatalogItemData>();
        foreach (var shop in category == EFashionShopCategory.None ? GetItemsByType(type) : GetAllStoreItems(type, category))
            foreach (string id in shop.ItemReferences.Keys)
                if (GetItemByID(id)?.CatalogItem is { } entry && new AvatarSkinCatalogItemData(entry) { FromShop = shop.Id.ToString() } is { BodyPart: not EAvatarSkinBodyPart.None } skin) skins.Add(skin);
        return skins;
    }

    public List<CatalogItemData> GetAllStoreItems(EItemContentType type, EFashionShopCategory category) => [.. GetItemsByType(type).Where(item => item.CheckIfTagExists(category.ToString()))];
}
