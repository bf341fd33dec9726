/*
 * Runs a local HTTP server in the game's place of online services and gives the game its address.
 * A background loop accepts requests and handles each in a task of its own, which records it,
 * picks a prepared or default answer, waits if the operation is held, and then writes or cuts the
 * response. Tests and these tasks share the answers, holds and records, all guarded by the lock on
 * m_Answers. Tests prepare an answer before the game asks, and read the records afterwards.
 */
using System.Net;
using System.Text;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using PawBrawl.Backend.Client;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Services that answer whatever a test wants, in the order it wants. By default they know one guest, who owns three buddies.</summary>
sealed partial class FakeServices : IDisposable
{
    /// <summary>
    /// None of these words is valid JSON, so they can't be mistaken for a real answer.
    /// </summary>
    public const string c_Lost = "lost", c_Refused = "refused", c_SignedOut = "signed out", c_Fault = "fault";

    /// <summary>
    /// The catalogue and the inventory are both built from these ids, so each owned item has its
    /// entry.
    /// </summary>
    static readonly string[] s_Buddies = ["Ridev", "Vuzizo", "Reduruza"];

    readonly HttpListener m_Server;
    readonly Dictionary<string, Queue<string>> m_Answers = [];
    readonly Dictionary<string, TaskCompletionSource> m_Held = [];
    readonly List<(string Operation, JObject Request)> m_Asked = [];

    /// <summary>How far their clock is ahead of this device's.</summary>
    public TimeSpan Ahead { get; set; }

    /// <summary>May come before the game, which then finds them when it starts.</summary>
    public FakeServices()
    {
        Statics.Remember();
        m_Server = WebServer.Start(out string url);
        ServiceAddress.Own = Task.FromResult(new Uri(url));
        // The loop runs off the test's thread, which is busy driving the game's frames while it
        // waits for answers.
        _ = Task.Run(AnswerAll);
    }

    public void Dispose() => m_Server.Close();

    /// <summary>
    /// Holes take three braces here, so single and double ones are plain JSON. The read-only data
    /// goes in unquoted and must be JSON itself. Login("Ada") gives "ticket of Ada" and "entity of
    /// Ada", which tests compare.
    /// </summary>
    public static string Login(string player, string readOnly = "{}", string customId = "") => $$$"""
        {"playFabId":"{{{player}}}","sessionTicket":"ticket of {{{player}}}","entityToken":{"entity":{"id":"entity of {{{player}}}","type":"title_player_account"},"token":"token"},
         "infoPayload":{"accountInfo":{"customIdInfo":{"customId":"{{{customId}}}"}},"playerProfile":{"displayName":"{{{player}}}"},"userReadOnlyData":{{{readOnly}}} } }
        """;

    /// <summary>The JSON of the next answers to an operation; the last one stays. <see cref="c_Lost"/> and the like are no answers or refusals.</summary>
    public void Answer(string operation, params string[] answers)
    {
        // Replaces whatever was left of earlier answers. At least one is needed, as an empty queue
        // has nothing to peek at.
        lock (m_Answers) m_Answers[operation] = new(answers);
    }

    /// <summary>Keeps the next answer back until <see cref="LetGo"/>.</summary>
    public void Hold(string operation)
    {
        // Running continuations asynchronously keeps LetGo from finishing the held response inside
        // its own lock.
        lock (m_Answers) m_Held[operation] = new(TaskCreationOptions.RunContinuationsAsynchronously);
    }

    public void LetGo(string operation)
    {
        // Needs a Hold before it, and a second call without a new Hold throws. The completed entry
        // stays, so later requests pass straight through.
        lock (m_Answers) m_Held[operation].SetResult();
    }

    /// <summary>What was sent to an operation, in order.</summary>
    public JObject[] Asked(string operation)
    {
        // The array is made inside the lock, since requests may be added from other threads
        // meanwhile.
        lock (m_Answers) return [.. m_Asked.Where(entry => entry.Operation == operation).Select(entry => entry.Request)];
    }

    /// <summary>A guest comes in and all of his data is there.</summary>
    public static void SignIn(TestGame game)
    {
        bool isThere = false;
        // Subscribed before the login starts, so the event can't be missed.
        ClientPlayFabManager.AllDataRequestSuccess += () => isThere = true;
        Assert.NotNull(ClientPlayFabManager.Instance);
        ClientPlayFabManager.AuthenticationModule!.Authenticate(EPlayFabAuthenticationTypes.Guest);
        game.Until(() => isThere);
        game.Frames(2);
    }

    async Task AnswerAll()
    {
        while (m_Server.IsListening)
        {
            HttpListenerContext context;
            // Closing the listener in Dispose makes the pending wait throw, which is how the loop
            // ends.
            try { context = await m_Server.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            // Not awaited, so a held request doesn't keep others from being answered.
            _ = Answer(context);
        }
    }

    async Task Answer(HttpListenerContext context)
    {
        var request = JObject.Parse(await new StreamReader(context.Request.InputStream, Encoding.UTF8).ReadToEndAsync());
        bool isHosted = context.Request.Url!.AbsolutePath.StartsWith("/hosted/");
        // A path such as /hosted/SearchItems names the operation in its last segment; otherwise
        // the query does. A query that doesn't match gives an empty name and so the default
        // answer.
        string operation = isHosted ? context.Request.Url.Segments[^1] : ResultName().Match(request["query"]!.ToString()).Groups[1].Value;
        Task held;
        string answer;
        lock (m_Answers)
        {
            m_Asked.Add((operation, isHosted ? request : (JObject)request["variables"]!));
            held = m_Held.GetValueOrDefault(operation)?.Task ?? Task.CompletedTask;
            // The answer is drawn before any wait, so a later Answer call doesn't change a held
            // request. With "lost" and a name queued, the first request takes "lost" and all later
            // ones see the name, because the last entry is only peeked at.
            answer = !m_Answers.TryGetValue(operation, out var next) ? Default(operation) : next.Count > 1 ? next.Dequeue() : next.Peek();
        }
        await held;
        if (answer == c_Lost)
        {
            // Else the game may send its next request over the same line, just before that one is cut.
            context.Response.KeepAlive = false;
            context.Response.Abort();
            return;
        }
        // A fault looks the same on both kinds of service. Hosted ones make no difference between
        // refused and signed out; the others tell them apart by the code.
        string text = answer == c_Fault ? """{"errors":[{"message":"The server could not answer.","extensions":{"code":"INTERNAL"} } ] }"""
            : answer is not (c_Refused or c_SignedOut) ? isHosted ? $$"""{"data":{{answer}} }""" : $$"""{"data":{"result":{{answer}} } }"""
            : isHosted ? """{"error":{"code":1000,"name":"INVALID_REQUEST","message":"Not today."}}"""
            : $$"""{"errors":[{"message":"Not today.","extensions":{"code":"{{(answer == c_SignedOut ? "UNAUTHENTICATED" : "INVALID_REQUEST")}}","error":"{\"errorMessage\":\"Not today.\"}"} } ] }""";
        // Sends the shifted time as the server's clock; it must be UTC, because the "R" format
        // writes GMT without converting.
        context.Response.Headers["Date"] = (DateTime.UtcNow + Ahead).ToString("R");
        await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(text));
        context.Response.Close();
    }

    /// <summary>
    /// Operations not named here get "true", which serves as success for the many that answer yes
    /// or no.
    /// </summary>
    static string Default(string operation) => operation switch
    {
        "authGuest" or "authRefresh" => Login("Ada"),
        "GetTitleData" => """{"data":{"MinAppVersion":"1"}}""",
        "GetUserData" or "GetUserReadOnlyData" => """{"data":{}}""",
        "SearchItems" => $$"""{"items":[{{string.Join(',', s_Buddies.Select(static buddy => $$"""{"id":"{{buddy}}","alternateIds":[{"type":"FriendlyId","value":"{{buddy}}"}],"contentType":"Buddy","title":{"NEUTRAL":""},"description":{"NEUTRAL":""},"displayProperties":{} }"""))}}] }""",
        "GetInventoryItems" => $$"""{"items":[{{string.Join(',', s_Buddies.Select(static buddy => $$"""{"id":"{{buddy}}","amount":1}"""))}}] }""",
        "battleClaimWinsOfTheDay" or "playerProfileGetLevelUpRewards" => "{}",
        "playerProfileGetMine" => "null",
        "zenithLeague" => """{"rank":[{"rankType":"Plastic","rankPointsFrom":0,"rankPointsTo":99}],"playerProfile":{"rankPoints":0} }""",
        "ListBuildAliases" => """{"aliases":[]}""",
        "GetNetworkingToken" => """{"token":"proof"}""",
        "playerProfileHeartbeatWithNotifications" => "[]",
        _ => "true",
    };

    /// <summary>
    /// Relies on each query giving its field the alias "result", the same name under which the
    /// answer is wrapped.
    /// </summary>
    [GeneratedRegex(@"result: (\w+)")]
    private static partial Regex ResultName();
}
