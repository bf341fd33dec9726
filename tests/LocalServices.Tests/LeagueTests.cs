namespace PawBrawl.LocalServices.Tests;

public sealed class LeagueTests
{
    /// <summary>In the league's screen, on its board and in the mail at its end; who has as many points as somebody else shares no place with him.</summary>
    [Fact]
    public async Task Everybody_has_the_same_place_wherever_it_is_told()
    {
        using var server = new TestServer();
        var points = new Dictionary<TestPlayer, int>();
        foreach (int mine in new[] { 5000, 4999, 5000, 5001 }) points.Add(await server.NewGuest(), mine);
        server.Server.Backend.Store.Write(data =>
        {
            foreach (var (player, mine) in points) data.Run("UPDATE season_players SET points = ?2, battles = 1 WHERE player = ?1", player.Id, mine);
        });
        TestPlayer[] order = [.. points.OrderByDescending(static entry => entry.Value).ThenBy(static entry => entry.Key.Id, StringComparer.Ordinal).Select(static entry => entry.Key)];

        var board = (await order[0].Ask("zenithLeagueGetLeaderboard")).AsArray();
        Assert.Equal(order.Select(static (player, i) => (player.Id, i + 1)), board.Take(order.Length).Select(static entry => (entry!["playerId"]!.ToString(), entry["rankPosition"]!.GetValue<int>())));
        for (int i = 0; i < order.Length; i++) Assert.Equal(i, (await order[i].Ask("zenithLeague"))["playerProfile"]!["rankPosition"]!.GetValue<int>());

        server.Clock.Now = DateTimeOffset.Parse((await order[0].Ask("zenithLeague"))["seasonEndDate"]!.ToString());
        await order[0].Ask("zenithLeague");
        string[] paid = ["1: 70 + 150", "2: 70 + 100", "3: 70 + 100", "4: 70 + 60"];
        for (int i = 0; i < order.Length; i++)
        {
            var mail = (await order[i].Ask("mailboxInbox")).AsArray().Single(static mail => mail!["title"]!.ToString().EndsWith("is over"))!;
            var lumite = mail["rewardsList"]!.AsArray().Where(static reward => reward!["friendlyId"]!.ToString() == "Lumite").Select(static reward => reward!["amount"]!.ToString());
            Assert.Equal(paid[i], $"{mail["subTitle"]!.ToString().Split("place ")[1]}: {string.Join(" + ", lumite)}");
        }
        server.Clock.Now += TimeSpan.FromDays(14);
        Assert.DoesNotContain(await order[0].List("mailboxInbox", "title"), static title => title.EndsWith("is over"));
    }
}
