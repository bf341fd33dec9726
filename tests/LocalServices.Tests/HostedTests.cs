/*
 * Sends requests to the hosted interface of a running server and checks answers, refusals and what
 * is stored afterwards. Each test starts a TestServer of its own, so nothing is shared between
 * them. NewGuest signs a player in, and his Hosted calls go out under his ticket and device, while
 * server.Hosted sends no ticket unless one is given. Both throw RefusedException when the service
 * refuses, and Refusal turns that into the code to compare. Post hands back the raw answer
 * instead, errors included. Time passes for the services when a test moves server.Clock.
 */
using System.Net;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.LocalServices.Tests;

/// <summary>The interface that stands in for the hosted service.</summary>
public class HostedTests
{
    [Fact]
    public async Task Players_ask_about_themselves_and_match_servers_about_anybody()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        await ada.Hosted("UpdateUserData", new { data = new { BuddiesTeam = "{}" }, permission = "Public" });
        await ada.Hosted("UpdateUserData", new { data = new { Secret = "1" }, permission = "Private" });
        // A match server signs its requests with this in place of a player's ticket.
        var host = "Server " + server.Server.RegisterMatchServer("room-1");

        string[] operations = ["GetUserData", "GetUserReadOnlyData", "GetAccountInfo", "GetInventoryItems"];
        foreach (var operation in operations)
        {
            // The texts are compared whole, so an answer may not depend on who asks: the player
            // gets his own without naming an id, the match server names his.
            var mine = (await ada.Hosted(operation)).ToJsonString();
            Assert.Equal(mine, (await server.Hosted(operation, new { playFabId = ada.Id }, host)).ToJsonString());
            Assert.Equal("UNAUTHENTICATED", await Refusal(server.Hosted(operation, new { playFabId = ada.Id })));
            Assert.Equal("UNAUTHENTICATED", await Refusal(server.Hosted(operation, new { playFabId = ada.Id }, "Server made-up")));
            // Ben is signed in, so he is told NOT_ALLOWED and not UNAUTHENTICATED. GetUserData is
            // left out because it does answer other players, with the public entries alone, as
            // checked after the loop.
            if (operation != "GetUserData") Assert.Equal("NOT_ALLOWED", await Refusal(ben.Hosted(operation, new { playFabId = ada.Id })));
        }
        Assert.Equal(["BuddiesTeam"], (await ben.Hosted("GetUserData", new { playFabId = ada.Id }))["data"]!.AsObject().Select(entry => entry.Key));
        // A match server reads for anybody but changes nothing: for writing, its key counts as no
        // sign-in at all.
        Assert.Equal("UNAUTHENTICATED", await Refusal(server.Hosted("UpdateUserData", new { data = new { Secret = "2" } }, host)));

        // The clock of a machine may be set while a match runs. What an earlier run of the services has left behind may not ask for ever.
        server.Clock.Now += TimeSpan.FromDays(7);
        await server.Hosted("GetUserData", new { playFabId = ada.Id }, host);
        // The key has outlived seven days up to here. LimitEarlier does not end it at once, as the
        // next request still succeeds, but seven hours later it is refused.
        server.Server.Backend.Store.Write(data => MatchServers.LimitEarlier(data, server.Clock.Now));
        await server.Hosted("GetUserData", new { playFabId = ada.Id }, host);
        server.Clock.Now += TimeSpan.FromHours(7);
        Assert.Equal("UNAUTHENTICATED", await Refusal(server.Hosted("GetUserData", new { playFabId = ada.Id }, host)));
    }

    [Fact]
    public async Task New_data_and_the_removal_of_the_old_are_stored_together()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        await player.Hosted("UpdateUserData", new { data = new { Old = "1" } });
        // Only Long is at fault here. Were the entries stored one by one, New might be written or
        // Old removed before the refusal.
        var tooLong = new { data = new { New = "2", Long = new string('a', 100_001) }, keysToRemove = new[] { "Old" } };
        Assert.Equal("INVALID_REQUEST", await Refusal(player.Hosted("UpdateUserData", tooLong)));
        // One comparison covers both halves: New was not added and Old was not removed.
        Assert.Equal(["Old"], await Keys());
        await player.Hosted("UpdateUserData", new { data = new { New = "2" }, keysToRemove = new[] { "Old" } });
        Assert.Equal(["New"], await Keys());

        async Task<IEnumerable<string>> Keys() => (await player.Hosted("GetUserData"))["data"]!.AsObject().Select(entry => entry.Key);
    }

    [Fact]
    public async Task A_custom_id_finds_its_player_again_and_nobody_elses()
    {
        using var server = new TestServer();
        var login = new { customId = "made-up-and-secret-1", createAccount = true, deviceId = "phone" };
        var player = new TestPlayer(server, "phone", await server.Hosted("LoginWithCustomId", login));
        // With createAccount false a login can only find an account, never begin one, so the same
        // id proves that the first login was remembered.
        Assert.Equal(player.Id, (await server.Hosted("LoginWithCustomId", login with { createAccount = false }))["playFabId"]!.ToString());
        Assert.Equal("NOT_FOUND", await Refusal(server.Hosted("LoginWithCustomId", login with { customId = "made-up-and-secret-2", createAccount = false })));
        // This copy keeps createAccount true, so the id itself is refused and not the lack of an
        // account.
        Assert.Equal("INVALID_REQUEST", await Refusal(server.Hosted("LoginWithCustomId", login with { customId = "1" })));

        var other = await server.NewGuest("tablet");
        Assert.Equal("LINKED_ALREADY", await Refusal(other.Hosted("LinkCustomId", new { customId = login.customId })));
        // A further id is added to the earlier one and does not replace it: the loop below signs
        // in with both.
        await player.Hosted("LinkCustomId", new { customId = "made-up-and-secret-3" });
        foreach (var customId in new[] { login.customId, "made-up-and-secret-3" })
            Assert.Equal(player.Id, (await server.Hosted("LoginWithCustomId", login with { customId = customId, createAccount = false }))["playFabId"]!.ToString());

        // Ids 4, 5 and 6 join 1 and 3, which is more than a player keeps: afterwards the first no
        // longer finds him and the newest does. The minute between them sets the links apart in
        // time.
        for (int i = 4; i < 7; i++)
        {
            server.Clock.Now += TimeSpan.FromMinutes(1);
            await player.Hosted("LinkCustomId", new { customId = $"made-up-and-secret-{i}" });
        }
        Assert.Equal("NOT_FOUND", await Refusal(server.Hosted("LoginWithCustomId", login with { createAccount = false })));
        await server.Hosted("LoginWithCustomId", login with { customId = "made-up-and-secret-6", createAccount = false });
    }

    [Fact]
    public async Task The_whole_catalog_comes_page_by_page()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var items = new List<System.Text.Json.Nodes.JsonNode>();
        // No token asks for the first page, and a page without one is the last.
        string? token = null;
        do
        {
            var page = await player.Hosted("SearchItems", new { continuationToken = token, count = 50 });
            items.AddRange(page["items"]!.AsArray()!);
            token = page["continuationToken"]?.ToString();
        }
        while (token != null);
        // Comparing the ids in order shows at once that no page leaves out, repeats or moves an
        // item.
        Assert.Equal(server.Server.Backend.Catalog.Items.Select(item => item.Id), items.Select(item => item["id"]!.ToString()));

        var hammer = items.Single(item => item["alternateIds"]![0]!["value"]!.ToString() == "Hammer");
        Assert.Equal("Common", hammer["displayProperties"]!["Rarity"]!.ToString());
        var shop = items.Single(item => item["alternateIds"]![0]!["value"]!.ToString() == "EssentialShopDailySales");
        Assert.All(shop["itemReferences"]!.AsArray(), offer => Assert.Equal(2, offer!["priceOptions"]!.AsArray().Count));
        // A new guest owns a hammer already, and his inventory names it by the same id as the
        // catalog.
        Assert.Contains((await player.Hosted("GetInventoryItems"))["items"]!.AsArray(), stack => stack!["id"]!.ToString() == hammer["id"]!.ToString());
    }

    [Fact]
    public async Task Who_takes_it_packed_has_the_catalog_in_a_quarter_of_the_bytes()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        // With None the handler leaves the bytes as they came, so the lengths are those sent over
        // the line.
        var (plain, packed) = (await Read(DecompressionMethods.None, ""), await Read(DecompressionMethods.None, "gzip"));
        Assert.InRange(packed.Length, 1, plain.Length / 4);
        // With GZip the handler asks for packing and unpacks by itself, so no Accept-Encoding is
        // added by hand.
        Assert.Equal(plain, await Read(DecompressionMethods.GZip, ""));

        async Task<byte[]> Read(DecompressionMethods unpacks, string takes)
        {
            using var http = new HttpClient(new SocketsHttpHandler { AutomaticDecompression = unpacks });
            using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(server.Server.Address, "hosted/SearchItems")) { Content = new StringContent("{}") };
            foreach (var (name, value) in new[] { ("Authorization", "Player " + player.Ticket), (HostedProtocol.c_DeviceHeader, player.Device), ("Accept-Encoding", takes) })
                if (value.Length > 0) request.Headers.TryAddWithoutValidation(name, value);
            return await (await http.SendAsync(request)).Content.ReadAsByteArrayAsync();
        }
    }

    /// <summary>
    /// Were pages cut by position, stacks granted in between would push later ones back, and the
    /// last of one page would come again on the next. Distinct finds such repeats, Except finds
    /// stacks that were skipped. Whether the granted ones turn up is left open.
    /// </summary>
    [Fact]
    public async Task What_is_bought_between_two_pages_of_an_inventory_moves_nothing_into_both()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var before = Ids(await player.Hosted("GetInventoryItems"));
        var read = new List<string>();
        string? token = null;
        do
        {
            var page = await player.Hosted("GetInventoryItems", new { continuationToken = token, count = 5 });
            read.AddRange(Ids(page));
            token = page["continuationToken"]?.ToString();
            server.Server.Backend.Store.Write(data => { server.Server.Backend.Inventory.Grant(data, player.Id, [new("HatNight", 1), new("HatSunny", 1), new("FaceStern", 1), new("Duzod", 1)]); });
        }
        while (token != null);
        Assert.Distinct(read);
        Assert.Empty(before.Except(read));

        // Item id and stack id together name a stack, so two stacks of one item do not count as a
        // repeat.
        static string[] Ids(System.Text.Json.Nodes.JsonNode page) => [.. page["items"]!.AsArray().Select(stack => $"{stack!["id"]} {stack["stackId"]}")];
    }

    [Fact]
    public async Task A_networking_token_proves_who_a_player_is_to_servers_that_he_was_told_of()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var token = (await player.Hosted("GetNetworkingToken"))["token"]!.ToString();
        Assert.Equal(player.Id, SessionTicket.Check(token, "1337", server.Server.Backend.TicketKey, DateTimeOffset.UtcNow)!.UserId);
        // Key and token are the same as before, so it is the other name alone that makes the check
        // fail.
        Assert.Null(SessionTicket.Check(token, "another", server.Server.Backend.TicketKey, DateTimeOffset.UtcNow));
    }

    /// <summary>
    /// No row sends a ticket, so the names also show the order of the checks: a body that is no
    /// JSON object and an unknown operation are reported before the missing sign-in.
    /// </summary>
    [Theory]
    [InlineData("GetTitleData", "no json", "INVALID_REQUEST")]
    [InlineData("GetTitleData", "[1]", "INVALID_REQUEST")]
    [InlineData("GetEverything", "{}", "NOT_FOUND")]
    [InlineData("GetTitleData", "{}", "UNAUTHENTICATED")]
    public async Task Bad_requests_get_an_error_with_a_name(string operation, string body, string name)
    {
        using var server = new TestServer();
        Assert.Equal(name, (await server.Post(body, "hosted/" + operation))["error"]!["name"]!.ToString());
    }

    [Fact]
    public async Task A_fault_of_the_services_is_no_refusal()
    {
        using var server = new TestServer();
        // Without its table a sign-in fails inside the services, through no fault of the request.
        server.Server.Backend.Store.Write(data => data.RunScript("DROP TABLE guests"));
        var error = (await server.Post("""{"query":"mutation { authGuest(input: {deviceId: \"phone\"}) }"}"""))["errors"]![0]!["extensions"]!;
        // GraphQL reports INTERNAL and leaves out the error entry in the extensions.
        Assert.Equal(("INTERNAL", null), (error["code"]!.ToString(), error["error"]));
        Assert.Equal("2", (await server.Post("""{"deviceId":"phone"}""", "hosted/LoginWithDevice"))["error"]!["code"]!.ToString());
        // Each of the two failed requests leaves one entry in the log.
        Assert.Equal(2, server.TakeLog().Length);
    }

    /// <summary>
    /// Fails the test if the call succeeds or throws anything but exactly RefusedException.
    /// </summary>
    static async Task<string> Refusal(Task call) => (await Assert.ThrowsAsync<RefusedException>(() => call)).Code;
}
