using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>
/// What is sold where, and for how much. The two shops of the day's deals show other items every day. Whatever is a deal costs less
/// in every shop, and outfits always do.
/// </summary>
sealed class Shops(Catalog catalog, DailySales deals)
{
    const string c_CrystalDeals = "DailySaleIGC", c_LumiteDeals = "DailySalePGC", c_Outfits = "FashionSet";

    /// <summary>Who looked at a deal before midnight may still buy it.</summary>
    static readonly TimeSpan s_Grace = TimeSpan.FromHours(1);

    readonly ILookup<string, CatalogItem> m_Sold =
        catalog.Items.SelectMany(item => item.List("Shops").Select(shop => (Shop: shop, Item: item))).ToLookup(entry => entry.Shop, entry => entry.Item);

    readonly CatalogItem[] m_Deals = [.. catalog.Items.Where(HasDeals)];

    public static int DayOf(DateTimeOffset time) => (int)(time.ToUnixTimeSeconds() / 86400);
    public static bool HasDeals(CatalogItem shop) => shop.List("Tags") is var tags && (tags.Contains(c_CrystalDeals) || tags.Contains(c_LumiteDeals));

    public bool IsCheaper(CatalogItem shop, CatalogItem item, int day) =>
        shop.List("Tags").Contains(c_Outfits) || Array.Exists(m_Deals, place => OffersOf(place, day).Contains(item));

    public IEnumerable<CatalogItem> OffersOf(CatalogItem shop, int day)
    {
        var offers = m_Sold[shop.FriendlyId];
        if (!HasDeals(shop)) return offers;
        var all = offers.ToArray();
        new Random(day).Shuffle(all);
        return all.Take(shop.List("Tags").Contains(c_LumiteDeals) ? deals.LumiteItems : deals.CrystalItems);
    }

    /// <summary>None when the shop does not sell it now.</summary>
    /// <param name="price">The one that the player has seen: around midnight there may be two.</param>
    public Offer? Find(string shopId, string itemId, int price, DateTimeOffset now)
    {
        if (catalog.FindId(shopId) is not { } shop) return null;
        var offers = new[] { DayOf(now), DayOf(now - s_Grace) }.Select(day => OfferOn(day, shop, itemId)).OfType<Offer>().ToArray();
        return Array.Find(offers, offer => offer.Price == price) ?? offers.FirstOrDefault();
    }

    Offer? OfferOn(int day, CatalogItem shop, string itemId) =>
        OffersOf(shop, day).FirstOrDefault(item => item.Id == itemId) is { } item && catalog.Find(item["Currency"]) is { } currency
            ? new(shop, item, currency, (IsCheaper(shop, item, day) ? item.SalePrice : null) ?? item.Price ?? 0) : null;
}

/// <param name="Price">Of one.</param>
sealed record Offer(CatalogItem Shop, CatalogItem Item, CatalogItem Currency, int Price);
