using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.Netplay;

namespace PawBrawl.LocalServices.Matches;

/// <param name="ServerUrl">Host and port of the region's beacon; without a host it is that of the services.</param>
sealed record QosServer(string Region, string ServerUrl);
sealed record QosServers(IReadOnlyList<QosServer> Servers);

/// <param name="ServerId">None while the server still starts: the game asks again.</param>
sealed record RequestedServer(string Region, string SessionId, string? ServerId, string BuildId, string VmId);

/// <summary>The way from the lobby into a match: how far the regions are, a server for it, and where that one is.</summary>
sealed class MatchOperations(ServerPool? servers, Rooms rooms, Parties parties, Region[] regions, LatencyBeacon beacon)
{
    /// <summary>The kind of a player's entity id.</summary>
    public const string c_EntityType = "title_player_account";

    /// <summary>What a party's session says about itself.</summary>
    const string c_PartyType = "partyType";

    const int c_MostPlayers = 6, c_LongestCookie = 4000;

    public void AddTo(Operations api)
    {
        api.Ask("ListQosServers", _ => new QosServers([.. regions.Select(region => new QosServer(region.Name, region.Beacon ?? $":{beacon.Port}"))]));
        api.Wait("RequestMultiplayerServer", RequestServer);
        api.Ask("FindRoom", call => new { Room = rooms.Find(call.Arguments.Text("name")) });
        api.Ask("AnnounceRoom", call => rooms.Announce(RoomOf(call.Arguments), call.Player));
        api.Ask("WithdrawRoom", call =>
        {
            rooms.Withdraw(call.Arguments.Text("name"), call.Player);
            return true;
        });
        api.Ask("OpenParty", call => new { Room = parties.Open(PartyOf(call.Arguments), call.Arguments.Flag("isNew"), call.Arguments.Text("version"), call.Player) });
        api.Ask("SetPartyOpen", call =>
        {
            parties.SetOpen(call.Arguments.Text("name"), call.Arguments.Flag("isOpen"), call.Player);
            return true;
        });
        api.WaitFromMatchServer("AwaitMatch", async (arguments, server) => new { Order = await Servers.AwaitOrder(server, arguments.Text("version")) });
        api.WaitFromMatchServer("OpenMatch", (arguments, server) =>
        {
            var room = RoomOf(arguments);
            // Only under the name that its players were told.
            bool isIts = room.Name.StartsWith(Servers.OrderOf(server).SessionId + "@") && rooms.Announce(room, server);
            if (isIts) Servers.SetOpen(server);
            return new(isIts);
        });
    }

    ServerPool Servers => servers ?? throw new ApiError("NO_SERVER", "These services start no match servers.", ApiError.NoServer);

    static Room RoomOf(Input arguments) => new(arguments.Text("name"), arguments.Text("region"), arguments.Text("address"));

    static StartArguments PartyOf(Input arguments) => new(EGameMode.Shared, arguments.Text("name"))
    {
        Region = arguments.Text("region"), PlayerCount = arguments.Int("mostPlayers"), Properties = new Dictionary<string, int> { [c_PartyType] = arguments.Int(c_PartyType) },
    };

    async ValueTask<object?> RequestServer(Input arguments, string player)
    {
        var (players, cookie) = (arguments.Texts("initialPlayers"), arguments.Text("sessionCookie"));
        if (!Guid.TryParseExact(arguments.Text("sessionId"), "D", out var session)) throw ApiError.Invalid("A session needs an id of its own.");
        if (players.Count > c_MostPlayers || !players.Contains(player)) throw ApiError.Invalid($"A server is there for whoever asks for it and {c_MostPlayers - 1} others at most.");
        if (cookie.Length > c_LongestCookie) throw ApiError.Invalid("The session's cookie is too long.");
        string version = arguments.Text("version");
        Servers.CheckVersion(version);
        string region = arguments.Texts("preferredRegions").FirstOrDefault(name => regions.Any(known => known.Name == name)) ?? regions[0].Name;
        string? server = await Servers.Open(new MatchOrder(session.ToString(), region, cookie, players));
        Servers.CheckVersion(version);
        return new RequestedServer(region, session.ToString(), server, arguments.Text("buildAlias"), Environment.MachineName);
    }
}
