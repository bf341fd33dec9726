/*
 * Plays the shop against real services and compares what the game shows (Shown) with what the
 * services have booked (Booked). The constructor brings the player into the lobby, where the tests
 * begin. They buy through PurchaseManager or by pressing buttons, and then wait with At, Turn,
 * Refused or CloseRewards, because answers and screens arrive while the game runs on. Give writes
 * to the services' store past the game and therefore has to refresh its inventory. One LaterClock
 * goes to the base class and stays within reach, so that a test can move on to another day.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.LocalServices.Content;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.EndToEnd;

/// <summary>Buying with real services: what is shown is what is paid, to the last crystal, and nothing is paid twice.</summary>
public sealed class ShopTests : ServedTests
{
    readonly LaterClock m_Clock;

    /// <summary>
    /// The clock is made here because base(...) takes its arguments before a constructor body runs;
    /// passing it along lets the base class and the field have the same one.
    /// </summary>
    public ShopTests() : this(new()) { }

    ShopTests(LaterClock clock) : base(clock)
    {
        m_Clock = clock;
        Served.EnterLobby();
    }

    static PurchaseManager Manager => PurchaseManager.Instance;
    static CatalogItemManager Catalog => CatalogItemManager.Current!;

    static int Shown(string currency) => ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID(currency)?.Quantity ?? 0;
    /// <summary>
    /// Reads the services' own store, past the game. Where it differs from Shown, the game has
    /// missed a change.
    /// </summary>
    int Booked(string item) => Services.Backend.Store.Read(data => Services.Backend.Inventory.Amount(data, ClientPlayFabManager.PlayFabId, item));

    /// <summary>
    /// Adds to what is there instead of setting it. The game hears nothing of a direct write, so
    /// the inventory is loaded again and the method returns once that has been answered. Give(0, 0)
    /// is a mere refresh.
    /// </summary>
    void Give(int crystals, int lumite)
    {
        string player = ClientPlayFabManager.PlayFabId;
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, player, [new Reward("Crystal", crystals), new Reward("Lumite", lumite)]); });
        bool isThere = false;
        ClientPlayFabManager.InventoryModule!.Refresh(() => isThere = true, null);
        Served.Game.Until(() => isThere);
    }

    /// <summary>A record that knows its shop, as cards have it.</summary>
    static CatalogItemData Offer(CatalogItemData shop, string id)
    {
        // The record is made anew for each call, so FromShop is not written on the catalog's own,
        // and a test can recognise its purchase by the record.
        var item = CatalogItemData.NewCatalogItem(Catalog.GetItemByID(id)!.CatalogItem!)!;
        item.FromShop = shop.Id.ToString();
        return item;
    }

    static CatalogItemData Offer(string shop, string item) => Offer(Catalog.GetItemByFriendlyID(shop)!, Catalog.GetItemByFriendlyID(item)!.Id.ToString());

    /// <summary>The player looks at what he got.</summary>
    void CloseRewards(Func<bool> isDone)
    {
        // The condition also does the clicking: at each poll it presses the last matching button,
        // unless input is locked, and so works through several reward screens in turn. The
        // purchase may be done while rewards still cover the screen, hence the wait for the game's
        // state on top as well.
        Served.Game.Until(() =>
        {
            if (!UI.Events.RegisterUI.IsLockedUIEvents) World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).LastOrDefault(static button => button.Name is "NextRewardButton" or "Close" or "LaterButton").Live()?.Click();
            return isDone() && App.Boot.Main.TopState is GameAppState && !LoadingScreen.IsShowing;
        }, 60);
    }

    [Fact]
    public void Everything_can_be_bought_once_for_what_its_card_says()
    {
        Give(1_000_000, 10_000);
        string[] kinds = ["EssentialShop", "FashionShop", "BuddySkinShop", "Store"];
        CatalogItemData? seen = null;
        Manager.OnPurchaseSuccessHandler += item => seen = item;
        var onSale = new HashSet<string>();
        bool isRenewing = false;
        // Deals first, then outfits, which hold some of them: nobody buys what he has.
        string[] first = ["DailySaleIGC", "DailySalePGC", "FashionSet"];
        // FindIndex gives -1 for a shop with none of the three tags, and adding 4 modulo 4 puts it
        // last: -1 becomes 3, while 0, 1 and 2 stay as they are. ToArray fixes the list before the
        // first purchase, since the inventory and the offers may change during the loop.
        foreach (var shop in Catalog.GetAll().Where(shop => kinds.Contains(shop.ContentType.ToString())).OrderBy(shop => (Array.FindIndex(first, shop.CheckIfTagExists) + first.Length + 1) % (first.Length + 1)).ToArray())
            foreach (string id in shop.ItemReferences.Keys.ToArray())
            {
                var item = Offer(shop, id);
                // Ownership is asked just before the purchase, because an earlier one may have
                // brought this item along. What is not marked NonConsumable is bought even if he
                // has some.
                if (item.CheckIfTagExists("NonConsumable") && OwnedItems.Has(item) || item.GetPrice() == 0) continue;
                string currency = item.GetCurrencyType() == ECollectableType.CoinPremium ? "Lumite" : "Crystal";
                int price = item.GetPrice(), before = Shown(currency);
                bool isDone = false;
                string? refusal = null;
                // Whatever the player owns may be asked for at any time, also between a purchase and its coins.
                isRenewing = !isRenewing;
                // The two orders take turns: for the first item the refresh is under way while he
                // buys, for the second it starts after the payment was checked. An older answer
                // must not bring the old balance back.
                if (isRenewing) ClientPlayFabManager.InventoryModule!.Refresh(null, null);
                Manager.PurchaseItem(item, () => isDone = true, error => refusal = error);
                // The same press twice.
                Manager.PurchaseItem(item);
                Served.Game.Until(() => isDone || refusal != null);
                Assert.True(isDone, $"{shop.FriendlyID} {item.FriendlyID}: {refusal}");
                // One price and no more: from 1000 with a price of 300 it must be 700; 400 would
                // mean that the second press was charged too.
                Assert.Equal(before - price, Shown(currency));
                if (!isRenewing) ClientPlayFabManager.InventoryModule!.Refresh(null, null);
                CloseRewards(() => seen == item);
                Assert.Equal((Booked("Crystal"), Booked("Lumite")), (Shown("Crystal"), Shown("Lumite")));
                Assert.True(item.ContentType == EItemContentType.CurrencyExchange || OwnedItems.Has(item), item.FriendlyID!.ToString());
                if (price < item.GetStorePrice()) onSale.Add(shop.FriendlyID!.ToString());
            }
        // Counts shops, not deals: three of them must have sold at least one thing below its store
        // price.
        Assert.Equal(first.Length, onSale.Count);
    }

    [Fact]
    public void Keys_alone_lead_through_all_goods_and_to_the_price()
    {
        Served.Press("ShopButton");
        At(EPBAppState.EssentialShop);
        Served.Game.Until(static () => World.Find("Meateor") != null);
        var focus = UserInterface.Current!.Focus;
        focus.SelectVisibly(World.Find("Meateor"));
        var seen = new List<string>();
        // Goes down until the selection leaves the item grids. The limit of 20 ends the loop
        // should the focus go round in circles; the count of 8 then fails.
        while (seen.Count < 20 && focus.Selected?.Parent?.Name.StartsWith("ShopItemsGrid") == true)
        {
            seen.Add(focus.Selected.Name);
            Press(EKey.DownArrow);
        }
        // The sections, two of which have two rows.
        Assert.Equal((8, "Bag of crystals"), (seen.Count, seen[^1]));

        // What is chosen keeps the mark, and the way on to the price is short.
        Served.Press("OtherShopsButton");
        Served.Until(EPBAppState.ShopSelection);
        Served.Press("FashionButton");
        At(EPBAppState.FashionShop);
        Turn("Attire");
        var filter = World.Find("FilterDropdown")!.Get<Dropdown>()!;
        focus.SelectVisibly(filter.Object);
        foreach (var key in new[] { EKey.Return, EKey.DownArrow, EKey.Return }) Press(key);
        Assert.Equal((1, false), (filter.Value, filter.IsOpen));
        Turn("Featured");
        focus.SelectVisibly(World.Find("Crown"));
        Press(EKey.Return);
        Assert.Equal("Crown", focus.Selected?.Name);
        Press(EKey.RightArrow);
        Press(EKey.Return);
        At(EPBAppState.ShopConfirmationPopUp);
        Served.Game.Until(() => focus.Selected?.Name == "ShopNoButton");

        // Two frames with the key down let the game notice it before it is released; the pause
        // gives the screen time to follow.
        void Press(EKey key)
        {
            var devices = World.Get<InputDevices>();
            devices.Tell(key, true);
            Served.Game.Frames(2);
            devices.Tell(key, false);
            Served.Game.Seconds(0.4);
        }
    }

    [Fact]
    public void Refusals_say_why_and_cost_nothing()
    {
        Give(1000, 5);
        var purse = (Shown("Crystal"), Shown("Lumite"));
        // Too poor.
        Manager.PurchaseItem(Offer("EssentialShopBuddies", "Ridazov"));
        At(EPBAppState.ShopInsufficientBalancePopUp);
        Assert.StartsWith("You do not have enough Crystals", World.Find("ShopInfomationText")!.Get<Text>()!.Value);
        Served.Press("ShopCloseButton");
        Served.Until(EPBAppState.MainMenuLobby);

        // Owned already: the question has nothing to press but its way out, and the services refuse it as well.
        var owned = Offer("ArenaStore", "TennisBall");
        // Written without a refresh, so the game does not know of the ball yet and the refusal has
        // to come from the services.
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, ClientPlayFabManager.PlayFabId, [new Reward("TennisBall", 1)]); });
        bool isRefreshed = false;
        // Listening starts before the purchase, or a refresh that comes along with the refusal
        // could be missed.
        Manager.OnOffersRefreshed += () => isRefreshed = true;
        Refused(() => Manager.PurchaseItem(owned), "You have this already.");
        Served.Game.Until(() => isRefreshed);
        Give(0, 0);
        Manager.OpenShopItemConfirmationScreen(owned);
        At(EPBAppState.ShopConfirmationPopUp);
        Assert.True(World.Find("ItemExistsText")!.ActiveInHierarchy);
        Assert.Null(World.Find("ShopPurchaseButton"));
        Served.Press("CloseButton");
        Served.Until(EPBAppState.MainMenuLobby);

        // A look for a buddy that he does not have: he hears it before he pays.
        Manager.OpenShopItemConfirmationScreen(Offer("BuddySkinStore", "SunsetRavozu"));
        At(EPBAppState.ShopConfirmationBuddyPopUp);
        Assert.StartsWith("Only Ravozu can wear it, and you do not have Ravozu", World.Find("ShopInfomationText")!.Get<Text>()!.Value);
        Served.Press("CloseButton");
        Served.Until(EPBAppState.MainMenuLobby);

        // Dearer since the question was asked: it is asked again.
        var message = Offer("ArenaStore", "MessageOops");
        var price = Catalog.GetItemByFriendlyID("ArenaStore")!.ItemReferences[message.Id.ToString()].PriceOptions[0].Amounts;
        Manager.OpenShopItemConfirmationScreen(message);
        At(EPBAppState.ShopConfirmationPopUp);
        // The question is already open when this entry is replaced by one that is 1 higher: asked
        // at 100, the purchase is refused, and the button must come to show 101.
        price[0] = price[0] with { Amount = price[0].Amount + 1 };
        Refused(() => Served.Press("ShopPurchaseButton"), "The price has just changed.");
        Served.Game.Until(() => World.Find("ShopPurchaseButton")?.Find("LabelButton")?.Get<Text>()?.Value == $"{price[0].Amount}");
        At(EPBAppState.ShopConfirmationPopUp);
        Served.Press("CloseButton");
        Served.Until(EPBAppState.MainMenuLobby);

        // Sold out: yesterday's deal.
        m_Clock.Later = TimeSpan.FromHours(26);
        var shop = Catalog.GetItemByFriendlyID("EssentialShopDailySales")!;
        var deals = shop.ItemReferences.Keys.ToArray();
        var offers = deals.Select(id => Offer(shop, id)).ToArray();
        ClientPlayFabManager.CatalogModule!.Data!.Day = default;
        Served.Press("ShopButton");
        // Both sides are sorted, so another order of the same deals does not pass for a change.
        // The offers above were made before it.
        Served.Game.Until(() => !deals.Order().SequenceEqual(shop.ItemReferences.Keys.Order()));
        Served.Game.Until(() => shop.ItemReferences.Keys.All(id => World.Find(Catalog.GetItemByID(id)!.ItemName!.GetLocalizedText()) != null));
        Refused(() => Manager.PurchaseItem(Array.Find(offers, static offer => !offer.IsSold)!), "This is not on sale any more.");

        // Nobody there.
        CutOff();
        Refused(() => Manager.PurchaseItem(Offer("ArenaStore", "MessageOops")), "The shop does not answer.");
        Assert.Equal(purse, (Shown("Crystal"), Shown("Lumite")));
        Served.Game.TakeErrors();
    }

    [Fact]
    public void An_outfit_is_tried_on_bought_and_worn()
    {
        Assert.Equal((Booked("Crystal"), Booked("Lumite")), (Shown("Crystal"), Shown("Lumite")));
        // Fills up to exactly 6000 and 10, whatever he starts with: if he has 200 Crystals, 5800
        // are added. The balances below rest on this: with 500 left, the set costs 5500 more than
        // the exchange brings.
        Give(6000 - Shown("Crystal"), 10 - Shown("Lumite"));
        Served.Press("ShopButton");
        At(EPBAppState.EssentialShop);
        Served.Press("OtherShopsButton");
        Served.Until(EPBAppState.ShopSelection);
        Served.Press("FashionButton");
        At(EPBAppState.FashionShop);
        Turn("Sets");
        Turn("Workshop");
        // Tried on is not worn.
        Assert.Contains("TunicBrass", Worn(World.Find("Model")!.Get<Match.Photos.ScreenUIToWorld>()!.GameObjectRoot!));
        Assert.DoesNotContain("TunicBrass", FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems.Values.Select(static piece => piece.SkinItemID));
        // Somebody who fetches the crystals for it goes on where he was.
        Served.Press("CoinButton");
        At(EPBAppState.ZenithCrystalExchange);
        bool isExchanged = false;
        Manager.OnPurchaseSuccessHandler += _ => isExchanged = true;
        Served.Press("ExchangeButton");
        CloseRewards(() => isExchanged && EPBAppState.FashionShop.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
        Assert.Equal(0, Shown("Lumite"));
        Served.Press("PurchaseButton");
        At(EPBAppState.ShopConfirmationPopUp);
        Served.Press("ShopPurchaseButton");
        At(EPBAppState.ShopConfirmationScreenOverlay);
        Assert.Equal(500, Shown("Crystal"));
        Served.Press("EquipNowButton");
        At(EPBAppState.FashionShop);
        Served.Press("BackButton");
        Served.Until(EPBAppState.ShopSelection);
        Served.Press("BackButton");
        Served.Until(EPBAppState.MainMenuLobby);
        Served.Game.Until(() => World.Scenes.Roots().SelectMany(static root => root.GetAll<AvatarSkin>()).Any(avatar => Worn(avatar.Object).Contains("TunicBrass")));
    }

    static List<string> Worn(SceneObject avatar) => [.. avatar.GetBelow<AvatarSkin>()!.Skin!.SkinItems.Values.Select(static piece => piece.SkinItemID)];

    /// <summary>Clicks a tab or a card as soon as it answers.</summary>
    void Turn(string name)
    {
        Toggle? toggle = null;
        // Looks again at each poll, as the control may not be there yet. Setting IsOn instead of
        // clicking leaves a tab that is on already as it is.
        Served.Game.Until(() => !UI.Events.RegisterUI.IsLockedUIEvents && (toggle = World.Scenes.Roots().SelectMany(static root => root.GetAll<Toggle>()).LastOrDefault(control => control.Name == name && control.IsInteractable)) != null);
        toggle!.IsOn = true;
        Served.Game.Seconds(0.5);
    }

    void At(EPBAppState screen) => Served.Game.Until(() => screen.Equals(GameAppState.ActiveSubFsm?.TopStateReference) && !UI.Events.RegisterUI.IsLockedUIEvents);

    /// <summary>
    /// Reads the text only when the pop-up is on top and input is open, and returns only when it is
    /// closed again, so that the next step finds the screen it was called from.
    /// </summary>
    void Refused(Action buy, string why)
    {
        buy();
        Served.Game.Until(() => App.Boot.Main.TopState is BasePopUpState && !UI.Events.RegisterUI.IsLockedUIEvents);
        Assert.Contains(why, World.Find("PopUpText")!.Get<Text>()!.Value);
        Served.Press("Close");
        Served.Game.Until(() => App.Boot.Main.TopState is GameAppState);
    }

    sealed class LaterClock : TimeProvider
    {
        public TimeSpan Later { get; set; }
        /// <summary>
        /// Shifts the real time instead of stopping it, so it runs on after the jump. Timers keep
        /// their pace, since only the reading of the clock is changed.
        /// </summary>
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Later;
    }
}
