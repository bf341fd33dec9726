using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.EndToEnd;

/// <summary>The hosted service's operations as the game asks for them.</summary>
public sealed class HostedCallTests
{
    const string c_CustomId = "made-up-and-secret-1", c_Version = "1.0+5d2e";
    readonly HashSet<string> m_Sent = [];
    readonly Launcher m_Launcher = new();

    [Fact]
    public void Every_request_of_the_game_is_answered_by_the_services()
    {
        var folder = Directory.CreateTempSubdirectory("services").FullName;
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, Launcher = m_Launcher }))
        using (var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder }))
        {
            game.AddContent();
            ServiceAddress.Own = Task.FromResult(server.Address);
            var calls = SendEverything();
            game.Until(() => calls.IsCompleted, 60);
            Assert.True(calls.IsCompletedSuccessfully, calls.Exception?.ToString());
        }
        Directory.Delete(folder, recursive: true);
        var all = typeof(HostedRequest<>).Assembly.GetTypes().Where(type => type.BaseType is { IsGenericType: true } parent && parent.GetGenericTypeDefinition() == typeof(HostedRequest<>));
        Assert.Empty(all.Select(request => request.Name).Except(m_Sent));
    }

    async Task SendEverything()
    {
        var device = Services.Platform.Device.UniqueIdentifier;
        await Refused(EPlayFabError.InvalidParams, new GetTitleData());

        var guest = await Send(new LoginWithDevice(device));
        PlayFabCredentials.Use(guest.SessionTicket, guest.EntityToken!.Token);
        Assert.Equal("Wren.the.Wise", (await Send(new UpdateDisplayName("Wren.the.Wise"))).DisplayName);
        await Send(new LinkCustomId(c_CustomId, ForceLink: false));
        var custom = await Send(new LoginWithCustomId(c_CustomId, CreateAccount: false, device));
        Assert.Equal((guest.PlayFabId, c_CustomId), (custom.PlayFabId, custom.InfoPayload!.AccountInfo!.CustomIdInfo!.CustomId));

        await Send(new UpdateUserData(new Dictionary<string, string> { ["BuddiesTeam"] = "{\"é\":1}" }, [], EUserDataPermission.Public));
        var saved = (await Send(new GetUserData())).Data["BuddiesTeam"];
        Assert.Equal(new UserDataRecord("{\"é\":1}", EUserDataPermission.Public), saved);
        Assert.Equal("21970", (await Send(new GetTitleData())).Data["MinAppVersion"]);
        Assert.Equal("0", (await Send(new GetUserReadOnlyData())).Data["BattleCount"]);
        Assert.Equal(guest.PlayFabId, (await Send(new GetAccountInfo())).PlayerProfile!.PlayerId);
        Assert.Equal(50, (await Send(new SearchItems(null, 50, "images", "en-US"))).Items.Count);
        Assert.Contains((await Send(new GetInventoryItems(null, 50))).Items, stack => stack is { StackId: "default", Amount: 1 });
        var shops = (await Send(new SearchItems(null, 50, "", "en-US"))).Items.Where(item => item.ItemReferences.Count > 0);
        var (shop, offer) = shops.SelectMany(shop => shop.ItemReferences.Select(offer => (shop, offer))).First(entry => entry.offer.PriceOptions.Count > 0);
        var price = offer.PriceOptions[0].Amounts[0];
        Assert.StartsWith("You do not have enough", (await Refused(EPlayFabError.InvalidParams, new PurchaseItem(offer.Id, shop.Id, 1, price.ItemId, price.Amount, "1"))).ServerMessage);
        Assert.Contains((await Send(new ListBuildAliases())).Aliases, alias => alias.AliasName == "Main_21970");
        Assert.NotEmpty((await Send(new GetNetworkingToken("arena"))).Token);

        await AskForMatch(guest);
        await Search(guest);
        string version = "1.0", code = "6ABCDE";
        Assert.NotNull((await Send(new OpenParty(code, "eu", version, 3, 1, IsNew: true))).Room);
        await Send(new SetPartyOpen(code, IsOpen: false));
        await Send(new EndMembership(code, guest.PlayFabId));

        await Send(new UnlinkDevice());
        var account = await Send(new RegisterUser("wren@example.org", "Pebble", null, device, guest.SessionTicket));
        Assert.Equal(account.PlayFabId, (await Send(new LoginWithEmail("wren@example.org", "Pebble", device))).PlayFabId);
        var refusal = await Refused(EPlayFabError.InvalidEmailAddress, new RegisterUser("wren", "Pebble", null, device, null));
        Assert.Equal(("Email address is not valid.", "Email address is not valid."), (refusal.ServerMessage, refusal.ErrorDetails!["Email"].Single()));
        await Send(new SendRecoveryMail("wren@example.org"));

        ServiceAddress.Own = Task.FromResult(new Uri("http://127.0.0.1:9"));
        await Refused(EPlayFabError.ConnectionError, new GetTitleData());
    }

    /// <summary>A player asks for a server, the server for its match.</summary>
    async Task AskForMatch(LoginResult player)
    {
        string region = (await Send(new ListQosServers())).Servers.Single().Region, session = Guid.NewGuid().ToString(), name = session + "@1.0";
        var asked = Send(new RequestMultiplayerServer("main", [region], session, [player.PlayFabId], "{}", c_Version));
        PlayFabCredentials.Use("", (await m_Launcher.Started.Task).Token);
        var order = (await Send(new AwaitMatch(c_Version))).Order!;
        Assert.Equal((session, player.PlayFabId), (order.SessionId, order.Players.Single()));
        Assert.True(await Send(new OpenMatch(name, region, "arena:7")));
        Assert.True(await Send(new BeginMatch("session", [player.PlayFabId])));
        Assert.Equal(session, (await asked).SessionId);

        PlayFabCredentials.Use(player.SessionTicket, player.EntityToken!.Token);
        Assert.False(await Send(new AnnounceRoom(name, region, "thief:7")));
        Assert.Equal("arena:7", (await Send(new FindRoom(name))).Room!.Address);
        await Send(new WithdrawRoom(name));
        Assert.NotNull((await Send(new FindRoom(name))).Room);
    }

    async Task Search(LoginResult player)
    {
        const string queue = "Main";
        var searcher = new MatchmakingPlayerRecord(player.EntityToken!.Entity!, new(1, [new("WestEurope", 20)], "1.0", ["TeamVersus"]));
        await Send(new CancelAllMatchmakingTickets(queue));
        string ticket = (await Send(new CreateMatchmakingTicket(queue, searcher, [], 30, c_Version))).TicketId;
        await Refused(EPlayFabError.AlreadyJoinedTicket, new JoinMatchmakingTicket(queue, ticket, searcher, c_Version));
        Assert.Equal("Canceled", (await Send(new GetMatchmakingTicket(queue, ticket))).Status);
        await Send(new CancelMatchmakingTicket(queue, ticket));
        await Refused(EPlayFabError.MatchNotFound, new GetMatch(queue, ticket));
        Assert.Null((await Send(new GetQueueStatistics(queue))).AverageSeconds);
    }

    /// <summary>Starts nothing: the test is the server.</summary>
    sealed class Launcher : IServerLauncher
    {
        public TaskCompletionSource<ServerTerms> Started { get; } = new();

        public Task Run(ServerTerms terms, CancellationToken stop)
        {
            Started.TrySetResult(terms);
            return Task.Delay(Timeout.Infinite, stop).ContinueWith(static _ => { });
        }
    }

    Task<T> Send<T>(HostedRequest<T> request)
    {
        m_Sent.Add(request.GetType().Name);
        return request.Ask();
    }

    async Task<PlayFabError> Refused<T>(EPlayFabError kind, HostedRequest<T> request)
    {
        var error = (await Assert.ThrowsAsync<PlayFabException>(() => Send(request))).Error;
        Assert.Equal(kind, error.Error);
        return error;
    }
}
