using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Session;

/// <summary>What a failed request may say in logs and on screens: never what was sent, which holds passwords and tickets.</summary>
static class RequestFault
{
    const string c_NestedAnswer = "extensions:";

    public static string Describe(Exception e) => e switch
    {
        WebRequestException web => web.Error,
        GraphQueryExecutionException { Errors: { } errors } => string.Join('\n', errors.Select(error => error.Message)),
        GraphQueryExecutionException => "The answer has an unexpected form.",
        JsonException => "The answer cannot be read.",
        _ => e.Message,
    };

    /// <summary>An answer that comes when another player has signed in is nothing for him.</summary>
    /// <param name="player">Who has asked.</param>
    /// <exception cref="OperationCanceledException">Somebody else plays now.</exception>
    public static void ThrowIfForAnother(string player)
    {
        if (ClientPlayFabManager.PlayFabId is { Length: > 0 } now && now != player) throw new OperationCanceledException("The answer was for the player before.");
    }

    /// <summary>The server does not know the session any more.</summary>
    public static bool IsSignedOut(Exception e) => FirstError(e)?.Extensions?.Code == HostedError.c_SignedOut;

    /// <summary>There was no answer, or the services could not give one. Asked again later they may.</summary>
    public static bool IsPassing(Exception e) => e is WebRequestException || FirstError(e)?.Extensions?.Code is HostedError.c_Fault or HostedError.c_TooMany;

    /// <summary>The player has signed in elsewhere. The next heartbeat says what comes of it.</summary>
    public static bool IsReplaced(Exception e) => FirstError(e)?.Extensions?.Code == HostedError.c_Replaced;

    /// <summary>The server's own words for the player; empty when it said none.</summary>
    public static string ServerMessage(Exception e)
    {
        if (FirstError(e)?.Extensions?.Error is not { } text) return "";
        try
        {
            int nested = text.IndexOf(c_NestedAnswer, StringComparison.Ordinal);
            var message = nested < 0 ? JObject.Parse(text)["errorMessage"] : JObject.Parse(text[(nested + c_NestedAnswer.Length)..]).SelectToken("response.body.message");
            return message?.ToString() ?? "";
        }
        catch (JsonException)
        {
            return "";
        }
    }

    static GraphQueryError? FirstError(Exception e) => (e as GraphQueryExecutionException)?.Errors?.FirstOrDefault();
}
