/*
 * Builds the list of catalog items that games receive, with prices as they stand on one day. Of
 * goes through the catalog and makes one entry per item, taking its titles in all languages from
 * the texts and its optional columns from PropertiesOf. Its references are the shop's offers of
 * that day, priced by PricesOf, followed by the item's contents, which carry no price. Nothing is
 * kept between calls.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The catalog as games read it.</summary>
static class CatalogEntries
{
    /// <summary>Columns that become display properties where they are filled in, by how they are written.</summary>
    static readonly string[] s_Texts = ["Rarity", "UIEffect", "UIProjectileSize", "SkinName", "Buddy", "Gender", "BodyPart", "Anchor", "Origin", "CommunicationType", "UnlockConditionDetail"];
    /// <summary>
    /// Whole numbers only: a filled cell such as "1.5" throws a FormatException, and the whole list
    /// fails with it.
    /// </summary>
    static readonly string[] s_Numbers = ["SortingOrder", "UnlockLevel"];
    static readonly string[] s_Lists = ["HiddenBodyParts"];
    static readonly string[] s_Flags = ["UniqueUnlock"];

    /// <param name="day">Whose deals are on sale.</param>
    public static IReadOnlyList<BackendCatalogItem> Of(Catalog catalog, ServiceTexts texts, Shops shops, int day) => [.. catalog.Items.Select(item => new BackendCatalogItem
    {
        Id = item.Id,
        AlternateIds = [new(BackendAlternateId.c_FriendlyId, item.FriendlyId)],
        ContentType = item.ContentType,
        Title = texts.SayToAll(item.Title),
        Description = texts.SayToAll(item.Description),
        DisplayProperties = PropertiesOf(item),
        ItemReferences =
        [
            .. shops.OffersOf(item, day).Select(offer => new BackendItemReference(offer.Id, 1, PricesOf(catalog, offer, shops.IsCheaper(item, offer, day)))),
            .. item.Contents.Select(part => new BackendItemReference(catalog.Find(part.FriendlyId)!.Id, part.Amount, [])),
        ],
        Tags = [.. item.List("Tags")],
        Type = item["ItemType"],
    })];

    static JsonObject PropertiesOf(CatalogItem item)
    {
        var properties = new JsonObject();
        foreach (var name in s_Texts) Add(name, text => text);
        foreach (var name in s_Numbers) Add(name, text => int.Parse(text, CultureInfo.InvariantCulture));
        // The cell's own text only decides whether the property exists; the values come from the
        // item's List.
        foreach (var name in s_Lists) Add(name, _ => new JsonArray([.. item.List(name).Select(text => (JsonNode)text)]));
        // "True" and "false" pass in any casing, while "1" or "yes" throws.
        foreach (var name in s_Flags) Add(name, text => bool.Parse(text));
        return properties;

        void Add(string name, Func<string, JsonNode> read)
        {
            // An empty cell leaves the property out and never reaches int.Parse or bool.Parse,
            // which would throw on it. JsonObject.Add refuses a key it already has, so a column
            // may stand in only one of the four arrays.
            if (item[name].Length > 0) properties.Add(name, read(item[name]));
        }
    }

    /// <summary>The full price first, then the lower one where there is one.</summary>
    static List<BackendPrice> PricesOf(Catalog catalog, CatalogItem item, bool isCheaper) => catalog.Find(item["Currency"]) is not { } currency ? [] :
        [.. new[] { item.Price, isCheaper ? item.SalePrice : null }.OfType<int>().Select(price => new BackendPrice([new(currency.Id, price)]))];
}
