/*
 * Sells whole outfits on a page of the fashion shop. OnContentSelected has ShowSets create the
 * cards at the first opening, from the goods that GetSets gathers out of the shops for outfits. A
 * chosen outfit goes onto the avatar and to the listeners of FashionShopEventHandler, and each
 * opening of the page clears the choice again.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>Whole outfits for sale.</summary>
public sealed class FashionShopBundleCardListRenderer : CardListRenderer<CatalogItemData, BaseEssentialShopCardRenderer, ShopBundleCard>;

/// <summary>Outfits, each for less than its parts.</summary>
public sealed class FashionShopSetsContentTabRenderer : FashionShopPageRenderer
{
    ScrollView m_ScrollRect = null!;
    SceneObject m_FashionTabTemplate = null!;
    FashionShopBundleCardListRenderer? m_FashionSetCardListRenderer;

    /// <summary>Not before somebody wants to see them: the shop opens sooner.</summary>
    void ShowSets()
    {
        // The list itself tells whether the cards were made, so later openings stop here.
        if (m_FashionSetCardListRenderer != null || m_FashionTabTemplate == null) return;
        m_FashionSetCardListRenderer = AddStateRenderer<FashionShopBundleCardListRenderer>(m_FashionTabTemplate);
        m_FashionSetCardListRenderer.Initialize(GetSets(), mode: ESelectionMode.Unique);
        m_FashionSetCardListRenderer.OnCardSelectionChanged += ChooseCard;
    }

    public override void RefreshCards() => BaseEssentialShopCardRenderer.RefreshOwned(m_FashionSetCardListRenderer?.CardsToRenderer.Values);

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        FindGameObject(out m_FashionTabTemplate, "TabContentTemplate", root: body);
        FindComponent(out m_ScrollRect, "ScrollView", root: body);
    }

    protected override void OnContentSelected()
    {
        // Comes before the base call, which registers the controls beneath the body; the cards
        // should be there by then.
        ShowSets();
        base.OnContentSelected();
        if (m_FashionSetCardListRenderer != null) m_FashionSetCardListRenderer.SelectedCards = [];
        Forget();
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        if (m_ScrollRect != null) m_ScrollRect.NormalizedPosition = new(0, 1);
    }

    /// <summary>Of all shops for outfits, but not those that also stand among what is new.</summary>
    static List<CatalogItemData> GetSets()
    {
        var sets = new List<CatalogItemData>();
        if (CatalogItemManager.Current is not { } catalog) return sets;
        foreach (var shop in catalog.GetAllStoreItems(EItemContentType.FashionShop, EFashionShopCategory.FashionSet).Where(static shop => !shop.CheckIfTagExists(nameof(EFashionShopCategory.Featured))))
            foreach (string id in shop.ItemReferences.Keys)
            {
                // Unknown ids are left out. The new record is needed because the next line writes
                // the shop into it, which must not show on the same outfit elsewhere.
                if (catalog.GetItemByID(id) is not { CatalogItem: { } entry } || CatalogItemData.NewCatalogItem(entry) is not { } item) continue;
                item.FromShop = shop.Id.ToString();
                // An outfit listed by two shops is added twice, each time with its own shop.
                sets.Add(item);
            }
        return sets;
    }

    /// <summary>One outfit at a time.</summary>
    void ChooseCard(BaseEssentialShopCardRenderer card, bool isOn)
    {
        if (!isOn) return;
        // An outfit need not cover each part of the body: without the reset, the hat of the last
        // one could stay on above an outfit that has none.
        FashionShopEventHandler.TriggeredResetAvatarSkin();
        TryOn(card.Data);
        FashionShopEventHandler.TriggeredItemCardSelectionChanged(card.Data, null);
    }
}
