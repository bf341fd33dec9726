/*
 * Searches all players by name through the service and sends friend requests to those found.
 * Unlike the tabs with the player's own lists, it asks only when a text is searched, not when the
 * tab is chosen. Search shows the answer as cards, and their add button leads to Add.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Friends;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Finds players by their names, and asks them to be friends.</summary>
public sealed class PBSearchFriendContentTabRenderer : FriendPageTabsContentRenderer
{
    const int c_MostFound = 10;

    /// <summary>
    /// Stays 0, so a search shows the first c_MostFound players at most, here 10.
    /// </summary>
    readonly int m_CurrentOffset = 0;

    public PBSearchFriendContentTabRenderer()
    {
        EmptyListLocalizedKey = "Friendlist_EmptyList_Search";
        m_OnSearched = Search;
    }

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        SetClickEvents(Add, null, null);
    }

    void Search(string text)
    {
        // Both answers must call stopWaiting, or the waiting begun here would not end.
        var stopWaiting = BeginWaiting();
        FriendPlayFabManager.Instance.QuerySendPlayerProfileSearch(text, OrderOf(SortCategory), IsAscending, m_CurrentOffset, c_MostFound, found =>
        {
            stopWaiting();
            Refresh(found.Profiles);
        }, () =>
        {
            stopWaiting();
            TellNoAnswer();
        });
    }

    void Add(PublicProfileData player, Button button) => FriendPlayFabManager.Instance.MutationSendFriendRequest(player.PlayFabId!, () =>
    {
        ShowNotification("Friendlist_RequestSent", player);
        // Whoever had asked first is a friend at once.
        FriendPlayFabManager.Instance.QuerySendGetSentRequests(null, null);
        // Both lists are fetched because the request can end up in either: still open among the
        // sent ones, or already a friend.
        FriendPlayFabManager.Instance.QuerySendGetFriends(null, null);
    }, () =>
    {
        // The card switched the button off when pressed; only a failure gives it back, so a
        // request that went through can't be sent twice from this card.
        Enable(button);
        ShowNotification("Friendlist_RequestSendFailed");
    });

    /// <summary>
    /// Turns the sort button's category into the one the service knows. Level has no line of its
    /// own and falls to the last case, as does Count.
    /// </summary>
    static EPlayerProfileSortCategory OrderOf(EPlayerProfileCategory category) => category switch
    {
        EPlayerProfileCategory.TarvoUserName => EPlayerProfileSortCategory.USERNAME,
        EPlayerProfileCategory.PlayFabDisplayName => EPlayerProfileSortCategory.NAME,
        EPlayerProfileCategory.RankPoints => EPlayerProfileSortCategory.RANK,
        EPlayerProfileCategory.LastSeenAt => EPlayerProfileSortCategory.LAST_LOGIN,
        _ => EPlayerProfileSortCategory.LEVEL,
    };
}
