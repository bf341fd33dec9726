/*
 * Adds a card for nothing to the owned and locked ones. A subclass supplies the entry and
 * recognises it in IsNothing; CreateCustomCard then makes its card the default.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Things of which one may also choose none.</summary>
public abstract class OptionalCardListRenderer : CatalogCardListRenderer
{
    SceneObject? m_EmptyCardTemplate;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_EmptyCardTemplate = Root!.Find("EmptyCardTemplate");
        m_EmptyCardTemplate.Live()?.SetActive(false);
    }

    protected abstract bool IsNothing(CatalogItemData data);

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        // Asked first, as the base makes a card only for what a store has.
        if (!IsNothing(data)) return base.CreateCustomCard(data);
        var card = CopyCard<CatalogItemEmptyCardRenderer>(m_EmptyCardTemplate, data);
        if (card != null) card.IsDefault = true;
        return card;
    }
}
