/*
 * Checks purchases and claims as a client makes them, through PurchaseItem, against the real
 * catalog of a test server. A test gives a player currency or items straight through the
 * inventory, buys with Buy and then compares what is owned. The client names the price and the
 * shop, and the services must refuse whatever does not match their own offer. Each test gets a new
 * server, which Dispose ends.
 */
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Tests;

/// <summary>What players buy and claim: the services decide about price, right and stock.</summary>
public sealed class PurchaseTests : IDisposable
{
    readonly TestServer m_Server = new();

    public void Dispose() => m_Server.Dispose();

    /// <summary>
    /// Requests carry catalog ids, while the tests use the readable names. Items, shops and
    /// currencies are all found in the same catalog.
    /// </summary>
    string Id(string friendlyId) => m_Server.Server.Backend.Catalog.Find(friendlyId)!.Id;

    /// <summary>
    /// A new guest has neither currency, so these amounts are all that the player owns, and the
    /// tests can compare exact sums.
    /// </summary>
    async Task<TestPlayer> RichPlayer(int crystals = 1000, int lumite = 30)
    {
        var player = await m_Server.NewGuest();
        Give(player, "Crystal", crystals);
        Give(player, "Lumite", lumite);
        return player;
    }

    void Give(TestPlayer player, string item, int amount) => m_Server.Server.Backend.Store.Write(data => { m_Server.Server.Backend.Inventory.Grant(data, player.Id, [new Reward(item, amount)]); });

    /// <summary>
    /// The purchase id tells a repeated request from a second purchase. Without one given, each
    /// call gets a new id and counts as a purchase of its own.
    /// </summary>
    Task<System.Text.Json.Nodes.JsonNode> Buy(TestPlayer player, string item, string store, int price, string currency = "Crystal", int quantity = 1, string? request = null) =>
        player.Hosted("PurchaseItem", new { itemId = Id(item), storeId = Id(store), quantity, currencyId = Id(currency), price, purchaseId = request ?? Guid.NewGuid().ToString() });

    [Fact]
    public async Task The_same_request_buys_once_however_often_and_at_once_it_comes()
    {
        var player = await RichPlayer();
        // Eight requests with one id at the same time. Three exchanges at 10 Lumite cost all 30
        // that the player has, so they can be paid for only once.
        var answers = await Task.WhenAll(Enumerable.Range(0, 8).Select(_ => Buy(player, "CrystalExchange", "EssentialShopCurrency", 10, "Lumite", 3, "one")));
        // The display properties are left out of the comparison. Single then fails unless all
        // eight answers are the same: 300 Crystals.
        Assert.Equal("""{"friendlyId":"Crystal","stackId":"default","amount":300}""", answers.Select(answer => { answer["items"]![0]!.AsObject().Remove("displayPropertiesSerializedJSON"); return answer["items"]![0]!.ToJsonString(); }).Distinct().Single());
        Assert.Equal((1300, 0, "0"), (player.Owned("Crystal"), player.Owned("Lumite"), answers[0]["balance"]!.ToString()));
        // 1300 Crystals less 900 leave the 400 that are expected next.
        await Buy(player, "Fluffkin", "EssentialShopBuddies", 900);
        Assert.Equal((400, 1), (player.Owned("Crystal"), player.Owned("Fluffkin")));
    }

    /// <summary>
    /// Each row fails for one reason. Fluffkin is offered at 900 Crystals in EssentialShopBuddies,
    /// so the first rows change price, currency or shop. Two at once count as having it already,
    /// since a buddy is owned once, and 1000 exchanges would cost 10,000 Lumite where the player
    /// has 30.
    /// </summary>
    [Theory]
    [InlineData("Fluffkin", "EssentialShopBuddies", 1, "Crystal", 1, "The price has changed. Please look again.")]
    [InlineData("Fluffkin", "EssentialShopBuddies", 900, "Lumite", 1, "The price has changed. Please look again.")]
    [InlineData("Fluffkin", "FashionShop", 900, "Crystal", 1, "This is not on sale any more.")]
    [InlineData("Fluffkin", "Hammer", 900, "Crystal", 1, "This is not on sale any more.")]
    [InlineData("Fluffkin", "EssentialShopBuddies", 900, "Crystal", 2, "You have this already.")]
    [InlineData("Fluffkin", "EssentialShopBuddies", 900, "Crystal", -1, "Buy 1 to 1000 at once.")]
    [InlineData("SetTrail", "FashionShopSets", 1500, "Crystal", 1, "The price has changed. Please look again.")]
    [InlineData("CrystalExchange", "EssentialShopCurrency", 10, "Lumite", 1000, "You do not have enough Lumite.")]
    [InlineData("Zuririr", "EssentialShopBuddies", 1400, "Crystal", 1, "You do not have enough Crystals.")]
    [InlineData("HatFestival", "LevelRewards", 0, "Crystal", 1, "This is for players of level 3.")]
    [InlineData("EleganceNamecard", "NameCard", 0, "Crystal", 1, "This is for players with 80 pieces of clothing.")]
    public async Task What_is_not_offered_afforded_or_earned_is_refused_and_costs_nothing(string item, string store, int price, string currency, int quantity, string refusal)
    {
        var player = await RichPlayer();
        var error = await Assert.ThrowsAsync<RefusedException>(() => Buy(player, item, store, price, currency, quantity));
        Assert.Contains(refusal, error.Message);
        // A refusal must leave everything as RichPlayer set it up: nothing paid and nothing
        // received.
        Assert.Equal((1000, 30, 0), (player.Owned("Crystal"), player.Owned("Lumite"), player.Owned(item)));
    }

    [Fact]
    public async Task An_outfit_brings_its_parts_as_long_as_one_is_missing()
    {
        var player = await RichPlayer(crystals: 3000);
        // One part is owned beforehand. The outfit still costs its full 1200, which leaves 1800 of
        // 3000, and the hat is not given a second time.
        Give(player, "HatTrail", 1);
        await Buy(player, "SetTrail", "FashionShopSets", 1200);
        // The outfit itself is never owned, only its parts. Whether it can be bought again
        // therefore depends on the parts, and now none is missing.
        Assert.Equal((1800, 1, 1, 0), (player.Owned("Crystal"), player.Owned("HatTrail"), player.Owned("PackTrail"), player.Owned("SetTrail")));
        Assert.Contains("already", (await Assert.ThrowsAsync<RefusedException>(() => Buy(player, "SetTrail", "FashionShopSets", 1200))).Message);
    }

    [Fact]
    public async Task Gifts_that_are_earned_can_be_claimed_once()
    {
        var player = await RichPlayer();
        m_Server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET experience = 230 WHERE id = ?1", player.Id); }); // level 3, just so
        // Gives all clothing, to get past the 80 pieces that the namecard asks for, except the
        // hat, which is to be claimed as a gift below and would otherwise count as owned.
        foreach (var look in m_Server.Server.Backend.Catalog.OfType("AvatarSkin").Where(look => look.FriendlyId != "HatFestival")) Give(player, look.FriendlyId, 1);
        foreach (var (gift, store) in new[] { ("HatFestival", "LevelRewards"), ("EleganceNamecard", "NameCard") })
        {
            await Buy(player, gift, store, 0);
            Assert.Contains("already", (await Assert.ThrowsAsync<RefusedException>(() => Buy(player, gift, store, 0))).Message);
            Assert.Equal(1, player.Owned(gift));
        }
    }

    [Theory]
    [InlineData("EssentialShopDailySales")]
    [InlineData("EssentialShopDailySalesPGC")]
    public void Somebody_who_comes_every_day_finds_other_deals(string shop)
    {
        var catalog = m_Server.Server.Backend.Catalog;
        var shops = new Hosted.Shops(catalog, new DailySales(CrystalItems: 4, LumiteItems: 2));
        // The offers of each day are sorted and joined into one text, so the same items in another
        // order count as the same deals. Of seven days in a row, two may be alike by chance.
        var week = Enumerable.Range(20_000, 7).Select(day => string.Join(' ', shops.OffersOf(catalog.Find(shop)!, day).Select(static item => item.FriendlyId).Order()));
        Assert.InRange(week.Distinct().Count(), 6, 7);
    }

    [Fact]
    public async Task The_deals_change_every_day_and_are_sold_for_an_hour_longer()
    {
        var player = await RichPlayer(crystals: 10000);
        var first = await Deals();
        // Half past midnight UTC on the next day: the new deals are out, and those of yesterday
        // are still sold for another half hour.
        m_Server.Clock.Now = new DateTimeOffset(m_Server.Clock.GetUtcNow().UtcDateTime.Date.AddDays(1), TimeSpan.Zero).AddMinutes(30);
        var second = await Deals();
        Assert.Equal((4, 4), (first.Length, second.Length));
        // Chance may offer an item on both days, so only those that are gone from the second list
        // can show that a deal has ended.
        var ended = first.Except(second).ToArray();
        Assert.NotEmpty(ended);
        await BuyDeal(ended[0], "EssentialShopDailySales");
        // Nobody pays more for a deal because he found it elsewhere.
        await BuyDeal(second[0], m_Server.Server.Backend.Catalog.FindId(second[0])!.List("Shops")[0]);
        // Now it is half past one, and the extra hour is over. The last of the ended deals is
        // tried, as the first has been bought.
        m_Server.Clock.Now += TimeSpan.FromHours(1);
        Assert.Contains("not on sale", (await Assert.ThrowsAsync<RefusedException>(() => BuyDeal(ended[^1], "EssentialShopDailySales"))).Message);

        async Task<string[]> Deals()
        {
            // Reads the catalog as a client does, in pages that start at 0, 50, 100 and so on,
            // until the shop turns up. Its references are the offers of the day that the server's
            // clock shows.
            for (int page = 0; ; page += 50)
                foreach (var item in (await player.Hosted("SearchItems", new { continuationToken = page.ToString(), count = 50 }))["items"]!.AsArray())
                    if (item!["id"]!.ToString() == Id("EssentialShopDailySales")) return [.. item["itemReferences"]!.AsArray().Select(offer => offer!["id"]!.ToString())];
        }

        Task BuyDeal(string id, string store)
        {
            // Pays the sale price whichever shop is named, so buying in the item's regular shop
            // shows that the deal holds there too.
            var item = m_Server.Server.Backend.Catalog.FindId(id)!;
            return Buy(player, item.FriendlyId, store, item.SalePrice!.Value);
        }
    }
}
