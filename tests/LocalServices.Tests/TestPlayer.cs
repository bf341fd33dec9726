/*
 * Wraps one signed-in player, so that tests can act as him without handling his credentials. Id
 * and Ticket are read from the sign-in answer; Ask and Hosted add them to the calls of the
 * TestServer that made him, which sends the requests and throws on refusals. Enter, Is and List
 * build on these two, while Owned reads the store directly.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.LocalServices.Tests;

/// <summary>Somebody who has signed in.</summary>
sealed class TestPlayer(TestServer server, string device, JsonNode login)
{
    public string Id { get; } = login["playFabId"]!.GetValue<string>();
    public string Ticket { get; } = login["sessionTicket"]!.GetValue<string>();
    public string Device => device;
    public object Auth => new { sessionTicket = Ticket, deviceId = device };

    /// <summary>As <see cref="TestServer.Ask"/>, with the player's session as "auth" or "input".</summary>
    public Task<JsonNode> Ask(string operation, object? arguments = null)
    {
        var all = JsonSerializer.SerializeToNode(arguments ?? new { })!.AsObject();
        // The session replaces whatever arguments held under the same name. An operation that
        // needs more in its "input" has to go through TestServer.Ask with the credentials written
        // out.
        all[server.Takes(operation, "auth") ? "auth" : "input"] = JsonSerializer.SerializeToNode(Auth);
        return server.Ask(operation, all);
    }

    public Task<JsonNode> Hosted(string operation, object? arguments = null) => server.Hosted(operation, arguments, "Player " + Ticket, device);

    /// <summary>Begins a party, or comes into one, and stays there.</summary>
    public async Task<PartyGuest> Enter(string party, bool isNew = false)
    {
        var found = await Hosted("OpenParty", new { name = party, region = "eu", version = "1", mostPlayers = 3, partyType = 1, isNew });
        // The address in the answer starts at the colon, such as ":4000", so the host is put
        // before it here.
        var guest = new PartyGuest("127.0.0.1" + found["room"]!["address"], new Greeting("1", party, IsShared: true, found["ticket"]!.ToString()));
        // The connection is made in the background, so this waits up to 20 seconds of real time
        // and fails the test if it is not there. The caller disposes the guest, which ends the
        // stay.
        Assert.True(SpinWait.SpinUntil(() => guest.IsThere, TimeSpan.FromSeconds(20)));
        return guest;
    }

    public async Task<bool> Is(string operation, object? arguments = null) => (await Ask(operation, arguments)).GetValue<bool>();

    /// <summary>One field of every entry of a list answer.</summary>
    public async Task<string[]> List(string operation, string field) =>
        [.. (await Ask(operation)).AsArray().Select(entry => entry![field]!.ToString())];

    public int Owned(string item) => server.Server.Backend.Store.Read(data => server.Server.Backend.Inventory.Amount(data, Id, item));
}
