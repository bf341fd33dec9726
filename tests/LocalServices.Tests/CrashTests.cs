using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace PawBrawl.LocalServices.Tests;

public class CrashTests
{
    const int c_Crystals = 7;

    /// <summary>The program that runs alone is killed while battles are settled; each of them must have happened whole or not at all.</summary>
    [Fact]
    public async Task A_kill_between_two_writes_loses_and_doubles_nothing()
    {
        var stop = TestContext.Current.CancellationToken;
        var folder = Directory.CreateTempSubdirectory("services").FullName;
        var (reported, answered) = (new ConcurrentBag<string>(), new ConcurrentBag<string>());
        JsonNode login;
        var process = Process.Start(new ProcessStartInfo("dotnet",
            [typeof(LocalServer).Assembly.Location, "--DataFolder", folder, "--Port", "0", "--ToolsKey", TestServer.ToolsKey]) { RedirectStandardOutput = true })!;
        try
        {
            using var http = new HttpClient { BaseAddress = new Uri((await process.StandardOutput.ReadLineAsync(stop))!.Split(' ')[^1]) };
            login = (await Ask(http, "mutation ($input: GuestInput!) { result: authGuest(input: $input) }", new { input = new { deviceId = "phone" } }))!;
            await Task.WhenAll(Enumerable.Range(0, 8).Select(async worker =>
            {
                for (var i = 0; ; i++)
                {
                    var battle = $"{worker}-{i}";
                    reported.Add(battle);
                    try
                    {
                        await Ask(http, "mutation ($outcome: BattleOutcomeInput!, $auth: ServerAuthInput!) { result: battleSettle(outcome: $outcome, auth: $auth) }",
                            Report(battle, login["playFabId"]!.ToString()));
                    }
                    catch (HttpRequestException)
                    {
                        return;
                    }
                    answered.Add(battle);
                    if (answered.Count == 60) process.Kill();
                }
            }));
        }
        finally
        {
            process.Kill();
            await process.WaitForExitAsync(stop);
        }

        var server = new TestServer(folder);
        var player = await server.NewGuest("phone");
        var settled = await Battles();
        Assert.InRange(settled, answered.Count, reported.Count);
        Assert.Equal(settled * c_Crystals, player.Owned("Crystal"));

        foreach (var battle in reported) await server.Ask("battleSettle", Report(battle, player.Id));
        Assert.Equal((reported.Count, reported.Count * c_Crystals), (await Battles(), player.Owned("Crystal")));

        server.Dispose();
        Directory.Delete(folder, recursive: true);

        async Task<int> Battles() => (await player.Ask("playerProfileGetMine"))["zenithLeagueSeasonsPlayerData"]!.AsArray().Sum(season => season!["numberOfBattles"]!.GetValue<int>());
    }

    static object Report(string battle, string player) => new
    {
        auth = new { entityToken = TestServer.ToolsKey },
        outcome = new { battleId = battle, players = new[] { new[] { new { playerId = player, numberOfCrystals = c_Crystals, mmrChange = 1, performanceScore = 1 } } } },
    };

    static async Task<JsonNode?> Ask(HttpClient http, string query, object variables)
    {
        using var answer = await http.PostAsync("graphql", new StringContent(JsonSerializer.Serialize(new { query, variables })));
        return JsonNode.Parse(await answer.Content.ReadAsStringAsync())!["data"]!["result"];
    }
}
