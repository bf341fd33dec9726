using System.Text.Json;
using System.Text.Json.Serialization;
using PawBrawl.Backend.Client;
using PawBrawl.Services.Platform;

namespace PawBrawl.Backend.Hosted;

/// <summary>Sends requests to the hosted service, as whoever is signed in.</summary>
public static class HostedClient
{
    internal static JsonSerializerOptions Sent { get; } = new(HostedProtocol.Json) { DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };

    /// <summary>Calls back exactly one of the two, in the game's thread. It can take 20 seconds.</summary>
    public static async void Send<TAnswer>(this HostedRequest<TAnswer> request, Action<TAnswer> onSuccess, Action<PlayFabError>? onError)
    {
        TAnswer answer;
        try
        {
            answer = await request.Ask();
        }
        catch (PlayFabException e)
        {
            onError?.Invoke(e.Error);
            return;
        }
        onSuccess(answer);
    }

    /// <summary>The answer is read in another thread, so that long ones cost no frame.</summary>
    /// <exception cref="PlayFabException">It was refused, or no answer came.</exception>
    public static async Task<TAnswer> Ask<TAnswer>(this HostedRequest<TAnswer> request) => await request.Prepare()();

    /// <summary>For requests that wait for others: sent later, in any thread, but as whoever is signed in now.</summary>
    public static Func<Task<TAnswer>> Prepare<TAnswer>(this HostedRequest<TAnswer> request)
    {
        string service = ServiceAddress.HostedEndpoint ?? TQSettings.Instance.Live()?.HostedEndpointURL
            ?? throw new PlayFabException(new(EPlayFabError.ConnectionError, "There are no settings of the services."));
        string operation = request.GetType().Name;
        var (address, body, headers) = (new Uri(service + operation), JsonSerializer.Serialize(request, request.GetType(), Sent), Headers());
        return async () =>
        {
            try
            {
                return await Task.Run(async () => Read<TAnswer>(await JsonWeb.Post(address, body, headers))).ConfigureAwait(JsonWeb.c_Later);
            }
            catch (WebRequestException e)
            {
                throw new PlayFabException(new(EPlayFabError.ConnectionError, e.Error));
            }
            catch (JsonException e)
            {
                throw new PlayFabException(new(EPlayFabError.ConnectionError, $"The answer to {operation} cannot be read: {e.GetType().Name}"));
            }
        };
    }

    static Dictionary<string, string> Headers() =>
        PlayFabCredentials.SessionTicket.Length > 0 ? new() { ["Authorization"] = $"{HostedProtocol.c_Player} {PlayFabCredentials.SessionTicket}", [HostedProtocol.c_DeviceHeader] = Device.UniqueIdentifier }
        : PlayFabCredentials.EntityToken.Length > 0 ? new() { ["Authorization"] = $"{HostedProtocol.c_Server} {PlayFabCredentials.EntityToken}" }
        : [];

    static TAnswer Read<TAnswer>(string text)
    {
        var answer = JsonSerializer.Deserialize<Answer>(text, HostedProtocol.Json);
        if (answer?.Error is { } refusal)
            throw new PlayFabException(new(refusal.Code, refusal.Message, refusal.Code == EPlayFabError.ConnectionError ? "" : refusal.Message, refusal.Details));
        return answer is { Data: { } data } && data.Deserialize<TAnswer>(HostedProtocol.Json) is { } read ? read : throw new JsonException("The answer is empty.");
    }

    /// <summary>One of the two.</summary>
    sealed record Answer(JsonElement? Data, HostedError? Error);
}
