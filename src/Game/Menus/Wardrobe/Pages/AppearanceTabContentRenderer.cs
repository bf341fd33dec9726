/*
 * Joins the card lists of the body parts to the one display that tries pieces on. A card picked in
 * a list goes to the display, and equip and unlock clicks come back from it to change the worn
 * skin or open the purchase popup. Changing tabs, or leaving the page, resets the display to what
 * is worn, so a piece only tried on does not stay on the avatar. After a tab or filter change
 * CheckSelection decides whether the shown piece still counts as selected.
 */
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The player's clothes, a tab for each part of the body that has some.</summary>
public sealed class AppearanceTabContentRenderer : FashionTabTabContentRenderer<EAvatarSkinBodyPart>
{
    AppearanceDisplayRenderer? m_DisplayRdr;
    EAvatarSkinBodyPart m_BodyPart;

    public event Action? OnOpenColorMenu;

    PBSkinPartsTabContentRenderer? Current => m_Tabs?.CurrentSelectedTab as PBSkinPartsTabContentRenderer;

    public override void Init(FSM fsm)
    {
        // The display has its state machine and avatar before the base set-up runs, so whatever
        // that raises finds it ready.
        m_DisplayRdr?.Init(fsm, Avatar);
        base.Init(fsm);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_TitleKeyID = "Fashion";
        // Without this panel there is no display, and the calls to it elsewhere are skipped by
        // their null checks.
        if (Root!.Find("RightPanel") is not { } panel) return;
        m_DisplayRdr = AddStateRenderer<AppearanceDisplayRenderer>(panel);
        m_DisplayRdr.OnEquipBtnClicked += Equip;
        // The display deals in SkinData, but the popup needs the catalog item, so it is looked up
        // by id.
        m_DisplayRdr.OnUnlockBtnClicked += piece => OpenPurchasePopup(CatalogItemManager.Current?.GetItemByFriendlyID(piece?.SkinItemID));
        m_DisplayRdr.OnOpenColorMenu += () => OnOpenColorMenu?.Invoke();
    }

    /// <summary>Faces too: the shop sells some.</summary>
    protected override bool IsElementAllowed(EAvatarSkinBodyPart part) => part == EAvatarSkinBodyPart.Head || FashionItemsSelectionRenderer.IsBodyPartAllowed(part);
    protected override Sprite? GetIcon(EAvatarSkinBodyPart part) => MainLobbyHelper.GetSkinBodyPartIcon(part);

    /// <summary>
    /// The handlers are attached before Init, so a selection made during Init is heard as well. The
    /// dictionary entry is what filtering and purchases later use to find the content.
    /// </summary>
    protected override TabsContentRenderer CreateRendererHandler(SceneObject panel, EAvatarSkinBodyPart part)
    {
        var content = m_Tabs!.AddContent<PBSkinPartsTabContentRenderer>(panel);
        content.OnSkinPartCardSelectionChanged += (card, of) =>
        {
            // The card goes first because it sets the display's body part, and
            // EnableNoSelectionMode(false) reads that part to show or hide the colour button.
            // Swapped, the button would follow the previous part.
            m_DisplayRdr?.OnSkinCardChanged(card, of);
            m_DisplayRdr?.EnableNoSelectionMode(false);
        };
        content.OnSkinPartTabsContentUnselected += of => m_DisplayRdr?.ResetSelection(of);
        content.Init(part);
        m_DictRdrToKey[content] = part;
        return content;
    }

    protected override void OnTabChanged(TabsContentRenderer content)
    {
        base.OnTabChanged(content);
        if (content is not PBSkinPartsTabContentRenderer parts) return;
        parts.ResetVerticalScrollBar();
        m_BodyPart = parts.BodyPart;
        // A tab can change while the page is hidden; the look is then left to OnContentSelected.
        if (TQActiveInHierarchy) Avatar?.LookAt(m_BodyPart);
        // Has to come before CheckSelection, which judges the piece the display holds now.
        m_DisplayRdr?.ResetSelection(m_BodyPart);
        CheckSelection();
    }

    protected override void OnFilterChanged(EItemFilter filter)
    {
        // The lists of all parts are filtered, not just the open one, so switching tabs needs no
        // new filtering.
        foreach (var parts in m_DictRdrToKey.Keys.OfType<PBSkinPartsTabContentRenderer>()) parts.ApplyFilter(filter);
        CheckSelection();
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        if (m_BodyPart != EAvatarSkinBodyPart.None) Avatar?.LookAt(m_BodyPart);
    }

    /// <summary>Other pages show the avatar as it is.</summary>
    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        if (Root != null) m_DisplayRdr?.ResetSelection(m_BodyPart);
        Avatar?.LookAt(EAvatarSkinBodyPart.None);
    }

    /// <summary>Does not put the piece on: the purchase has asked about that already.</summary>
    protected override void OnPurchaseSuccessHandler(CatalogItemData item)
    {
        base.OnPurchaseSuccessHandler(item);
        if (item is not AvatarSkinCatalogItemData skin) return;
        foreach (var (content, part) in m_DictRdrToKey)
            if (part == skin.BodyPart) (content as PBSkinPartsTabContentRenderer)?.Refresh();
        m_DisplayRdr?.Refresh(skin);
    }

    static void Equip(SkinData? piece) => FashionGameDataManager.Instance.GetAvatarSkin()?.SetSkinItem(piece, updateSkin: true);

    /// <summary>What the filter hides is not offered.</summary>
    void CheckSelection()
    {
        // Comparing with false matters: with no current tab the result is null, and the mode stays
        // off. It stays off too when no piece is selected, so a bare part is not treated as hidden
        // by the filter.
        m_DisplayRdr?.EnableNoSelectionMode(m_DisplayRdr.CurrentSelectedItem?.SkinItem is { } item && Current?.IsItemIsInSortedList(item) == false);
    }
}
