/*
 * Lists the friend requests the player has received and lets him accept or reject each one. Ask
 * fetches them, and the card buttons lead to Accept or Reject. Both wait for the service to agree
 * before Answered takes the card away; a failure goes to TellNoAnswer with the button. Once no
 * card is left, MarkSeen puts out the badge.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Friends;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Players who want to be friends. The answer is up to the player.</summary>
public sealed class PBInviteFriendContentTabRenderer : OwnFriendsContentTabRenderer
{
    public PBInviteFriendContentTabRenderer() => EmptyListLocalizedKey = "Friendlist_EmptyList_Invite";

    /// <summary>Marks that requests wait.</summary>
    public SceneObject? RedBage { get; set; }

    protected override void OnBodyFound(SceneObject body)
    {
        base.OnBodyFound(body);
        // Reject sits on the card's delete button; the add button gets no handler and so is
        // hidden.
        SetClickEvents(null, Reject, Accept);
    }

    protected override void Ask(Action<List<PublicProfileData>> onSuccess, Action onFail) => Friends.QuerySendGetReceivedRequests(players =>
    {
        // Those that were taken back are no news any more.
        if (players.Count == 0) MarkSeen();
        onSuccess(players);
    }, onFail);

    protected override bool IsAbout(ENotificationType news) => news == ENotificationType.FRIEND_REQUEST;

    void Accept(PublicProfileData player, Button button) => Friends.MutationAcceptFriendRequest(player.PlayFabId!, () =>
    {
        Answered(player, "FriendList_RequestAccepted");
        // The new friend belongs to another list, so the friends are fetched again; this tab has
        // no use for the answer itself.
        Friends.QuerySendGetFriends(null, null);
    }, () => TellNoAnswer(button));

    void Reject(PublicProfileData player, Button button) => Friends.MutationRejectFriendRequest(player.PlayFabId!, () => Answered(player, "FriendList_RequestRejected"), () => TellNoAnswer(button));

    void Answered(PublicProfileData player, string notice)
    {
        ShowNotification(notice, player);
        RemovePlayerProfileData(player);
        // Counted after the removal, so that answering the last request shown gives 0 and clears
        // the badge.
        if (ProfileCountDisplayed == 0) MarkSeen();
    }

    void MarkSeen()
    {
        RedBage.Live()?.SetActive(false);
        FriendPlayFabManager.UpdateDateFriendRequest(ENotificationType.FRIEND_REQUEST);
    }
}
