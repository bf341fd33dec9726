/*
 * Shows the featured clothing in one scrolling list and puts the chosen piece on the avatar.
 * OnBodyFound looks up the list and the scroll view, the first Update creates the cards, and
 * ChooseCard passes a choice to the avatar and, through FashionShopEventHandler, to the shop.
 * Opening the page clears the choice; leaving it scrolls back to the top.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>Pieces of clothing for sale.</summary>
public sealed class FashionShopCardListRenderer : CardListRenderer<CatalogItemData, BaseEssentialShopCardRenderer, ShopIndividualCard>;

/// <summary>What is new and special.</summary>
public sealed class FashionShopFeaturedContentTabRenderer : FashionShopPageRenderer
{
    ScrollView m_ScrollRect = null!;
    SceneObject m_FashionFeaturedItemsList = null!;
    /// <summary>
    /// Stays null if nothing is featured or the list object is missing, so its users check it.
    /// </summary>
    FashionShopCardListRenderer? m_FashionCardListRenderer;

    bool m_IsFilled;

    public override void Update()
    {
        base.Update();
        if (!m_IsFilled) Fill();
    }

    public override void RefreshCards() => BaseEssentialShopCardRenderer.RefreshOwned(m_FashionCardListRenderer?.CardsToRenderer.Values);

    /// <summary>A frame after the shop itself: both at once would hold up the picture.</summary>
    void Fill()
    {
        // The attempt counts even if it finds nothing, otherwise the catalog would be searched in
        // every frame.
        m_IsFilled = true;
        var featured = CatalogItemManager.Current?.GetAllSkins(EItemContentType.FashionShop, EFashionShopCategory.Featured) ?? [];
        if (m_FashionFeaturedItemsList == null || featured.Count == 0) return;
        m_FashionCardListRenderer = AddStateRenderer<FashionShopCardListRenderer>(m_FashionFeaturedItemsList);
        m_FashionCardListRenderer.Initialize([.. featured], mode: ESelectionMode.Unique);
        m_FashionCardListRenderer.OnCardSelectionChanged += ChooseCard;
    }

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        FindGameObject(out m_FashionFeaturedItemsList, "FashionShopCardList", root: body);
        FindComponent(out m_ScrollRect, "ScrollView", root: body);
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        if (m_FashionCardListRenderer != null) m_FashionCardListRenderer.SelectedCards = [];
        Forget();
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = new(0, 1);
    }

    void ChooseCard(BaseEssentialShopCardRenderer card, bool isOn)
    {
        // Deselected cards are reported here too; taking clothes off is left to Forget.
        if (!isOn) return;
        TryOn(card.Data);
        // Listeners get the item alone from this page, with null for the card.
        FashionShopEventHandler.TriggeredItemCardSelectionChanged(card.Data, null);
    }
}
