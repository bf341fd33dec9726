using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Social;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.LocalServices.Matches;

/// <summary>The way from the lobby into a match: how far the regions are, a server for it, and where that one is.</summary>
sealed class MatchOperations(ServerPool? servers, Rooms rooms, Parties parties, Passes passes, Region[] regions, LatencyBeacon beacon)
{
    const int c_MostPlayers = 6;

    public void AddTo(Operations api)
    {
        api.Ask(nameof(ListQosServers), _ => new QosServers([.. regions.Select(region => new QosServer(region.Name, region.Beacon ?? $":{beacon.Port}"))]));
        api.Wait(nameof(RequestMultiplayerServer), OrderOf, OpenServer);
        api.Ask(nameof(FindRoom), call => rooms.Find(call.Arguments.Text("name")) is var (room, host)
            ? new FoundRoom(room, servers?.LetIn(host, call.Player) == true ? passes.For(call.Player, room.Name) : "") : new FoundRoom(null));
        api.Ask(nameof(AnnounceRoom), call => rooms.AnnounceFrom(call.Address, RoomOf(call.Arguments), call.Player));
        api.Ask(nameof(WithdrawRoom), call =>
        {
            rooms.Withdraw(call.Arguments.Text("name"), call.Player);
            return true;
        });
        // Its socket takes a while.
        api.Wait(nameof(OpenParty), static call => (call.Arguments, Asker: AskerOf(call), Friends: Friends.Of(call.Data, call.Player)), call => new(parties.Open(PartyOf(call.Arguments), call.Arguments.Flag("isNew"), call.Arguments.Text("version"), call.Asker, call.Friends) is { } room
            ? new FoundRoom(room, passes.For(call.Asker.Player, room.Name)) : new FoundRoom(null)), cost: Turns.c_Change, turn: ETurn.Open);
        api.Ask(nameof(SetPartyOpen), call =>
        {
            parties.SetOpen(call.Arguments.Text("name"), call.Arguments.Flag("isOpen"), call.Player);
            return true;
        });
        api.Ask(nameof(EndMembership), call =>
        {
            parties.EndMembership(call.Arguments.Text("name"), call.Arguments.Text("member"), call.Player);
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
        api.WaitFromMatchServer(nameof(BeginMatch), (arguments, server) =>
        {
            servers?.TellBegun(server, arguments.Text("session"), arguments.Texts("players"));
            return new(true);
        });
    }

    ServerPool Servers => servers ?? throw new ApiError("NO_SERVER", "@Refused.NoServer", EPlayFabError.MultiplayerServerError);

    static Room RoomOf(Input arguments) => new(arguments.Text("name"), arguments.Text("region"), arguments.Text("address"));

    static StartArguments PartyOf(Input arguments) => new(EGameMode.Shared, arguments.Text("name"))
    {
        IsBack = arguments.Flag("isBack"), Region = arguments.Text("region"), PlayerCount = arguments.Int("mostPlayers"), Properties = new Dictionary<string, int> { [OpenParty.c_PartyType] = arguments.Int(OpenParty.c_PartyType) },
    };

    (MatchOrder Order, Asker Asker, string Version, string BuildAlias) OrderOf(PlayerCall call)
    {
        var (players, cookie, version) = (call.Arguments.Texts("initialPlayers"), call.Arguments.Text("sessionCookie"), call.Arguments.Text("version"));
        if (!Guid.TryParseExact(call.Arguments.Text("sessionId"), "D", out var session)) throw ApiError.Invalid("A session needs an id of its own.");
        if (players.Count > c_MostPlayers || !players.Contains(call.Player)) throw ApiError.Invalid($"A server is there for whoever asks for it and {c_MostPlayers - 1} others at most.");
        if (players.Count > 1 && !parties.HaveMet(players)) throw ApiError.Invalid("A server is there for whoever asks for it and others of his party.");
        Servers.CheckVersion(version);
        string region = call.Arguments.Texts("preferredRegions").FirstOrDefault(name => regions.Any(known => known.Name == name)) ?? regions[0].Name;
        var named = players.Distinct().Select(player => (player, call.Data.First("SELECT entity_id FROM players WHERE id = ?1", static row => row.Text(0), player) ?? throw ApiError.NotFound("There is no such player.")));
        var asker = AskerOf(call);
        return (MatchRules.ForParty(session.ToString(), region, PawBrawlServerSessionCookie.Read(cookie), [.. named], asker.Battles), asker, version, call.Arguments.Text("buildAlias"));
    }

    public static Asker AskerOf(PlayerCall call) => new(call.Player, call.Address, call.Data.First("SELECT battles FROM players WHERE id = ?1", static row => row.Int(0), call.Player));

    async ValueTask<object?> OpenServer((MatchOrder Order, Asker Asker, string Version, string BuildAlias) wanted)
    {
        var server = await Servers.Open(wanted.Order, [wanted.Asker]);
        Servers.CheckVersion(wanted.Version);
        return new RequestedServer(wanted.Order.Region, server?.SessionId ?? wanted.Order.SessionId, server?.Id, wanted.BuildAlias, server?.Id ?? "");
    }
}
