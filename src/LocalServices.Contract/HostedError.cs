namespace PawBrawl.Backend.Hosted;

/// <summary>What stands in an answer in place of "data" when the services refuse.</summary>
/// <param name="Name">For people who read the answer; the game goes by the code.</param>
/// <param name="Details">What is wrong with which argument.</param>
public sealed record HostedError(EPlayFabError Code, string Name, string Message, IReadOnlyDictionary<string, string[]>? Details)
{
    /// <summary>Its name when the session is not known any more.</summary>
    public const string c_SignedOut = "UNAUTHENTICATED";

    /// <summary>The services could not do it, such as with a full disk. Later they may.</summary>
    public const string c_Fault = "INTERNAL";

    /// <summary>Too much waits for its turn already. Later there is room.</summary>
    public const string c_TooMany = "TOO_MANY_REQUESTS";

    /// <summary>Its name when the player has signed in on another device since.</summary>
    public const string c_Replaced = "SESSION_REPLACED";
}
