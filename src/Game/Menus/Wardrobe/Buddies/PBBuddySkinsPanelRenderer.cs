/*
 * Lists the skins of one buddy as cards and reports which one is chosen. Initialize builds the
 * list, marks the worn skin and reports it through Tell; later choices reach Tell from
 * OnCardSelectionChanged. Throughout, a null skin stands for the buddy's own look. What is worn is
 * read from the team data each time, so OnBuddySkinApplied has to be called after that data has
 * changed.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A card for each look of a buddy.</summary>
public sealed class PBBuddySkinsPanelRenderer : StateRenderer
{
    FriendlyID? m_Buddy;
    BuddySkinCardListRenderer? m_SkinCardListRdr;

    /// <param name="skin">None for the buddy's own look.</param>
    /// <param name="skinName">In the player's language.</param>
    public delegate void BuddySkinChangedHandler(BuddySkinCatalogItemData? skin, string? skinName, EItemRarity itemRarity);

    public event BuddySkinChangedHandler? OnBuddySkinChanged;

    /// <summary>None for the buddy's own look.</summary>
    public static BuddySkinCatalogItemData? GetCurrentSkin(FriendlyID buddy) =>
        BuddiesGameTeamDataManager.Instance.GetBuddyInTeam(buddy)?.IDSkin is { Length: > 0 } skin ? CatalogItemManager.Current?.GetItemByFriendlyID(skin) as BuddySkinCatalogItemData : null;

    /// <summary>
    /// Empty for the own look, and also for a buddy outside the team, because GetCurrentSkin finds
    /// no skin for either.
    /// </summary>
    public static List<CatalogItemData> GetCurrentSkinInList(FriendlyID buddy) => GetCurrentSkin(buddy) is { } skin ? [skin] : [];

    /// <summary>Tells at once what the buddy wears.</summary>
    public void Initialize(FriendlyID buddy)
    {
        m_Buddy = buddy;
        InitializeCardListRdr(buddy);
        // Raised from here and not by the card list, so listeners must be attached before
        // Initialize. It is sent even if the prefab has no card list.
        Tell(GetCurrentSkin(buddy));
    }

    public void SetFilter(EItemFilter filter, bool ascending) => m_SkinCardListRdr?.FilterByOwnership(filter, ascending);

    public void Sort(bool ascending)
    {
        if (m_SkinCardListRdr != null) m_SkinCardListRdr.AscendingOrder = ascending;
    }

    public void RefreshCardList() => m_SkinCardListRdr?.Refresh();
    public bool IsItemIsInSortedList(CatalogItemData? item) => item != null && m_SkinCardListRdr?.SortedCards.Contains(item) == true;

    public void OnBuddySkinApplied()
    {
        if (m_SkinCardListRdr != null && m_Buddy != null) m_SkinCardListRdr.PassiveSelected = GetCurrentSkinInList(m_Buddy);
    }

    /// <summary>The shop opens over the screen.</summary>
    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("ShopButton")) GameAppState.ActiveSubFsm?.SetState(EPBAppState.EssentialShop, FSM.EQueue.Push, FSM.EStack.Push, true);
        return false;
    }

    void InitializeCardListRdr(FriendlyID buddy)
    {
        if (Root!.Find("BuddyInventoryCardList") is not { } root) return;
        m_SkinCardListRdr = AddStateRenderer<BuddySkinCardListRenderer>(root);
        // The buddy and the custom card are set before Init, so that they are already known when
        // the list is set up.
        m_SkinCardListRdr.BuddyFriendlyID = buddy;
        m_SkinCardListRdr.ShowCustomCard = true;
        m_SkinCardListRdr.Init([EItemContentType.BuddySkin], ESelectionMode.Unique, GetCurrentSkinInList(buddy));
        // Attached only after Init, so a selection made during Init is not reported; Initialize
        // reports the worn skin itself.
        m_SkinCardListRdr.OnCardSelectionChanged += OnCardSelectionChanged;
        OnBuddySkinApplied();
        SetFilter(EItemFilter.All, ascending: true);
    }

    void OnCardSelectionChanged(BaseCatalogItemCardRenderer card, bool isSelected)
    {
        // Choosing another card also deselects the old one, and only the new choice is passed on.
        // The empty card stands for the own look and is reported as null.
        if (isSelected) Tell(card is EmptyBuddySkinCard ? null : card.Data as BuddySkinCatalogItemData);
    }

    /// <summary>
    /// Rarity comes from the skin, else from the buddy's own catalog item, else it is Common. The
    /// second step reads m_Buddy, which Initialize therefore sets first.
    /// </summary>
    void Tell(BuddySkinCatalogItemData? skin) => OnBuddySkinChanged?.Invoke(skin, skin?.ItemName?.GetLocalizedText(),
        skin?.Rarity ?? CatalogItemManager.Current?.GetItemByFriendlyID(m_Buddy)?.Rarity ?? EItemRarity.Common);
}
