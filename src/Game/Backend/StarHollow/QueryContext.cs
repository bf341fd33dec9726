/*
 * Offers each question as a method that builds a query and leaves the sending to others. It is the
 * reading counterpart of MutationContext and follows the same rule: one GraphQL type per
 * parameter, in the same order as the values.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.StarHollow;

/// <summary>What can be asked of the land map's backend.</summary>
public class QueryContext(string endpoint, Dictionary<string, string>? headers) : GraphContext(endpoint, headers)
{
    public QueryContext() : this(Endpoints.Default, null) { }

    public QueryContext(string endpoint) : this(endpoint, null) { }

    protected override string QueriesArgsJson => TableOf(typeof(QueryContext));

    public override string QueryKeyword => "query";

    [ArgumentTypes("String")]
    public GraphItemQuery<string> Hello(string? arg) => BuildItemQuery<string>([arg]);

    [ArgumentTypes("[String!]!")]
    public GraphCollectionQuery<string> HelloNonNull(List<string> arg) => BuildCollectionQuery<string>([arg]);

    /// <summary>
    /// Null paging arguments are left out of the query, so a call with only first set to 10
    /// declares just first and auth. For the following page, pass the EndCursor of the last answer
    /// as after.
    /// </summary>
    [ArgumentTypes("Int", "String", "Int", "String", "UserAuthInput!")]
    public GraphItemQuery<BuddyConnectionData> GetMyBuddies(int? first, string? after, int? last, string? before, UserAuthInputData auth) => BuildItemQuery<BuddyConnectionData>([first, after, last, before, auth]);

    [ArgumentTypes("ID!", "UserAuthInput!")]
    public GraphCollectionQuery<BuddyData> GetBuddiesRoamingOnLand(ID h3Index, UserAuthInputData auth) => BuildCollectionQuery<BuddyData>([h3Index, auth]);

    [ArgumentTypes("[ID!]!", "UserAuthInput!")]
    public GraphCollectionQuery<LandData> GetLands(List<ID> ids, UserAuthInputData auth) => BuildCollectionQuery<LandData>([ids, auth]);
}
