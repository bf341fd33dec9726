/*
 * Lists the catalog's items of the kinds given to Init, which must come first because it builds
 * the cards. FilterByOwnership then hides and orders these cards, and remembers its arguments.
 * Refresh rebuilds the cards, so it applies that filter and the passive marks again.
 */
using PawBrawl.Data.Items;

namespace PawBrawl.App.Cards;

/// <summary>Cards for all things of some kinds in the catalog: the empty one first, then one's own, then the others.</summary>
public abstract class BaseCatalogItemCardListRenderer<CatalogCardRdr> : CardListRenderer<CatalogItemData, BaseCatalogItemCardRenderer, CatalogCardRdr>
    where CatalogCardRdr : BaseCatalogItemCardRenderer, new()
{
    EItemContentType[] m_Types = [];
    EItemFilter m_CurrentFilter;
    bool m_AscendingOrder = true;

    /// <summary>What the player wears or uses. Without any, the default card is marked.</summary>
    public List<CatalogItemData> PassiveSelected
    {
        get;
        set
        {
            // The list itself is kept, so after changing its content call RefreshPassiveSelection.
            field = value;
            RefreshPassiveSelection();
        }
    } = [];

    /// <summary>Kept when the cards are shown anew.</summary>
    public bool AscendingOrder
    {
        get => m_AscendingOrder;
        set
        {
            if (m_AscendingOrder == value) return;
            m_AscendingOrder = value;
            // Reverses only what the last filtering or sorting left; before that, the new
            // direction just waits for Refresh.
            ReverseOrder();
        }
    }

    public virtual void Init(EItemContentType[] types, ESelectionMode mode = ESelectionMode.Multiple, List<CatalogItemData>? selected = null, List<CatalogItemData>? disabled = null,
        Action<BaseCatalogItemCardRenderer>? onCardAdded = null)
    {
        // Must be set before GetCatalogItems reads it.
        m_Types = types;
        Initialize(GetCatalogItems(), selected, disabled, mode, onCardAdded);
    }

    public void FilterByOwnership(EItemFilter filter, bool ascending)
    {
        (m_CurrentFilter, m_AscendingOrder) = (filter, ascending);
        // A card that is neither LOCKED nor OWNED passes both filters. Equal cards keep their
        // catalog order when ascending; descending reverses that too.
        ApplyFilterAndSortingOnRdrs(card => filter switch
        {
            EItemFilter.Owned => card.OwnerShip != EOwnerShip.LOCKED,
            EItemFilter.Locked => card.OwnerShip != EOwnerShip.OWNED,
            _ => true,
        }, static card => (int)card.OwnerShip, ascending);
    }

    public void RefreshPassiveSelection() => UpdatePassiveSelection(PassiveSelected);

    public override void Refresh()
    {
        base.Refresh();
        FilterByOwnership(m_CurrentFilter, m_AscendingOrder);
        RefreshPassiveSelection();
    }

    /// <summary>
    /// Without a catalog manager the list is empty, not null, so Initialize still runs.
    /// </summary>
    protected virtual List<CatalogItemData> GetCatalogItems() =>
        [.. (CatalogItemManager.Current?.GetItemsByTypes([.. m_Types]) ?? []).OrderBy(static item => item.ContentType).ThenBy(static item => item.Rarity)];

    protected virtual void UpdatePassiveSelection(List<CatalogItemData>? selected)
    {
        // Null leaves the marks as they are, while an empty list moves them to the default card.
        if (selected == null) return;
        foreach (var (item, card) in CardsToRenderer) card.EnablePassiveSelection(selected.Count > 0 ? selected.Contains(item) : card.IsDefault);
    }
}
