using System.Text.RegularExpressions;

namespace PawBrawl.Backend.Client;

/// <summary>Takes passwords, tickets and device ids out of texts that are logged or shown.</summary>
public static partial class Secrets
{
    const string c_Hidden = "***";

    /// <summary>A request or answer with its secret members masked.</summary>
    public static string Hide(string json) => SecretMember().Replace(json, "$1\"" + c_Hidden + "\"");

    /// <summary>The answer to a request; that to a login is hidden as a whole.</summary>
    public static string HideAnswer(string request, string answer) => LoginRequest().IsMatch(request) ? c_Hidden : Hide(answer);

    [GeneratedRegex("""("[^"]*(?:password|ticket|token|secret|deviceId|customId)[^"]*"\s*:\s*)"(?:[^"\\]|\\.)*"?""", RegexOptions.IgnoreCase)]
    private static partial Regex SecretMember();

    [GeneratedRegex("result: auth(Guest|Register|Login|Refresh) ")]
    private static partial Regex LoginRequest();
}
