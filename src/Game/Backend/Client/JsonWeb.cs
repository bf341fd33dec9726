using System.Net;
using System.Net.Http.Headers;
using System.Text;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Backend.Client;

/// <summary>Posts JSON to the services. Who awaits it goes on in the game's thread.</summary>
static class JsonWeb
{
    /// <summary>For what waits for an answer in the game's thread: even one that is there at once comes after the caller has gone on.</summary>
    public const ConfigureAwaitOptions c_Later = ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding;

    /// <summary>In bytes, unpacked. The longest that there are have a hundredth of it.</summary>
    const long c_LongestAnswer = 16 * 1024 * 1024;

    static readonly TimeSpan s_TimeOut = TimeSpan.FromSeconds(20);

    static HttpClient? s_Direct, s_Encrypted, s_ByProxy;

    /// <summary>By what the services are known if they are on another machine, see <see cref="ServicesLine"/>. Nobody else hears anything.</summary>
    public static string? Server { get; set; }

    /// <summary>The answer's text, whatever it says.</summary>
    /// <exception cref="WebRequestException">There was none within 20 seconds, or only a status.</exception>
    public static async Task<string> Post(Uri address, string json, IEnumerable<KeyValuePair<string, string>> headers)
    {
        try
        {
            using var limit = new CancellationTokenSource(s_TimeOut); // the web client's own stops counting at the headers
            using var request = CreateRequest(address, json, headers);
            using var response = await ClientFor(address).SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token).ConfigureAwait(c_Later);
            if (response.Headers.Date is { } sent) ServicesClock.Learn(sent);
            if ((int)response.StatusCode >= 400) throw new HttpRequestException($"HTTP/{response.Version} {(int)response.StatusCode} {response.ReasonPhrase}");
            await response.Content.LoadIntoBufferAsync(c_LongestAnswer, limit.Token);
            return await response.Content.ReadAsStringAsync(limit.Token);
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException)
        {
            throw new WebRequestException(e is OperationCanceledException ? "Request timeout" : e.Message, Secrets.Hide(json));
        }
    }

    static HttpClient ClientFor(Uri address) => address.IsLoopback
        ? s_Direct ??= new HttpClient(new SocketsHttpHandler { UseProxy = false }) { Timeout = Timeout.InfiniteTimeSpan }
        : Server != null ? s_Encrypted ??= new HttpClient(ServicesLine.Connect(static name => name == Server, static reached => ServiceAddress.Number = reached.Address)) { Timeout = Timeout.InfiniteTimeSpan }
        : s_ByProxy ??= new HttpClient(new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.GZip }) { Timeout = Timeout.InfiniteTimeSpan };

    static HttpRequestMessage CreateRequest(Uri address, string json, IEnumerable<KeyValuePair<string, string>> headers)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent(Encoding.UTF8.GetBytes(json)) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        request.Headers.TryAddWithoutValidation("Accept-Language", Localization.Culture);
        foreach (var (name, value) in headers)
        {
            if (name.Equals("Content-Type", StringComparison.OrdinalIgnoreCase)) request.Content.Headers.ContentType = MediaTypeHeaderValue.Parse(value);
            else request.Headers.TryAddWithoutValidation(name, value);
        }
        return request;
    }
}
