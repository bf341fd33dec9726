using System.Text.Json;

namespace PawBrawl.LocalServices.Tests;

public class ApiTests
{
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
        { Query("""mutation { result: authLogin(input: { email: "a@example.org", password: "\ud800", deviceId: "a" }) }"""), "INVALID_REQUEST" },
        { Query("{ result: hello(arg: \"" + new string('a', 30_000) + "\") }"), "QUERY_TOO_LARGE" },
        { new string(' ', 300_000), "QUERY_TOO_LARGE" },
        { Query("{" + string.Concat(Enumerable.Range(0, 11).Select(i => $" a{i}: version")) + " }"), "QUERY_TOO_LARGE" },
        { Query("{ ...A } fragment A on Query { version }"), "QUERY_TOO_LARGE" },
        { Query("{ version } fragment A on Query { x: a x: b }"), "QUERY_TOO_LARGE" },
        { Query("{ result: version { ...{ a } } }"), "QUERY_TOO_LARGE" },
        { Query(string.Concat(Enumerable.Repeat("{ a ", 30)) + string.Concat(Enumerable.Repeat("}", 30))), "QUERY_TOO_LARGE" },
        { Query(string.Concat(Enumerable.Repeat("{ a ", 3000)) + string.Concat(Enumerable.Repeat("}", 3000))), "QUERY_TOO_LARGE" },
        { Query("{ result: version { x: a x: b } }"), "QUERY_TOO_LARGE" },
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
    public async Task A_search_for_a_whole_book_finds_nobody()
    {
        using var server = new TestServer();
        var player = await server.NewGuest();
        var search = new { search = new string('a', 60_000), category = "LEVEL", ascending = true, offset = 0, limit = 10 };
        Assert.Empty((await player.Ask("playerProfileSearch", search))["profiles"]!.AsArray());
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
        using var server = new TestServer(path: "starhollow/graphql");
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
