/*
 * Builds a page with a tab for each part of the body, sharing two dropdowns and a button for the
 * direction. OnBodyFound has to run first, as it copies the templates; Initialize then registers
 * the tabs and gives each panel its skins, and OnContentSelected opens the first. A change of tab,
 * dropdown or direction ends in Arrange, which works on m_CurrentSelectedTab. Tabs and panels are
 * named after their part, and the name is parsed back where the part is needed.
 */
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>A page with a tab for each part of the body, in any order and for any currency.</summary>
/// <param name="category">The shelf that it sells from.</param>
/// <param name="tabsArea">The object with its tabs.</param>
public abstract class FashionShopTabsContentRenderer(EFashionShopCategory category, string tabsArea, params EAvatarSkinBodyPart[] parts) : FashionShopPageRenderer
{
    SceneObject m_PartTabRoot = null!, m_SortOrderButton = null!, m_SortOrderAscendingIcon = null!, m_SortOrderDescendingIcon = null!;
    Dropdown m_SortDropdown = null!, m_FilterDropdown = null!;
    TabsRenderer? m_TabsRdr;
    FashionShopItemCardsContentTabRenderer? m_CurrentSelectedTab;
    /// <summary>
    /// The direction that the arrow shows, shared by the tabs. Only the button changes it, and a
    /// newly opened tab is arranged by it.
    /// </summary>
    bool m_IsSortAscendingOrder = true;

    public override void Initialize(WardrobeAvatar? avatar)
    {
        base.Initialize(avatar);
        if (m_PartTabRoot == null) return;
        // In the catalog's order: what came later stands at the end.
        var skins = CatalogItemManager.Current?.GetAllSkins(EItemContentType.FashionShop, category) ?? [];
        m_TabsRdr = AddStateRenderer<TabsRenderer>(m_PartTabRoot);
        // Subscribed before the tabs are registered, so a change raised during registration is not
        // missed.
        m_TabsRdr.OnTabChanged += ChangeTab;
        m_TabsRdr.RegisterTabs(CreateContent, onTab: static tab =>
        {
            if (tab.Find("ItemIcon")?.Get<Image>() is { } icon && MainLobbyHelper.GetSkinBodyPartIcon(Enum.Parse<EAvatarSkinBodyPart>(tab.Name)) is { } sprite) icon.Sprite = sprite;
        });

        TabsContentRenderer CreateContent(SceneObject panel)
        {
            // Parse throws on a name that is no part, so a registered panel must bear a name such
            // as GenerateTabs gives.
            var part = Enum.Parse<EAvatarSkinBodyPart>(panel.Name);
            var content = m_TabsRdr.AddContent<FashionShopItemCardsContentTabRenderer>(panel);
            // FindAll keeps the catalog's order, on which the order by date rests.
            content.Init(skins.FindAll(skin => skin.BodyPart == part));
            content.OnSkinPartCardSelectionChanged += ChooseSkin;
            return content;
        }
    }

    public override void RefreshCards()
    {
        foreach (var tab in m_TabsRdr?.TabsContentRenderers ?? []) (tab as FashionShopItemCardsContentTabRenderer)?.RefreshCards();
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Compared by object and not by name; other buttons are left to the caller.
        if (button.Object != m_SortOrderButton) return false;
        m_IsSortAscendingOrder = !m_IsSortAscendingOrder;
        Arrange(m_IsSortAscendingOrder);
        m_SortOrderAscendingIcon.SetActive(m_IsSortAscendingOrder);
        m_SortOrderDescendingIcon.SetActive(!m_IsSortAscendingOrder);
        return true;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_SortDropdown != null) m_SortDropdown.Changed -= ArrangeAnew;
        if (m_FilterDropdown != null) m_FilterDropdown.Changed -= ArrangeAnew;
    }

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        FindGameObject(out m_SortOrderButton, "SortOrderButton", root: body);
        FindGameObject(out m_SortOrderAscendingIcon, "AscendingIcon", setActive: true, body);
        // The icons start out in line with m_IsSortAscendingOrder, which begins as true.
        FindGameObject(out m_SortOrderDescendingIcon, "DescendingIcon", setActive: false, body);
        if (FindGameObject(out m_PartTabRoot, tabsArea, root: body)) GenerateTabs();
        // The enum's name is part of the object's name: here "SortDropdown", below
        // "FilterDropdown".
        if (FindComponent(out m_SortDropdown, EFashionShopDropDownType.Sort + "Dropdown", root: body)) Offer<EFashionShopSortOptions>(m_SortDropdown);
        if (FindComponent(out m_FilterDropdown, EFashionShopDropDownType.Filter + "Dropdown", root: body)) Offer<EFashionShopFilterOptions>(m_FilterDropdown);
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        // Forced, so that ChangeTab runs even if the first tab was still open; that arranges the
        // cards and takes off what was tried on.
        m_TabsRdr?.SelectFirstTab(forceReselect: true);
    }

    void GenerateTabs()
    {
        // Both templates are needed, as each part gets a tab and a panel of the same name; if one
        // is missing no tabs are made.
        if (!FindGameObject(out var tab, "TabTemplate", root: m_PartTabRoot) || !FindGameObject(out var content, "TabContentTemplate", root: m_PartTabRoot)) return;
        foreach (var part in parts)
        {
            Copy(tab, part);
            Copy(content, part);
        }
        // Hidden only after copying, so that the templates do not stand among the tabs as one
        // more.
        tab.SetActive(false);
        content.SetActive(false);

        static void Copy(SceneObject template, EAvatarSkinBodyPart part)
        {
            var copy = template.Copy(template.Parent);
            copy.Name = part.ToString();
            copy.SetActive(true);
        }
    }

    void Offer<T>(Dropdown dropdown) where T : struct, Enum
    {
        // Options stand in the order of the enum's values, so Arrange can cast the chosen index
        // straight back: index 1 is Name in one list and Premium in the other. Values that do not
        // run 0, 1, 2 would break this.
        dropdown.Options = [.. Enum.GetValues<T>().Select(static option => Localization.GetLocalizedText("FashionShop." + option))];
        dropdown.Changed += ArrangeAnew;
    }

    /// <summary>Another choice begins with the first again, whatever the arrow shows.</summary>
    void ArrangeAnew(int option) => Arrange(ascending: true);

    /// <summary>
    /// Does nothing until a tab has been opened.
    /// </summary>
    void Arrange(bool ascending) => m_CurrentSelectedTab?.ArrangeCards((EFashionShopSortOptions)m_SortDropdown.Value, (EFashionShopFilterOptions)m_FilterDropdown.Value, ascending);

    void ChangeTab(TabsContentRenderer content)
    {
        m_CurrentSelectedTab = content as FashionShopItemCardsContentTabRenderer;
        // Init leaves a tab without cards; this call is what fills it, by the dropdowns and the
        // direction now in force.
        Arrange(m_IsSortAscendingOrder);
        m_CurrentSelectedTab?.ResetVerticalScrollBar();
        Forget();
        // Comes after Forget, so the avatar already wears its own things when it is turned to this
        // part.
        if (content.Root is { } panel) m_Avatar?.LookAt(Enum.Parse<EAvatarSkinBodyPart>(panel.Name));
    }

    void ChooseSkin(CatalogItemData item, ShopIndividualCard? card)
    {
        TryOn(item);
        FashionShopEventHandler.TriggeredItemCardSelectionChanged(item, card);
    }
}

/// <summary>
/// The parts stand in the order of their tabs, so Hair is the one open whenever the page is shown.
/// </summary>
public sealed class FashionShopHeadContentTabRenderer() : FashionShopTabsContentRenderer(EFashionShopCategory.Headwear, "HeadPartTabsArea",
    EAvatarSkinBodyPart.Hair, EAvatarSkinBodyPart.Head, EAvatarSkinBodyPart.Hat, EAvatarSkinBodyPart.Eyewear, EAvatarSkinBodyPart.Mouthwear);

/// <summary>
/// The name of the tab area must exist beneath the page's body; without it the page gets no tabs
/// and Initialize stops early.
/// </summary>
public sealed class FashionShopAttireContentTabRenderer() : FashionShopTabsContentRenderer(EFashionShopCategory.Attire, "SkinPartTabsArea",
    EAvatarSkinBodyPart.Gloves, EAvatarSkinBodyPart.UpperBody, EAvatarSkinBodyPart.LowerBody, EAvatarSkinBodyPart.Shoes, EAvatarSkinBodyPart.Backpack);
