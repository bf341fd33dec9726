using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks.Services;

/// <summary>
/// Kills programs, the services inside of them, while their player buys and saves his team. The next start must find all that was
/// answered, and of the last step everything or nothing; asked again, the last purchase is made once.
/// </summary>
public sealed class PurchaseCrashBenchmark : Benchmark
{
    public const string c_Player = "--buy-and-save";
    const int c_Kills = 200, c_Lumite = 1_000_000, c_Price = 10, c_Crystals = 100, c_Welcome = 200;
    const string c_Device = "phone", c_ToolsKey = "tools";

    public override IEnumerable<Figure> Measure()
    {
        string root = Directory.CreateTempSubdirectory("purchases").FullName, world = Path.Combine(root, "world");
        var (ticket, offer) = Prepare(world);
        int chains = Math.Max(1, Environment.ProcessorCount / 2), broken = 0, steps = 0, between = 0;
        Parallel.For(0, chains, new ParallelOptions { MaxDegreeOfParallelism = chains }, chain =>
        {
            string folder = Path.Combine(root, chain.ToString());
            Directory.CreateDirectory(folder);
            foreach (string file in Directory.GetFiles(world)) File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
            int finished = 0;
            for (int kill = chain; kill < c_Kills + chains; kill += chains)
            {
                var (saved, bought, last) = PlayUntilKilled(folder, ticket, offer, finished, new Random(kill));
                lock (root)
                {
                    if (saved - finished is not (0 or 1) || bought - finished is not (0 or 1) || bought > saved) broken++;
                    if (saved > finished) between++;
                    steps += last - finished;
                }
                finished = last;
            }
        });
        Directory.Delete(root, recursive: true);
        yield return new($"{c_Kills} programs killed while buying and saving: purchases", steps, "");
        yield return new($"{c_Kills} programs killed while buying and saving: in the middle of one", between, "");
        yield return new($"{c_Kills} programs killed while buying and saving: lost or doubled", broken, "", 0);
    }

    /// <summary>
    /// Runs in a program of its own until that is killed. Says what it found, then each step that was answered. It begins with the
    /// step that the program before it got no answer to, as a game does that asks again.
    /// </summary>
    public static void Play(string folder, string ticket, string offer, int finished)
    {
        using var services = new Services(folder, ticket);
        Say($"{services.Saved()} {services.Bought()}");
        for (int step = finished + 1; ; step++)
        {
            services.Save(step);
            services.Buy(offer, step);
            Say(step.ToString());
        }

        static void Say(string line)
        {
            Console.Out.WriteLine(line);
            Console.Out.Flush();
        }
    }

    static (int Saved, int Bought, int Finished) PlayUntilKilled(string folder, string ticket, string offer, int finished, Random random)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        foreach (string argument in new[] { typeof(PurchaseCrashBenchmark).Assembly.Location, c_Player, folder, ticket, offer, finished.ToString() }) start.ArgumentList.Add(argument);
        using var player = Process.Start(start)!;
        int[] found = [.. player.StandardOutput.ReadLine()!.Split(' ').Select(int.Parse)];
        Thread.Sleep(TimeSpan.FromMilliseconds(random.NextDouble() * 300));
        player.Kill();
        // A last line may be cut off: what it would have said is then the step that was going on.
        foreach (string line in player.StandardOutput.ReadToEnd().Split('\n')[..^1]) finished = int.Parse(line);
        player.WaitForExit();
        return (found[0], found[1], finished);
    }

    /// <returns>The player's ticket, and what he buys: shop, item and currency by their ids.</returns>
    static (string Ticket, string Offer) Prepare(string folder)
    {
        using var services = new Services(folder, "");
        services.Ticket = services.Hosted("LoginWithDevice", new { deviceId = c_Device })["sessionTicket"]!.ToString();
        var ids = new Dictionary<string, string>();
        for (string? token = "0"; token != null;)
        {
            var page = services.Hosted("SearchItems", new { continuationToken = token, count = 50 });
            foreach (var item in page["items"]!.AsArray()) ids[item!["alternateIds"]![0]!["value"]!.ToString()] = item["id"]!.ToString();
            token = page["continuationToken"]?.ToString();
        }
        string player = services.Hosted("GetAccountInfo", new { })["playerProfile"]!["playerId"]!.ToString();
        services.Game("mutation ($inboxInput: InboxInput!, $auth: ServerAuthInput!) { result: mailboxSendInbox(inboxInput: $inboxInput, auth: $auth) }",
            new { auth = new { entityToken = c_ToolsKey }, inboxInput = new { playerId = player, title = "For the shop", rewardsList = new[] { new { friendlyId = "Lumite", amount = c_Lumite } } } });
        services.Game("mutation ($auth: UserAuthInput!) { result: mailboxInboxClaimAll(auth: $auth) }", new { auth = new { sessionTicket = services.Ticket, deviceId = c_Device } });
        return (services.Ticket, $"{ids["EssentialShopCurrency"]} {ids["CrystalExchange"]} {ids["Lumite"]}");
    }

    /// <summary>The services over a folder, asked as the game does.</summary>
    sealed class Services : IDisposable
    {
        readonly LocalServer m_Server;
        readonly HttpClient m_Http;

        public Services(string folder, string ticket)
        {
            m_Server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, ToolsKey = c_ToolsKey });
            m_Http = new HttpClient { BaseAddress = m_Server.Address };
            Ticket = ticket;
        }

        public string Ticket { get; set; }

        public void Dispose()
        {
            m_Http.Dispose();
            m_Server.Dispose();
        }

        public void Save(int step) => Hosted("UpdateUserData", new { data = new { SeasonEnds = step.ToString() }, keysToRemove = Array.Empty<string>(), permission = "Public" });
        public int Saved() => int.Parse(Hosted("GetUserData", new { })["data"]!["SeasonEnds"]?["value"]?.ToString() ?? "0");

        public void Buy(string offer, int step)
        {
            string[] ids = offer.Split(' ');
            Hosted("PurchaseItem", new { storeId = ids[0], itemId = ids[1], currencyId = ids[2], price = c_Price, quantity = 1, purchaseId = step.ToString() });
        }

        /// <summary>-1 when price and goods do not agree.</summary>
        public int Bought()
        {
            var stacks = Hosted("GetInventoryItems", new { count = 50 })["items"]!.AsArray().Where(stack => stack!["type"]!.ToString() == "currency").Select(stack => stack!["amount"]!.GetValue<int>()).ToArray();
            int lumite = stacks.Max(), crystals = stacks.Length > 1 ? stacks.Min() : 0, bought = (c_Lumite - lumite) / c_Price;
            return crystals % c_Crystals == 0 && (crystals - bought * c_Crystals) is 0 or c_Welcome ? bought : -1;
        }

        public JsonNode Hosted(string operation, object arguments)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, "hosted/" + operation) { Content = new StringContent(JsonSerializer.Serialize(arguments)) };
            request.Headers.TryAddWithoutValidation("Authorization", "Player " + Ticket);
            request.Headers.TryAddWithoutValidation("x-tarvo-deviceid", c_Device);
            return Answer(m_Http.SendAsync(request).Result)["data"]!;
        }

        public void Game(string query, object variables) => Answer(m_Http.PostAsync("graphql", new StringContent(JsonSerializer.Serialize(new { query, variables }))).Result);

        static JsonNode Answer(HttpResponseMessage message)
        {
            var answer = JsonNode.Parse(message.Content.ReadAsStringAsync().Result)!;
            return answer["error"] == null && answer["errors"] == null ? answer : throw new InvalidOperationException(answer.ToJsonString());
        }
    }
}
