/*
 * Offers one typed method for each read operation of the backend. A method only packs its
 * arguments and returns a query object; the caller may refine that with Include, Select or
 * SubSelect, and the request leaves when ToItem or ToEnumerable is called. Item queries give one
 * value and collection queries a list. In each method the ArgumentTypes strings, the parameters
 * and the bracketed values stand in the same order, so a change to one needs the same change in
 * the other two.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>All that can be asked of the game's own backend.</summary>
public class QueryContext(string endpoint, Dictionary<string, string>? headers) : GraphContext(endpoint, headers)
{
    /// <summary>
    /// Chains through the primary constructor, so a context made without arguments uses the default
    /// endpoint and null headers.
    /// </summary>
    public QueryContext() : this(Endpoints.c_Default, null) { }

    public QueryContext(string endpoint) : this(endpoint, null) { }

    /// <summary>
    /// Names this class and not the runtime type, so a derived context hands over the same type
    /// unless it overrides this too.
    /// </summary>
    protected override string QueriesArgsJson => TableOf(typeof(QueryContext));

    public override string QueryKeyword => "query";

    [ArgumentTypes()]
    public GraphItemQuery<string> AuthGenerateUsername() => BuildItemQuery<string>([]);

    /// <summary>
    /// The result type is a plain bool: T is unconstrained, so the T? of ToItem does not become a
    /// nullable bool here.
    /// </summary>
    [ArgumentTypes("String!")]
    public GraphItemQuery<bool> AuthCheckUsername(string username) => BuildItemQuery<bool>([username]);

    /// <summary>
    /// The type has no exclamation mark, so GraphQL accepts null. A null arg still makes a list of
    /// one element, so the argument is passed as null and not dropped.
    /// </summary>
    [ArgumentTypes("String")]
    public GraphItemQuery<string> Hello(string? arg) => BuildItemQuery<string>([arg]);

    /// <summary>
    /// Both the list and its elements must be non-null. The brackets wrap the list without
    /// spreading it: two strings are still one argument.
    /// </summary>
    [ArgumentTypes("[String!]!")]
    public GraphCollectionQuery<string> HelloNonNull(List<string> arg) => BuildCollectionQuery<string>([arg]);

    [ArgumentTypes()]
    public GraphItemQuery<string> Version() => BuildItemQuery<string>([]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<AdventureCycleRewardsData> AdventureGetAllCycleRewards(UserAuthInputData auth) => BuildItemQuery<AdventureCycleRewardsData>([auth]);

    [ArgumentTypes("Int!")]
    public GraphItemQuery<BuildVersionData> GetBuildVersion(int version) => BuildItemQuery<BuildVersionData>([version]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphCollectionQuery<PublicProfileData> FriendsListGetSentRequests(UserAuthInputData auth) => BuildCollectionQuery<PublicProfileData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphCollectionQuery<PublicProfileData> FriendsListGetReceivedRequests(UserAuthInputData auth) => BuildCollectionQuery<PublicProfileData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<bool> FriendsListCheckForNewReceivedRequests(UserAuthInputData auth) => BuildItemQuery<bool>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphCollectionQuery<PublicProfileData> FriendsListGetFriends(UserAuthInputData auth) => BuildCollectionQuery<PublicProfileData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphCollectionQuery<MailDataData> MailboxInbox(UserAuthInputData auth) => BuildCollectionQuery<MailDataData>([auth]);

    /// <summary>
    /// Takes server credentials, unlike the other authenticated queries here, which take the
    /// user's.
    /// </summary>
    [ArgumentTypes("Boolean!", "ServerAuthInput!")]
    public GraphCollectionQuery<MailboxData> Mailbox(bool published, ServerAuthInputData auth) => BuildCollectionQuery<MailboxData>([published, auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<ZenithLeagueSeasonData> ZenithLeague(UserAuthInputData auth) => BuildItemQuery<ZenithLeagueSeasonData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphCollectionQuery<ZenithLeagueLeaderboardData> ZenithLeagueGetLeaderboard(UserAuthInputData auth) => BuildCollectionQuery<ZenithLeagueLeaderboardData>([auth]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<FullProfileData> PlayerProfileGetMine(UserAuthInputData auth) => BuildItemQuery<FullProfileData>([auth]);

    [ArgumentTypes("[String!]!", "UserAuthInput!")]
    public GraphCollectionQuery<PublicProfileData> PlayerProfileGetPublicProfiles(List<string> ids, UserAuthInputData auth) => BuildCollectionQuery<PublicProfileData>([ids, auth]);

    /// <summary>
    /// The answer is a single record that holds the matches, so this is an item query, while
    /// PlayerProfileGetPublicProfiles returns its profiles directly as a collection.
    /// </summary>
    [ArgumentTypes("String!", "PlayerProfileSortCategory!", "Boolean!", "Int!", "Int!", "UserAuthInput!")]
    public GraphItemQuery<PlayerProfileSearchResultData> PlayerProfileSearch(string search, EPlayerProfileSortCategory category, bool ascending, int offset, int limit, UserAuthInputData auth) => BuildItemQuery<PlayerProfileSearchResultData>([search, category, ascending, offset, limit, auth]);

    /// <summary>
    /// Here auth comes first, not last as in the profile queries. The date may be null, and is then
    /// still passed as the second argument. The invites are entities, so an invite read again is
    /// the same object with new values.
    /// </summary>
    [ArgumentTypes("UserAuthInput!", "DateTime")]
    public GraphCollectionQuery<PartyInviteData> PartyGetPlayerInvites(UserAuthInputData auth, DateTimeOffset? fromDate) => BuildCollectionQuery<PartyInviteData>([auth, fromDate]);

    [ArgumentTypes("UserAuthInput!", "String!", "DateTime")]
    public GraphCollectionQuery<PartyInviteData> PartyGetPartyInvites(UserAuthInputData auth, string partyId, DateTimeOffset? fromDate) => BuildCollectionQuery<PartyInviteData>([auth, partyId, fromDate]);

    [ArgumentTypes("UserAuthInput!")]
    public GraphItemQuery<UpdatedPlayerNFTSkinsData> CheckPlayerNFTSkinsUpdate(UserAuthInputData auth) => BuildItemQuery<UpdatedPlayerNFTSkinsData>([auth]);
}
