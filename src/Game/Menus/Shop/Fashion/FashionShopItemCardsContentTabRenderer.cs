/*
 * Holds the clothes for one part of the body and shows them filtered and ordered. The owning page
 * calls Init with the goods, then ArrangeCards when the tab is opened or when filter, order or
 * direction change. A choice leaves through OnSkinPartCardSelectionChanged, by which the owner
 * dresses the avatar.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>What is for sale for one part of the body.</summary>
public sealed class FashionShopItemCardsContentTabRenderer : TabsContentRenderer
{
    /// <summary>From the oldest to the newest; filters and orders begin with it.</summary>
    List<AvatarSkinCatalogItemData> m_OriginalData = [];
    FashionShopCardListRenderer? m_CardListRenderer;
    ScrollView m_ScrollRect = null!;

    public delegate void SkinPartCardSelectionChanged(CatalogItemData item, ShopIndividualCard? card);

    /// <summary>The player wants to see something on.</summary>
    public event SkinPartCardSelectionChanged? OnSkinPartCardSelectionChanged;

    /// <summary>The cards come when the tab is opened and says in which order.</summary>
    public void Init(List<AvatarSkinCatalogItemData> skins)
    {
        m_OriginalData = skins;
        m_CardListRenderer = AddStateRenderer<FashionShopCardListRenderer>(Root);
        m_CardListRenderer.Initialize([], mode: ESelectionMode.Unique);
        m_CardListRenderer.OnCardSelectionChanged += ChooseCard;
        FindComponent(out m_ScrollRect, "ScrollView");
    }

    /// <summary>
    /// Always starts from the full list, so an earlier filter leaves no trace. Of A for coins, B
    /// for premium coins and C for coins, the Crystal filter by date, descending, leaves C, A.
    /// Before Init it does nothing.
    /// </summary>
    public void ArrangeCards(EFashionShopSortOptions sort, EFashionShopFilterOptions filter, bool ascending)
    {
        if (m_CardListRenderer == null) return;
        // Goods in a currency other than these two appear only under All.
        var items = m_OriginalData.Where(item => filter == EFashionShopFilterOptions.All
            || item.GetCurrencyType() == (filter == EFashionShopFilterOptions.Premium ? ECollectableType.CoinPremium : ECollectableType.Coin)).ToList<CatalogItemData>();
        // Date needs no sorting, as the list comes in that order. Names compare as the player
        // reads them, and equal names may come out in any order.
        if (sort == EFashionShopSortOptions.Name) items.Sort(static (a, b) => string.Compare(a.ItemName?.GetLocalizedText(), b.ItemName?.GetLocalizedText(), StringComparison.CurrentCulture));
        if (!ascending) items.Reverse();
        m_CardListRenderer.Cards = items;
    }

    public void RefreshCards() => BaseEssentialShopCardRenderer.RefreshOwned(m_CardListRenderer?.CardsToRenderer.Values);

    public void ResetVerticalScrollBar()
    {
        if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = new(0, 1);
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        // Only the marks on the cards go; ChooseCard ignores deselection, so the avatar is not
        // touched from here.
        if (m_CardListRenderer != null) m_CardListRenderer.SelectedCards = [];
    }

    void ChooseCard(BaseEssentialShopCardRenderer card, bool isOn)
    {
        if (!isOn) return;
        OnSkinPartCardSelectionChanged?.Invoke(card.Data, card as ShopIndividualCard);
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Equip_Clothes).Play();
    }
}
