/*
 * Lists the communication items of one kind and reports the card the player picks. One equipped
 * item starts as the selection, while all equipped ones are marked through PassiveSelected.
 * OnSetRoot must have found the list root before Init is called, or no list is built. Loadout
 * changes renew only the marks, not the selection.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All of one kind that can be said. What lies on the wheel is marked.</summary>
public sealed class CommunicationTabContentRenderer : TabsContentRenderer
{
    CommunicationCardListRenderer? m_CardListRdr;
    SceneObject? m_CardListRoot;
    EInGameCommunicationType m_CommType;

    public event Action<BaseCatalogItemCardRenderer>? OnCommCardSelectionChanged;

    static FashionGameDataManager Fashion => FashionGameDataManager.Instance;

    public void Init(EInGameCommunicationType type)
    {
        m_CommType = type;
        if (m_CardListRoot == null) return;
        m_CardListRdr = AddStateRenderer<CommunicationCardListRenderer>(m_CardListRoot);
        m_CardListRdr.OnCardSelectionChanged += (card, isSelected) =>
        {
            // Deselected cards are not passed on, so listeners hear only of the new choice.
            if (isSelected) OnCommCardSelectionChanged?.Invoke(card);
        };
        m_CardListRdr.Init(type, GetFirstSelectedItem());
        ApplyFilter(EItemFilter.All);
        m_CardListRdr.PassiveSelected = GetSelectedItem();
    }

    public List<CatalogItemData> GetFirstSelectedItem() => Fashion.GetFirstEquipedItemByType(m_CommType) is { } item ? [item] : [];
    public List<CatalogItemData> GetSelectedItem() => [.. Fashion.GetEquipedCommItemByType(m_CommType)];

    public void ApplyFilter(EItemFilter filter) => m_CardListRdr?.FilterByOwnership(filter, ascending: true);
    public void Refresh() => m_CardListRdr?.Refresh();
    /// <summary>
    /// False when there is no item or no list, as well as when the filter has left the item out.
    /// </summary>
    public bool IsItemIsInSortedList(CatalogItemData? item) => item != null && m_CardListRdr?.SortedCards.Exists(shown => shown.FriendlyID == item.FriendlyID) == true;

    public override void Shutdown()
    {
        base.Shutdown();
        // Takes back the subscription made in OnSetRoot, so the manager does not go on calling a
        // renderer that is shut down.
        if (FashionGameDataManager.IsInstanciated) Fashion.OnLoadoutChanged -= OnLoadoutChanged;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_CardListRoot = Root!.Find("CardListRenderer");
        Fashion.OnLoadoutChanged += OnLoadoutChanged;
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        // Puts the selection back on the first equipped item, so a card that was only looked at is
        // not still selected on return.
        if (m_CardListRdr != null && Root != null) m_CardListRdr.SelectedCards = GetFirstSelectedItem();
    }

    void OnLoadoutChanged()
    {
        // The subscription is older than the list, so a change can arrive before Init has built
        // it.
        if (m_CardListRdr != null) m_CardListRdr.PassiveSelected = GetSelectedItem();
    }
}
