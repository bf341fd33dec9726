using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace PawBrawl.Benchmarks.Services;

/// <summary>Somebody with a program: his connection, from a network address of his own, and who he is to the services.</summary>
sealed class Guest : IDisposable
{
    readonly HttpClient m_Http;
    readonly IPAddress m_Address;
    readonly string m_Device;

    /// <param name="number">Of his network address.</param>
    public Guest(Uri services, int number, string device)
    {
        m_Address = AddressOf(number);
        var handler = new SocketsHttpHandler { ConnectCallback = async (context, stop) => await Connect(m_Address, context.DnsEndPoint.Port, stop) };
        (m_Http, m_Device) = (new HttpClient(handler) { BaseAddress = services }, device);
    }

    public string Id { get; private set; } = "";
    public string Ticket { get; private set; } = "";

    public static Task<Guest> New(Uri services, int number, string device) => new Guest(services, number, device).SignIn();

    public async Task<Guest> SignIn()
    {
        var login = await Ask("LoginWithDevice", new { deviceId = m_Device });
        (Id, Ticket) = (login["playFabId"]!.ToString(), login["sessionTicket"]!.ToString());
        return this;
    }

    public async Task<JsonNode> Ask(string operation, object arguments)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, "hosted/" + operation) { Content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(arguments)) };
        if (Ticket.Length > 0) request.Headers.TryAddWithoutValidation("Authorization", $"Player {Ticket}");
        request.Headers.TryAddWithoutValidation("x-tarvo-deviceid", m_Device);
        using var answer = await m_Http.SendAsync(request);
        return Read(await answer.Content.ReadAsByteArrayAsync(), "data", "error");
    }

    /// <param name="query">With AUTH where the game says who asks.</param>
    public async Task<JsonNode> Query(string query)
    {
        string auth = $"auth: {{sessionTicket: \"{Ticket}\", deviceId: \"{m_Device}\"}}";
        using var answer = await m_Http.PostAsync("graphql", new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(new { query = query.Replace("AUTH", auth) })));
        return Read(await answer.Content.ReadAsByteArrayAsync(), "data", "errors");
    }

    /// <summary>A line on which nothing is said.</summary>
    public Task<Socket> Connect() => Open(m_Address, m_Http.BaseAddress!.Port, default).AsTask();

    public void Dispose() => m_Http.Dispose();

    public static IPAddress AddressOf(int number) => new([127, 0, (byte)(1 + number / 250), (byte)(1 + number % 250)]);

    /// <summary>For a web client whose connections come from there.</summary>
    public static async ValueTask<Stream> Connect(IPAddress from, int port, CancellationToken stop) => new NetworkStream(await Open(from, port, stop), ownsSocket: true);

    static async ValueTask<Socket> Open(IPAddress from, int port, CancellationToken stop)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            // Other systems have but one such address.
            if (OperatingSystem.IsLinux()) socket.Bind(new IPEndPoint(from, 0));
            await socket.ConnectAsync(IPAddress.Loopback, port, stop);
            return socket;
        }
        catch
        {
            // Thousands fail: left to the collector, they take all files that a program may open.
            socket.Dispose();
            throw;
        }
    }

    static JsonNode Read(byte[] text, string good, string bad)
    {
        var answer = JsonNode.Parse(text)!;
        return answer[bad] is { } error ? throw new InvalidOperationException(error.ToJsonString()) : answer[good]!;
    }
}
