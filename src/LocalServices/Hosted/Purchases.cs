/*
 * Sells the offers of Shops for currency held in the Inventory, and gives away those that cost
 * nothing. Buy first looks whether the request was already carried out, then checks offer, price,
 * ownership and what has to be earned, and only then pays, records and grants. Those last three
 * steps belong together: the row in purchases is what keeps a repeated request from paying twice.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Profiles;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>
/// Buying, and taking what costs nothing but has to be earned. The game names the offer that it shows; whether there is one, at which
/// price, and whether the player may have it, is decided here.
/// </summary>
sealed class Purchases(ServiceContent content, Shops shops, Inventory inventory)
{
    /// <summary>
    /// The first also bounds what Pay and ContentsOf multiply by.
    /// </summary>
    const int c_MostAtOnce = 1000, c_LongestRequest = 64;

    public void AddTo(Operations api) => api.Change(nameof(PurchaseItem), Buy);

    object Buy(PlayerCall call)
    {
        var (request, quantity) = (call.Arguments.Text("purchaseId"), call.Arguments.Int("quantity"));
        if (request.Length is 0 or > c_LongestRequest) throw ApiError.Invalid("A purchase needs an id of its own.");
        if (quantity is <= 0 or > c_MostAtOnce) throw ApiError.Invalid($"Buy 1 to {c_MostAtOnce} at once.");
        var (data, itemId) = (call.Data, call.Arguments.Text("itemId"));
        // A repeated request is answered from its stored row, whatever item or price it names now,
        // and with the present balance. This stands before the search for an offer, so that a
        // repeat still succeeds when the deal is over.
        if (data.First("SELECT item, quantity, currency FROM purchases WHERE player = ?1 AND request = ?2",
            row => (Item: row.Text(0), Quantity: row.Int(1), Currency: row.Text(2)), call.Player, request) is { Item: not null } done)
            return new PurchaseResult([.. ContentsOf(content.Catalog.FindId(done.Item)!, done.Quantity).Select(part => new GrantedItem(part.FriendlyId, BackendInventoryItem.c_DefaultStack, part.Amount, null))],
                Inventory.AmountOf(data, call.Player, done.Currency));

        var offer = shops.Find(call.Arguments.Text("storeId"), itemId, call.Arguments.Int("price"), call.Now) ?? throw ApiError.NotFound("@Refused.NotSold");
        // Find prefers an offer at the price the player saw but falls back to another, so the
        // price is compared again. Half an hour after midnight UTC yesterday's deal at 80 is still
        // found and charged; two hours after, the same item at 100 is refused to a game that still
        // shows 80.
        if (offer.Price != call.Arguments.Int("price") || offer.Currency.Id != call.Arguments.Text("currencyId")) throw ApiError.Invalid("@Refused.NewPrice");
        // A bundle is refused only when each of its parts is owned: with two of three, it can
        // still be bought.
        if (offer.Item.IsUnique && (quantity > 1 || ContentsOf(offer.Item, 1).All(part => inventory.Amount(data, call.Player, part.FriendlyId) > 0))) throw ApiError.Invalid("@Refused.Owned");
        CheckEarned(data, call.Player, offer);
        // Multiplied as long: 1000 pieces at 3,000,000 make 3,000,000,000, more than an int holds.
        Pay(data, call.Player, offer.Currency, (long)offer.Price * quantity);
        data.Run("INSERT INTO purchases (player, store, item, quantity, currency, price, bought, request) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8)",
            call.Player, offer.Shop.Id, itemId, quantity, offer.Currency.Id, offer.Price, call.Now, request);
        // Grant runs before the balance is read, so currency that was itself part of the purchase
        // is counted.
        return new PurchaseResult(inventory.Grant(data, call.Player, ContentsOf(offer.Item, quantity)), Inventory.AmountOf(data, call.Player, offer.Currency.Id));
    }

    /// <summary>Gifts for a level or for a collection.</summary>
    void CheckEarned(Database data, string player, Offer offer)
    {
        var level = Levels.Of(content.Economy.Levels, data.Count("SELECT experience FROM players WHERE id = ?1", player));
        // An item whose UnlockLevel is missing or no number asks for no level.
        if (int.TryParse(offer.Item["UnlockLevel"], out var needed) && level < needed) throw ApiError.Invalid(ServiceTexts.With("Refused.Level", needed));
        if (content.Economy.Collections.FirstOrDefault(collection => collection.FriendlyId == offer.Item.FriendlyId) is not { } rule) return;
        // Looks of Base origin count without being owned: three of them and two owned ones fulfil
        // a rule of five.
        var looks = content.Catalog.OfType("AvatarSkin").Count(skin => skin["Origin"] == "Base" || inventory.Amount(data, player, skin.FriendlyId) > 0);
        if (looks < rule.Looks) throw ApiError.Invalid(ServiceTexts.With("Refused.Looks", rule.Looks));
    }

    static void Pay(Database data, string player, CatalogItem currency, long total)
    {
        // Check and payment are one statement, so the amount cannot fall below zero. With 70 held
        // and 80 asked no row changes, and the purchase is refused; the same happens without a
        // stack. A total of 0 skips this, so that gifts need no stack of the currency.
        if (total > 0 && data.Run("UPDATE inventory SET amount = amount - ?4 WHERE player = ?1 AND item = ?2 AND stack = ?3 AND amount >= ?4", player, currency.Id, BackendInventoryItem.c_DefaultStack, total) == 0)
            throw ApiError.Invalid(ServiceTexts.With("Refused.TooExpensive", currency.Title));
    }

    /// <summary>
    /// A bundle is never granted itself, only its parts: three bundles of 50 give 150. An item
    /// without contents stands for itself.
    /// </summary>
    static IEnumerable<Reward> ContentsOf(CatalogItem item, int quantity) =>
        item.Contents.Any() ? item.Contents.Select(part => part with { Amount = part.Amount * quantity }) : [new Reward(item.FriendlyId, quantity)];
}
