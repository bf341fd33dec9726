/*
 * Joins the lists of communication items, one tab for each kind, to the display that performs
 * them. A picked card goes to the display; a tab change resets the display to the first equipped
 * item of that kind. Showing and hiding the page is passed on as well, so the avatar's gesture
 * stops when the page is left. A purchase refreshes the lists and the display, and then offers to
 * equip the item.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>What the player can say in a match, a tab for each kind.</summary>
public sealed class EmoteTabContentRenderer : FashionTabTabContentRenderer<EInGameCommunicationType>
{
    EmoteDisplayRenderer? m_DisplayRdr;

    public event Action? OnOpenCommWheelsMenu;

    CommunicationTabContentRenderer? Current => m_Tabs?.CurrentSelectedTab as CommunicationTabContentRenderer;

    public override void Init(FSM fsm)
    {
        m_DisplayRdr?.Init(fsm, Avatar);
        base.Init(fsm);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_TitleKeyID = "Emote";
        // The display is optional: without the panel the lists still work, and calls to the
        // display do nothing.
        if (Root!.Find("RightPanel") is not { } panel) return;
        m_DisplayRdr = AddStateRenderer<EmoteDisplayRenderer>(panel);
        m_DisplayRdr.OnUnlockBtnClicked += OpenPurchasePopup;
        m_DisplayRdr.OnOpenCommWheelsMenu += () => OnOpenCommWheelsMenu?.Invoke();
    }

    protected override bool IsElementAllowed(EInGameCommunicationType type) => type != EInGameCommunicationType.None;
    protected override Sprite? GetIcon(EInGameCommunicationType type) => MainLobbyHelper.GetCommunicationIcon(type);

    /// <summary>
    /// Handlers are attached before Init fills the list, so its first selection can already reach
    /// the display.
    /// </summary>
    protected override TabsContentRenderer CreateRendererHandler(SceneObject panel, EInGameCommunicationType type)
    {
        var content = m_Tabs!.AddContent<CommunicationTabContentRenderer>(panel);
        content.OnCommCardSelectionChanged += card =>
        {
            m_DisplayRdr?.OnCommunicationCardChanged(card);
            // A card that can be picked is visible, so the mode set by an earlier filter is
            // lifted.
            m_DisplayRdr?.EnableNoSelectionMode(false);
        };
        content.Init(type);
        m_DictRdrToKey[content] = type;
        return content;
    }

    protected override void OnTabChanged(TabsContentRenderer content)
    {
        base.OnTabChanged(content);
        // Gives the display its new kind and item before CheckSelection looks at that item.
        if (m_DictRdrToKey.TryGetValue(content, out var type)) m_DisplayRdr?.ResetSelection(type);
        CheckSelection();
    }

    protected override void OnFilterChanged(EItemFilter filter)
    {
        // Goes over the hidden tabs too, so each list already fits the filter when it is opened.
        foreach (var items in m_DictRdrToKey.Keys.OfType<CommunicationTabContentRenderer>()) items.ApplyFilter(filter);
        CheckSelection();
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        m_DisplayRdr?.SetShown(true);
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        // Skipped once the root is gone, as there is no page left to hide.
        if (Root != null) m_DisplayRdr?.SetShown(false);
    }

    protected override void OnPurchaseSuccessHandler(CatalogItemData item)
    {
        base.OnPurchaseSuccessHandler(item);
        // Purchases of other types of item end here, without a popup.
        if (item is not InGameCommunicationCatalogItemData said) return;
        foreach (var (content, type) in m_DictRdrToKey)
            if (type == said.CommunicationType) (content as CommunicationTabContentRenderer)?.Refresh();
        if (m_DisplayRdr == null) return;
        // Must come before the popup: it renews the owned flag, and EquipSelectedItem opens the
        // wheel only when that flag is set. The popup's action uses whatever item the display
        // holds when it is confirmed.
        m_DisplayRdr.Refresh(said);
        OpenEquipPopUp(m_DisplayRdr.EquipSelectedItem);
    }

    void CheckSelection()
    {
        // With nothing equipped there is no item, and the mode stays off. The comparison with
        // false does the same when no tab is current yet.
        m_DisplayRdr?.EnableNoSelectionMode(m_DisplayRdr.CurrentSelectedItem is { } item && Current?.IsItemIsInSortedList(item) == false);
    }
}
