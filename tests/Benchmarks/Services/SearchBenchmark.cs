using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;
using PawBrawl.Online.Boot;

namespace PawBrawl.Benchmarks.Services;

/// <summary>200 players of all strengths press Play at once. And how soon a player alone is let into a match, on a server that waits.</summary>
public sealed class SearchBenchmark : Benchmark
{
    const int c_Players = 200, c_Rooms = 3, c_GivesUpAfter = 12;
    const double c_Weakest = -50, c_Strongest = 45;

    sealed record Player(HttpClient Http, string Id, string Ticket, string Device, double Rating)
    {
        public Task<JsonNode> Ask(string operation, object arguments) => SearchBenchmark.Ask(Http, operation, arguments, $"Player {Ticket}", Device);
    }

    sealed record Found(string Match, double Rating, double Seconds);

    public override IEnumerable<Figure> Measure()
    {
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        foreach (var figure in MeasureSearch(Path.Combine(folder, "search"))) yield return figure;
        yield return new("search: a room on a waiting server, request to open", MeasureRoom(Path.Combine(folder, "room")), "s", 1);
        Directory.Delete(folder, recursive: true);
    }

    static IEnumerable<Figure> MeasureSearch(string folder)
    {
        var launcher = new OpenAtOnce();
        using var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, Launcher = launcher });
        using var http = new HttpClient(new SocketsHttpHandler { MaxConnectionsPerServer = 2 * c_Players }) { BaseAddress = server.Address };
        launcher.Http = http;
        var players = Task.WhenAll(Enumerable.Range(0, c_Players).Select(i => SignIn(http, i))).Result;
        SetRatings(folder, players);

        using var process = Process.GetCurrentProcess();
        var before = process.TotalProcessorTime;
        var found = Task.WhenAll(players.Select(Search)).Result.OfType<Found>().ToList();
        process.Refresh();
        double work = (process.TotalProcessorTime - before).TotalMilliseconds;

        var waits = found.Select(seat => seat.Seconds).Order().ToList();
        var matches = found.GroupBy(seat => seat.Match).ToList();
        var spreads = matches.Select(match => match.Max(seat => seat.Rating) - match.Min(seat => seat.Rating)).Order().ToList();
        // After the last full match one or two may be left. When nobody else is there their games play against bots.
        yield return new($"search: of {c_Players} players, those without a match", c_Players - found.Count, "", 2);
        yield return new("search: median wait", waits[waits.Count / 2], "s", 5);
        // Mostly 3.7. Two are left over when all others play; once in thirty times they are so unlike in strength that they find each other late, or just before they give up.
        yield return new("search: longest wait", waits[^1], "s", c_GivesUpAfter + 0.5);
        yield return new("search: players a match", (double)found.Count / matches.Count, "");
        yield return new($"search: best to worst of a match, of {c_Strongest - c_Weakest} points, median", spreads[spreads.Count / 2], "", 8);
        yield return new("search: processor time of services and players, for each", work / c_Players, "ms", 50);
    }

    static async Task<Found?> Search(Player player)
    {
        var clock = Stopwatch.StartNew();
        var attributes = new { PlayerCount = 1, Latencies = new[] { new { Region = "WestEurope", Latency = 20 } }, GameVersion = "1", ArenaGameModes = new[] { "TeamVersus", "FreeForAll" } };
        string ticketId = (await player.Ask("CreateMatchmakingTicket", new { queueName = "Main", creator = new { attributes }, giveUpAfterSeconds = c_GivesUpAfter }))["ticketId"]!.ToString();
        while (true)
        {
            var ticket = await player.Ask("GetMatchmakingTicket", new { queueName = "Main", ticketId });
            if (ticket["status"]!.ToString() == "Matched") return new(ticket["matchId"]!.ToString(), player.Rating, clock.Elapsed.TotalSeconds);
            if (ticket["status"]!.ToString() == "Canceled") return null;
        }
    }

    /// <summary>Nobody is new: the matches of guests who all come from one address get half of a machine's servers only. Theirs need one with six cores.</summary>
    static void SetRatings(string folder, Player[] players)
    {
        using var data = new SqliteConnection($"Data Source={Path.Combine(folder, "services.db")};Pooling=False");
        data.Open();
        using var all = data.BeginTransaction();
        foreach (var player in players)
        {
            using var change = new SqliteCommand("UPDATE players SET rating = $rating, battles = 1 WHERE id = $id", data, all);
            change.Parameters.AddWithValue("$rating", player.Rating);
            change.Parameters.AddWithValue("$id", player.Id);
            change.ExecuteNonQuery();
        }
        all.Commit();
    }

    /// <summary>The middle of a few, each after the services have made the next server ready.</summary>
    static double MeasureRoom(string folder)
    {
        using var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, Launcher = LocalProcesses.Beside("127.0.0.1", folder) });
        using var http = new HttpClient { BaseAddress = server.Address };
        var times = new double[c_Rooms];
        for (int i = 0; i < c_Rooms; i++)
        {
            var player = SignIn(http, i).Result;
            // Its game says that it is there, so a server is started for it.
            for (int second = 0; second < 15; second++)
            {
                _ = http.PostAsJsonAsync("graphql", new { query = "mutation ($auth: UserAuthInput!) { playerProfileHeartbeat (auth: $auth) }", variables = new { auth = new { sessionTicket = player.Ticket, deviceId = player.Device } } }).Result;
                Thread.Sleep(1000);
            }
            var clock = Stopwatch.StartNew();
            _ = player.Ask("RequestMultiplayerServer", new { buildAlias = "main", preferredRegions = new[] { "WestEurope" }, sessionId = Guid.NewGuid(), initialPlayers = new[] { player.Id }, sessionCookie = "{}", version = Revision.NetworkVersion }).Result;
            times[i] = clock.Elapsed.TotalSeconds;
        }
        return times.Order().ElementAt(c_Rooms / 2);
    }

    /// <summary>Evenly from the weakest to the strongest there are.</summary>
    static async Task<Player> SignIn(HttpClient http, int number)
    {
        string device = $"device {number}";
        var login = await Ask(http, "LoginWithDevice", new { deviceId = device }, null, device);
        return new(http, login["playFabId"]!.ToString(), login["sessionTicket"]!.ToString(), device, c_Weakest + (c_Strongest - c_Weakest) * number / c_Players);
    }

    static async Task<JsonNode> Ask(HttpClient http, string operation, object? arguments, string? who, string device = "")
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, "hosted/" + operation) { Content = JsonContent.Create(arguments ?? new { }, options: JsonSerializerOptions.Default) };
        request.Headers.TryAddWithoutValidation("Authorization", who);
        request.Headers.TryAddWithoutValidation("x-tarvo-deviceid", device);
        using var answer = await http.SendAsync(request);
        var result = JsonNode.Parse(await answer.Content.ReadAsStreamAsync())!;
        return result["data"] ?? throw new InvalidOperationException($"{operation}: {result["error"]}");
    }

    /// <summary>Match servers without any match, to measure the search alone.</summary>
    sealed class OpenAtOnce : IServerLauncher
    {
        public HttpClient Http { get; set; } = null!;

        public async Task Run(ServerTerms terms, CancellationToken stop)
        {
            string who = $"Server {terms.Token}";
            JsonNode? order = null;
            while (order == null) order = (await Ask(Http, "AwaitMatch", null, who))["order"];
            await Ask(Http, "OpenMatch", new { name = $"{order["sessionId"]}@1", region = terms.Region, address = "arena:7" }, who);
        }
    }
}
