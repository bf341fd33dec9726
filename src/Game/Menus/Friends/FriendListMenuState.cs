/*
 * Holds the friends screen together: its tabs show the lists, while the search bar, sorting, order
 * and refresh tools belong to this state and are passed on to them. Loading the prefab finds the
 * tools first and then creates a tab for each known panel. Changes of the tab, of a list or of the
 * friend manager all end in RefreshFriendCountText. The friend manager is destroyed when the
 * screen is left.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Friends;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Friends;

/// <summary>The player's friends, those who want to be, and the search for new ones. One line of tools serves all four lists.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class FriendListMenuState : BaseMainLobbyMenuState
{
    /// <summary>
    /// Only the second half of the counter, as in 12/50; nothing here enforces it.
    /// </summary>
    const int c_MaxFriends = 50;

    TabsRenderer? m_TabsRdr;
    PBInviteFriendContentTabRenderer? m_InviteFriendRdr;
    SearchBar m_SearchBar = null!;
    SwapIcon m_SwapIcon = null!;
    PlayerSortButton m_SortButton = null!;
    Text m_FriendCountTxt = null!, m_NoFriendTxt = null!;

    public FriendListMenuState() : base(EPBAppState.FriendList, "FriendMenu") => (m_MenuTitleID, m_HasMailButton, m_HasRedDot, m_HasCollectables) = ("Friends", true, true, true);

    /// <summary>
    /// Empty before the tabs exist and after Exit, so the tools then simply do nothing.
    /// </summary>
    IEnumerable<FriendPageTabsContentRenderer> Tabs => m_TabsRdr?.TabsContentRenderers.OfType<FriendPageTabsContentRenderer>() ?? [];

    public override void Enter()
    {
        base.Enter();
        // CreateTab sets this renderer while the prefab loads; it stays null without an invites
        // panel.
        if (m_InviteFriendRdr != null) m_InviteFriendRdr.RedBage = m_GuiPrefab.Live()?.Find("InvitesRedBadge");
        FriendPlayFabManager.Instance.OnUpdatedFriendList += RefreshFriendCountText;
    }

    public override void Exit()
    {
        base.Exit();
        (m_TabsRdr, m_InviteFriendRdr) = (null, null);
        // Asked first, so that leaving does not reach for a manager that is already gone.
        if (!FriendPlayFabManager.IsInstanciated) return;
        FriendPlayFabManager.Instance.OnUpdatedFriendList -= RefreshFriendCountText;
        FriendPlayFabManager.Instance.Destroy();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        var root = m_GuiPrefab!;
        // The tools must be found before RegisterTabs below, as CreateTab hands the search bar and
        // the order to every tab.
        Finder.FindComponent(out m_SearchBar, root, "SearchBar");
        Finder.FindComponent(out m_SwapIcon, root, "OrderButton");
        Finder.FindComponent(out m_FriendCountTxt, root, "FriendCountText");
        Finder.FindComponent(out m_NoFriendTxt, root, "EmptyListText", setActive: false);
        if (Finder.FindComponent(out m_SortButton, root, "SortButton")) m_SortButton.OnEnumChanged += SetCategoryByTabContent;
        // Without both objects there are no tabs, but the friend count still works.
        if (root.Find("TabsArea") is not { } tabs || root.Find("FriendPage") is not { } page) return;
        m_TabsRdr = AddStateRenderer<TabsRenderer>(tabs);
        m_TabsRdr.OnTabChanged += _ => RefreshFriendCountText();
        m_TabsRdr.RegisterTabs(panel => CreateTab(panel, page));
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "MovingTab");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("ValidButton")) CloseWithAnim();
        else if (button.Name.Contains("OrderButton")) SetOrderByTabContent();
        else if (button.Name.Contains("RefreshButton")) RefreshQueriesTabContent();
        else return false;
        return true;
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.MainMenuLobby);

    /// <summary>
    /// Panels are told apart by a part of their name, and the first match wins. An unknown panel
    /// gives null and gets no content.
    /// </summary>
    FriendPageTabsContentRenderer? CreateTab(SceneObject panel, SceneObject page)
    {
        FriendPageTabsContentRenderer? tab = panel.Name switch
        {
            var name when name.Contains("MyFriends") => m_TabsRdr!.AddContent<PBMyFriendsContentTabRenderer>(panel),
            var name when name.Contains("Search") => m_TabsRdr!.AddContent<PBSearchFriendContentTabRenderer>(panel),
            var name when name.Contains("Sent") => m_TabsRdr!.AddContent<PBSentFriendContentTabRenderer>(panel),
            var name when name.Contains("Invites") => m_InviteFriendRdr = m_TabsRdr!.AddContent<PBInviteFriendContentTabRenderer>(panel),
            _ => null,
        };
        if (tab == null) return null;
        tab.SetRootPage(page);
        tab.SetCategory(EPlayerProfileCategory.Level, m_SwapIcon.Live()?.IsOn == true);
        tab.SetSearchBar(m_SearchBar);
        tab.OnDisplayedChanged += RefreshFriendCountText;
        if (tab is PBMyFriendsContentTabRenderer friends) friends.OnStrangerSearched += SearchEverybody;
        return tab;
    }

    /// <summary>Whoever types a new name among his friends wants to find that player all the same.</summary>
    void SearchEverybody(string name)
    {
        // The tab must change before the search, because all tabs hear the shared search bar but
        // only the chosen one answers. In the other order the name would go to the friends' tab
        // again.
        m_TabsRdr!.GoToTab(m_TabsRdr.TabsContentRenderers.ToList().FindIndex(static tab => tab is PBSearchFriendContentTabRenderer));
        m_SearchBar.Search(name);
    }

    void SetOrderByTabContent()
    {
        // Every tab stores the order, but only the chosen one sorts its cards now.
        foreach (var tab in Tabs) tab.SetOrder(m_SwapIcon.Live()?.IsOn == true);
    }

    void SetCategoryByTabContent(EPlayerProfileCategory category)
    {
        foreach (var tab in Tabs) tab.SetCategory(category, m_SwapIcon.Live()?.IsOn == true);
    }

    void RefreshQueriesTabContent()
    {
        foreach (var tab in Tabs) tab.RefreshQueries();
    }

    void RefreshFriendCountText()
    {
        // Tab events can come before the text is found.
        if (m_FriendCountTxt == null) return;
        m_FriendCountTxt.Value = $"{FriendPlayFabManager.Instance.GetNbFriends()}/{c_MaxFriends}";
        // The wording comes from the chosen tab, since each list has its own reason to be empty.
        if (m_NoFriendTxt == null || m_TabsRdr?.CurrentSelectedTab is not FriendPageTabsContentRenderer tab) return;
        m_NoFriendTxt.Value = Localization.GetLocalizedText(tab.EmptyListLocalizedKey);
        // While the tab still waits for its answer an empty list proves nothing, so the text stays
        // hidden until then.
        m_NoFriendTxt.Object.SetActive(tab is { ProfileCountDisplayed: 0, IsAsking: false });
    }
}
