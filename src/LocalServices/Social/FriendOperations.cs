/*
 * Binds the friends list calls of the game to the rules in Friends and turns the ids that come
 * back into public profiles. The three lists go through the local List, which hands over the check
 * for due islanders' answers and the step that gives them; the changes go straight to Friends. The
 * Doorbell is only passed on to Ask.
 */
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Profiles;

namespace PawBrawl.LocalServices.Social;

sealed class FriendOperations(ProfileReader profiles, Doorbell bell)
{
    /// <summary>
    /// Oldest friendship first. The sort by online state is stable, so this order still holds among
    /// those online and among those offline.
    /// </summary>
    const string c_Friends = "SELECT friend FROM friends WHERE player = ?1 ORDER BY since, friend";
    const string c_Sent = "SELECT receiver FROM friend_requests WHERE sender = ?1 ORDER BY sent, receiver";

    /// <summary>
    /// Fifty: those of known players and of others by turns, of each kind also those of each network address, and of equals the oldest and the newest.
    /// However many of one kind knock, friends are heard, whether they came before them or after.
    /// </summary>
    static readonly string s_Received = $"""
        WITH asked AS
            (SELECT sender, sent, islander, battles >= {Doorbell.c_Known} AS fought, place
                FROM friend_requests JOIN players ON id = sender WHERE receiver = ?1),
        near AS
            (SELECT *, MIN(ROW_NUMBER() OVER (PARTITION BY islander, fought, place ORDER BY sent, sender),
                ROW_NUMBER() OVER (PARTITION BY islander, fought, place ORDER BY sent DESC, sender DESC)) AS row FROM asked)
        SELECT sender FROM
            (SELECT sender, sent FROM near ORDER BY islander DESC, ROW_NUMBER() OVER (PARTITION BY islander, fought ORDER BY row, sent, sender), fought DESC LIMIT 50)
        ORDER BY sent, sender
        """;

    /// <summary>
    /// In each change the caller is the one who acts. For accepting and rejecting, friendId
    /// therefore names the sender of the request, and for sending and cancelling its receiver.
    /// </summary>
    public void AddTo(Operations api)
    {
        // Those who could play at once stand first.
        List("friendsListGetFriends", call => Read(call, c_Friends).OrderByDescending(static friend => friend.Online).ToList());
        List("friendsListGetSentRequests", call => Read(call, c_Sent));
        List("friendsListGetReceivedRequests", call => Read(call, s_Received));
        // Only asks whether the list has a first row, with the same query as the list itself, so
        // the two agree on what counts as received. No profiles are read for it.
        api.Ask("friendsListCheckForNewReceivedRequests", call => call.Data.Any(s_Received, call.Player));

        api.Change("friendsListSendRequest", call => Friends.Ask(call.Data, call.Player, call.Address, Friend(call), call.Now, bell));
        api.Change("friendsListCancelRequest", call => Friends.Cancel(call.Data, call.Player, Friend(call)));
        api.Change("friendsListAcceptRequest", call => Friends.Accept(call.Data, call.Player, Friend(call), call.Now));
        api.Change("friendsListRejectRequest", call => Friends.Reject(call.Data, call.Player, Friend(call), call.Now));
        api.Change("friendsListRemoveFriend", call => Friends.Remove(call.Data, call.Player, Friend(call), call.Now));

        void List(string name, Func<PlayerCall, object?> answer) =>
            api.AskUpToDate(name, static call => Friends.HasDueAnswers(call.Data, call.Player, call.Now), static call => Friends.AnswerForIslanders(call.Data, call.Player, call.Now), answer);
    }

    /// <summary>
    /// The profiles keep the order of the query, and ids without a player drop out.
    /// </summary>
    IReadOnlyList<PublicProfile> Read(PlayerCall call, string query) => profiles.Public(call.Data, call.Data.List(query, row => row.Text(0), call.Player));

    static string Friend(PlayerCall call) => call.Arguments.Text("friendId");
}
