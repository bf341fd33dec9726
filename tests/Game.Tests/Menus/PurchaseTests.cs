/*
 * Checks prices, balance and repeated requests of the shop against a made-up catalogue and a
 * service with prepared answers. The constructor builds the catalogue as JSON, gives the player 25
 * crystals and signs in; Offer then makes the item that PurchaseManager looks up, weighs and buys.
 * The last test stands apart and checks how far the level track is filled.
 */
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Menus.Career;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Session;
using ProgressForNextLevelData = Tarvo.Data.PawBrawl.ProgressForNextLevelData;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>What the player pays, and how often.</summary>
public sealed class PurchaseTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();
    /// <summary>
    /// Collects what the purchases report, "bought" or the error's text, in the order in which it
    /// comes.
    /// </summary>
    readonly List<string> m_Heard = [];

    public PurchaseTests()
    {
        m_Content.Game.Loop.Add(new UserInterface());
        // The same item costs differently by shop: the hat 5 in deals and 4 in fashion, the net 30
        // in store and 30 or 20 in deals. The lamp is sold nowhere alone, so the rest of the
        // bundle "rare" has no price, while net and hat make 30 + 5 for "set".
        string[] items = [Item("c", "Crystal", "IGC", "currency"), Item("l", "Lumite", "PGC", "currency"), Item("net", "Net", "None", "item"), Item("hat", "Hat", "None", "item"), Item("lamp", "Lamp", "None", "item"),
            Item("set", "Set", "IAP", "bundle", Sold("c"), Sold("net"), Sold("hat")), Item("rare", "Rare", "IAP", "bundle", Sold("c"), Sold("lamp")),
            Item("store", "A", "Store", "shop", Sold("net", 30)), Item("deals", "B", "EssentialShop", "shop", Sold("net", 30, 20), Sold("hat", 5)), Item("fashion", "C", "FashionShop", "shop", Sold("hat", 4), Sold("set", 50), Sold("rare", 50))];
        m_Services.Answer("SearchItems", $$"""{"items":[{{string.Join(',', items)}}]}""");
        // With 25 crystals a price of 20 can be paid and one of 30 can't, which the expected
        // values below rest on.
        m_Services.Answer("GetInventoryItems", """{"items":[{"id":"c","stackId":"default","amount":25}]}""");
        // The answers above are prepared first, so that requests made from here on find them.
        FakeServices.SignIn(m_Content.Game);
    }

    static PurchaseManager Manager => PurchaseManager.Instance;
    static int Crystals => ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID("Crystal")!.Quantity;

    public void Dispose()
    {
        m_Services.Dispose();
        m_Content.Dispose();
    }

    /// <summary>
    /// With three dollar signs a value needs three braces, so the single braces of the JSON stay
    /// plain text.
    /// </summary>
    static string Item(string id, string name, string kind, string type, params string[] references) =>
        $$$"""{"id":"{{{id}}}","alternateIds":[{"type":"FriendlyId","value":"{{{name}}}"}],"contentType":"{{{kind}}}","type":"{{{type}}}","title":{"NEUTRAL":"{{{name}}}"},"description":{"NEUTRAL":""},"displayProperties":{},"itemReferences":[{{{string.Join(',', references)}}}]}""";

    /// <summary>
    /// Each price becomes an option of its own, paid in item c. Without prices the options are
    /// empty, which serves for the contents of a bundle.
    /// </summary>
    static string Sold(string id, params int[] prices) =>
        $$"""{"id":"{{id}}","amount":1,"priceOptions":[{{string.Join(',', prices.Select(static price => $$"""{"amounts":[{"itemId":"c","amount":{{price}}}]}"""))}}]}""";

    /// <summary>
    /// Makes a new offer at each call. An empty shop means that the item was not picked in any
    /// particular one.
    /// </summary>
    static CatalogItemData Offer(string item, string shop = "")
    {
        var offer = CatalogItemData.NewCatalogItem(CatalogItemManager.Current!.GetItemByID(item)!.CatalogItem!)!;
        offer.FromShop = shop;
        return offer;
    }

    /// <summary>Stores come before the general shop, fashion shops are not asked; but what was picked in a shop is bought there or not at all.</summary>
    [Theory]
    [InlineData("net", "", true, 30, false)]
    [InlineData("net", "deals", true, 20, true)]
    [InlineData("hat", "", true, 5, true)]
    [InlineData("hat", "fashion", true, 4, true)]
    [InlineData("hat", "store", false, CatalogItemData.c_NotSold, false)]
    public void One_price_is_shown_weighed_and_paid(string item, string shop, bool isSold, int price, bool isAffordable)
    {
        var offer = Offer(item, shop);
        // FindShop runs before the price is read. With no shop given, the hat costs 5 from deals
        // although fashion has it for 4; from store, which does not sell it, the price is
        // c_NotSold and the balance is not asked about.
        Assert.Equal(isSold, Manager.FindShop(offer));
        Assert.Equal(price, offer.GetPrice());
        if (isSold) Assert.Equal(isAffordable, Manager.CheckSufficientBalance(offer));
        m_Content.Game.TakeErrors();
    }

    /// <summary>Whoever has a part of an outfit hears when the others alone are cheaper.</summary>
    [Theory]
    [InlineData("set", 30 + 5)]
    [InlineData("rare", null)]
    public void What_is_missing_of_a_bundle_has_a_price_of_its_own_when_all_of_it_is_sold(string bundle, int? rest) => Assert.Equal(rest, OwnedItems.PriceOfRest(Offer(bundle, "fashion")));

    [Fact]
    public void A_lost_answer_is_asked_for_again_and_costs_once()
    {
        // One purchase tries three times before it gives up, so the three lost answers use up the
        // first Buy and the fourth answer is left for the second.
        m_Services.Answer("PurchaseItem", FakeServices.c_Lost, FakeServices.c_Lost, FakeServices.c_Lost, """{"items":[],"balance":5}""");
        Buy();
        m_Content.Game.Until(() => m_Heard.Count == 1);
        Assert.StartsWith("The shop does not answer", m_Heard[0]);
        Assert.Equal(25, Crystals);
        Buy();
        // Pressed again while the purchase before it is still running, this sends no request of
        // its own: the count below is 3 + 1 = 4.
        Buy();
        // Since the first try the inventory is being asked for, so it is asked for once more after the second.
        m_Services.Answer("GetInventoryItems", """{"items":[{"id":"c","stackId":"default","amount":5}]}""");
        m_Content.Game.Until(() => m_Heard.Count == 2);
        Assert.Equal(("bought", 5), (m_Heard[1], Crystals));
        var asked = m_Services.Asked("PurchaseItem");
        Assert.Equal(4, asked.Length);
        // All four requests are the same text, purchaseId included, so a repeat after a lost
        // answer can be known as the same purchase.
        Assert.Single(asked.Select(static request => request.ToString()).Distinct());

        // The next one is another purchase.
        Manager.PurchaseItem(Offer("hat", "fashion"), () => m_Heard.Add("bought"), m_Heard.Add);
        m_Content.Game.Until(() => m_Heard.Count == 3);
        // After a success the next purchase gets a new id; with the old one it could be taken for
        // a repeat.
        Assert.NotEqual((string?)asked[0]["purchaseId"], (string?)m_Services.Asked("PurchaseItem")[^1]["purchaseId"]);
        m_Content.Game.TakeErrors();

        // Each call builds a new offer, so the repeated id can't come from reusing the same offer
        // object.
        void Buy() => Manager.PurchaseItem(Offer("net", "deals"), () => m_Heard.Add("bought"), m_Heard.Add);
    }

    [Theory]
    [InlineData(5, 30, 2 / 3f)]
    [InlineData(6, 30, 2 / 3f)]
    [InlineData(2, 0, 2 / 9f)]
    [InlineData(10, 59, 1)]
    [InlineData(null, 30, 0)]
    public void The_track_is_filled_up_to_the_players_level(int? level, int progress, float fill)
    {
        // Three marks cut the track into thirds. Level 6 reaches the second, 2/3; level 2 without
        // progress has two of the three levels to the first mark, 2/3 of 1/3 = 2/9. At the last
        // mark the track is full and further progress adds nothing, and without a level it is
        // empty.
        Assert.Equal(fill, LevelProgressMenuState.GetFill([3, 6, 10], level, new ProgressForNextLevelData { Progress = progress, Objective = 60 }), 0.0001f);
        // With no marks the fill is 0 for every level, and the progress may then be null.
        Assert.Equal(0, LevelProgressMenuState.GetFill([], level, null));
    }
}
