using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>What is sold where, and for how much. The two shops of the day's deals show other items every day; those and outfits have the lower price.</summary>
sealed class Shops(Catalog catalog, DailySales deals)
{
    const string c_CrystalDeals = "DailySaleIGC", c_LumiteDeals = "DailySalePGC", c_Outfits = "FashionSet";

    /// <summary>Who looked at a deal before midnight may still buy it.</summary>
    static readonly TimeSpan s_Grace = TimeSpan.FromHours(1);

    readonly ILookup<string, CatalogItem> m_Sold =
        catalog.Items.SelectMany(item => item.List("Shops").Select(shop => (Shop: shop, Item: item))).ToLookup(entry => entry.Shop, entry => entry.Item);

    public static int DayOf(DateTimeOffset time) => (int)(time.ToUnixTimeSeconds() / 86400);
    public static bool HasDeals(CatalogItem shop) => shop.List("Tags") is var tags && (tags.Contains(c_CrystalDeals) || tags.Contains(c_LumiteDeals));

    public static bool IsCheaper(CatalogItem shop) => HasDeals(shop) || shop.List("Tags").Contains(c_Outfits);

    public IEnumerable<CatalogItem> OffersOf(CatalogItem shop, int day)
    {
        var offers = m_Sold[shop.FriendlyId];
        if (!HasDeals(shop)) return offers;
        var all = offers.ToArray();
        new Random(day).Shuffle(all);
        return all.Take(shop.List("Tags").Contains(c_LumiteDeals) ? deals.LumiteItems : deals.CrystalItems);
    }

    /// <summary>None when the shop does not sell it now.</summary>
    public Offer? Find(string shopId, string itemId, DateTimeOffset now)
    {
        if (catalog.FindId(shopId) is not { } shop) return null;
        var item = OffersOf(shop, DayOf(now)).Concat(OffersOf(shop, DayOf(now - s_Grace))).FirstOrDefault(item => item.Id == itemId);
        return item != null && catalog.Find(item["Currency"]) is { } currency ? new(shop, item, currency, (IsCheaper(shop) ? item.SalePrice : null) ?? item.Price ?? 0) : null;
    }
}

/// <param name="Price">Of one.</param>
sealed record Offer(CatalogItem Shop, CatalogItem Item, CatalogItem Currency, int Price);
