using PawBrawl.App.Cards;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Base of the tabs of the friends screen: a list of players that the tools above it sort and search.</summary>
public abstract class FriendPageTabsContentRenderer : PageTabsContentRenderer
{
    const string c_AfterFading = "AfterFading", c_YellowName = "<color=\"yellow\">{0}</color>";
    const float c_NoticeTime = 2, c_Patience = 0.4f;

    SearchBar? m_SearchBar;
    FriendSlotListRenderer? m_FriendSlotListRdr;
    List<PublicProfileData> m_PlayersProfileData = [];

    protected Action<string>? m_OnSearched, m_OnValueSearchChanged;

    /// <summary>The tab was chosen.</summary>
    public event Action? OnSelected;

    /// <summary>Somebody came into the list, or left it.</summary>
    public event Action? OnDisplayedChanged;

    /// <summary>What stands there while nobody is in the list.</summary>
    public string EmptyListLocalizedKey { get; protected init; } = "";

    /// <summary>Also those whom a search for a part of their name hides.</summary>
    public int ProfileCountDisplayed => m_FriendSlotListRdr?.Cards.Count ?? 0;

    /// <summary>It has asked who is in its list, and nobody has answered yet.</summary>
    public bool IsAsking { get; protected set; }

    protected EPlayerProfileCategory SortCategory { get; private set; }
    protected bool IsAscending { get; private set; }

    /// <summary>One that is just going does not count.</summary>
    protected bool IsChosen => TQActive && IsActive;

    /// <returns>False when another tab is chosen; then nothing is asked.</returns>
    public virtual bool RefreshQueries() => IsChosen;

    public void SetCategory(EPlayerProfileCategory category, bool ascending)
    {
        (SortCategory, IsAscending) = (category, ascending);
        SortFriendSlots();
    }

    public void SetOrder(bool ascending) => SetCategory(SortCategory, ascending);

    /// <summary>All tabs share one; only the chosen tab answers.</summary>
    public void SetSearchBar(SearchBar? searchBar)
    {
        if (searchBar == null) return;
        m_SearchBar = searchBar;
        searchBar.OnSearchRequested += OnSearchRequested;
        searchBar.OnRequestChanged += OnValueSearchChanged;
    }

    /// <summary>Does nothing for whom the tab does not show.</summary>
    public void RemoveFriend(string playFabId)
    {
        if (m_PlayersProfileData.Find(player => player.PlayFabId == playFabId) is { } friend) RemovePlayerProfileData(friend);
    }

    protected void RemovePlayerProfileData(PublicProfileData profile)
    {
        m_FriendSlotListRdr?.RemoveCard(profile);
        OnDisplayedChanged?.Invoke();
    }

    /// <summary>What the buttons of all cards do; one without a meaning is not there.</summary>
    protected void SetClickEvents(Action<PublicProfileData, Button>? onAdd, Action<PublicProfileData, Button>? onDelete, Action<PublicProfileData, Button>? onAccept) =>
        m_FriendSlotListRdr?.SetClickEvents(onAdd, onDelete, onAccept);

    protected void Refresh(List<PublicProfileData>? players)
    {
        if (!IsChosen || m_FriendSlotListRdr is not { } list) return;
        list.Cards = m_PlayersProfileData = players ?? [];
        SortFriendSlots();
        list.SetAvatarImages();
        OnDisplayedChanged?.Invoke();
    }

    /// <summary>The list shows just these players, whatever has changed about them.</summary>
    protected bool Shows(List<PublicProfileData> players) => m_PlayersProfileData.Select(static player => player.PlayFabId).ToHashSet().SetEquals(players.Select(static player => player.PlayFabId));

    protected void SortFriendSlots()
    {
        if (IsChosen) m_FriendSlotListRdr?.Sort(SortCategory == EPlayerProfileCategory.RankPoints ? "ZenithLeagueCurrentRank.RankPoints" : SortCategory.ToString(), ascending: IsAscending);
    }

    /// <summary>Leaves those who have the text anywhere in their name.</summary>
    protected void SortPlayerProfileByPartialName(string text) => m_FriendSlotListRdr?.ApplyFilterOnCards(player => IsNamed(player, text), recreate: false);

    protected bool HasPlayerNamed(string text) => m_PlayersProfileData.Exists(player => IsNamed(player, text));

    void OnSearchRequested(string text)
    {
        if (IsChosen) m_OnSearched?.Invoke(text);
    }

    void OnValueSearchChanged(string text)
    {
        if (IsChosen) m_OnValueSearchChanged?.Invoke(text);
    }

    static bool IsNamed(PublicProfileData player, string text) => (player.PlayFabDisplayName ?? "").Contains(text, StringComparison.CurrentCultureIgnoreCase);

    /// <summary>Covers the screen while an answer takes long; most come before anything is seen.</summary>
    /// <returns>To be called when it is there.</returns>
    protected static Action BeginWaiting()
    {
        bool isOver = false, isCovered = false;
        CoroutineManager.Delay(c_Patience, () =>
        {
            if (isOver) return;
            isCovered = true;
            LoadingScreen.Instance.Show();
        }, mode: ECoroutinePersistanceMode.Persistent);
        return () =>
        {
            isOver = true;
            if (isCovered) LoadingScreen.Instance.Hide();
        };
    }

    /// <summary>To whom still looks at the tab.</summary>
    protected void TellNoAnswer()
    {
        if (IsChosen) LobbyNotice.ShowNoAnswer();
    }

    /// <summary>The same after a press, which he may repeat.</summary>
    protected void TellNoAnswer(Button? button)
    {
        Enable(button);
        TellNoAnswer();
    }

    /// <summary>A short word from above, with the player's name in it.</summary>
    protected static void ShowNotification(string key, PublicProfileData? player = null)
    {
        if (MenuNotificationManager.Instance.Live() is not { } notices) return;
        string name = player == null ? "" : string.Format(c_YellowName, player.PlayFabDisplayName);
        notices.ShowNotification(Localization.GetLocalizedText(key, name), c_NoticeTime, ECanvasSortingLayer.ImportantUI);
    }

    /// <summary>After a request that was refused.</summary>
    protected static void Enable(Button? button)
    {
        if (button != null) button.Interactable = true;
    }

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        m_FriendSlotListRdr = AddStateRenderer<FriendSlotListRenderer>(body);
        m_FriendSlotListRdr.Initialize(m_PlayersProfileData, mode: ESelectionMode.Normal);
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        OnSelected?.Invoke();
        foreach (var part in Parts()) AnimActivator.InitAtFirstFrame(part, c_AfterFading, false);
    }

    protected override void OnSelectedEndAnimation()
    {
        base.OnSelectedEndAnimation();
        foreach (var part in Parts()) AnimActivator.PlayAnimations(part, c_AfterFading);
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        m_SearchBar.Live()?.Clear();
        m_PlayersProfileData = [];
        // With the screen all cards go by themselves.
        if (m_ParentState != null && m_FriendSlotListRdr is { } list) list.Cards = m_PlayersProfileData;
    }
}
