using System.Text.Json;

namespace PawBrawl.LocalServices.Tests;

public class ApiTests
{
    [Fact]
    public async Task Every_operation_answers()
    {
        using var server = new TestServer();
        var (ada, ben) = (await server.NewGuest(), await server.NewGuest());
        var mail = (await ada.List("mailboxInbox", "id"))[0];
        var battle = new { battleId = "b1", players = new[] { new[] { new { playerId = ada.Id, numberOfCrystals = 300, mmrChange = 2 } } } };
        var tools = new { entityToken = TestServer.ToolsKey };
        var message = await server.Ask("mailboxCreateMessage", new { auth = tools, mailInput = new { title = "Storm", segmentId = "all" } });
        var rewards = new[] { new { friendlyId = "Crystal", amount = 5 } };

        var called = new HashSet<string> { "authGuest", "mailboxInbox", "mailboxCreateMessage" };
        await Open("version", "hello", "authGenerateUsername");
        await Call("helloNonNull", new { arg = new[] { "Ada" } });
        await Call("authCheckUsername", new { username = "AdaOfTheHill" });
        Assert.Equal("Development", (await Call("getBuildVersion", new { version = 21970 }))!["environment"]!.ToString());
        var account = new { email = "ada@example.org", password = "Crystal4life", username = "AdaOfTheHill", deviceId = ada.Device };
        await Call("authRegister", new { input = account });
        var login = await Call("authLogin", new { input = new { account.email, account.password, account.deviceId, autoBind = false } });
        await Call("authBind", new { input = new { loggedInAccountSessionTicket = login!["sessionTicket"]!.ToString(), guestAccountSessionTicket = ada.Ticket, account.deviceId } });
        await Call("authResetPassword", new { input = new { account.email } });
        await Player(ada, null, "authRefresh", "authVerifyEmail");

        await Player(ada, null, "adventureGetAllCycleRewards", "adventureAdvanceStep", "battleClaimWinsOfTheDay", "metagameUnlockDeveloperPack",
            "checkPlayerNFTSkinsUpdate", "zenithLeague", "zenithLeagueGetLeaderboard", "playerProfileGetMine", "playerProfileGetLevelUpRewards",
            "playerProfileHeartbeat", "playerProfileHeartbeatWithNotifications", "partyGetPlayerInvites");
        await Player(ada, new { ids = new[] { ben.Id } }, "playerProfileGetPublicProfiles");
        await Player(ada, new { search = "a", category = "RANK", ascending = false, offset = 0, limit = 10 }, "playerProfileSearch");
        await Player(ada, new { ftueType = "UI", ftuePart = "3.0" }, "ftueClaimRewards");
        await Player(ada, new { inventoryItems = new[] { new { id = "gone", stackId = "default" } } }, "userCheckInventoryItems");
        await Player(ada, new { inboxId = mail }, "mailboxInboxRead", "mailboxInboxClaim", "mailboxInboxClear");
        await Player(ada, null, "mailboxInboxReadAll", "mailboxInboxClaimAll", "mailboxInboxClearAll");

        await Player(ada, new { friendId = ben.Id }, "friendsListSendRequest");
        await Player(ben, null, "friendsListCheckForNewReceivedRequests", "friendsListGetReceivedRequests", "friendsListGetSentRequests", "friendsListGetFriends");
        await Player(ben, new { friendId = ada.Id }, "friendsListAcceptRequest", "friendsListRejectRequest", "friendsListCancelRequest");
        await Player(ada, new { partyId = "E7KM2P", partyType = "Squad", friendsIds = new[] { ben.Id } }, "partyInvite");
        await Player(ada, new { partyId = "E7KM2P" }, "partyGetPartyInvites");
        await Player(ben, new { partyId = "E7KM2P" }, "partyRemovePlayerInvitationToParty");
        await Player(ben, new { friendId = ada.Id }, "friendsListRemoveFriend");

        await Call("mailbox", new { auth = tools, published = false });
        await Call("mailBoxPublish", new { auth = tools, messageId = message["id"]!.ToString() });
        await Call("mailboxSendInbox", new { auth = tools, inboxInput = new { playerId = ada.Id, title = "For you", rewardsList = rewards } });
        await Call("battleStart", new { auth = tools, battleInfos = new { battle.battleId, players = new[] { ada.Id } } });
        await Call("battleSettle", new { auth = tools, outcome = battle });
        await Call("battleSettleSL2", new { auth = tools, outcome = battle });
        await Call("zenithLeagueTestUpdatePlayerStats", new { auth = tools, zenithLeagueAddPlayerStatsInput = new { playerId = ada.Id, win = true } });
        await Call("zenithLeagueCreateSeason", new { auth = tools, zenithLeagueSeasonInput = new { seasonStartDate = server.Clock.Now.AddDays(9), seasonEndDate = server.Clock.Now.AddDays(30) } });
        await Player(ben, new { deleteType = "game" }, "playerProfileDeleteAccount");
        await Player(ada, null, "authLogout");
        await Player(await server.NewGuest(), null, "authDelete");

        Assert.Empty(server.OperationNames.Except(called));

        Task<System.Text.Json.Nodes.JsonNode?> Call(string name, object arguments)
        {
            called.Add(name);
            return server.Ask(name, arguments)!;
        }
        async Task Open(params string[] names)
        {
            foreach (var name in names) Assert.NotNull(await Call(name, new { }));
        }
        async Task Player(TestPlayer player, object? arguments, params string[] names)
        {
            foreach (var name in names)
            {
                called.Add(name);
                Assert.NotNull(await player.Ask(name, arguments));
            }
        }
    }

    public static TheoryData<string, string> HostileBodies => new()
    {
        { "no json", "INVALID_REQUEST" },
        { "[]", "INVALID_REQUEST" },
        { "{}", "INVALID_REQUEST" },
        { Query("{ result: version"), "SYNTAX_ERROR" },
        { Query("{ result: nothing }"), "FIELDS_ON_CORRECT_TYPE" },
        { Query("{ result: getBuildVersion(version: \"new\") { id } }"), "ARGUMENTS_OF_CORRECT_TYPE" },
        { Query("{ result: mailboxInbox(auth: {}) { id } }"), "UNAUTHENTICATED" },
        { Query("{ result: mailbox(published: true, auth: {}) { id } }"), "UNAUTHENTICATED" },
        { Query("{ result: hello(arg: \"" + new string('a', 30_000) + "\") }"), "QUERY_TOO_LARGE" },
        { new string(' ', 300_000), "QUERY_TOO_LARGE" },
        { Query("{" + string.Concat(Enumerable.Range(0, 11).Select(i => $" a{i}: version")) + " }"), "QUERY_TOO_LARGE" },
        { Query(string.Concat(Enumerable.Repeat("{ a ", 30)) + string.Concat(Enumerable.Repeat("}", 30))), "QUERY_TOO_LARGE" },
        { Query(string.Concat(Enumerable.Repeat("{ a ", 3000)) + string.Concat(Enumerable.Repeat("}", 3000))), "QUERY_TOO_LARGE" },
        { Query("{ ...A } fragment A on Query { ...B ...B } fragment B on Query { ...A ...A }"), "QUERY_TOO_LARGE" },
    };

    [Theory]
    [MemberData(nameof(HostileBodies))]
    public async Task Bad_requests_get_an_error_with_a_code(string body, string code)
    {
        using var server = new TestServer();
        var error = (await server.Post(body))["errors"]![0]!;
        Assert.Equal(code, error["extensions"]!["code"]!.ToString());
        Assert.Equal(error["message"]!.ToString(), JsonDocument.Parse(error["extensions"]!["error"]!.ToString()).RootElement.GetProperty("errorMessage").GetString());
    }

    [Fact]
    public async Task Errors_do_not_repeat_secrets()
    {
        using var server = new TestServer();
        var inQuery = await server.Post(Query("mutation { result: authLogin(input: {email: 1, password: 123456789}) }"));
        var inVariables = await server.Post("""{"query": "mutation ($input: LoginInput!) { result: authLogin(input: $input) }", "variables": {"input": {"password": 123456789}}}""");
        Assert.All([inQuery, inVariables], answer =>
        {
            Assert.NotNull(answer["errors"]);
            Assert.DoesNotContain("123456789", answer.ToJsonString());
        });
    }

    [Fact]
    public async Task The_sister_games_lands_stay_what_they_are_and_their_buddies_can_be_kept()
    {
        using var server = new TestServer(path: "sibling/graphql");
        using var game = new TestServer(server.Folder);
        var player = await game.NewGuest();
        string[] cells = ["8a1fb46622dffff", "8a1fb46622d7fff", "8a2a1072b59ffff"];
        var lands = await server.Ask("getLands", new { auth = player.Auth, ids = cells });
        Assert.Equal(cells, lands.AsArray().Select(land => land!["id"]!.ToString()));
        Assert.Equal(lands.ToJsonString(), (await server.Ask("getLands", new { auth = player.Auth, ids = cells })).ToJsonString());

        var buddy = (await server.Ask("getBuddiesRoamingOnLand", new { auth = player.Auth, h3Index = cells[0] }))[0]!["id"]!.ToString();
        foreach (var care in new[] { "captureBuddy", "feedBuddy", "trainBuddy" }) await server.Ask(care, new { auth = player.Auth, id = buddy });
        var mine = await server.Ask("getMyBuddies", new { auth = player.Auth, first = 10 });
        Assert.Equal((1, buddy), (mine["totalCount"]!.GetValue<int>(), mine["edges"]![0]!["node"]!["id"]!.ToString()));
    }

    static string Query(string text) => JsonSerializer.Serialize(new { query = text });
}
