/*
 * Sends real requests to a local listener and checks what the client makes of answers, failures,
 * secrets and pages. Run ties the two sides together: it serves one request in the background,
 * starts the call and advances the game until the call has ended. The constructor starts the
 * listener and points both contexts at it, and Dispose closes it before the game.
 */
using System.Net;
using System.Text;
using PawBrawl.Backend.Client;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Backend;

/// <summary>The client against a server that says whatever a test wants.</summary>
public sealed class TransportTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly HttpListener m_Server;
    /// <summary>
    /// Sends a device header that m_Mutations does not have, which lets Run show that headers
    /// arrive.
    /// </summary>
    readonly QueryContext m_Queries;
    readonly MutationContext m_Mutations;
    readonly List<string> m_Log = [];
    readonly string m_Url;

    public TransportTests()
    {
        m_Server = WebServer.Start(out m_Url);
        (m_Queries, m_Mutations) = (new(m_Url, new() { ["x-tarvo-deviceid"] = "phone" }), new(m_Url));
        m_Mutations.OnLog = m_Log.Add;
    }

    public void Dispose()
    {
        m_Server.Close();
        m_Game.Dispose();
    }

    /// <summary>
    /// Serves a single request, so each call needs its own Run. The word HEADER in an answer
    /// becomes "seen" only if the device header came with the request.
    /// </summary>
    T Run<T>(Func<Task<T>> call, string answer, int status = 200)
    {
        _ = Task.Run(async () =>
        {
            var context = await m_Server.GetContextAsync();
            context.Response.StatusCode = status;
            await context.Response.OutputStream.WriteAsync(Encoding.UTF8.GetBytes(context.Request.Headers["x-tarvo-deviceid"] == null ? answer : answer.Replace("HEADER", "seen")));
            context.Response.Close();
        });
        var task = call();
        m_Game.Until(() => task.IsCompleted);
        // GetResult throws the exception of the call itself and not an AggregateException, so
        // Assert.Throws can ask for the exact type.
        return task.GetAwaiter().GetResult();
    }

    [Fact]
    public void Answers_become_values_lists_or_nothing()
    {
        Assert.Equal("seen", Run(m_Queries.Version().ToItem, """{"data":{"result":"HEADER"}}"""));
        // A result that is present but null is a valid answer: null for a single item and an empty
        // list for many. A missing result is an error.
        Assert.Null(Run(m_Queries.ZenithLeague(new()).ToItem, """{"data":{"result":null}}"""));
        Assert.Empty(Run(m_Queries.MailboxInbox(new()).ToEnumerable, """{"data":{"result":null}}"""));
        var lands = Run(m_Queries.PlayerProfileGetPublicProfiles([], new()).SubSelect(p => p.PlayFabId).ToEnumerable, """{"data":{"result":[{"playFabId":"1"},{"playFabId":"2"}]}}""");
        Assert.Equal(["1", "2"], lands);
    }

    [Fact]
    public void The_land_map_is_asked_where_the_services_run()
    {
        // The context below is made without an address and takes it from here, so this must be set
        // before the call.
        ServiceAddress.Own = Task.FromResult(new Uri(m_Url));
        Assert.Equal("Hello", Run(new Tarvo.Data.StarHollow.QueryContext().Hello(null).ToItem, """{"data":{"result":"Hello"}}"""));
    }

    /// <summary>
    /// Errors win even if data holds a result, and an empty list of errors is still a failure.
    /// Names and indexes of the path each get a line, followed by the code.
    /// </summary>
    [Theory]
    [InlineData("""{"errors":[{"message":"No such mail","path":["mailboxInbox",0],"extensions":{"code":"GONE"}}],"data":{"result":true}}""", "No such mail\nPath:\n\tmailboxInbox\n\t0\nError Code: GONE\n")]
    [InlineData("""{"errors":[]}""", "Check bellow for details")]
    [InlineData("""{"data":null}""", "Unexpected error response received from server.")]
    [InlineData("""{"data":{}}""", "Unexpected error response received from server.")]
    public void Anything_else_is_an_error(string answer, string expected) =>
        Assert.Contains(expected, Assert.Throws<GraphQueryExecutionException>(() => Run(m_Queries.MailboxInbox(new()).ToEnumerable, answer)).Message);

    [Fact]
    public void Refusals_and_silence_are_transport_errors()
    {
        Assert.Contains("500", Assert.Throws<WebRequestException>(() => Run(m_Queries.Version().ToItem, "{}", 500)).Error);
        // With the listener closed, the background task in Run fails too, but it is discarded, so
        // only the error of the client reaches the test.
        m_Server.Close();
        Assert.Throws<WebRequestException>(() => Run(m_Queries.Version().ToItem, ""));
    }

    [Fact]
    public void Passwords_and_tickets_are_never_shown()
    {
        // The values to hide contain the word secret, so one search finds them. The quote in the
        // password checks that hiding does not stop at an escaped quote.
        var login = m_Mutations.AuthLogin(new() { Email = "a@b.c", Password = "p\"w-secret", DeviceId = "dev-secret" });
        // The caller still receives the real ticket; hiding concerns logs and errors only.
        Assert.Contains("ticket-secret", Run(login.ToItem, """{"data":{"result":{"SessionTicket":"ticket-secret","Name":"secret"}}}""").ToString());
        var error = Assert.Throws<GraphQueryExecutionException>(() => Run(login.ToItem, """{"data":{"SessionTicket":"ticket-secret"}}"""));
        var web = Assert.Throws<WebRequestException>(() => Run(login.ToItem, "", 404));
        // Proves that the request was logged with its readable parts, so the search below does not
        // pass on an empty log.
        Assert.Contains(m_Log, l => l.Contains("a@b.c") && l.StartsWith("Tarvo.Data.PawBrawl.MutationContext - Send Query: "));
        Assert.All([.. m_Log, error.ToString(), error.Message, web.ToString(), web.GraphQLQuery], text => Assert.DoesNotContain("secret", text));
    }

    /// <summary>
    /// Pages hold 10, and the loop ends after the first that returns fewer. So 25 from 40 gives 10,
    /// 10 and 5, while 20 needs a last page of 0 because the second was full. In the last row the
    /// page at 20 returns only 3, and the remaining 10 are not asked for.
    /// </summary>
    [Theory]
    [InlineData(25, 40, "10@40 10@50 5@60")]
    [InlineData(20, 0, "10@0 10@10 0@20")]
    [InlineData(0, 3, "0@3")]
    [InlineData(40, 0, "10@0 10@10 10@20", 20)]
    public async Task Long_requests_go_page_by_page(int limit, int offset, string expected, int full = int.MaxValue)
    {
        var pages = new List<string>();
        await GraphQLHelper.SubdivisePagination(limit, offset, page =>
        {
            pages.Add($"{page.Limit}@{page.Offset}");
            return Task.FromResult(page.Offset < full ? page.Limit : 3);
        });
        Assert.Equal(expected, string.Join(' ', pages));
        // Items are cut the same way: 20 of them give two full groups and an empty one.
        Assert.Equal([10, 10, 0], GraphQLHelper.SubdiviseItems(Enumerable.Range(0, 20).ToList()).Select(c => c.Count));
    }
}
