using System.IO.Compression;
using System.Net.Http.Headers;
using System.Text.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// The interface that stands in for the hosted service, for games and match servers: an operation's name in the path, its arguments
/// as a JSON object, and who asks in the headers. Answers are <c>{"data"}</c> or <c>{"error"}</c>, with HTTP status 200.
/// </summary>
sealed class HostedApi(Operations operations, Visitors visitors, ServiceTexts texts, Faults faults)
{
    /// <summary>Where players save long texts. Otherwise they have little to say.</summary>
    const int c_MostOfTexts = 256 * 1024;
    const string c_Packed = "gzip";

    public async Task Answer(HttpContext http, string operation)
    {
        byte[] answer;
        try
        {
            var data = await Call(http.Request, operation);
            var written = data as WrittenAnswer;
            bool isPacked = written?.Packed != null && http.Request.Headers.AcceptEncoding.ToString().Contains(c_Packed);
            if (isPacked) http.Response.Headers.ContentEncoding = c_Packed;
            answer = isPacked ? written!.Packed! : written?.Json ?? Write(data);
        }
        catch (ApiError error)
        {
            await Visitors.Refuse(http, error);
            answer = JsonSerializer.SerializeToUtf8Bytes(new { error = new HostedError(error.Number, error.Kind, texts.Say(error.Message), error.Details) }, HostedProtocol.Json);
        }
        await visitors.Send(http, answer);
    }

    /// <summary>For answers that are the same for everybody and are kept: written and packed once.</summary>
    public static WrittenAnswer WriteOnce(object data) => new(Write(data), isKept: true);

    /// <summary>For long ones that are not: written while it is the caller's turn.</summary>
    public static WrittenAnswer WriteInTurn(object data) => new(Write(data), isKept: false);

    static byte[] Write(object? data) => JsonSerializer.SerializeToUtf8Bytes(new { data }, HostedProtocol.Json);

    async Task<object?> Call(HttpRequest http, string operation)
    {
        if (operations.Find(operation) is not { } answer)
        {
            await Visitors.Pause(http.HttpContext);
            throw ApiError.NotFound("There is no such operation.");
        }
        var (who, address) = (CallerOf(http), RequestBody.AddressOf(http));
        Caller caller;
        using (await visitors.Enter(http)) caller = visitors.Find(http, who);
        int longestText = operations.LongestTextOf(operation);
        using var body = await RequestBody.Read(http, !caller.IsStranger && longestText > RequestBody.c_Short ? c_MostOfTexts : RequestBody.c_Short, bytes => visitors.Hold(http.HttpContext, bytes));
        using var place = await visitors.Enter(http);
        using var memory = visitors.Turns.Admit(caller, Input.Weigh(body.Bytes, longestText) ?? 0);
        if (Input.FromJson(body.Bytes) is not { } arguments) throw ApiError.Invalid("The request is not a JSON object.");
        place.Dispose();
        body.Dispose();
        visitors.Hold(http.HttpContext, 0);
        try
        {
            return await answer(arguments, who, address, http.HttpContext.RequestAborted);
        }
        catch (Exception e) when (e is not (ApiError or OperationCanceledException))
        {
            faults.Tell(operation, () => Secrets.Blank(e.ToString(), null, arguments.Fields));
            throw new ApiError(HostedError.c_Fault, "The server could not answer.", EPlayFabError.ConnectionError);
        }
    }

    /// <summary>"Authorization: Player TICKET" with the device's id in its own header, or "Authorization: Server TOKEN".</summary>
    static Input CallerOf(HttpRequest http)
    {
        AuthenticationHeaderValue.TryParse(http.Headers.Authorization, out var who);
        return new Input(who?.Scheme switch
        {
            HostedProtocol.c_Player => new Dictionary<string, object?> { ["sessionTicket"] = who.Parameter, ["deviceId"] = http.Headers[HostedProtocol.c_DeviceHeader].ToString() },
            HostedProtocol.c_Server => new Dictionary<string, object?> { ["entityToken"] = who.Parameter },
            _ => null,
        });
    }
}

sealed class WrittenAnswer
{
    public WrittenAnswer(byte[] json, bool isKept)
    {
        Json = json;
        if (!isKept) return;
        using var packed = new MemoryStream();
        using (var packer = new GZipStream(packed, CompressionLevel.SmallestSize)) packer.Write(json);
        Packed = packed.ToArray();
    }

    public byte[] Json { get; }

    /// <summary>A quarter as long: somebody far away has the catalog at once.</summary>
    public byte[]? Packed { get; }
}
