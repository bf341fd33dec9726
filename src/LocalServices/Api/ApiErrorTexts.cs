using System.Text.Encodings.Web;
using System.Text.Json;
using GraphQL;
using GraphQL.Execution;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Api;

/// <summary>What an error looks like in an answer: a code, and for a refusal an "error" with JSON text for the game's screens.</summary>
sealed class ApiErrorTexts(ServiceTexts texts) : ErrorInfoProvider
{
    static readonly JsonSerializerOptions s_Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public override ErrorInfo GetInfo(ExecutionError error)
    {
        var refusal = error as ApiError;
        var code = refusal?.Kind ?? (error is UnhandledError ? HostedError.c_Fault : error.Code ?? "INVALID_REQUEST");
        var message = error is UnhandledError ? "The server could not answer." : texts.Say(error.Message);
        var extensions = new Dictionary<string, object?> { ["code"] = code };
        // A fault of the server is no refusal, nor is a crowd before it: the game has its own words for it, and asks again.
        if (error is not UnhandledError && refusal?.Number != EPlayFabError.ConnectionError) extensions["error"] = JsonSerializer.Serialize(new { errorCode = (int)(refusal?.Number ?? EPlayFabError.InvalidParams), errorMessage = message }, s_Plain);
        return new ErrorInfo { Message = message, Extensions = extensions };
    }
}
