using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

public static class UnlockButtons
{
    /// <summary>The one that will be paid. An item that nobody sells leaves the button as it is.</summary>
    public static void ShowPrice(this Button button, CatalogItemData item)
    {
        if (!PurchaseManager.Instance.FindShop(item) || button.Get<Caption>() is not { } caption) return;
        caption.Icon = item.GetCurrencyType() == ECollectableType.CoinPremium ? "gem" : "crystal";
        caption.Text = DisplayHelper.DisplayWithThousandsSeparator(item.GetPrice(), "n0");
    }
}
