using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Data.Items;

/// <summary>
/// Prices in the shop that offers the item. Where there is none, the answers below are no prices: a shop must not sell at
/// them. What is really paid is decided by the services.
/// </summary>
public partial class CatalogItemData
{
    public const int c_NoShop = -404;
    public const int c_NotSold = 100000;
    const string c_NoDiscount = "-0%";
    const string c_NoShopText = "NO STOREPRICE FOUND. NO SHOPID";

    /// <summary>The shop that it names sells it, so that it has a price.</summary>
    [JsonIgnore] public bool IsSold => FromShop.Length > 0 && CatalogItemManager.Current?.GetItemByID(FromShop)?.ItemReferences.ContainsKey(Id.ToString()) == true;

    /// <summary>
    /// What one of it really costs: the lower price where its shop has one. Cards, questions, the test of the balance and the
    /// purchase all ask here.
    /// </summary>
    public int GetPrice() => FromShop.Length > 0 && CheckIsDiscountedItem() ? GetDiscountedPrice() : GetStorePrice();

    /// <summary>The full price.</summary>
    public int GetStorePrice()
    {
        if (FromShop.Length > 0) return FindReference() is { } reference ? AmountOf(reference, 0)?.Amount ?? c_NotSold : c_NotSold;
        TQLog.Error("404 MISSING SHOP ID THAT WHICH ITEM THIS BELONGS TO");
        return c_NoShop;
    }

    public int GetDiscountedPrice()
    {
        if (HasShop()) return FindReference() is { } reference ? AmountOf(reference, 1)?.Amount ?? c_NotSold : c_NotSold;
        return c_NoShop;
    }

    /// <summary>Such as "-25"; shops add the percent sign.</summary>
    public string GetDiscountedPricePercentage()
    {
        if (!HasShop() || FindReference() is not { } reference) return c_NoDiscount;
        if (AmountOf(reference, 0) is not { Amount: not 0 } full || AmountOf(reference, 1) is not { } discounted) return c_NoDiscount;
        return ((int)MathF.Ceiling((discounted.Amount - full.Amount) / MathF.Abs(full.Amount) * 100)).ToString();
    }

    public bool CheckIsDiscountedItem() =>
        FindReference() is { } reference && AmountOf(reference, 1) is { } discounted && AmountOf(reference, 0) is { } full && discounted.Amount < full.Amount;

    public ECollectableType GetCurrencyType()
    {
        if (!HasShop() || FindReference() is not { } reference) return ECollectableType.None;
        string? currency = AmountOf(reference, 0) is { } amount ? CatalogItemManager.Current?.GetItemByID(amount.ItemId)?.FriendlyID : null;
        if (currency == "Crystal") return ECollectableType.Coin;
        if (currency == "Lumite") return ECollectableType.CoinPremium;
        TQLog.Error(c_NoShopText);
        return ECollectableType.None;
    }

    /// <summary>Every amount that a shop asks for it, by the currencies' catalog ids.</summary>
    public Dictionary<string, List<int>>? GetAllStorePrices(EShopType shop)
    {
        if (FindReference(CatalogItemManager.Current?.GetShopItem(shop), shop.ToString()) is not { } reference) return null;
        return reference.PriceOptions.SelectMany(price => price.Amounts).GroupBy(amount => amount.ItemId).ToDictionary(g => g.Key, g => g.Select(amount => amount.Amount).ToList());
    }

    bool HasShop()
    {
        if (FromShop.Length == 0) TQLog.Error(c_NoShopText);
        return FromShop.Length > 0;
    }

    BackendItemReference? FindReference()
    {
        var shop = CatalogItemManager.Current?.GetItemByID(FromShop);
        return FindReference(shop, shop?.FriendlyID?.ToString() ?? FromShop);
    }

    BackendItemReference? FindReference(CatalogItemData? shop, string name)
    {
        var reference = shop?.ItemReferences.GetValueOrDefault(Id.ToString());
        if (reference == null) TQLog.Error("There is no item reference in store: " + name);
        return reference;
    }

    /// <summary>The first amount of a price; 0 is the full one, 1 the lower one.</summary>
    static BackendPriceAmount? AmountOf(BackendItemReference reference, int price) => reference.PriceOptions.ElementAtOrDefault(price)?.Amounts.FirstOrDefault();
}
