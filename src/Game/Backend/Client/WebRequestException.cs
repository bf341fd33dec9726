namespace PawBrawl.Backend.Client;

/// <summary>A request did not reach the server or was turned away by it.</summary>
public sealed class WebRequestException(string error, string query) : Exception($"{error}\n -> query: {query}")
{
    /// <summary>The request's body, secrets masked.</summary>
    public string GraphQLQuery { get; } = query;

    public string Error { get; } = error;
}
