using GraphQL;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Api;

/// <summary>A refusal that the caller may read. Its text never holds anything secret; one that players can meet stands in the table of texts.</summary>
/// <param name="details">What is wrong with which argument, where a screen can point at it.</param>
/// <param name="number">By which games tell kinds of errors apart.</param>
sealed class ApiError(string code, string message, EPlayFabError number = EPlayFabError.InvalidParams, IReadOnlyDictionary<string, string[]>? details = null) : ExecutionError(message)
{
    public string Kind { get; } = code;
    public EPlayFabError Number { get; } = number;
    public IReadOnlyDictionary<string, string[]>? Details { get; } = details;

    public static ApiError NotSignedIn() => new(HostedError.c_SignedOut, "@Refused.SignedOut");
    public static ApiError SessionReplaced() => new(HostedError.c_Replaced, "@Refused.SessionReplaced");
    public static ApiError TooMany() => new(HostedError.c_TooMany, "These are too many requests at once.", EPlayFabError.ConnectionError);
    public static ApiError Invalid(string message) => new("INVALID_REQUEST", message);
    public static ApiError NotFound(string message) => new("NOT_FOUND", message);
}
