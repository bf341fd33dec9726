/*
 * Shows one buddy with its stats, its two skills, its class and a button to unlock it. Show passes
 * the buddy in, OnPrefabLoaded fills the texts and panels from it, and Enter adds the figure and
 * listens for purchases until Exit. ShowPrice alone decides whether the unlock button is seen, and
 * runs after loading and again after each purchase. From here the player goes on to the buddy's
 * skins or back to the team selection.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>One buddy: what it is good at, its skills, and the ways to its looks and, as long as it is not the player's, to buy it.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class BuddyOverviewMenuState : WardrobeMenuState
{
    const string c_EntrySkillLoc = "ES", c_PassiveSkillLoc = "PS";

    /// <summary>
    /// Enter and OnPrefabLoaded each read this once to build the screen, so it has to be set before
    /// they run; a later change would not redraw anything. Until Show sets it, it is the first
    /// buddy of the default team.
    /// </summary>
    FriendlyID m_Buddy = FriendlyID.Get(BuddiesGameTeamDataManager.DefaultBuddyTeam[0].IDBuddy)!;
    BuddyRenderer? m_BuddyRdr;
    Button? m_UnlockBtn;

    public BuddyOverviewMenuState() : base(EPBAppState.BuddyOverview) { }

    public static void Show(FSM fsm, FriendlyID buddy, Action? onExitState = null)
    {
        if (Open<BuddyOverviewMenuState>(fsm, EPBAppState.BuddyOverview, onExitState) is { } screen) screen.m_Buddy = buddy;
    }

    public override void Enter()
    {
        base.Enter();
        // Subscribed before the early return below, so that Exit has a subscription to remove even
        // when the prefab has no place for the figure.
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnPurchaseSuccessHandler;
        if (m_GuiPrefab.Live()?.Find("Buddy") is not { } place) return;
        m_BuddyRdr = AddStateRenderer<BuddyRenderer>(place);
        m_BuddyRdr.GenerateBuddy(m_Buddy);
    }

    public override void Exit()
    {
        base.Exit();
        (m_BuddyRdr, m_UnlockBtn) = (null, null);
        // Asks first whether the manager exists, so that leaving does not reach for an instance
        // that is already gone.
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnPurchaseSuccessHandler;
        ClientPlayFabManager.UserData?.Save();
    }

    /// <summary>
    /// A fixed target, not the screen the player came from: the skin screen leads back here, and
    /// going back once more must reach the team selection instead of the skins.
    /// </summary>
    protected override void GoToPreviousState() => GoTo(EPBAppState.BuddiesSelectionTeamMenu);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        var data = new PBBuddyData(m_Buddy);
        AddStateRenderer<BuddyStatsPanelRenderer>(m_GuiPrefab, "StatsPanel").Initialize(m_Buddy, data);
        AddStateRenderer<BuddySkillsPanelRenderer>(m_GuiPrefab, "EntrySkillPanel").Initialize(m_Buddy, c_EntrySkillLoc);
        AddStateRenderer<BuddySkillsPanelRenderer>(m_GuiPrefab, "PassiveSkillPanel").Initialize(m_Buddy, c_PassiveSkillLoc);
        if (m_GuiPrefab!.Find("BuddyNameText")?.Get<Text>() is { } buddy) buddy.Value = Localization.NameOf(m_Buddy.ToString());
        if (data.BuddyStats is { } stats)
        {
            if (m_GuiPrefab.Find("ClassNameText")?.Get<Text>() is { } words) words.Value = Localization.GetLocalizedText(stats.Class.ToString());
            if (m_GuiPrefab.Find("ClassImage")?.Get<Image>() is { } image && MainLobbyHelper.GetBuddyClassIcon(stats.Class) is { } icon) image.Sprite = icon;
        }
        // Has to be found before ShowPrice, which works on this field and does nothing while it is
        // null.
        m_UnlockBtn = m_GuiPrefab.Find("UnlockButton")?.Get<Button>();
        ShowPrice();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // UnlockButton is the one that buys the buddy; BuyButton closes this screen and opens the
        // buddy's skins.
        if (button.Name.Contains("UnlockButton"))
        {
            if (CatalogItemManager.Current?.GetItemByFriendlyID(m_Buddy) is { } item) PurchaseManager.Instance.OpenShopItemConfirmationScreen(item);
        }
        else if (button.Name.Contains("BuyButton")) CloseWithAnim(() => BuddySkinMenuState.Show(Fsm!, m_Buddy));
        else return false;
        return true;
    }

    /// <summary>Only what somebody sells can be unlocked.</summary>
    void ShowPrice()
    {
        var item = CatalogItemManager.Current?.GetItemByFriendlyID(m_Buddy);
        // All three must hold: the catalog knows the buddy, the player does not own it, and a shop
        // sells it. Without an inventory manager the buddy counts as not owned.
        bool isForSale = item != null && ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(m_Buddy) != true && PurchaseManager.Instance.FindShop(item);
        m_UnlockBtn.Live()?.Object.SetActive(isForSale);
        if (isForSale) m_UnlockBtn.Live()?.ShowPrice(item!);
    }

    /// <summary>
    /// Any purchase leads to a fresh check, whatever the item; once the buddy itself is in the
    /// inventory, the button disappears.
    /// </summary>
    void OnPurchaseSuccessHandler(CatalogItemData item) => ShowPrice();
}
