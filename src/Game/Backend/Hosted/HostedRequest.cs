using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using PawBrawl.Backend.Client;
using PawBrawl.Services.Platform;
using TQGame.Json;

namespace PawBrawl.Backend.Hosted;

/// <summary>An operation of the hosted service. The class's name is the operation's, its members are what is sent.</summary>
public abstract record HostedRequest<TAnswer>
{
    const string c_DeviceHeader = "x-tarvo-deviceid";

    static readonly JsonSerializerSettings s_Sent = new()
    {
        ContractResolver = new CamelCasePropertyNamesContractResolver { NamingStrategy = new CamelCaseNamingStrategy { ProcessDictionaryKeys = false } },
        Converters = [new Newtonsoft.Json.Converters.StringEnumConverter()],
        NullValueHandling = NullValueHandling.Ignore,
    };

    /// <summary>Calls back exactly one of the two, in the game's thread. It can take 20 seconds.</summary>
    public async void Send(Action<TAnswer> onSuccess, Action<PlayFabError>? onError)
    {
        TAnswer answer;
        try
        {
            answer = await Ask();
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
    public async Task<TAnswer> Ask() => await Prepare()();

    /// <summary>For requests that wait for others: sent later, in any thread, but as whoever is signed in now.</summary>
    public Func<Task<TAnswer>> Prepare()
    {
        string service = ServiceAddress.HostedEndpoint ?? TQSettings.Instance.Live()?.HostedEndpointURL
            ?? throw new PlayFabException(new(EPlayFabError.ConnectionError, "There are no settings of the services."));
        var (address, body, headers) = (new Uri(service + GetType().Name), JsonConvert.SerializeObject(this, s_Sent), Headers());
        return async () =>
        {
            try
            {
                return await Task.Run(async () => Read(await JsonWeb.Post(address, body, headers))).ConfigureAwait(JsonWeb.c_Later);
            }
            catch (WebRequestException e)
            {
                throw new PlayFabException(new(EPlayFabError.ConnectionError, e.Error));
            }
            catch (JsonException e)
            {
                throw new PlayFabException(new(EPlayFabError.ConnectionError, $"The answer to {GetType().Name} cannot be read: {e.GetType().Name}"));
            }
        };
    }

    static Dictionary<string, string> Headers() =>
        PlayFabCredentials.SessionTicket.Length > 0 ? new() { ["Authorization"] = $"Player {PlayFabCredentials.SessionTicket}", [c_DeviceHeader] = Device.UniqueIdentifier }
        : PlayFabCredentials.EntityToken.Length > 0 ? new() { ["Authorization"] = $"Server {PlayFabCredentials.EntityToken}" }
        : [];

    static TAnswer Read(string answer)
    {
        using var reader = new JsonTextReader(new StringReader(answer)) { DateParseHandling = DateParseHandling.None };
        var root = JObject.Load(reader);
        var serializer = JsonSerializer.Create(SerializationHelper.SerializerSettings);
        if (root["error"]?.ToObject<Refusal>(serializer) is { } refusal)
            throw new PlayFabException(new(refusal.Code, refusal.Message, refusal.Code == EPlayFabError.ConnectionError ? "" : refusal.Message, refusal.Details));
        return root["data"] is { Type: not JTokenType.Null } data && data.ToObject<TAnswer>(serializer) is { } read ? read : throw new JsonSerializationException("The answer is empty.");
    }

    sealed record Refusal(EPlayFabError Code, string Message, Dictionary<string, List<string>>? Details);
}
