using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.Menus.Party;
using PawBrawl.Menus.Shop;
using PawBrawl.Menus.Wardrobe;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Team;

/// <summary>
/// The player arranges the three buddies that he takes into the arena. It always takes two picks: a card or a member first, then the
/// member whose place it takes. The services hear of it when he leaves.
/// </summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class BuddiesSelectionTeamMenuState : BaseMainLobbyMenuState
{
    const string c_TeamMemberDescription = "TeamMemberDescription";

    readonly Dictionary<FriendlyID, BuddySwapRenderer> m_BuddyToRdr = [];

    /// <summary>Buddies that have just taken a place in the team and greet the player there.</summary>
    readonly List<FriendlyID> m_SwappedBuddies = [];

    BuddyContainer[] m_BuddyContainer = [];
    PawsBrawlClassListRenderer? m_CardsListRdr;
    BuddyClassFiltersRenderer? m_BuddiesFilter;
    ScrollView? m_ScrollRect;

    /// <summary>The first pick, if there is one.</summary>
    FriendlyID? m_SelectedBuddy;

    public BuddiesSelectionTeamMenuState() : base(EPBAppState.BuddiesSelectionTeamMenu) => (m_MenuTitleID, m_HasCollectables) = ("Buddies", true);

    /// <summary>He only reads about a buddy, and then goes on here.</summary>
    bool m_ComesBack;

    /// <summary>Where the way back leads; the hub when there is none.</summary>
    public EPBAppState? PreviousState { get; private set; }
    public PawsBrawlClassListRenderer? BuddiesCardsRdr => m_CardsListRdr;

    static BuddiesGameTeamDataManager Team => BuddiesGameTeamDataManager.Instance;

    public static void Show(FSM fsm, EPBAppState? previousState = null, Action? onExit = null)
    {
        if (Open<BuddiesSelectionTeamMenuState>(fsm, EPBAppState.BuddiesSelectionTeamMenu, onExit) is { } menu) menu.PreviousState = previousState;
    }

    public override void Enter()
    {
        base.Enter();
        PurchaseManager.Instance.OnPurchaseSuccessHandler += OnPurchaseSuccess;
    }

    public override void Exit()
    {
        base.Exit();
        if (PurchaseManager.IsInstanciated) PurchaseManager.Instance.OnPurchaseSuccessHandler -= OnPurchaseSuccess;
        if (MeshRendererManager.IsInstanciated) MeshRendererManager.Instance.ClearGameObjectRendered();
        m_SwappedBuddies.Clear();
        m_BuddyToRdr.Clear();
        if (!m_ComesBack) PreviousState = null;
        m_ComesBack = false;
        (m_SelectedBuddy, m_CardsListRdr, m_BuddiesFilter, m_ScrollRect, m_BuddyContainer) = (null, null, null, null, []);
        ClientPlayFabManager.UserData?.Save();
    }

    /// <summary>Makes the cards anew, after buddies have come to the player.</summary>
    public void InitializeCardListRenderer()
    {
        if (m_GuiPrefab.Live()?.Find("BuddiesCardList") is not { } root) return;
        if (m_CardsListRdr != null)
        {
            RefreshCards();
            return;
        }
        m_CardsListRdr = AddStateRenderer<PawsBrawlClassListRenderer>(root);
        m_CardsListRdr.Init([EItemContentType.Buddy], ESelectionMode.Normal, onCardAdded: OnCardAdded);
        m_CardsListRdr.FilterByArenaCard(PawsBrawlClassListRenderer.c_Default, EBuddyClass.None);
        m_CardsListRdr.OnCardSelectionChanged += OnCardSelectionChanged;
    }

    protected override void OnPrefabLoaded(string name)
    {
        Team.Refresh();
        MeshRendererManager.Instance.SetRawImage(m_GuiPrefab!.Find("RawImageRenderer"));
        m_BuddyContainer = [.. Enumerable.Range(0, BuddiesGameTeamDataManager.BuddyCountTeam).Select(i => new BuddyContainer(m_GuiPrefab.Find($"Buddy{i}")))];
        DisplayCurrentBuddiesTeam();
        InitializeCardListRenderer();
        m_ScrollRect = m_GuiPrefab.Find("ScrollRect")?.Get<ScrollView>();
        if (m_GuiPrefab.Find("Filters") is { } filters)
        {
            m_BuddiesFilter = AddStateRenderer<BuddyClassFiltersRenderer>(filters);
            m_BuddiesFilter.OnFilterChanged += OnFilterChanged;
            m_BuddiesFilter.UpdateFilterObjects(EBuddyClass.None);
        }
        ResetScroll();
        base.OnPrefabLoaded(name);
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, c_TeamMemberDescription);
        AnimActivator.PlayAnimations(m_GuiPrefab, "MovingSelectionContainer", onEndAnimation: () => AnimActivator.PlayAnimations(m_GuiPrefab.Live(), "ScalingFilter"));
    }

    protected override CardListRenderer? FTUERegisterCardListRenderer() => m_CardsListRdr;

    /// <summary>Not back to the party's screen if the player was removed from it, as that would open a new party.</summary>
    protected override void GoToPreviousState() => GoTo(PreviousState is { } previous && (previous != EPBAppState.FriendParty || FusionPartyManager.IsActive) ? previous : EPBAppState.MainMenuLobby);

    void DisplayCurrentBuddiesTeam()
    {
        m_BuddyToRdr.Clear();
        foreach (var (place, container) in m_BuddyContainer.Index())
        {
            if (container.Root == null || Team.GetCurrentBuddySlot(place) is not { IDBuddy: { } id } slot) continue;
            FriendlyID buddy = id;
            if (container.BuddyID != buddy || container.Renderer == null)
            {
                if (container.Renderer is { } old)
                {
                    old.OnSelectButtonClicked -= OnCurrentTeamMemberSelect;
                    old.Destroy3DMesh(destroyPedestal: true);
                    RemoveStateRenderer(old);
                }
                AnimActivator.PlayAnimations(container.Root, c_TeamMemberDescription);
                var renderer = AddStateRenderer<BuddySwapRenderer>(container.Root);
                (container.Renderer, container.BuddyID) = (renderer, buddy);
                renderer.OnSelectButtonClicked += OnCurrentTeamMemberSelect;
                renderer.Initialize(slot, displayClass: true, _ => OnModelLoaded(renderer, buddy));
            }
            m_BuddyToRdr[buddy] = container.Renderer;
        }
    }

    void OnModelLoaded(BuddySwapRenderer renderer, FriendlyID buddy)
    {
        if (renderer.BuddyGo == null) return;
        if (renderer.Pedestal == null)
        {
            MeshRendererManager.Instance.RenderGameObjectByRenderTexture(renderer.GeneratePedestal(null, play: true));
            MeshRendererManager.Instance.RenderGameObjectByRenderTexture(renderer.BuddyGo);
        }
        if (m_SwappedBuddies.Contains(buddy)) renderer.PlayAnimation(BuddyRenderer.EAnimType.Interact);
    }

    void OnCardSelectionChanged(BaseCatalogItemCardRenderer card, bool value)
    {
        if (card is not PawBrawlClassCard || card.Data.FriendlyID is not { } buddy) return;
        bool isPickedAgain = m_SelectedBuddy == buddy;
        ResetSelection();
        if (!isPickedAgain) FirstSelection(buddy);
    }

    void OnCurrentTeamMemberSelect(FriendlyID buddy)
    {
        if (m_SelectedBuddy is not { } first) FirstSelection(buddy);
        else
        {
            if (first != buddy) SwapTeamMember(first, buddy);
            ResetSelection();
            if (first != buddy) Refresh();
        }
    }

    void FirstSelection(FriendlyID buddy)
    {
        m_SelectedBuddy = buddy;
        foreach (var (member, renderer) in m_BuddyToRdr) renderer.EnableSwapButton(member != buddy);
        if (m_BuddyToRdr.TryGetValue(buddy, out var picked)) picked.Pedestal.Live()?.ChangeState(EPedestalState.Local);
        m_CardsListRdr?.SelectCard(buddy, true);
    }

    void ResetSelection()
    {
        if (m_SelectedBuddy is not { } buddy) return;
        m_SelectedBuddy = null;
        m_CardsListRdr?.SelectCard(buddy, false);
        foreach (var renderer in m_BuddyToRdr.Values) renderer.EnableSwapButton(false);
        if (m_BuddyToRdr.TryGetValue(buddy, out var picked)) picked.Pedestal.Live()?.ChangeState(EPedestalState.Ready);
    }

    void SwapTeamMember(FriendlyID first, FriendlyID second)
    {
        int firstPlace = Team.GetBuddyIndex(first), secondPlace = Team.GetBuddyIndex(second);
        m_SwappedBuddies.Clear();
        if (firstPlace < 0 && secondPlace < 0)
        {
            TQLog.Error("Swap Error, Neither buddies selected is currently in team");
            return;
        }
        if (firstPlace < 0) Team.ChangeBuddyAtIndex(first, secondPlace, null);
        else if (secondPlace < 0) Team.ChangeBuddyAtIndex(second, firstPlace, null);
        else Team.SwapBuddy(firstPlace, secondPlace);
        if (firstPlace < 0 || secondPlace >= 0) m_SwappedBuddies.Add(first);
        if (firstPlace >= 0) m_SwappedBuddies.Add(second);
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Equip_Buddy).Play();
        ILobbyTutorial.Current?.ActionIsDone();
    }

    void Refresh()
    {
        DisplayCurrentBuddiesTeam();
        m_CardsListRdr?.UpdateCardsSize();
        ResetScroll();
    }

    void ResetScroll()
    {
        if (m_ScrollRect != null) (m_ScrollRect.NormalizedPosition, m_ScrollRect.Velocity) = (m_ScrollRect.NormalizedPosition with { X = 0 }, Vector2.Zero);
    }

    void OnFilterChanged(EBuddyClass filter, bool showDefaultCards)
    {
        if (m_CardsListRdr == null || m_BuddiesFilter == null) return;
        ResetScroll();
        ResetSelection();
        m_CardsListRdr.FilterByArenaCard(showDefaultCards ? PawsBrawlClassListRenderer.c_Default : nameof(EBuddyClass), filter);
    }

    void OnPurchaseSuccess(CatalogItemData item) => RefreshCards();

    void RefreshCards()
    {
        if (m_CardsListRdr == null) return;
        Team.Refresh();
        ResetSelection();
        m_CardsListRdr.Refresh();
        m_CardsListRdr.FilterByArenaCard(PawsBrawlClassListRenderer.c_Default, EBuddyClass.None);
        m_BuddiesFilter?.UpdateFilterObjects(EBuddyClass.None);
    }

    void OnCardAdded(BaseCatalogItemCardRenderer card)
    {
        if (card is LockedPawBrawlClassCard locked) locked.OnButtonClicked += OnLockedCardInfoButtonClicked;
        else if (card is BasePawBrawlClassCard owned) owned.OnButtonClicked += OnInfoButtonClicked;
    }

    /// <summary>What the buddy costs; from there the player can still read more about it.</summary>
    void OnLockedCardInfoButtonClicked(FriendlyID buddy)
    {
        if (GameAppState.ActiveSubFsm is { } fsm && CatalogItemManager.Current?.GetItemByFriendlyID(buddy) is { } item)
            ShopConfirmationBuddyPopUpMenuState.Show(fsm, item, showInfo: true, onInfo: () => OnInfoButtonClicked(buddy));
    }

    void OnInfoButtonClicked(FriendlyID buddy) => CloseWithAnim(() =>
    {
        if (Fsm is not { } fsm) return;
        m_ComesBack = true;
        BuddyOverviewMenuState.Show(fsm, buddy);
    });

    /// <summary>One place of the team, and who stands there.</summary>
    sealed class BuddyContainer(SceneObject? root)
    {
        public SceneObject? Root { get; } = root;
        public BuddySwapRenderer? Renderer;
        public FriendlyID? BuddyID;
    }
}
