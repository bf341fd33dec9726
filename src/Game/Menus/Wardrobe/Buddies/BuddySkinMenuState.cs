/*
 * Lets the player try on, buy and equip the skins of one buddy. OnPrefabLoaded joins the two
 * halves: a choice in the left panel's card list raises OnBuddySkinChanged, which updates the
 * display on the right, and the display's buttons come back here to equip or unlock. Enter then
 * gives both halves the buddy, and ApplyBuddySkin is the one way a skin gets into the team data.
 * Sorting, filtering and purchases also pass through this class, which keeps both halves in step.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The looks of one buddy, tried on at once.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class BuddySkinMenuState : WardrobeMenuState
{
    /// <summary>Seconds between a purchase and the question whether to wear it.</summary>
    const float c_EquipDelay = 0.3f;

    FriendlyID m_Buddy = FriendlyID.Get(BuddiesGameTeamDataManager.DefaultBuddyTeam[0].IDBuddy)!;
    PBBuddySkinsPanelRenderer? m_BuddySkinsPanel;
    BuddySkinDisplayRenderer? m_DisplayRdr;
    Toggle? m_Order;

    public BuddySkinMenuState() : base(EPBAppState.BuddySkin) { }

    static BuddiesGameTeamDataManager Team => BuddiesGameTeamDataManager.Instance;

    public static void Show(FSM fsm, FriendlyID buddy, Action? onExitState = null)
    {
        if (Open<BuddySkinMenuState>(fsm, EPBAppState.BuddySkin, onExitState) is { } screen) screen.m_Buddy = buddy;
    }

    public override void Enter()
    {
        base.Enter();
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnPurchaseSuccessHandler;
        // The display must know the buddy before the panel starts, because Initialize reports the
        // worn skin at once and the display's Refresh does nothing without a buddy.
        m_DisplayRdr?.Init(m_Buddy);
        m_BuddySkinsPanel?.Initialize(m_Buddy);
    }

    /// <summary>What was put on is kept, however the player leaves.</summary>
    public override void Exit()
    {
        base.Exit();
        (m_BuddySkinsPanel, m_DisplayRdr, m_Order) = (null, null, null);
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnPurchaseSuccessHandler;
        ClientPlayFabManager.UserData?.Save();
    }

    /// <param name="skin">None for the buddy's own look.</param>
    public void ApplyBuddySkin(FriendlyID? skin)
    {
        // The team data changes first, since both calls below read from it which skin is worn.
        Team.ApplyBuddySkin(m_Buddy, skin);
        m_DisplayRdr?.Refresh();
        m_BuddySkinsPanel?.OnBuddySkinApplied();
    }

    protected override void GoToPreviousState() => CloseWithAnim(() => BuddyOverviewMenuState.Show(Fsm!, m_Buddy));

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_Order = m_GuiPrefab!.Find("OrderButton")?.Get<Toggle>();
        // OnUIDropDown casts the chosen position straight back to EItemFilter, so the options must
        // keep the order of the enum and its values must run 0, 1, 2 and so on without gaps.
        if (m_GuiPrefab.Find("OwnedDropdown")?.Get<Dropdown>() is { } filters) filters.Options = [.. Enum.GetNames<EItemFilter>().Select(static filter => Localization.GetLocalizedText(filter))];
        if (m_GuiPrefab.Find("RightPanel") is { } right)
        {
            m_DisplayRdr = AddStateRenderer<BuddySkinDisplayRenderer>(right);
            m_DisplayRdr.OnEquipBtnClicked += skin =>
            {
                // A skin is stored with the buddy's place in the team, so nothing can be put on a
                // buddy outside it.
                if (!Team.IsBuddyAlreadyInTeam(m_Buddy)) return;
                ApplyBuddySkin(skin?.FriendlyID);
                m_DisplayRdr?.Rejoice();
            };
            // Prizes have no price; the question tells how to win them.
            m_DisplayRdr.OnUnlockBtnClicked += static skin =>
            {
                if (skin != null && GameAppState.ActiveSubFsm is { } fsm) ShopConfirmationBuddyPopUpMenuState.Show(fsm, skin, showInfo: false, onInfo: null);
            };
        }
        if (m_GuiPrefab.Find("LeftPanel") is not { } left) return;
        m_BuddySkinsPanel = AddStateRenderer<PBBuddySkinsPanelRenderer>(left);
        m_BuddySkinsPanel.OnBuddySkinChanged += (skin, words, rarity) =>
        {
            m_DisplayRdr?.OnBuddySkinChanged(skin, words, rarity);
            // Comes second because it sets the equip button from the ownership that the line above
            // has just worked out. It also ends the state in which a filter had hidden the chosen
            // skin.
            m_DisplayRdr?.EnableNoSelectionMode(false);
        };
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "StartScalingSkinInfos");
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (toggle != m_Order) return false;
        // Toggle on means descending, hence the negation. OnUIDropDown reads the toggle the same
        // way and takes ascending if there is none.
        m_BuddySkinsPanel?.Sort(!onOff);
        return true;
    }

    protected override bool OnUIDropDown(Dropdown dropDown, int index)
    {
        if (base.OnUIDropDown(dropDown, index)) return true;
        if (!dropDown.Name.Contains("OwnedDropdown")) return false;
        m_BuddySkinsPanel?.SetFilter((EItemFilter)dropDown.Value, m_Order is not { IsOn: true });
        // Must follow SetFilter, as it looks in the list that the new filter leaves. If the chosen
        // skin has dropped out, the display goes into its no-selection mode; the buddy's own look
        // is null here and never causes that.
        m_DisplayRdr?.EnableNoSelectionMode(m_DisplayRdr.CurrentSelectedItem is { } skin && m_BuddySkinsPanel?.IsItemIsInSortedList(skin) == false);
        return true;
    }

    void OnPurchaseSuccessHandler(CatalogItemData item)
    {
        m_BuddySkinsPanel?.RefreshCardList();
        m_DisplayRdr?.Refresh();
        // Both halves are refreshed after any purchase, but the question comes only for a skin of
        // this buddy, and only while the buddy is in the team and can wear it.
        if (item is not BuddySkinCatalogItemData skin || skin.Buddy != m_Buddy.ToString() || !Team.IsBuddyAlreadyInTeam(m_Buddy)) return;
        CoroutineManager.Delay(c_EquipDelay, () => Main.YesNoPopUp(Localization.GetLocalizedText("EquipNow"), title: Localization.GetLocalizedText("SkinUnlocked"),
            onValidate: () => ApplyBuddySkin(item.FriendlyID), onCancel: static () => { }, yes: Localization.GetLocalizedText("Answer.Equip"), no: Localization.GetLocalizedText("Answer.NotNow")));
    }
}
