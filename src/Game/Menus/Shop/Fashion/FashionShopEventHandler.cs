using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>How the pages of the fashion shop tell the shop what is tried on.</summary>
public static class FashionShopEventHandler
{
    public delegate void ItemCardSelectionChanged(CatalogItemData? item, ShopIndividualCard? card);
    public delegate void ResetAvatarSkin();

    public static event ItemCardSelectionChanged? OnItemCardSelectionChanged;
    public static event ResetAvatarSkin? OnResetAvatarSkin;

    public static void TriggeredItemCardSelectionChanged(CatalogItemData? item, ShopIndividualCard? card) => OnItemCardSelectionChanged?.Invoke(item, card);
    public static void TriggeredResetAvatarSkin() => OnResetAvatarSkin?.Invoke();
}
