namespace PawBrawl.Backend.Requests;

/// <summary>A query as it goes on the wire.</summary>
/// <param name="FullQuery">The request's body: text and variables.</param>
public sealed record GraphQLQuery(string Query, string FullQuery, IReadOnlyDictionary<string, object?> Variables);
