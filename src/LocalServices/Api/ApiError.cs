using GraphQL;

namespace PawBrawl.LocalServices.Api;

/// <summary>A refusal that the caller may read. Its text never holds anything secret.</summary>
/// <param name="details">What is wrong with which argument, where a screen can point at it.</param>
/// <param name="number">The hosted service's number for this kind of error; the game's account screens know some of them.</param>
sealed class ApiError(string code, string message, int number = ApiError.InvalidRequest, IReadOnlyDictionary<string, string[]>? details = null) : ExecutionError(message)
{
    /// <summary>A fault of the server, not a refusal: the game asks again.</summary>
    public const int NoAnswer = 2;
    public const int InvalidRequest = 1000;
    public const int InvalidEmail = 1005;
    public const int InvalidUsername = 1007;
    public const int UsernameTaken = 1009;
    public const int NoServer = 1379;

    public string Kind { get; } = code;
    public int Number { get; } = number;
    public IReadOnlyDictionary<string, string[]>? Details { get; } = details;

    public static ApiError NotSignedIn() => new("UNAUTHENTICATED", "Please sign in again.");
    public static ApiError SessionReplaced() => new("SESSION_REPLACED", "This account is being played on another device.");
    public static ApiError Invalid(string message) => new("INVALID_REQUEST", message);
    public static ApiError NotFound(string message) => new("NOT_FOUND", message);
}
