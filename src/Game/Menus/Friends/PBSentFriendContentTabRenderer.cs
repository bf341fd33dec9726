/*
 * Lists the friend requests the player has sent and that are still open, and lets him cancel them.
 * Ask fetches the list, and the card's delete button leads to Cancel, which removes the card once
 * the service has agreed.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Friends;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Players whom the player has asked, and who have not answered yet. He can take it back.</summary>
public sealed class PBSentFriendContentTabRenderer : OwnFriendsContentTabRenderer
{
    public PBSentFriendContentTabRenderer() => EmptyListLocalizedKey = "Friendlist_EmptyList_Sent";

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        SetClickEvents(null, Cancel, null);
    }

    protected override void Ask(Action<List<PublicProfileData>> onSuccess, Action onFail) => Friends.QuerySendGetSentRequests(onSuccess, onFail);
    /// <summary>
    /// An accepted or a refused request is no longer open, so either one changes this list.
    /// </summary>
    protected override bool IsAbout(ENotificationType news) => news is ENotificationType.FRIEND_ACCEPT or ENotificationType.FRIEND_REFUSE;

    protected override void HearPing(PingNotificationData ping)
    {
        // The query goes out before the news is marked with its date.
        base.HearPing(ping);
        if (ping.Type is { } news && IsAbout(news)) FriendPlayFabManager.UpdateDateFriendRequest(news);
    }

    void Cancel(PublicProfileData player, Button button) => Friends.MutationCancelFriendRequest(player.PlayFabId!, () =>
    {
        ShowNotification("Friendlist_RequestCanceled", player);
        // Taken out locally, without asking for the whole list again.
        RemovePlayerProfileData(player);
    }, () => TellNoAnswer(button));
}
