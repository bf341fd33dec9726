using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;

namespace PawBrawl.Game.Tests.Data;

public sealed class ItemTests : IDisposable
{
    const string c_Crystal = "id-crystal", c_Hat = "id-hat", c_Buddy = "id-ridev", c_Shop = "id-shop";

    readonly ContentGame m_Content = new(("Static/Localization/English.texts", "<Texts/>"), ("Static/Localization/French.texts", "<Texts/>"));
    readonly CatalogItemManager m_Catalog = new();
    readonly InventoryItemManager m_Inventory = new();

    public ItemTests()
    {
        Register(Entry(c_Crystal, "Crystal", "IGC"));
        Register(Entry(c_Hat, "HatCrown", "AvatarSkin", """{"Rarity":"Epic", "Gender":"Neutral", "BodyPart":"Hat", "Anchor":"Head", "Unheard":1}"""));
        Register(Entry(c_Buddy, "Ridev", "Buddy", """{"Rarity":"Common"}"""));
        Register(Entry(c_Shop, "FashionShop", "FashionShop") with { Tags = ["Headwear"], ItemReferences = [new(c_Hat, 1, [Price(200), Price(150)]), new(c_Buddy, 1, [])] });
    }

    public void Dispose() => m_Content.Dispose();

    static BackendPrice Price(int amount) => new([new BackendPriceAmount(c_Crystal, amount)]);

    static BackendCatalogItem Entry(string id, string name, string type, string properties = "{}") => new()
    {
        Id = id, AlternateIds = [new("FriendlyId", name)], ContentType = type, Title = new() { ["NEUTRAL"] = name }, Description = new() { ["NEUTRAL"] = "" }, DisplayProperties = JsonNode.Parse(properties)!.AsObject(),
    };

    static void Register(BackendCatalogItem entry) => CatalogItemData.NewCatalogItem(entry)!.RegisterToManager();

    InventoryItemData Own(string id, int amount, string properties = "{}")
    {
        var item = InventoryItemData.NewInventoryItem(new BackendInventoryItem { Id = id, StackId = "default", Amount = amount, DisplayProperties = JsonNode.Parse(properties)!.AsObject() }, m_Catalog.GetItemByID(id)!, 0)!;
        item.RegisterToManager();
        return item;
    }

    [Fact]
    public void Records_are_of_the_class_of_their_content_type()
    {
        var hat = Assert.IsType<AvatarSkinCatalogItemData>(m_Catalog.GetItemByFriendlyID("HatCrown"));
        Assert.Equal((EItemRarity.Epic, EAvatarSkinBodyPart.Hat, "Neutral/Hat/HatCrown", "HatCrown"), (hat.Rarity, hat.BodyPart, hat.Path, hat.ItemName!.GetLocalizedText()));
        Assert.Equal((4, EItemRarity.Common), (Assert.IsType<BuddyInventoryItemData>(Own(c_Buddy, 1, """{"Level":4}""")).Level, m_Inventory.getItemRarety("Ridev")));
        Assert.Null(CatalogItemData.NewCatalogItem(Entry("id-odd", "Odd", "Buddy") with { Title = null }));
        Assert.Contains("Catalog Item creation error: id-odd", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void Names_are_in_the_language_that_is_shown()
    {
        var hat = CatalogItemData.NewCatalogItem(Entry("id-cap", "Cap", "AvatarSkin") with { Title = new() { ["NEUTRAL"] = "Cap", ["fr-FR"] = "Casquette" } })!;
        Localization.LoadLanguage(ESystemLanguage.English);
        Assert.Equal("Cap", hat.ItemName!.GetLocalizedText());
        // Screens say their texts again as they hear of the change.
        string said = "";
        Localization.OnLoadLanguage += () => said = hat.ItemName!.GetLocalizedText();
        Localization.LoadLanguage(ESystemLanguage.French);
        Assert.Equal("Casquette", said);
    }

    [Fact]
    public void Prices_are_those_of_the_shop_that_offers_the_item()
    {
        var hat = Assert.Single(m_Catalog.GetAllSkins(EItemContentType.FashionShop, EFashionShopCategory.Headwear));
        Assert.Equal((200, 150, "-25", true, ECollectableType.Coin), (hat.GetStorePrice(), hat.GetDiscountedPrice(), hat.GetDiscountedPricePercentage(), hat.CheckIsDiscountedItem(), hat.GetCurrencyType()));
        Assert.Equal([200, 150], hat.GetAllStorePrices(EShopType.FashionShop)![c_Crystal]);
        Assert.Empty(m_Catalog.GetAllSkins(EItemContentType.FashionShop, EFashionShopCategory.Weapon));

        var buddy = m_Catalog.GetItemByID(c_Buddy)!;
        Assert.Equal(CatalogItemData.c_NoShop, buddy.GetStorePrice());
        buddy.FromShop = c_Shop;
        Assert.Equal((CatalogItemData.c_NotSold, "-0%"), (buddy.GetStorePrice(), buddy.GetDiscountedPricePercentage()));
        Assert.Single(m_Content.Game.TakeErrors());
    }

    [Fact]
    public void An_empty_stack_goes_but_a_purse_stays()
    {
        var (crystals, hat) = (Own(c_Crystal, 30), Own(c_Hat, 2));
        int updates = 0;
        m_Inventory.OnEntityUpdated += _ => updates++;
        crystals.Quantity -= 50;
        m_Inventory.RemoveItem("HatCrown", 1);
        Assert.Equal((0, 1, 2), (crystals.Quantity, hat.Quantity, updates));
        Assert.True(m_Inventory.CheckIfItemExistsInInventory(c_Hat));
        hat.Quantity = 0;
        Assert.Equal([crystals], m_Inventory.GetAll());
    }
}
