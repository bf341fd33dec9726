using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Profiles;

namespace PawBrawl.LocalServices.Tests;

public sealed class OwnersNewsTests
{
    [Fact]
    public async Task The_owner_of_a_server_reads_who_comes_and_goes()
    {
        using var server = new TestServer();
        string[] players = [(await server.NewGuest()).Id, (await server.NewGuest()).Id];
        var store = server.Server.Backend.Store;
        string[] names = [.. players.Select(player => store.Read(data => data.First("SELECT name FROM players WHERE id = ?1", static row => row.Text(0), player))!)];
        using var presence = new Presence(store, server.Clock);
        var told = new List<string>();
        var news = new OwnersNews(presence, store, told.Add);

        foreach (string player in players) presence.Saw(player);
        Look();
        Assert.Equal(2, names.Count(told.Single().Contains));
        // A short gap is nothing to tell.
        server.Clock.Now += TimeSpan.FromSeconds(20);
        presence.Saw(players[0]);
        Look();
        Assert.Single(told);
        server.Clock.Now += TimeSpan.FromSeconds(20);
        Look();
        Assert.Equal($"gone: {names[1]}; 1 player(s) online", told[^1]);
        // Nor is anybody there for a day because the clock was set back by one.
        server.Clock.Now -= TimeSpan.FromDays(1);
        Look();
        Assert.Equal($"gone: {names[0]}; 0 player(s) online", told[^1]);

        void Look()
        {
            for (int beat = 0; beat < OwnersNews.c_Pause; beat++) news.Look();
        }
    }

    /// <summary>Otherwise he hears it from guests who have lost their players, when the copy of the file has gone too.</summary>
    [Fact]
    public async Task He_reads_that_the_key_is_gone_by_which_players_know_his_server()
    {
        using var before = new TestServer();
        await before.NewGuest();
        File.Delete(Path.Combine(before.Folder, "tickets.key"));
        var told = new List<string>();
        using var server = LocalServer.Start(new LocalServerOptions { DataFolder = before.Folder, News = told.Add });
        await server.Ready;
        Assert.Contains("tickets.key is missing", Assert.Single(told));
    }
}
