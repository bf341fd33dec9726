/*
 * Asks the services about friends and friend requests, and keeps the latest lists of friends and
 * of sent requests for quick questions such as CanAddFriend. Lists go through SendList and changes
 * through SendChange; both end in Send, which hands the work to MainLobbyGraphQLRequestsManager.
 * The kept lists change only when a list is fetched, an entry is removed, or another player signs
 * in. Questions therefore answer from the last fetch, not from the services.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Friends;

/// <summary>
/// The player's friends and the requests that lead to them. Each request calls back exactly one of the two it is given, also when
/// nobody is signed in.
/// </summary>
public sealed class FriendPlayFabManager : TQBehaviourManager<FriendPlayFabManager>
{
    /// <summary>The latest lists from the services; none before the first.</summary>
    List<PublicProfileData>? m_FriendProfilesCache, m_SentFriendProfilesCache;
    /// <summary>
    /// Whose lists are kept; OnLogin compares it with the player who signs in.
    /// </summary>
    string m_Player = "";

    /// <summary>A list was asked for anew, or a friend is gone.</summary>
    public event Action? OnUpdatedFriendList;

    /// <summary>
    /// Zero may mean no friends or no list yet.
    /// </summary>
    public int GetNbFriends() => m_FriendProfilesCache?.Count ?? 0;

    /// <summary>The player counts as his own friend. False before a list came.</summary>
    public bool ContainFriend(string friendId) =>
        m_FriendProfilesCache != null && (friendId == ClientPlayFabManager.PlayFabId || m_FriendProfilesCache.Exists(friend => friend.PlayFabId == friendId));

    /// <summary>
    /// False also before the list of sent requests came.
    /// </summary>
    public bool ContainSentFriendRequest(string friendId) => m_SentFriendProfilesCache?.Exists(friend => friend.PlayFabId == friendId) ?? false;
    /// <summary>
    /// Before the lists have come both questions say no, so everybody can be added, even the player
    /// himself. The answer is firm only after both were fetched.
    /// </summary>
    public bool CanAddFriend(string friendId) => !ContainFriend(friendId) && !ContainSentFriendRequest(friendId);

    /// <summary>
    /// Changes only the kept list: it asks no service and raises no event.
    /// </summary>
    public void RemoveFriendPlayerProfile(string playFabId) => RemoveFrom(m_FriendProfilesCache, playFabId);
    public void RemoveSentFriendPlayerProfile(string playFabId) => RemoveFrom(m_SentFriendProfilesCache, playFabId);

    /// <summary>
    /// Fetches the wanted range page by page and joins the pages in one result. Nothing is kept,
    /// yet OnUpdatedFriendList is raised as for the other lists.
    /// </summary>
    public void QuerySendPlayerProfileSearch(string search, EPlayerProfileSortCategory sortCategory, bool ascending, int offset, int limit, Action<PlayerProfileSearchResultData>? callbackSuccess, Action? callbackFail) =>
        Send("SendPlayerProfileSearch", async (manager, auth) =>
        {
            var result = new PlayerProfileSearchResultData { Profiles = [] };
            await GraphQLHelper.SubdivisePagination(limit, offset, async page =>
            {
                // A missing answer counts as an empty page.
                var profiles = (await manager.Query!.PlayerProfileSearch(search, sortCategory, ascending, page.Offset, page.Limit, auth).IncludeAll(true).ToItem())?.Profiles ?? [];
                result.Profiles.AddRange(profiles);
                // Tells SubdivisePagination how many profiles the page really brought, which may
                // be fewer than its limit.
                return profiles.Count;
            });
            return result;
        }, result =>
        {
            callbackSuccess?.Invoke(result);
            OnUpdatedFriendList?.Invoke();
        }, callbackFail);

    /// <summary>
    /// Replaces the kept friends, on which GetNbFriends and ContainFriend rest.
    /// </summary>
    public void QuerySendGetFriends(Action<List<PublicProfileData>>? callbackSuccess, Action? callbackFail) =>
        SendList("SendGetFriends", static (query, auth) => query.FriendsListGetFriends(auth), friends => m_FriendProfilesCache = friends, callbackSuccess, callbackFail);

    public void QuerySendGetSentRequests(Action<List<PublicProfileData>>? callbackSuccess, Action? callbackFail) =>
        SendList("SendGetSentRequests", static (query, auth) => query.FriendsListGetSentRequests(auth), friends => m_SentFriendProfilesCache = friends, callbackSuccess, callbackFail);

    /// <summary>
    /// Received requests are not kept, so they reach only the callback.
    /// </summary>
    public void QuerySendGetReceivedRequests(Action<List<PublicProfileData>>? callbackSuccess, Action? callbackFail) =>
        SendList("SendGetReceivedRequests", static (query, auth) => query.FriendsListGetReceivedRequests(auth), static _ => { }, callbackSuccess, callbackFail);

    /// <summary>
    /// Success does not touch the kept list of sent requests; ContainSentFriendRequest learns of it
    /// with the next QuerySendGetSentRequests.
    /// </summary>
    public void MutationSendFriendRequest(string playFabId, Action? callbackSuccess, Action? callbackFail) =>
        SendChange("SendFriendRequest", (mutation, auth) => mutation.FriendsListSendRequest(playFabId, auth), callbackSuccess, callbackFail);

    public void MutationCancelFriendRequest(string playFabId, Action? callbackSuccess, Action? callbackFail) =>
        SendChange("CancelFriendRequest", (mutation, auth) => mutation.FriendsListCancelRequest(playFabId, auth), () =>
        {
            // The callback runs before the entry goes, so within it ContainSentFriendRequest can
            // still say yes. OnUpdatedFriendList is not raised here.
            callbackSuccess?.Invoke();
            RemoveSentFriendPlayerProfile(playFabId);
        }, callbackFail);

    /// <summary>
    /// The new friend is not added to the kept list, and appears there with the next
    /// QuerySendGetFriends.
    /// </summary>
    public void MutationAcceptFriendRequest(string playFabId, Action? callbackSuccess, Action? callbackFail) =>
        SendChange("AcceptFriendRequest", (mutation, auth) => mutation.FriendsListAcceptRequest(playFabId, auth), callbackSuccess, callbackFail);

    public void MutationRejectFriendRequest(string playFabId, Action? callbackSuccess, Action? callbackFail) =>
        SendChange("RejectFriendRequest", (mutation, auth) => mutation.FriendsListRejectRequest(playFabId, auth), callbackSuccess, callbackFail);

    public void MutationRemoveFriend(string playFabId, Action? callbackSuccess, Action? callbackFail) =>
        SendChange("SendRemoveFriend", (mutation, auth) => mutation.FriendsListRemoveFriend(playFabId, auth), () =>
        {
            // The callback still sees the old list, while listeners of OnUpdatedFriendList see it
            // without the friend.
            callbackSuccess?.Invoke();
            RemoveFriendPlayerProfile(playFabId);
            OnUpdatedFriendList?.Invoke();
        }, callbackFail);

    /// <summary>
    /// Does nothing while there is no GraphQLManagerPawBrawl.
    /// </summary>
    public static void UpdateDateFriendRequest(ENotificationType notificationType) => GraphQLManagerPawBrawl.Instance?.MarkSeen(notificationType);

    /// <summary>The player has left the lobby's menu, where answers of friends are shown. Requests stay new until he has answered them all.</summary>
    public static void ClearNotificationsFriendRequests() => GraphQLManagerPawBrawl.Instance?.WaitForPingsData(static () =>
    {
        UpdateDateFriendRequest(ENotificationType.FRIEND_ACCEPT);
        UpdateDateFriendRequest(ENotificationType.FRIEND_REFUSE);
        UpdateDateFriendRequest(ENotificationType.FRIEND_DELETE);
    });

    /// <summary>Forgets both lists.</summary>
    public new void Destroy() => Object.Destroy();

    protected override void OnStart()
    {
        base.OnStart();
        // A player who signed in before this manager started is noted here, as his login event has
        // already passed.
        m_Player = ClientPlayFabManager.PlayFabId;
        ClientPlayFabManager.LoginSuccess += OnLogin;
    }

    protected override void OnDestroyed()
    {
        ClientPlayFabManager.LoginSuccess -= OnLogin;
        base.OnDestroyed();
    }

    void OnLogin(LoginResult result)
    {
        // A renewed login of the same player keeps the lists. When "A" is followed by "B", both
        // go, so that B is not shown A's friends until his own are fetched.
        if (m_Player != result.PlayFabId) (m_FriendProfilesCache, m_SentFriendProfilesCache) = (null, null);
        m_Player = result.PlayFabId;
    }

    /// <summary>
    /// Fetches one list with each profile's favorite buddies and current league rank, which are
    /// asked for in the same query.
    /// </summary>
    void SendList(string name, Func<QueryContext, UserAuthInputData, GraphCollectionQuery<PublicProfileData>> ask, Action<List<PublicProfileData>> keep, Action<List<PublicProfileData>>? callbackSuccess, Action? callbackFail) =>
        Send(name, async (manager, auth) =>
            (await ask(manager.Query!, auth).Include(profile => profile.FavoriteBuddies).Include(profile => profile.ZenithLeagueCurrentRank).ToEnumerable()).ToList(), friends =>
        {
            // Keeps a copy, so the caller may sort or cut the list he gets without changing the
            // kept one. It is stored before the callback, which can thus already ask
            // ContainFriend.
            keep([.. friends]);
            callbackSuccess?.Invoke(friends);
            OnUpdatedFriendList?.Invoke();
        }, callbackFail);

    /// <summary>
    /// The services answer a change with yes or no. A no calls callbackFail, just as a request that
    /// failed, so the caller cannot tell the two apart.
    /// </summary>
    static void SendChange(string name, Func<MutationContext, UserAuthInputData, GraphItemQuery<bool>> ask, Action? callbackSuccess, Action? callbackFail) =>
        Send(name, (manager, auth) => ask(manager.Mutation!, auth).ToItem(), agreed => (agreed ? callbackSuccess : callbackFail)?.Invoke(), callbackFail);

    /// <summary>
    /// The manager is looked up only when Run makes the request, not when it is handed over.
    /// </summary>
    static void Send<T>(string name, Func<GraphQLManagerPawBrawl, UserAuthInputData, Task<T>> ask, Action<T> callbackSuccess, Action? callbackFail) =>
        MainLobbyGraphQLRequestsManager.Run(name, false, auth => ask(GraphQLManagerPawBrawl.Instance!, auth), callbackSuccess, callbackFail);

    static void RemoveFrom(List<PublicProfileData>? list, string playFabId)
    {
        // No list gives null and an unknown friend gives -1; neither matches the pattern, so
        // nothing is removed.
        if (list?.FindIndex(friend => friend.PlayFabId == playFabId) is >= 0 and var at) list.RemoveAt(at);
    }
}
