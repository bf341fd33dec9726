namespace PawBrawl.Backend.Hosted;

/// <summary>Why something that the services were asked for did not happen. Holds nothing secret: it is logged and shown.</summary>
/// <param name="ErrorMessage">For developers, unless there is nothing better.</param>
/// <param name="ServerMessage">The server's own words for the player; empty when it said none.</param>
/// <param name="ErrorDetails">What is wrong with which argument.</param>
public sealed record PlayFabError(EPlayFabError Error, string ErrorMessage, string ServerMessage = "", IReadOnlyDictionary<string, string[]>? ErrorDetails = null)
{
    public string GenerateErrorReport() => $"{Error}: {ErrorMessage}" + string.Concat((ErrorDetails ?? new Dictionary<string, string[]>())
        .SelectMany(field => field.Value.Select(detail => $"\n- {field.Key}: {detail}")));
}

/// <summary>The same for those who await an answer.</summary>
public sealed class PlayFabException(PlayFabError error) : Exception(error.GenerateErrorReport())
{
    public PlayFabError Error { get; } = error;
}
