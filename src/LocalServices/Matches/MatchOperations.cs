using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.Netplay;

namespace PawBrawl.LocalServices.Matches;

/// <summary>The way from the lobby into a match: how far the regions are, a server for it, and where that one is.</summary>
sealed class MatchOperations(ServerPool? servers, Rooms rooms, Parties parties, Region[] regions, LatencyBeacon beacon)
{
    const int c_MostPlayers = 6, c_LongestCookie = 4000;

    public void AddTo(Operations api)
    {
        api.Ask(nameof(ListQosServers), _ => new QosServers([.. regions.Select(region => new QosServer(region.Name, region.Beacon ?? $":{beacon.Port}"))]));
        api.Wait(nameof(RequestMultiplayerServer), RequestServer);
        api.Ask(nameof(FindRoom), call => new FoundRoom(rooms.Find(call.Arguments.Text("name"))));
        api.Ask(nameof(AnnounceRoom), call => rooms.Announce(RoomOf(call.Arguments), call.Player));
        api.Ask(nameof(WithdrawRoom), call =>
        {
            rooms.Withdraw(call.Arguments.Text("name"), call.Player);
            return true;
        });
        api.Ask(nameof(OpenParty), call => new FoundRoom(parties.Open(PartyOf(call.Arguments), call.Arguments.Flag("isNew"), call.Arguments.Text("version"), call.Player)));
        api.Ask(nameof(SetPartyOpen), call =>
        {
            parties.SetOpen(call.Arguments.Text("name"), call.Arguments.Flag("isOpen"), call.Player);
            return true;
        });
        api.WaitFromMatchServer(nameof(AwaitMatch), async (arguments, server) => new AwaitedMatch(await Servers.AwaitOrder(server, arguments.Text("version"))));
        api.WaitFromMatchServer(nameof(OpenMatch), (arguments, server) =>
        {
            var room = RoomOf(arguments);
            // Only under the name that its players were told.
            bool isIts = room.Name.StartsWith(Servers.OrderOf(server).SessionId + "@") && rooms.Announce(room, server);
            if (isIts) Servers.SetOpen(server);
            return new(isIts);
        });
    }

    ServerPool Servers => servers ?? throw new ApiError("NO_SERVER", "These services start no match servers.", EPlayFabError.MultiplayerServerError);

    static Room RoomOf(Input arguments) => new(arguments.Text("name"), arguments.Text("region"), arguments.Text("address"));

    static StartArguments PartyOf(Input arguments) => new(EGameMode.Shared, arguments.Text("name"))
    {
        Region = arguments.Text("region"), PlayerCount = arguments.Int("mostPlayers"), Properties = new Dictionary<string, int> { [OpenParty.c_PartyType] = arguments.Int(OpenParty.c_PartyType) },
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
        string? server = await Servers.Open(new MatchOrder(session.ToString(), region, cookie, [.. players]));
        Servers.CheckVersion(version);
        return new RequestedServer(region, session.ToString(), server, arguments.Text("buildAlias"), Environment.MachineName);
    }
}
