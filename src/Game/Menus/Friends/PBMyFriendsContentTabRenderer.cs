/*
 * Lists the player's friends and removes one when he confirms it. The delete button leads to
 * AskToRemove, whose popup calls Remove on yes; the card goes only when the service has agreed. A
 * search that matches no friend is passed on through OnStrangerSearched.
 */
using PawBrawl.App.Boot;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Friends;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>The player's friends. He can remove one, after a question.</summary>
public sealed class PBMyFriendsContentTabRenderer : OwnFriendsContentTabRenderer
{
    const string c_RemovePopup = "PawBrawl/FriendMenu/RemoveFriendPopup";

    public PBMyFriendsContentTabRenderer()
    {
        EmptyListLocalizedKey = "Friendlist_EmptyList_MyFriends";
        // Added to the handler that the base constructor has set, so the list is sorted by the
        // text first and then checked for a match. A plain assignment would lose the sorting.
        m_OnSearched += text => { if (!HasPlayerNamed(text)) OnStrangerSearched?.Invoke(text); };
    }

    /// <summary>None of the friends is called so.</summary>
    public event Action<string>? OnStrangerSearched;

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        SetClickEvents(null, AskToRemove, null);
    }

    protected override void Ask(Action<List<PublicProfileData>> onSuccess, Action onFail)
    {
        Friends.QuerySendGetFriends(onSuccess, onFail);
        // Sent requests are fetched along with the friends, but without callbacks: only the
        // friends' answer reaches this list.
        Friends.QuerySendGetSentRequests(null, null);
    }

    protected override bool IsAbout(ENotificationType news) => news is ENotificationType.FRIEND_ACCEPT or ENotificationType.FRIEND_DELETE;

    protected override void HearPing(PingNotificationData ping)
    {
        // The base starts the new query first; then the news is marked with its date. News of
        // other kinds does neither.
        base.HearPing(ping);
        if (ping.Type is { } news && IsAbout(news)) FriendPlayFabManager.UpdateDateFriendRequest(news);
    }

    void AskToRemove(PublicProfileData friend, Button button)
    {
        // The question covers it, and whoever says no may press it again.
        button.Interactable = true;
        var question = Main.YesNoPopUp(Localization.GetLocalizedText("Friendlist_ConfirmRemoveFriend"), null, Localization.GetLocalizedText("Confirmation"), () => Remove(friend, button), static () => { }, c_RemovePopup);
        // The name can be written only once the popup is active, because its text is looked up in
        // the scene then. No popup, no wait.
        if (question != null) CoroutineManager.DelayUntil(() => question.Active, () =>
        {
            if (Finder.FindComponent<Text>(out var name, null, "UserText")) name.Value = friend.PlayFabDisplayName ?? "";
        });
    }

    void Remove(PublicProfileData friend, Button button)
    {
        // Off again while the request runs, since AskToRemove had switched it on. The card may be
        // gone by the time the player says yes, hence the check.
        if (button != null) button.Interactable = false;
        Friends.MutationRemoveFriend(friend.PlayFabId!, () =>
        {
            ShowNotification("FriendList_RemovedFriend", friend);
            RemovePlayerProfileData(friend);
        }, () => TellNoAnswer(button));
    }
}
