/*
 * Builds one GraphQL mutation per method and returns a query object rather than the answer itself.
 * Each method hands its arguments as a list to BuildItemQuery, or to BuildCollectionQuery when the
 * answer is a list, and names their GraphQL types in ArgumentTypes. The types, the parameters and
 * the list stand in the same order throughout, so a change to one needs the same change in the
 * other two. Requests for a player carry a UserAuthInputData, those of a match server or server
 * tool a ServerAuthInputData.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>All that can be changed on the game's own backend.</summary>
public class MutationContext(string endpoint, Dictionary<string, string>? headers) : GraphContext(endpoint, headers)
{
    /// <summary>
    /// Leads to the local services without headers; EnvMutationContext is the one that takes its
    /// address from the settings.
    /// </summary>
    public MutationContext() : this(Endpoints.c_Default, null) { }

    /// <summary>
    /// EnvMutationContext comes through here, with an empty address when there are no settings.
    /// </summary>
    public MutationContext(string endpoint) : this(endpoint, null) { }

    /// <summary>
    /// Names this class outright instead of asking for the runtime type, so an EnvMutationContext
    /// gets the same table. A mutation declared in a derived class would not be covered by this
    /// typeof.
    /// </summary>
    protected override string QueriesArgsJson => TableOf(typeof(MutationContext));

    public override string QueryKeyword => "mutation";

    /// <summary>
    /// The exclamation mark is GraphQL's sign for a value that must not be null. The answer stays a
    /// raw JSONObject, as with the next three, so the caller has to pick out its members.
    /// </summary>
    [ArgumentTypes("GuestInput!")]
    public GraphItemQuery<JSONObject> AuthGuest(GuestInputData input) => BuildItemQuery<JSONObject>([input]);

    [ArgumentTypes("RegisterInput!")]
    public GraphItemQuery<JSONObject> AuthRegister(RegisterInputData input) => BuildItemQuery<JSONObject>([input]);

    [ArgumentTypes("LoginInput!")]
    public GraphItemQuery<JSONObject> AuthLogin(LoginInputData input) => BuildItemQuery<JSONObject>([input]);

    /// <summary>
    /// Takes the whole UserAuthInputData, so it needs a session ticket already, unlike the three
    /// ways to sign in above.
    /// </summary>
    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<JSONObject> AuthRefresh(UserAuthInputData input) => BuildItemQuery<JSONObject>([input]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> AuthLogout(UserAuthInputData input) => BuildItemQuery<bool>([input]);

    /// <summary>
    /// Answers with a Username only; it returns no new session ticket.
    /// </summary>
    [ArgumentTypes("BindInput!")]
    public GraphItemQuery<AuthBindDataData> AuthBind(BindInputData input) => BuildItemQuery<AuthBindDataData>([input]);

    /// <summary>
    /// Needs no session: the email is all that it carries.
    /// </summary>
    [ArgumentTypes("ResetPasswordInput!")]
    public GraphItemQuery<bool> AuthResetPassword(ResetPasswordInputData input) => BuildItemQuery<bool>([input]);

    /// <summary>
    /// Has no choice of what to delete; PlayerProfileDeleteAccount is the one that takes an
    /// EdeleteType.
    /// </summary>
    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> AuthDelete(UserAuthInputData input) => BuildItemQuery<bool>([input]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> AuthVerifyEmail(UserAuthInputData input) => BuildItemQuery<bool>([input]);

    /// <summary>
    /// No exclamation mark, so null is a valid argument, which the nullable parameter mirrors.
    /// </summary>
    [ArgumentTypes("String")]
    public GraphItemQuery<string> Hello(string? arg) => BuildItemQuery<string>([arg]);

    /// <summary>
    /// Two marks: neither the list nor an element may be null. An empty list still fits the type.
    /// </summary>
    [ArgumentTypes("[String!]!")]
    public GraphCollectionQuery<string> HelloNonNull(List<string> arg) => BuildCollectionQuery<string>([arg]);

    /// <summary>
    /// Sends all items in one request and gets a single bool, which does not say which item it is
    /// about.
    /// </summary>
    [ArgumentTypes("UserAuthInput!", "[CheckInventoryItem!]!")]
    public GraphItemQuery<bool> UserCheckInventoryItems(UserAuthInputData auth, List<CheckInventoryItemData> inventoryItems) => BuildItemQuery<bool>([auth, inventoryItems]);

    /// <summary>
    /// For a match server: the battle comes first and the authorisation second, the other way round
    /// from UserCheckInventoryItems.
    /// </summary>
    [ArgumentTypes("BattleStartInput!", "ServerAuthInput!")]
    public GraphItemQuery<bool> BattleStart(BattleStartInputData battleInfos, ServerAuthInputData auth) => BuildItemQuery<bool>([battleInfos, auth]);

    /// <summary>
    /// Takes the same outcome as BattleSettleSL2 but answers only with a bool.
    /// </summary>
    [ArgumentTypes("BattleOutcomeInput!", "ServerAuthInput!")]
    public GraphItemQuery<bool> BattleSettle(BattleOutcomeInputData outcome, ServerAuthInputData auth) => BuildItemQuery<bool>([outcome, auth]);

    /// <summary>
    /// Answers with the rewards of each player, so the caller can hand them out by PlayerId without
    /// asking again.
    /// </summary>
    [ArgumentTypes("BattleOutcomeInput!", "ServerAuthInput!")]
    public GraphItemQuery<PlayersRewardsData> BattleSettleSL2(BattleOutcomeInputData outcome, ServerAuthInputData auth) => BuildItemQuery<PlayersRewardsData>([outcome, auth]);

    /// <summary>
    /// Sends nothing but who asks, so the caller cannot choose what is claimed.
    /// </summary>
    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<WinsOfTheDayClaimData> BattleClaimWinsOfTheDay(UserAuthInputData auth) => BuildItemQuery<WinsOfTheDayClaimData>([auth]);

    /// <summary>
    /// No step is named in the request; the caller learns from the answer where the player stands.
    /// </summary>
    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<AdventureAdvancementData> AdventureAdvanceStep(UserAuthInputData auth) => BuildItemQuery<AdventureAdvancementData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> MetagameUnlockDeveloperPack(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    /// <summary>
    /// Both texts have the same type, so the compiler will not notice if ftueType and ftuePart are
    /// swapped.
    /// </summary>
    [ArgumentTypes("UserAuthInput!", "String!", "String!")]
    public GraphItemQuery<FTUERewardsData> FtueClaimRewards(UserAuthInputData auth, string ftueType, string ftuePart) => BuildItemQuery<FTUERewardsData>([auth, ftueType, ftuePart]);

    /// <summary>
    /// In all five friend mutations the other player's id comes first and the asking player second;
    /// the direction of the request lies in the method chosen.
    /// </summary>
    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListSendRequest(string friendId, UserAuthInputData auth) => BuildItemQuery<bool>([friendId, auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListCancelRequest(string friendId, UserAuthInputData auth) => BuildItemQuery<bool>([friendId, auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListAcceptRequest(string friendId, UserAuthInputData auth) => BuildItemQuery<bool>([friendId, auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListRejectRequest(string friendId, UserAuthInputData auth) => BuildItemQuery<bool>([friendId, auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListRemoveFriend(string friendId, UserAuthInputData auth) => BuildItemQuery<bool>([friendId, auth]);

    /// <summary>
    /// Handles one mail by its id, while MailboxInboxClearAll needs only the player. Reading and
    /// claiming come in the same pairs.
    /// </summary>
    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxClear(string inboxId, UserAuthInputData auth) => BuildItemQuery<bool>([inboxId, auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxClearAll(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxRead(string inboxId, UserAuthInputData auth) => BuildItemQuery<bool>([inboxId, auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxReadAll(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    [ArgumentTypes("String!", "UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxClaim(string inboxId, UserAuthInputData auth) => BuildItemQuery<bool>([inboxId, auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> MailboxInboxClaimAll(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    /// <summary>
    /// The MailboxData in the answer is an entity with an id of its own, as MailBoxPublish needs a
    /// message id.
    /// </summary>
    [ArgumentTypes("MailInput!", "ServerAuthInput!")]
    public GraphItemQuery<MailboxData> MailboxCreateMessage(MailInputData mailInput, ServerAuthInputData auth) => BuildItemQuery<MailboxData>([mailInput, auth]);

    [ArgumentTypes("String!", "ServerAuthInput!")]
    public GraphItemQuery<MailboxData> MailBoxPublish(string messageId, ServerAuthInputData auth) => BuildItemQuery<MailboxData>([messageId, auth]);

    /// <summary>
    /// Answers with a bool and no MailboxData, so there is no message id to publish afterwards.
    /// </summary>
    [ArgumentTypes("InboxInput!", "ServerAuthInput!")]
    public GraphItemQuery<bool> MailboxSendInbox(InboxInputData inboxInput, ServerAuthInputData auth) => BuildItemQuery<bool>([inboxInput, auth]);

    [ArgumentTypes("ZenithLeagueSeasonInput!", "ServerAuthInput!")]
    public GraphItemQuery<ZenithLeagueSeasonData> ZenithLeagueCreateSeason(ZenithLeagueSeasonInputData zenithLeagueSeasonInput, ServerAuthInputData auth) => BuildItemQuery<ZenithLeagueSeasonData>([zenithLeagueSeasonInput, auth]);

    /// <summary>
    /// Changes one player's figures, given by the PlayerId inside the input, under a server's token
    /// and not the player's.
    /// </summary>
    [ArgumentTypes("ZenithLeagueAddPlayerStatsInput!", "ServerAuthInput!")]
    public GraphItemQuery<bool> ZenithLeagueTestUpdatePlayerStats(ZenithLeagueAddPlayerStatsInputData zenithLeagueAddPlayerStatsInput, ServerAuthInputData auth) => BuildItemQuery<bool>([zenithLeagueAddPlayerStatsInput, auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> PlayerProfileHeartbeat(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    /// <summary>
    /// The first two arguments may be null, the player may not. The answer is a list, where the
    /// plain heartbeat gives a bool.
    /// </summary>
    [ArgumentTypes("LastNotificationUpdates", "[NotificationType]", "UserAuthInput!")]
    public GraphCollectionQuery<PingNotificationData> PlayerProfileHeartbeatWithNotifications(LastNotificationUpdatesData? lastNotificationUpdates, List<ENotificationType>? filterByType, UserAuthInputData auth) => BuildCollectionQuery<PingNotificationData>([lastNotificationUpdates, filterByType, auth]);

    /// <summary>
    /// deleteType may be null; the caller then leaves the choice between game and maker account
    /// open, so pass it whenever the extent matters.
    /// </summary>
    [ArgumentTypes("UserAuthInput!", "deleteType")]
    public GraphItemQuery<bool> PlayerProfileDeleteAccount(UserAuthInputData auth, EdeleteType? deleteType) => BuildItemQuery<bool>([auth, deleteType]);

    /// <summary>
    /// Stands among the mutations although its name says Get, so do not treat a call as a mere read
    /// that can be repeated at will.
    /// </summary>
    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<PlayerLevelUpData> PlayerProfileGetLevelUpRewards(UserAuthInputData auth) => BuildItemQuery<PlayerLevelUpData>([auth]);

    /// <summary>
    /// Only partyId may be null; the party type and the list of friends are needed even then. One
    /// call invites several friends and answers with a list.
    /// </summary>
    [ArgumentTypes("String", "PartyType!", "[String!]!", "UserAuthInput!")]
    public GraphCollectionQuery<PartyInviteData> PartyInvite(string? partyId, EPartyType partyType, List<string> friendsIds, UserAuthInputData auth) => BuildCollectionQuery<PartyInviteData>([partyId, partyType, friendsIds, auth]);

    /// <summary>
    /// The player comes first here and the party second, unlike the friend mutations.
    /// </summary>
    [ArgumentTypes("UserAuthInput!", "String!")]
    public GraphItemQuery<bool> PartyRemovePlayerInvitationToParty(UserAuthInputData auth, string partyId) => BuildItemQuery<bool>([auth, partyId]);
}
