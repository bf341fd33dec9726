using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>Several things for one price.</summary>
public sealed class ShopBundleCard : BaseEssentialShopCardRenderer
{
    protected override void ApplyShopItemData()
    {
        if (Part<Image>("Background") is { } background) background.Style = "rarity-" + Data.Rarity.ToString().ToLowerInvariant();
        if (IsOwned())
        {
            DisableCard(Localization.GetLocalizedText("Owned"));
            return;
        }
        ShowPrice();
        ShowDiscount("DiscountTagPanel", "DiscountTextLabel", "Shop.Off");
    }
}
