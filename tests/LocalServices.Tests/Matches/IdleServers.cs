using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Match servers that do nothing but say that they are open and that the fight begins. The first may die when it hears what it is for.</summary>
sealed class IdleServers : IServerLauncher
{
    readonly ConcurrentQueue<JsonNode> m_Orders = [];

    public TestServer Services { get; set; } = null!;
    public bool DiesOnce { get; set; }
    public string Version { get; init; } = "";

    /// <summary>Who never comes to his match.</summary>
    public string? Absent { get; set; }

    /// <summary>What the open ones were told, in this order.</summary>
    public JsonNode[] Orders => [.. m_Orders];

    public async Task Run(ServerTerms terms, CancellationToken stop)
    {
        string who = "Server " + terms.Token;
        while (!stop.IsCancellationRequested)
        {
            if ((await Services.Hosted("AwaitMatch", new { version = Version }, who))["order"] is not { } order) continue;
            if (DiesOnce)
            {
                DiesOnce = false;
                return;
            }
            m_Orders.Enqueue(order);
            await Services.Hosted("OpenMatch", new { name = $"{order["sessionId"]}@1", region = terms.Region, address = "arena:7" }, who);
            await Services.Hosted("BeginMatch", new { session = order["sessionId"], players = order["players"]!.AsArray().Select(static player => player!.ToString()).Where(player => player != Absent) }, who);
            await Task.Delay(Timeout.Infinite, stop);
        }
    }
}
