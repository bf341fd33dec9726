/*
 * Lays out the general shop as one scrolling page, with a title and a grid for each section, and
 * keeps the row of tabs in step with the scroll position. OnSetRoot finds the templates and builds
 * titles, tabs and empty grids; the cards follow from a queue that Update empties one grid a
 * frame. A tab leads to ScrollToSection, while scrolling leads through OnScrolling to
 * HighlightTab, and isScrolling keeps either way from setting off the other. Tabs, panels and
 * titles of a section are matched by its localized name.
 */
using System.Numerics;
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Shop.Essential;

/// <summary>One long page of goods, section below section, and a tab for each. The tab of what is seen is lit.</summary>
public sealed class EssentialShopTabContentRenderer : TabsContentRenderer
{
    /// <summary>So far one scrolls before the lit tab is looked at anew, and so early a section counts as reached.</summary>
    const float c_ScrollOffset = 50, c_Early = 30;

    /// <summary>
    /// Keeps the sections in page order from top to bottom; the first, last and reversed walks
    /// below depend on that.
    /// </summary>
    readonly OrderedDictionary<string, Area> m_SectionTitle = [];
    readonly Dictionary<string, ShopSectionHandler> m_SectionTabButtons = [];
    readonly List<EssentialShopCardListRenderer> m_ShopItemCardListRenderer = [];

    /// <summary>Sections without their cards yet. They get them one in each frame: all at once would hold up the picture.</summary>
    readonly Queue<(SceneObject Grid, List<CatalogItemData> Goods)> m_Unfilled = [];
    SceneObject m_ShopGridTemplate = null!, m_ShopSectionTitleTemplate = null!, m_SectionTabButtonTemplate = null!;
    SceneObject m_ShopContent = null!, m_TabContentTemplate = null!, m_ShopTabsSectionContent = null!, m_ShopTabsContent = null!;
    ScrollView m_ScrollRect = null!;
    ShopIndividualCard? m_CurrentSelectedCard;
    string m_PrevActiveTab = "";
    /// <summary>
    /// Where the page stood when the lit tab was last worked out, in units from the top.
    /// </summary>
    float m_PrevScrollingPos;
    /// <summary>
    /// True while this class itself moves the page or lights a tab, so that the events this raises
    /// are not taken for the player's.
    /// </summary>
    bool isScrolling;

    public delegate void OnButtonClicked(string itemName, CatalogItemData item, ShopIndividualCard card);

    /// <summary>The player wants something that he can buy.</summary>
    public event OnButtonClicked? OnButtonClickedHandler;

    /// <summary>Units from the top of the page to that of the view.</summary>
    float Position => (1 - m_ScrollRect.NormalizedPosition.Y) * Hidden;
    /// <summary>
    /// How much of the page does not fit the view, zero if it all fits. A page of 3000 in a view of
    /// 800 hides 2200; a normalized Y of 0.75 then means 550 units from the top.
    /// </summary>
    float Hidden => Math.Max(0, m_ScrollRect.Content!.Height - m_ScrollRect.Get<Area>()!.Height);

    /// <summary>Shows what is owned by now.</summary>
    public void RefreshCards()
    {
        // Grids still waiting in m_Unfilled have no list yet and are passed over.
        foreach (var list in m_ShopItemCardListRenderer) BaseEssentialShopCardRenderer.RefreshOwned(list.CardsToRenderer.Values);
    }

    public void ResetCurrentSelectedCard()
    {
        if (m_CurrentSelectedCard != null) m_CurrentSelectedCard.Selected = false;
        m_CurrentSelectedCard = null;
    }

    /// <summary>
    /// Turns a title's distance from the top into the view's normalized position, where 1 is the
    /// top and 0 the end. With 2200 hidden, a title 1100 down gives 0.5, and one 2500 down is
    /// clamped to 0. For the first section nothing lies above, so no waiting grid has to be filled
    /// beforehand.
    /// </summary>
    public void ScrollToSection(string section)
    {
        if (!m_SectionTitle.TryGetValue(section, out var title))
        {
            TQLog.Warning("Section does not exist: " + section);
            return;
        }
        if (isScrolling) return;
        // How far down it lies is known once all above it is there.
        while (section != m_SectionTitle.Keys.First() && FillNext()) { }
        // Noted even if the page fits the view and cannot move, so that the chosen tab counts as
        // lit.
        m_PrevActiveTab = section;
        // Keeps the division below from dividing by zero.
        if (Hidden <= 0) return;
        isScrolling = true;
        m_ScrollRect.NormalizedPosition = new(0, 1 - Math.Clamp(TopOf(title) / Hidden, 0, 1));
        isScrolling = false;
    }

    public override bool OnUIButton(Button button)
    {
        if (!m_SectionTitle.ContainsKey(button.Name)) return base.OnUIButton(button);
        ScrollToSection(button.Name);
        return true;
    }

    public override void Update()
    {
        base.Update();
        FillNext();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_ScrollRect != null) m_ScrollRect.Changed -= OnScrolling;
        // The event is static and outlives this renderer; left subscribed, it would keep the
        // renderer alive and go on calling it.
        EssentialShopMenuState.OnResetCurrentSelectedCardEvent -= ResetCurrentSelectedCard;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        // The search starts at the parent, so page, tabs and scroll view need not lie beneath this
        // root.
        var screen = Root!.Parent!;
        FindGameObject(out var templates, "TemplateRoot", setActive: false);
        FindGameObject(out m_ShopGridTemplate, "ShopItemsGrid", setActive: false, templates);
        FindGameObject(out m_ShopSectionTitleTemplate, "ShopSectionTitle", setActive: false, templates);
        FindGameObject(out m_SectionTabButtonTemplate, "ShopSectionButtonV2", setActive: false, templates);
        FindGameObject(out m_ShopContent, "ShopContent", root: screen);
        FindGameObject(out m_TabContentTemplate, "TabContentTemplate", root: screen);
        FindGameObject(out m_ShopTabsContent, "TabContents", root: screen);
        FindGameObject(out m_ShopTabsSectionContent, "TabContentLayout", root: screen);
        if (FindComponent(out m_ScrollRect, "EssentialShopTabContent", root: screen)) m_ScrollRect.Changed += OnScrolling;
        BuildShop();
        EssentialShopMenuState.OnResetCurrentSelectedCardEvent += ResetCurrentSelectedCard;
    }

    void BuildShop()
    {
        var shops = CatalogItemManager.Current?.GetItemsByType(EItemContentType.EssentialShop) ?? [];
        // The order of the enum becomes the order on the page. If several shops bear a section's
        // tag the last one wins, and a section without a shop gets neither title nor tab.
        for (var section = EShopSectionPriority.None; section < EShopSectionPriority.Count; section++)
            if (shops.FindLast(shop => shop.CheckIfTagExists(section.ToString())) is { } shop) BuildSection(shop, section);
        m_PrevActiveTab = m_SectionTitle.Keys.FirstOrDefault() ?? "";
        // The first grid with goods is filled at once, so the page does not open empty; the others
        // wait for Update.
        FillNext();
    }

    void BuildSection(CatalogItemData shop, EShopSectionPriority section)
    {
        var tab = Copy(m_SectionTabButtonTemplate, m_ShopTabsSectionContent).Get<ShopSectionHandler>()!;
        // Has to come before tab.Name is read, because it is what gives the copy its section name.
        tab.SetUpSectionButton(shop);
        m_SectionTabButtons[tab.Name] = tab;
        Copy(m_TabContentTemplate, m_ShopTabsContent).Name = tab.Name;
        var title = Copy(m_ShopSectionTitleTemplate, m_ShopContent);
        title.Get<ShopTitleHandler>()!.SetUpTitle(shop, HasDeals(section));
        m_SectionTitle[tab.Name] = title.Get<Area>()!;

        var grid = Copy(m_ShopGridTemplate, m_ShopContent);
        var goods = GoodsOf(shop, section);
        // A shop without goods keeps its title and its empty grid, but never enters the queue.
        if (goods.Count > 0) m_Unfilled.Enqueue((grid, goods));
    }

    /// <summary>
    /// Gives the longest waiting grid its cards. False means that none was left, which ends the
    /// loop in ScrollToSection.
    /// </summary>
    bool FillNext()
    {
        if (!m_Unfilled.TryDequeue(out var section)) return false;
        var list = AddStateRenderer<EssentialShopCardListRenderer>(section.Grid);
        list.Initialize(section.Goods, mode: ESelectionMode.Button);
        list.OnCardSelectionChanged += CardChanged;
        m_ShopItemCardListRenderer.Add(list);
        return true;
    }

    /// <summary>Records of their own, so that each knows the shop it stands in.</summary>
    static List<CatalogItemData> GoodsOf(CatalogItemData shop, EShopSectionPriority section)
    {
        var goods = new List<CatalogItemData>();
        foreach (string id in shop.ItemReferences.Keys)
        {
            // An id that the catalog cannot resolve is left out, so a section may show fewer goods
            // than its shop lists.
            if (CatalogItemManager.Current?.GetItemByID(id) is not { CatalogItem: { } entry } || CatalogItemData.NewCatalogItem(entry) is not { } item) continue;
            (item.FromShop, item.IsDiscountItem) = (shop.Id.ToString(), HasDeals(section));
            goods.Add(item);
        }
        return goods;
    }

    /// <summary>
    /// Decides both whether a title counts down to midnight and whether the goods are marked as
    /// discounted.
    /// </summary>
    static bool HasDeals(EShopSectionPriority section) => section is EShopSectionPriority.DailySaleIGC or EShopSectionPriority.DailySalePGC;

    /// <summary>
    /// A card that cannot be bought is remembered too, so that the reset can deselect it, but only
    /// a purchasable one is reported.
    /// </summary>
    void CardChanged(BaseEssentialShopCardRenderer card, bool value)
    {
        if (!value || card is not ShopIndividualCard picked) return;
        m_CurrentSelectedCard = picked;
        if (picked.IsPurchasable) OnButtonClickedHandler?.Invoke(picked.Root!.Name, picked.Data, picked);
    }

    /// <summary>Whoever chose a tab keeps it, though the page may end before its section can come to the top.</summary>
    void OnScrolling(Vector2 position)
    {
        if (isScrolling)
        {
            // The player's next move is measured from where the jump ended; otherwise a slight
            // touch could already light another tab.
            m_PrevScrollingPos = Position;
            return;
        }
        // Without sections, Last below would throw.
        if (m_SectionTitle.Count == 0) return;
        // Zero is the end of the page, where the last title may still stand too low to count as
        // reached.
        if (position.Y <= 0)
        {
            HighlightTab(m_SectionTitle.Keys.Last());
            return;
        }
        float at = Position;
        // Measured from the last look and not from the last event, so slow scrolling adds up until
        // it counts.
        if (MathF.Abs(at - m_PrevScrollingPos) <= c_ScrollOffset) return;
        foreach (var (section, title) in m_SectionTitle.Reverse())
        {
            // Going from the bottom up, the first title at most 80 units below the view's top
            // wins. With titles at 0, 600 and 1400, position 530 lights the second, as 530 is not
            // below 520, while 510 still lights the first.
            if (at < TopOf(title) - (c_ScrollOffset + c_Early)) continue;
            HighlightTab(section);
            break;
        }
        m_PrevScrollingPos = at;
    }

    void HighlightTab(string section)
    {
        if (section == m_PrevActiveTab) return;
        m_PrevActiveTab = section;
        // Switching the toggle can come back as a tab change that calls ScrollToSection; the flag
        // makes that call return, or the page would jump while the player scrolls.
        isScrolling = true;
        m_SectionTabButtons[section].HighlightTab();
        isScrolling = false;
    }

    /// <summary>Below the top of the page.</summary>
    float TopOf(Area title)
    {
        // The title's upper edge goes through world space into the page's own space, since the two
        // cannot be compared directly. Y grows upwards, so a page top at 0 and a title top at -600
        // give 600.
        var page = m_ScrollRect.Content!;
        return page.Rect.Top - page.Object.ToLocal(title.Object.ToWorld(new(0, title.Rect.Top, 0))).Y;
    }

    /// <summary>
    /// The templates are switched off, so each copy has to be switched on.
    /// </summary>
    static SceneObject Copy(SceneObject template, SceneObject parent)
    {
        var copy = template.Copy(parent);
        copy.SetActive(true);
        return copy;
    }
}
