using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>The parts of a template for one thing for sale, without marks and currencies. It shows nothing by itself, and waits for its first user.</summary>
public sealed class ShopSingleItemHandler : TQBehaviour
{
    public EShopType ShopType { get; } = EShopType.None;
    public Image? ItemIcon { get; private set; }
    public Text? ItemName { get; private set; }
    public Text? Price { get; private set; }

    public void SetUpSingleButton(CatalogItemData item, EShopType shop) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        (ItemIcon, ItemName, Price) = (Object.Find("ItemIcon")?.Get<Image>(), Object.Find("ItemNameLabel")?.Get<Text>(), Object.Find("PriceLabel")?.Get<Text>());
        foreach (string mark in (ReadOnlySpan<string>)["MoneyCornerIndicator", "PGCCornerIndicator", "IGCIcon", "PGCIcon"]) Object.Find(mark)?.SetActive(false);
        Object.Find("IconGroup")?.SetActive(true);
    }
}
