/*
 * Offers each change as a method that only builds a query from its arguments. The types in
 * ArgumentTypes, the parameters and the values in the array stand in the same order and number,
 * and have to be changed together, because the query text declares each variable with its GraphQL
 * type.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.StarHollow;

/// <summary>What can be changed on the land map's backend.</summary>
public class MutationContext(string endpoint, Dictionary<string, string>? headers) : GraphContext(endpoint, headers)
{
    public MutationContext() : this(Endpoints.Default, null) { }

    public MutationContext(string endpoint) : this(endpoint, null) { }

    /// <summary>
    /// Names this class itself, so a derived class gets the same table unless it overrides this.
    /// </summary>
    protected override string QueriesArgsJson => TableOf(typeof(MutationContext));

    public override string QueryKeyword => "mutation";

    [ArgumentTypes("BindPlayerInput!", "UserAuthInput!")]
    public GraphItemQuery<TarvoUserInfoData> BindPlayer(BindPlayerInputData input, UserAuthInputData auth) => BuildItemQuery<TarvoUserInfoData>([input, auth]);

    /// <summary>
    /// The type has no "!", so null is allowed; GraphQueryBuilder then leaves the argument out.
    /// </summary>
    [ArgumentTypes("String")]
    public GraphItemQuery<string> Hello(string? arg) => BuildItemQuery<string>([arg]);

    [ArgumentTypes("[String!]!")]
    public GraphCollectionQuery<string> HelloNonNull(List<string> arg) => BuildCollectionQuery<string>([arg]);

    [ArgumentTypes("ID!", "UserAuthInput!")]
    public GraphItemQuery<BuddyData> CaptureBuddy(ID id, UserAuthInputData auth) => BuildItemQuery<BuddyData>([id, auth]);

    [ArgumentTypes("ID!", "UserAuthInput!")]
    public GraphItemQuery<BuddyData> FeedBuddy(ID id, UserAuthInputData auth) => BuildItemQuery<BuddyData>([id, auth]);

    [ArgumentTypes("ID!", "UserAuthInput!")]
    public GraphItemQuery<BuddyData> TrainBuddy(ID id, UserAuthInputData auth) => BuildItemQuery<BuddyData>([id, auth]);
}
