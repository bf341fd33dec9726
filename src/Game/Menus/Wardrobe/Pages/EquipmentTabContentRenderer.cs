/*
 * Runs a page for one type of equipment, with a card list on one side and a display on the other.
 * Initialize builds both from the equipped item and has to follow OnSetRoot, since it looks for
 * the panels under the root. Picking a card only shows it; equipping raises OnEquipmentSelected
 * and leaves storing the choice to the listener. The mark on the equipped card moves when the
 * loadout reports a change, not at the click.
 */
using PawBrawl.App.Cards;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The weapons, or the ultimates.</summary>
public sealed class EquipmentTabContentRenderer : FashionTabContentRenderer
{
    /// <summary>
    /// Decides which cards are listed, which display is made, which loadout slot is marked and
    /// which purchases matter here.
    /// </summary>
    EItemContentType m_ContentType;
    EquipmentDisplayRenderer? m_DisplayRdr;

    /// <summary>The player takes it into his matches from now on.</summary>
    public event Action<FriendlyID>? OnEquipmentSelected;

    public CatalogCardListRenderer? CardListRdr { get; private set; }

    /// <param name="selectedItem">Friendly id of what he has.</param>
    /// <param name="titleId">Of one of them.</param>
    public void Initialize(EItemContentType type, string? selectedItem, string titleId)
    {
        (m_ContentType, m_TitleKeyID) = (type, titleId);
        var selected = CatalogItemManager.Current?.GetItemByFriendlyID(selectedItem);
        // The list is built before the display, so a selection raised meanwhile finds no display.
        // Nothing is lost, as InitializeDisplay is given the same item.
        if (Root!.Find("CardListRenderer") is { } list) InitializeCardList(list, selected);
        if (Root.Find("RightPanel") is { } panel) InitializeDisplay(panel, selected);
        // The key of the plural is the singular with an "s": "Weapon" gives the title key
        // "Weapons".
        TitleText(Localization.GetLocalizedText(m_TitleKeyID + "s"));
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (FashionGameDataManager.IsInstanciated) FashionGameDataManager.Instance.OnLoadoutChanged -= OnLoadoutChanged;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        // Subscribed before Initialize has built the list, which is why UpdatePassiveSelection
        // checks for it.
        FashionGameDataManager.Instance.OnLoadoutChanged += OnLoadoutChanged;
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        m_DisplayRdr?.SetShown(true);
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        if (Root != null) m_DisplayRdr?.SetShown(false);
    }

    protected override void OnFilterChanged(EItemFilter filter)
    {
        if (CardListRdr == null) return;
        CardListRdr.FilterByOwnership(filter, ascending: true);
        // Hides the selection when the filter has dropped the shown item from the list. With no
        // item shown the mode is left as it was.
        if (m_DisplayRdr?.CurrentSelectedItem is { } item) m_DisplayRdr.EnableNoSelectionMode(!CardListRdr.SortedCards.Contains(item));
    }

    protected override void OnPurchaseSuccessHandler(CatalogItemData item)
    {
        base.OnPurchaseSuccessHandler(item);
        if (item.ContentType != m_ContentType) return;
        CardListRdr?.Refresh();
        // The bought item is shown whatever was selected before, with its ownership asked from the
        // inventory instead of assumed.
        m_DisplayRdr?.InitializeEquipment(item, ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(item.FriendlyID) == true);
        // Keeps hold of the bought item, so confirming equips that one even if another card has
        // been picked by then.
        OpenEquipPopUp(() => OnEquipBtnClicked(item));
    }

    void InitializeCardList(SceneObject root, CatalogItemData? selected)
    {
        CardListRdr = AddStateRenderer<CatalogCardListRenderer>(root);
        CardListRdr.OnCardSelectionChanged += (card, isSelected) =>
        {
            // Only the newly selected card counts; the one losing its selection is ignored.
            if (!isSelected || card.Data == null) return;
            m_DisplayRdr?.InitializeEquipment(card.Data, card.OwnerShip != EOwnerShip.LOCKED);
            m_DisplayRdr?.EnableNoSelectionMode(false);
        };
        CardListRdr.Init([m_ContentType], ESelectionMode.Unique, selected != null ? [selected] : []);
        CardListRdr.FilterByOwnership(EItemFilter.All, ascending: true);
        UpdatePassiveSelection(selected);
    }

    void InitializeDisplay(SceneObject root, CatalogItemData? selected)
    {
        // Every type other than Ultimate gets the weapon display.
        m_DisplayRdr = m_ContentType == EItemContentType.Ultimate ? AddStateRenderer<UltimateDisplayRenderer>(root) : AddStateRenderer<WeaponDisplayRenderer>(root);
        // The avatar is handed over before the first item, so the display can present it as soon
        // as it is shown.
        m_DisplayRdr.Init(Avatar);
        m_DisplayRdr.OnEquipBtnClicked += OnEquipBtnClicked;
        m_DisplayRdr.OnUnlockBtnClicked += OpenPurchasePopup;
        // Counted as owned without asking, since this is what the player already has equipped.
        m_DisplayRdr.InitializeEquipment(selected, isOwned: true);
    }

    void OnEquipBtnClicked(CatalogItemData? item)
    {
        // An item without an id cannot be equipped, so nobody is told.
        if (item?.FriendlyID is { } id) OnEquipmentSelected?.Invoke(id);
    }

    void UpdatePassiveSelection(CatalogItemData? item)
    {
        // An id without a catalog item leaves the earlier mark in place instead of clearing it.
        if (item != null && CardListRdr != null) CardListRdr.PassiveSelected = [item];
    }

    void OnLoadoutChanged()
    {
        // Until the loadout data is there the mark stays as Initialize set it.
        if (FashionGameDataManager.Instance.FashionData?.Equipment is { } equipment)
            UpdatePassiveSelection(CatalogItemManager.Current?.GetItemByFriendlyID(m_ContentType == EItemContentType.Ultimate ? equipment.IDUltimate : equipment.IDWeapon));
    }
}
