/*
 * Opens the general shop as a state of the game and joins the page of goods, the row of tabs and
 * the purchase screen. When the prefab is loaded the page is set up before the tabs, because
 * building the page creates the tab objects that are then registered. A chosen tab scrolls the
 * page, a chosen card opens the confirmation, and a purchase refreshes the cards. FrontUpdate
 * meanwhile watches for a new day.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Shop.Essential;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Shop;

/// <summary>Buddies, weapons and ultimates, the deals of the day, and crystals.</summary>
[StateOf<GameAppState>]
public sealed class EssentialShopMenuState() : GoodsShopMenuState(EPBAppState.EssentialShop)
{
    /// <summary>
    /// Null until the prefab is loaded, and afterwards too if the prefab lacks the object.
    /// </summary>
    EssentialShopTabContentRenderer? m_EssentialShopContentRenderer;

    /// <summary>The day whose deals were asked for last; each is asked for once.</summary>
    DateOnly m_AskedDay;

    public delegate void OnResetCurrentSelectedCard();
    /// <summary>
    /// Static, so a caller needs no hold on the state; whoever subscribes must also unsubscribe.
    /// </summary>
    public static event OnResetCurrentSelectedCard? OnResetCurrentSelectedCardEvent;

    public static void Show(FSM fsm, Action? onExitState = null) => Open<EssentialShopMenuState>(fsm, EPBAppState.EssentialShop, onExitState, FSM.EStack.Push);

    public static void ResetCurrentSelectedCardItem() => OnResetCurrentSelectedCardEvent?.Invoke();

    public override void Enter()
    {
        base.Enter();
        AmplitudeAnalytics.Instance.SendShopVisit();
        ClientPlayFabManager.InventoryModule?.Refresh(null, null);
        // The default date matches no present day, so each visit may ask once more.
        m_AskedDay = default;
    }

    /// <summary>At midnight, by universal time, there are other deals.</summary>
    public override void FrontUpdate()
    {
        base.FrontUpdate();
        var today = DateOnly.FromDateTime(ServicesClock.Now.UtcDateTime);
        // Without catalog data the comparison with null is false, so the offers are asked for in
        // that case as well.
        if (m_AskedDay == today || ClientPlayFabManager.CatalogModule?.Data?.Day == today) return;
        // Set before the request, so the frames that pass until the answer do not ask again.
        m_AskedDay = today;
        PurchaseManager.Instance.RefreshOffers();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("EssentialShopContentRenderer") is { } content)
        {
            m_EssentialShopContentRenderer = AddStateRenderer<EssentialShopTabContentRenderer>(content);
            m_EssentialShopContentRenderer.OnButtonClickedHandler += static (_, item, card) => PurchaseManager.Instance.OpenShopItemConfirmationScreen(item, card);
        }
        // The tabs are there only now.
        if (m_GuiPrefab.Find("TabsArea") is not { } area) return;
        var tabs = AddStateRenderer<TabsRenderer>(area);
        tabs.RegisterTabs(tabs.AddContent<EssentialShopTabRenderer>);
        // A tab's root bears the section's name, which is the key that ScrollToSection looks up.
        tabs.OnTabChanged += tab => m_EssentialShopContentRenderer?.ScrollToSection(tab.Root!.Name);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name != "OtherShopsButton") return false;
        // The selection is opened from the callback of the closing, through the lobby's state
        // machine; without a lobby nothing follows.
        CloseWithAnim(static () => PBMainLobbyPlayAppState.Instance?.StateMachine?.ChangeState(EPBAppState.ShopSelection));
        return true;
    }

    protected override void OnBought(CatalogItemData item) => m_EssentialShopContentRenderer?.RefreshCards();
}
