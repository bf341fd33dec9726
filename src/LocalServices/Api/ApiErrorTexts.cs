using System.Text.Encodings.Web;
using System.Text.Json;
using GraphQL;
using GraphQL.Execution;

namespace PawBrawl.LocalServices.Api;

/// <summary>What an error looks like in an answer: a code, and for the game's screens an "error" with JSON text.</summary>
sealed class ApiErrorTexts : ErrorInfoProvider
{
    static readonly JsonSerializerOptions s_Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public override ErrorInfo GetInfo(ExecutionError error)
    {
        var refusal = error as ApiError;
        var code = refusal?.Kind ?? (error is UnhandledError ? "INTERNAL" : error.Code ?? "INVALID_REQUEST");
        var message = error is UnhandledError ? "The server could not answer." : error.Message;
        var forScreens = JsonSerializer.Serialize(new { errorCode = refusal?.Number ?? ApiError.InvalidRequest, errorMessage = message }, s_Plain);
        return new ErrorInfo { Message = message, Extensions = new Dictionary<string, object?> { ["code"] = code, ["error"] = forScreens } };
    }
}
