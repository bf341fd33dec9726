using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.Security;
using System.Net.Sockets;
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.Benchmarks.Services;

/// <summary>300 players who play, and ten guests who do all they can against them, each from a network address of his own.</summary>
public sealed class StrangersBenchmark : Benchmark
{
    const int c_Players = 300, c_Class = 30, c_Hostile = 10, c_Matches = 15, c_LoopsEach = 6, c_Seconds = 20;
    const string c_Region = "WestEurope";

    static readonly byte[] s_Greeting = Greet();

    /// <summary>The first argument of the program in which the hostile ones are.</summary>
    public const string c_Attacker = "--attack";

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        var launcher = new IdleServers();
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, Launcher = launcher, Log = static _ => { } }))
        {
            server.Ready.Wait();
            launcher.Http = new HttpClient { BaseAddress = server.Address };
            var players = Task.WhenAll(Enumerable.Range(0, c_Players).Select(i => Guest.New(server.Address, i, $"device {i}"))).Result;
            foreach (var figure in Run("alone", players, null, folder)) yield return figure;
            // All at the same moment, from one address.
            var pupils = Task.WhenAll(Enumerable.Range(0, c_Class).Select(i => Guest.New(server.Address, c_Players + c_Hostile, $"pupil {i}"))).Result;
            foreach (var figure in Run("behind one address", pupils, null, folder)) yield return figure;
            foreach (var figure in Run($"beside {c_Hostile} hostile guests", players, server.Address, folder)) yield return figure;
            foreach (var player in players.Concat(pupils)) player.Dispose();
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>As fast as they can, in a program of their own: what that costs is not the services' business.</summary>
    public static int Attack(Uri services)
    {
        using (var self = Process.GetCurrentProcess()) self.PriorityClass = ProcessPriorityClass.BelowNormal;
        int attacks = 0;
        var guests = Task.WhenAll(Enumerable.Range(0, c_Hostile).Select(i => Guest.New(services, c_Players + i, $"device {c_Players + i}"))).Result;
        using (var stop = new CancellationTokenSource(TimeSpan.FromSeconds(c_Seconds)))
            Task.WaitAll(guests.SelectMany(guest => Attacks(guest).SelectMany(attack => Enumerable.Repeat(attack, c_LoopsEach))).Select(attack => Task.Run(async () =>
            {
                while (!stop.IsCancellationRequested)
                {
                    try { await attack(); }
                    catch (Exception e) when (e is InvalidOperationException or HttpRequestException or TaskCanceledException or SocketException) { }
                    Interlocked.Increment(ref attacks);
                }
            })));
        Console.WriteLine(attacks);
        return 0;
    }

    /// <param name="attacked">None leaves the players among themselves.</param>
    static IEnumerable<Figure> Run(string name, Guest[] players, Uri? attacked, string folder)
    {
        long memory = GC.GetTotalMemory(forceFullCollection: true), disk = SizeOf(folder);
        var times = new ConcurrentBag<(double Time, string What)>();
        var faults = new ConcurrentBag<string>();
        string attacks = "0";
        using (var attacker = attacked != null ? Process.Start(new ProcessStartInfo(Environment.ProcessPath!, [typeof(StrangersBenchmark).Assembly.Location, c_Attacker, attacked.ToString()]) { RedirectStandardOutput = true }) : null)
        {
            using (var stop = new CancellationTokenSource(TimeSpan.FromSeconds(c_Seconds)))
                Task.WhenAll(players.Select((player, i) => Task.Run(() => Play(player, i, players.Length / c_Matches, stop.Token, times, faults)))).Wait();
            if (attacker != null)
            {
                attacks = attacker.StandardOutput.ReadToEnd();
                attacker.WaitForExit();
                if (attacker.ExitCode != 0) throw new InvalidOperationException($"The hostile program ended with {attacker.ExitCode}: what was measured beside it says nothing.");
            }
        }
        var sorted = times.OrderBy(static entry => entry.Time).ToList();
        foreach (string fault in faults.Distinct().Take(3)) Console.Error.WriteLine(fault);
        Console.Error.WriteLine($"Longest: {string.Join(", ", sorted.TakeLast(5).Select(static entry => $"{entry.What} {entry.Time:0} ms"))}");
        yield return new($"strangers: {players.Length} players {name}, answers not got", faults.Count, "", 0);
        yield return new($"strangers: {players.Length} players {name}, median", sorted[sorted.Count / 2].Time, "ms");
        yield return new($"strangers: {players.Length} players {name}, longest", sorted[^1].Time, "ms", 1000);
        if (attacked == null) yield break;
        yield return new("strangers: what the hostile ones asked for", double.Parse(attacks) / c_Seconds, "/s");
        yield return new("strangers: memory that they took", (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1048576.0, "MB", 100);
        yield return new("strangers: disk that they took", (SizeOf(folder) - disk) / 1048576.0, "MB", 300);
    }

    /// <summary>He is seen to be there, looks at his mails, saves his team, and now and then goes into a match. What he saved last must be there in the end.</summary>
    /// <param name="each">One of so many goes into a match now and then.</param>
    static async Task Play(Guest player, int number, int each, CancellationToken stop, ConcurrentBag<(double, string)> times, ConcurrentBag<string> faults)
    {
        string saved = "";
        try { await Task.Delay(number * 3000 / c_Players, stop); }
        catch (OperationCanceledException) { }
        for (int round = 0; !stop.IsCancellationRequested; round++)
        {
            await Try("heartbeat", () => player.Query("mutation { playerProfileHeartbeat(AUTH) }"));
            if (round % 3 == 0) await Try("mails", () => player.Query("{ mailboxInbox(AUTH) { id title isRead } }"));
            if (round % 3 == 1) await Try("save", () => player.Ask("UpdateUserData", new { data = new Dictionary<string, string> { ["SeasonEnds"] = saved = $"{{\"at\":{round}}}" } }));
            if (round % 3 == 2 && number % each == 0) await Try("server", () => RequestServer(player));
            try { await Task.Delay(3000, stop); }
            catch (OperationCanceledException) { }
        }
        await Try("data", async () => (await player.Ask("GetUserData", new { }))["data"]!["SeasonEnds"]!["value"]!.ToString() is var found && found == saved ? "" : throw new InvalidOperationException($"{found} in place of {saved}"));

        async Task Try(string what, Func<Task<JsonNode>> ask)
        {
            var clock = Stopwatch.StartNew();
            try { await ask(); }
            catch (Exception e) when (e is InvalidOperationException or HttpRequestException or TaskCanceledException) { faults.Add($"{what}: {e.Message}"); }
            times.Add((clock.Elapsed.TotalMilliseconds, what));
        }
    }

    static IEnumerable<Func<Task>> Attacks(Guest guest)
    {
        string book = new('x', 99_000), leaderboards = "{ zenithLeagueGetLeaderboard(AUTH) { playerId level avatarSkyn } }";
        // All of them are compared with all, and anew at each level.
        string twins = $"{{ hello }} fragment F on PublicProfile {{ {string.Concat(Enumerable.Repeat("... { ", 15))}{string.Concat(Enumerable.Range(0, 500).Select(static i => $"x: a{i} "))}{new string('}', 16)}";
        string faults = $"{{ hello(a: {{ {string.Concat(Enumerable.Repeat("a:1 ", 250))} }}) {string.Concat(Enumerable.Repeat("ticket", 3000))} }}";
        int[][] nothing = [.. Enumerable.Repeat(Array.Empty<int>(), 80_000)];
        yield return () => guest.Query(leaderboards);
        yield return () => guest.Query($"{twins} # {Guid.NewGuid()}");
        yield return () => guest.Query(faults);
        yield return () => guest.Ask("GetUserData", new { nothing });
        yield return () => Hold([]);
        yield return () => Hold(s_Greeting);
        yield return Knock;
        yield return () => guest.Ask("UpdateUserData", new { data = new Dictionary<string, string> { [$"{Random.Shared.Next(100)}"] = book } });
        yield return () => Search(Guid.NewGuid() + book);
        yield return () => Search(c_Region);
        yield return () => RequestServer(guest);
        yield return () => guest.Ask("OpenParty", new { name = $"{Guid.NewGuid()}", region = "eu", version = "1", mostPlayers = 3, partyType = 1, isNew = true });
        yield return () => guest.Ask("LoginWithEmail", new { email = $"{Guid.NewGuid()}@example.org", password = "12345678", deviceId = "d" });
        yield return () => guest.Ask("LoginWithDevice", new { deviceId = Guid.NewGuid() });
        yield return () => guest.Query($"mutation {{ partyInvite(AUTH, partyId: \"{Guid.NewGuid()}\", partyType: Squad, friendsIds: []) {{ id }} }}");
        yield return () => guest.Query($"{{ playerProfileSearch(AUTH, search: \"\", category: RANK, ascending: false, offset: 0, limit: 50) {{ profiles {{ playFabId }} }} }} # {Guid.NewGuid()}");

        // Says nothing on a hundred lines, or the first word of an encrypted one and no more.
        async Task Hold(byte[] word)
        {
            var lines = Enumerable.Range(0, 100).Select(async _ =>
            {
                var line = await guest.Connect();
                await line.SendAsync(word);
                return line;
            }).ToList();
            await Task.Delay(1000);
            foreach (var line in lines)
            {
                try { (await line).Dispose(); }
                catch (SocketException) { }
            }
        }

        // Opens one line after the other for nothing.
        async Task Knock()
        {
            for (int i = 0; i < 1000; i++) (await guest.Connect()).Dispose();
        }

        Task Search(string region) => guest.Ask("CreateMatchmakingTicket", new { queueName = $"{Guid.NewGuid()}", giveUpAfterSeconds = 600, creator = new { attributes = new { Latencies = new[] { new { Region = region, Latency = 1 } }, GameVersion = "1", ArenaGameModes = new[] { "TeamVersus" } } } });
    }

    static byte[] Greet()
    {
        using var said = new MemoryStream();
        using var line = new SslStream(said, leaveInnerStreamOpen: true);
        try { line.AuthenticateAsClient("nobody"); }
        catch (IOException) { } // has no answer
        return said.ToArray();
    }

    static Task<JsonNode> RequestServer(Guest guest) =>
        guest.Ask("RequestMultiplayerServer", new { buildAlias = "main", preferredRegions = new[] { c_Region }, sessionId = Guid.NewGuid(), initialPlayers = new[] { guest.Id }, sessionCookie = "{}" });

    static long SizeOf(string folder) => new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(static file => file.Length);

    /// <summary>Match servers that wait for players who never come.</summary>
    sealed class IdleServers : IServerLauncher
    {
        public HttpClient Http { get; set; } = null!;

        public async Task Run(ServerTerms terms, CancellationToken stop)
        {
            JsonNode? order = null;
            while (order == null) order = (await Ask("AwaitMatch", new { }))["order"];
            await Ask("OpenMatch", new { name = $"{order["sessionId"]}@1", region = terms.Region, address = "arena:7" });
            try { await Task.Delay(TimeSpan.FromSeconds(30), stop); }
            catch (OperationCanceledException) { }

            async Task<JsonNode> Ask(string operation, object arguments)
            {
                using var request = new HttpRequestMessage(HttpMethod.Post, "hosted/" + operation) { Content = new ByteArrayContent(JsonSerializer.SerializeToUtf8Bytes(arguments)) };
                request.Headers.TryAddWithoutValidation("Authorization", $"Server {terms.Token}");
                using var answer = await Http.SendAsync(request, stop);
                return JsonNode.Parse(await answer.Content.ReadAsStreamAsync(stop))!["data"]!;
            }
        }
    }
}
