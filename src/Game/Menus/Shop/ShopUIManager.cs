using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Shop;

/// <summary>What a shop's template sells. It does nothing by itself, and waits for its first user.</summary>
public sealed class ShopUIManager : TQBehaviour
{
    public EShopType ShopType { get; } = EShopType.None;
    public IReadOnlyList<BackendCatalogItem> CatalogItems { get; } = [];

    public void InitializeShop() { }
}
