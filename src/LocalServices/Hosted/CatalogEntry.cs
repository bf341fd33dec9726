using System.Globalization;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>An entry of the catalog as games read it.</summary>
/// <param name="DisplayProperties">Whatever belongs to its content type.</param>
/// <param name="ItemReferences">What a shop sells and at which prices, or what a bundle holds.</param>
sealed record CatalogEntry(
    string Id, AlternateId[] AlternateIds, string ContentType, Dictionary<string, string> Title, Dictionary<string, string> Description,
    Dictionary<string, object> DisplayProperties, ItemReference[] ItemReferences, string[] Tags, string Type)
{
    const string c_AllLanguages = "NEUTRAL";

    /// <summary>Columns that become display properties where they are filled in, by how they are written.</summary>
    static readonly string[] s_Texts = ["Rarity", "UIEffect", "UIProjectileSize", "SkinName", "Buddy", "Gender", "BodyPart", "Anchor", "Origin", "CommunicationType", "UnlockConditionDetail"];
    static readonly string[] s_Numbers = ["SortingOrder", "UnlockLevel"];
    static readonly string[] s_Lists = ["HiddenBodyParts"];
    static readonly string[] s_Flags = ["UniqueUnlock"];

    /// <param name="day">Whose deals are on sale.</param>
    public static IReadOnlyList<CatalogEntry> Of(Catalog catalog, Shops shops, int day) => [.. catalog.Items.Select(item => new CatalogEntry(
        item.Id, [new("FriendlyId", item.FriendlyId)], item.ContentType, new() { [c_AllLanguages] = item["Title"] }, new() { [c_AllLanguages] = item["Description"] }, PropertiesOf(item),
        [.. shops.OffersOf(item, day).Select(offer => new ItemReference(offer.Id, 1, PricesOf(catalog, offer, shops.IsCheaper(item, offer, day)))),
            .. item.Contents.Select(part => new ItemReference(catalog.Find(part.FriendlyId)!.Id, part.Amount, []))],
        item.List("Tags"), item["ItemType"]))];

    static Dictionary<string, object> PropertiesOf(CatalogItem item)
    {
        var properties = new Dictionary<string, object>();
        foreach (var name in s_Texts) Add(name, text => text);
        foreach (var name in s_Numbers) Add(name, text => int.Parse(text, CultureInfo.InvariantCulture));
        foreach (var name in s_Lists) Add(name, _ => item.List(name));
        foreach (var name in s_Flags) Add(name, text => bool.Parse(text));
        return properties;

        void Add(string name, Func<string, object> read)
        {
            if (item[name].Length > 0) properties.Add(name, read(item[name]));
        }
    }

    /// <summary>The full price first, then the lower one where there is one.</summary>
    static Price[] PricesOf(Catalog catalog, CatalogItem item, bool isCheaper) => catalog.Find(item["Currency"]) is not { } currency ? [] :
        [.. new[] { item.Price, isCheaper ? item.SalePrice : null }.OfType<int>().Select(price => new Price([new(currency.Id, price)]))];
}

sealed record AlternateId(string Type, string Value);

/// <param name="Id">The item's catalog id.</param>
sealed record ItemReference(string Id, int Amount, Price[] PriceOptions);
sealed record Price(PriceAmount[] Amounts);
sealed record PriceAmount(string ItemId, int Amount);
