using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Content;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.EndToEnd;

/// <summary>Buying with real services: what is shown is what is paid, to the last crystal, and nothing is paid twice.</summary>
public sealed class ShopTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("shop").FullName;
    readonly LocalServer m_Services;
    readonly ServedGame m_Game;

    public ShopTests()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });
        m_Game = new(m_Services, m_Folder);
        m_Game.EnterLobby();
    }

    public void Dispose()
    {
        try { m_Game.Dispose(); }
        finally
        {
            m_Services.Dispose();
            TestFolder.Delete(m_Folder);
        }
    }

    static PurchaseManager Manager => PurchaseManager.Instance;
    static CatalogItemManager Catalog => CatalogItemManager.Current!;

    static int Shown(string currency) => ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID(currency)?.Quantity ?? 0;
    int Booked(string item) => m_Services.Backend.Store.Read(data => m_Services.Backend.Inventory.Amount(data, ClientPlayFabManager.PlayFabId, item));

    void Give(int crystals, int lumite)
    {
        string player = ClientPlayFabManager.PlayFabId;
        m_Services.Backend.Store.Write(data => { m_Services.Backend.Inventory.Grant(data, player, [new Reward("Crystal", crystals), new Reward("Lumite", lumite)]); });
        bool isThere = false;
        ClientPlayFabManager.InventoryModule!.Refresh(() => isThere = true, null);
        m_Game.Game.Until(() => isThere);
    }

    /// <summary>A record that knows its shop, as cards have it.</summary>
    static CatalogItemData Offer(CatalogItemData shop, string id)
    {
        var item = CatalogItemData.NewCatalogItem(Catalog.GetItemByID(id)!.CatalogItem!)!;
        item.FromShop = shop.Id.ToString();
        return item;
    }

    static CatalogItemData Offer(string shop, string item) => Offer(Catalog.GetItemByFriendlyID(shop)!, Catalog.GetItemByFriendlyID(item)!.Id.ToString());

    /// <summary>The player looks at what he got.</summary>
    void CloseRewards(Func<bool> isDone)
    {
        m_Game.Game.Until(() =>
        {
            if (!UI.Events.RegisterUI.IsLockedUIEvents) World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).LastOrDefault(static button => button.Name is "NextRewardButton" or "Close").Live()?.Click();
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
        // Outfits first: nobody buys one when he has its parts.
        foreach (var shop in Catalog.GetAll().Where(shop => kinds.Contains(shop.ContentType.ToString())).OrderByDescending(static shop => shop.CheckIfTagExists("FashionSet")).ToArray())
            foreach (string id in shop.ItemReferences.Keys.ToArray())
            {
                var item = Offer(shop, id);
                if (OwnedItems.Has(item) || item.GetPrice() == 0) continue;
                string currency = item.GetCurrencyType() == ECollectableType.CoinPremium ? "Lumite" : "Crystal";
                int price = item.GetPrice(), before = Shown(currency);
                bool isDone = false;
                string? refusal = null;
                Manager.PurchaseItem(item, () => isDone = true, error => refusal = error);
                // The same press twice.
                Manager.PurchaseItem(item);
                m_Game.Game.Until(() => isDone || refusal != null);
                Assert.True(isDone, $"{shop.FriendlyID} {item.FriendlyID}: {refusal}");
                Assert.Equal(before - price, Shown(currency));
                CloseRewards(() => seen == item);
                Assert.Equal((Booked("Crystal"), Booked("Lumite")), (Shown("Crystal"), Shown("Lumite")));
                Assert.True(item.ContentType == EItemContentType.CurrencyExchange || OwnedItems.Has(item), item.FriendlyID!.ToString());
            }
    }
}
