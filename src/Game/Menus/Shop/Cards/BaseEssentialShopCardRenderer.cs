using PawBrawl.App.Items;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>Something for sale: picture, name and price.</summary>
public abstract class BaseEssentialShopCardRenderer : CardRenderer<CatalogItemData>
{
    Image? m_ItemIcon;
    Text? m_ItemName;
    SceneObject? m_DisabledBackground;

    /// <summary>False once it is owned; a new card is made when that changes.</summary>
    public bool IsPurchasable { get; private set; } = true;

    /// <summary>A shade with a check mark lies over it from now on.</summary>
    /// <param name="label">In place of the price.</param>
    public void DisableCard(string? label = null)
    {
        m_DisabledBackground.Live()?.SetActive(true);
        IsPurchasable = false;
        if (label != null) ShowPrice(label, ECollectableType.None);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_ItemIcon, m_ItemName, m_DisabledBackground) = (Part<Image>("ItemIcon"), Part<Text>("ItemNameLabel"), Root!.Find("DisabledBackground"));
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        string name = Data.ItemName?.GetLocalizedText() ?? "";
        Root!.Name = name;
        if (m_ItemName != null) m_ItemName.Value = name;
        if (m_ItemIcon != null)
        {
            m_ItemIcon.Object.SetActive(true);
            ItemModels.Show(Data, m_ItemIcon, isWhole: true);
        }
        ApplyShopItemData();
    }

    protected abstract void ApplyShopItemData();

    /// <summary>In words without a currency.</summary>
    protected void ShowPrice(string price, ECollectableType currency)
    {
        if (Part<Text>("PriceLabel") is { } label) label.Value = price;
        Root!.Find("IconGroup")?.SetActive(currency != ECollectableType.None);
        Root.Find("IGCIcon")?.SetActive(currency == ECollectableType.Coin);
        Root.Find("PGCIcon")?.SetActive(currency == ECollectableType.CoinPremium);
    }

    protected void ShowPrice() => ShowPrice(DisplayHelper.DisplayWithThousandsSeparator(Data.GetPrice(), "n0"), Data.GetCurrencyType());

    /// <param name="more">Follows the percentage.</param>
    protected void ShowDiscount(string tag, string label, string more = "")
    {
        if (!Data.CheckIsDiscountedItem()) return;
        Root!.Find(tag)?.SetActive(true);
        if (Part<Text>(label) is { } text) text.Value = Data.GetDiscountedPricePercentage() + "%" + more;
    }

    protected T? Part<T>(string name) where T : class => Root!.Find(name)?.Get<T>();
}
