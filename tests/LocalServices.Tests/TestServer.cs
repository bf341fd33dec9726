/*
 * Runs the real services in the test process and speaks to them over HTTP as a game would. The
 * constructor starts the server and then fetches its GraphQL schema, from which QueryFor writes a
 * complete query for any operation, so tests give only a name and arguments. Ask and Hosted unwrap
 * the answers of the two interfaces and turn errors into a RefusedException. What the server logs
 * is collected, and Dispose fails the test unless TakeLog has fetched it before.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using GraphQLParser;
using GraphQLParser.AST;
using GraphQLParser.Visitors;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests;

/// <summary>The services on a free port, over a folder and a clock of their own.</summary>
sealed class TestServer : IDisposable
{
    public const string ToolsKey = "tools-key-of-the-tests";

    static readonly HttpClient s_Http = new();
    static readonly SDLPrinter s_Printer = new();
    /// <summary>
    /// Written from the server's threads, hence the lock in the constructor and in TakeLog.
    /// </summary>
    readonly List<string> m_Log = [];
    readonly GraphQLDocument m_Schema;
    readonly string m_Path;
    readonly bool m_OwnsFolder;

    /// <summary>
    /// A folder that is passed in stays the caller's and outlives this object, so a second server
    /// can be started over the same data. Without one, a temporary folder is made and deleted in
    /// Dispose.
    /// </summary>
    public TestServer(string? folder = null, string path = "graphql", bool verifyEmails = false, IServerLauncher? launcher = null)
    {
        Folder = folder ?? Directory.CreateTempSubdirectory("services").FullName;
        m_Path = path;
        m_OwnsFolder = folder == null;
        Server = LocalServer.Start(new LocalServerOptions
        {
            DataFolder = Folder, ToolsKey = ToolsKey, VerifyEmails = verifyEmails, Clock = Clock, Launcher = launcher, Log = line => { lock (m_Log) m_Log.Add(line); },
        });
        // The schema is served by the server itself, so this must come after the start. A
        // constructor cannot await, so it blocks.
        m_Schema = Parser.Parse(s_Http.GetStringAsync(new Uri(Server.Address, path)).Result);
    }

    public LocalServer Server { get; }
    public string Folder { get; }

    /// <summary>What the games of all players say that they speak.</summary>
    public string Language { get; set; } = "en-US";
    public ManualClock Clock { get; } = new();

    /// <summary>Fails the test when something unexpected was logged.</summary>
    public void Dispose()
    {
        // The server goes first, so that it no longer uses the folder when that is deleted and
        // anything it logs while closing is still checked.
        Server.Dispose();
        if (m_OwnsFolder) Directory.Delete(Folder, recursive: true);
        Assert.Empty(m_Log);
    }

    /// <summary>What was logged so far, which then no longer fails the test.</summary>
    public string[] TakeLog()
    {
        // Copying and clearing under one lock, so that no line added in between is lost.
        lock (m_Log)
        {
            string[] lines = [.. m_Log];
            m_Log.Clear();
            return lines;
        }
    }

    public async Task<TestPlayer> NewGuest(string? device = null)
    {
        device ??= Guid.NewGuid().ToString();
        return new TestPlayer(this, device, await Ask("authGuest", new { input = new { deviceId = device } }));
    }

    /// <summary>Calls an operation and selects all there is; an error answer throws with its code and message.</summary>
    public async Task<JsonNode> Ask(string name, object? arguments = null)
    {
        var variables = JsonSerializer.SerializeToNode(arguments ?? new { })!.AsObject();
        var answer = await Post(JsonSerializer.Serialize(new { query = QueryFor(name, variables), variables }));
        // Errors are looked at before the data. The alias "result", which QueryFor gives to each
        // operation, makes the answer's place the same for all of them.
        if (answer["errors"] is { } errors) throw new RefusedException(errors[0]!["extensions"]!["code"]!.GetValue<string>(), errors[0]!["message"]!.GetValue<string>());
        return answer["data"]!["result"]!;
    }

    /// <summary>Posts a body as it is; whatever it is, the answer is JSON with status 200.</summary>
    public async Task<JsonNode> Post(string body, string? path = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(Server.Address, path ?? m_Path)) { Content = new StringContent(body) };
        request.Headers.TryAddWithoutValidation("Accept-Language", Language);
        using var answer = await s_Http.SendAsync(request);
        Assert.Equal(200, (int)answer.StatusCode);
        return JsonNode.Parse(await answer.Content.ReadAsStringAsync())!;
    }

    /// <summary>Calls an operation of the hosted interface.</summary>
    /// <param name="who">The value of the header "Authorization".</param>
    public async Task<JsonNode> Hosted(string operation, object? arguments = null, string? who = null, string device = "")
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, new Uri(Server.Address, "hosted/" + operation)) { Content = new StringContent(JsonSerializer.Serialize(arguments ?? new { })) };
        // Added without validation, so tests can send values that the typed headers would reject.
        request.Headers.TryAddWithoutValidation("Authorization", who);
        request.Headers.TryAddWithoutValidation("x-tarvo-deviceid", device);
        using var answer = await s_Http.SendAsync(request);
        Assert.Equal(200, (int)answer.StatusCode);
        var result = JsonNode.Parse(await answer.Content.ReadAsStringAsync())!;
        if (result["error"] is { } error) throw new RefusedException(error["name"]!.GetValue<string>(), error["message"]!.GetValue<string>());
        return result["data"]!;
    }

    public Task<string> Page(string url, string? password = null) => password == null
        ? s_Http.GetStringAsync(url)
        : s_Http.PostAsync(url, new FormUrlEncodedContent([new("password", password)])).Result.Content.ReadAsStringAsync();

    /// <summary>
    /// Searches queries before mutations and throws when neither has the operation. An operation
    /// without arguments gives false.
    /// </summary>
    public bool Takes(string operation, string argument) =>
        Fields("Query").Concat(Fields("Mutation")).First(field => field.Name.Value == operation).Arguments?.Any(candidate => candidate.Name.Value == argument) == true;

    /// <summary>
    /// For a query f with an argument a of type String!, this gives "query ($a: String!) { result:
    /// f (a: $a) }", followed by the selection if f returns an object.
    /// </summary>
    string QueryFor(string name, JsonObject variables)
    {
        var kind = Fields("Mutation").Any(field => field.Name.Value == name) ? "Mutation" : "Query";
        var operation = Fields(kind).First(field => field.Name.Value == name);
        // Follows the schema's arguments and not the caller's, so a misspelt name is left out of
        // the query without an error here.
        var sent = (operation.Arguments ?? Enumerable.Empty<GraphQLInputValueDefinition>()).Where(argument => variables.ContainsKey(argument.Name.StringValue)).ToList();
        var declared = string.Join(", ", sent.Select(argument => $"${argument.Name.StringValue}: {Text(argument.Type)}"));
        var passed = string.Join(", ", sent.Select(argument => $"{argument.Name.StringValue}: ${argument.Name.StringValue}"));
        // GraphQL does not allow empty parentheses, so a call without arguments needs its own
        // form.
        return sent.Count == 0
            ? $"{kind.ToLowerInvariant()} {{ result: {name} {Selection(operation.Type)} }}"
            : $"{kind.ToLowerInvariant()} ({declared}) {{ result: {name} ({passed}) {Selection(operation.Type)} }}";
    }

    /// <summary>
    /// Turns "[Friend!]!" into "Friend" and selects all its fields, going down into each field's
    /// type. Scalars and enums have no fields here and end the descent with an empty text; a type
    /// that contained itself would never end it.
    /// </summary>
    string Selection(GraphQLType type)
    {
        var fields = Fields(Text(type).Trim('[', ']', '!')).ToList();
        return fields.Count == 0 ? "" : $"{{ {string.Join(" ", fields.Select(field => field.Name.StringValue + Selection(field.Type)))} }}";
    }

    /// <summary>
    /// Gives an empty sequence for a name that is no object type, on which Selection relies.
    /// </summary>
    IEnumerable<GraphQLFieldDefinition> Fields(string type) =>
        m_Schema.Definitions.OfType<GraphQLObjectTypeDefinition>().FirstOrDefault(definition => definition.Name.Value == type)?.Fields ?? Enumerable.Empty<GraphQLFieldDefinition>();

    static string Text(GraphQLType type) => s_Printer.Print(type);
}

/// <summary>
/// The message begins with the code, so a test can compare both in one string or the Code alone.
/// </summary>
sealed class RefusedException(string code, string message) : Exception($"{code}: {message}")
{
    public string Code { get; } = code;
}

/// <summary>Stands still until a test moves it.</summary>
sealed class ManualClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2030, 6, 3, 12, 0, 0, TimeSpan.Zero);
    /// <summary>
    /// Only the time of day is replaced. Timers and timestamps taken from this provider still
    /// follow the system, so moving Now does not fire them.
    /// </summary>
    public override DateTimeOffset GetUtcNow() => Now;
}
