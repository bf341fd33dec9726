using PawBrawl.App.Cards;
using PawBrawl.App.Items;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop;

/// <summary>Something for sale: picture, name and price.</summary>
public abstract class BaseEssentialShopCardRenderer : CardRenderer<CatalogItemData>
{
    Image? m_ItemIcon;
    Text? m_ItemName;
    SceneObject? m_DisabledBackground, m_Discount;

    /// <summary>False once it is owned.</summary>
    public bool IsPurchasable { get; private set; } = true;

    /// <summary>After something was bought: cards that are made anew would flicker.</summary>
    public static void RefreshOwned(IEnumerable<BaseEssentialShopCardRenderer>? cards)
    {
        foreach (var card in cards ?? [])
            if (card.IsPurchasable && card.IsOwned()) card.DisableCard(Localization.GetLocalizedText("Owned"));
    }

    /// <summary>A shade with a check mark lies over it from now on.</summary>
    /// <param name="label">In place of the price.</param>
    public void DisableCard(string? label = null)
    {
        m_DisabledBackground.Live()?.SetActive(true);
        m_Discount.Live()?.SetActive(false);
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

    /// <summary>What differs between kinds of cards, and the price.</summary>
    protected abstract void ApplyShopItemData();

    protected virtual bool IsOwned() => OwnedItems.Has(Data);

    /// <summary>In words without a currency.</summary>
    protected void ShowPrice(string price, ECollectableType currency)
    {
        if (Part<Text>("PriceLabel") is { } label) label.Value = price;
        Root!.Find("IconGroup")?.SetActive(currency != ECollectableType.None);
        Root.Find("IGCIcon")?.SetActive(currency == ECollectableType.Coin);
        Root.Find("PGCIcon")?.SetActive(currency == ECollectableType.CoinPremium);
    }

    protected void ShowPrice() => ShowPrice(DisplayHelper.DisplayWithThousandsSeparator(Data.GetPrice(), "n0"), Data.GetCurrencyType());

    /// <param name="words">The id of the text around the percentage.</param>
    protected void ShowDiscount(string tag, string label, string words = "Percent")
    {
        if (!Data.CheckIsDiscountedItem()) return;
        m_Discount = Root!.Find(tag);
        m_Discount.Live()?.SetActive(true);
        if (Part<Text>(label) is { } text) text.Value = Localization.GetLocalizedText(words, Data.GetDiscountedPricePercentage());
    }

    protected T? Part<T>(string name) where T : class => Root!.Find(name)?.Get<T>();
}
