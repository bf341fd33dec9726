using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks.Services;

/// <summary>The local services inside this process, asked over HTTP by 500 clients: at the game's own pace, and as fast as they can.</summary>
public sealed class ServicesBenchmark : Benchmark
{
    const int c_Clients = 500;
    const string c_SignIn = "mutation ($input: GuestInput!) { result: authGuest (input: $input) }";
    const string c_Heartbeat = "mutation ($auth: UserAuthInput!) { result: playerProfileHeartbeat (auth: $auth) }";
    const string c_Ping = "mutation ($auth: UserAuthInput!) { result: playerProfileHeartbeatWithNotifications (auth: $auth) { type lastUpdate } }";
    const string c_Mails = "query ($auth: UserAuthInput!) { result: mailboxInbox (auth: $auth) { isRead isClaimed title receivedDate subTitle paragraph id rewardsList { friendlyId amount } } }";
    const string c_Skins = "query ($auth: UserAuthInput!) { result: checkPlayerNFTSkinsUpdate (auth: $auth) { hasUpdates } }";

    /// <summary>What a game in the lobby asks for, and every how many seconds.</summary>
    static readonly (string Query, int Period)[] s_Polls = [(c_Heartbeat, 3), (c_Ping, 10), (c_Mails, 30), (c_Skins, 300)];

    static readonly string[] s_Data = ["SearchItems", "GetInventoryItems", "GetTitleData", "GetUserData", "GetUserReadOnlyData", "ListBuildAliases"];

    public override IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        var start = Stopwatch.StartNew();
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder }))
        {
            yield return new("services: start until the address is known", start.Elapsed.TotalMilliseconds, "ms", 500);
            server.Ready.Wait();
            yield return new("services: start until a new world is ready", start.Elapsed.TotalMilliseconds, "ms");

            // Each from a network address of its own, as players are.
            int connections = 0;
            var handler = new SocketsHttpHandler
            {
                MaxConnectionsPerServer = c_Clients, ConnectCallback = (context, stop) => Guest.Connect(Guest.AddressOf(Interlocked.Increment(ref connections) % c_Clients), context.DnsEndPoint.Port, stop),
            };
            using var http = new HttpClient(handler) { BaseAddress = server.Address };
            var signIns = Stopwatch.StartNew();
            var clients = Task.WhenAll(Enumerable.Range(0, c_Clients).Select(i => SignIn(http, $"device {i}"))).Result;
            yield return new("services: new guests a second", c_Clients / signIns.Elapsed.TotalSeconds, "/s");

            var loads = new ConcurrentBag<double>();
            Task.WhenAll(clients.Select(client => LoadAll(http, client, loads))).Wait();
            yield return new($"services: all data of {c_Clients} players who come at once, the last of them", loads.Max(), "ms");

            foreach (var figure in Run("polling as the game does", clients, TimeSpan.FromSeconds(15), (auth, stop, times) => Poll(http, auth, stop, times), longestMedian: 5)) yield return figure;
            foreach (var figure in Run("flat out", clients, TimeSpan.FromSeconds(6), (auth, stop, times) => Hurry(http, auth, stop, times))) yield return figure;
        }
        Directory.Delete(folder, recursive: true);
    }

    static IEnumerable<Figure> Run(string name, object[] clients, TimeSpan duration, Func<object, CancellationToken, ConcurrentBag<double>, Task> work, double? longestMedian = null)
    {
        var times = new ConcurrentBag<double>();
        using var stop = new CancellationTokenSource(duration);
        Task.WhenAll(clients.Select(auth => Task.Run(() => work(auth, stop.Token, times)))).Wait();
        var sorted = times.Order().ToArray();
        yield return new($"services: {c_Clients} clients {name}, median answer", sorted[sorted.Length / 2], "ms", longestMedian);
        yield return new($"services: {c_Clients} clients {name}, 99th percentile", sorted[sorted.Length * 99 / 100], "ms", 10 * longestMedian);
        yield return new($"services: {c_Clients} clients {name}, answers", sorted.Length / duration.TotalSeconds, "/s");
    }

    static async Task Poll(HttpClient http, object auth, CancellationToken stop, ConcurrentBag<double> times) => await Task.WhenAll(s_Polls.Select(async poll =>
    {
        try
        {
            await Task.Delay(Random.Shared.Next(poll.Period * 1000), stop);
            while (true)
            {
                await Ask(http, poll.Query, auth, times);
                await Task.Delay(poll.Period * 1000, stop);
            }
        }
        catch (OperationCanceledException)
        {
        }
    }));

    /// <summary>The same mixture without pauses.</summary>
    static async Task Hurry(HttpClient http, object auth, CancellationToken stop, ConcurrentBag<double> times)
    {
        for (var second = 0; !stop.IsCancellationRequested; second++)
            foreach (var (query, period) in s_Polls)
                if (second % period == 0 && !stop.IsCancellationRequested) await Ask(http, query, auth, times);
    }

    /// <summary>What a game asks for after each sign-in, all at once.</summary>
    static async Task LoadAll(HttpClient http, object auth, ConcurrentBag<double> times)
    {
        var clock = Stopwatch.StartNew();
        var who = JsonSerializer.SerializeToNode(auth)!;
        await Task.WhenAll(s_Data.Select(async operation =>
        {
            string? token = null;
            do
            {
                using var request = new HttpRequestMessage(HttpMethod.Post, "hosted/" + operation) { Content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(new { continuationToken = token })) };
                request.Headers.TryAddWithoutValidation("Authorization", $"Player {who["sessionTicket"]}");
                request.Headers.TryAddWithoutValidation("x-tarvo-deviceid", who["deviceId"]!.ToString());
                using var answer = await http.SendAsync(request);
                var data = JsonNode.Parse(await answer.Content.ReadAsStreamAsync())!["data"] ?? throw new InvalidOperationException(operation);
                token = data["continuationToken"]?.ToString();
            }
            while (token != null);
        }));
        times.Add(clock.Elapsed.TotalMilliseconds);
    }

    static async Task<object> SignIn(HttpClient http, string device)
    {
        var login = await Post(http, c_SignIn, new { input = new { deviceId = device } });
        return new { sessionTicket = login["data"]!["result"]!["sessionTicket"]!.ToString(), deviceId = device };
    }

    static async Task Ask(HttpClient http, string query, object auth, ConcurrentBag<double> times)
    {
        var clock = Stopwatch.StartNew();
        var answer = await Post(http, query, new { auth });
        times.Add(clock.Elapsed.TotalMilliseconds);
        if (answer["errors"] != null) throw new InvalidOperationException(answer.ToJsonString());
    }

    static async Task<JsonNode> Post(HttpClient http, string query, object variables)
    {
        using var answer = await http.PostAsync("graphql", new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(new { query, variables })));
        return JsonNode.Parse(await answer.Content.ReadAsStreamAsync())!;
    }
}
