using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Matches;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Tests;

/// <summary>What happens to others while somebody asks for, sends or holds far more than a game ever does.</summary>
public sealed class CrowdTests
{
    [Fact]
    public async Task Whoever_sends_much_keeps_nobody_from_his_turn()
    {
        // However many players they are at his address, each with a line of his own.
        var desk = new Desk(places: 2);
        var first = await desk.Enter("eve's");
        var more = Enumerable.Range(0, 100).Select(i => desk.Enter("eve's", $"eve {i}").AsTask()).ToList();
        using (await desk.Enter("ada's"))
        {
            var ben = desk.Enter("ben's").AsTask();
            first.Dispose();
            (await ben).Dispose();
            (await more[0]).Dispose();
        }
        // And of two at one address, one sends a hundred requests.
        var neighbour = desk.Enter("eve's", "nan").AsTask();
        var flood = Enumerable.Range(0, 100).Select(_ => desk.Enter("eve's", "eve 0").AsTask()).ToList();
        foreach (var task in more) (await task).Dispose();
        (await neighbour).Dispose();
        Assert.False(flood[^1].IsCompleted);
        foreach (var task in flood) (await task).Dispose();
        using var last = await desk.Enter("eve's");
    }

    /// <summary>A class waited a minute for its lobbies while a dozen guests elsewhere asked for what takes long.</summary>
    [Fact]
    public async Task Many_short_turns_do_not_wait_for_as_many_long_ones()
    {
        var desk = new Desk(places: 2);
        bool isOver = false;
        int longOnes = 0;
        var eves = Enumerable.Range(0, 12).Select(async i =>
        {
            for (; !isOver; longOnes++)
                using (await desk.Enter($"eve's {i % 3}", $"eve {i}")) await Task.Delay(20);
        }).ToList();
        await Task.WhenAll(Enumerable.Range(0, 30).Select(async i =>
        {
            for (int request = 0; request < 20; request++)
                using (await desk.Enter("a school's", $"{i}")) await Task.Yield();
        }));
        isOver = true;
        await Task.WhenAll(eves);
        Assert.InRange(longOnes, 0, 200);
    }

    [Fact]
    public async Task Strangers_who_hold_connections_keep_nobody_out_nor_does_a_made_up_ticket_bring_a_share()
    {
        using var server = new TestServer();
        var ada = await server.NewGuest();
        var held = Enumerable.Range(0, 550).Select(_ => new System.Net.Sockets.TcpClient("127.0.0.1", server.Server.Address.Port)).ToList();
        await server.NewGuest();
        Assert.True(await ada.Is("playerProfileHeartbeat"));
        foreach (var client in held) client.Dispose();

        var callers = new Callers(server.Server.Backend.Store, server.Clock);
        Assert.Equal((ada.Id, "players at here", false), Find(ada.Ticket, ada.Device));
        Assert.Equal(("here", "here", true), Find(ada.Ticket, "eve's"));
        // Nor does a device that is called like one.
        await server.NewGuest("Server eve");
        Assert.False(callers.FindNewcomer(new(new Dictionary<string, object?> { ["deviceId"] = "Server eve" }), "here").IsStranger);
        Assert.True(callers.Find(new(new Dictionary<string, object?> { ["entityToken"] = "eve" }), "here").IsStranger);
        server.Server.Backend.Store.Write(data => { data.Run("UPDATE players SET battles = 1 WHERE id = ?1", ada.Id); });
        server.Clock.Now += TimeSpan.FromMinutes(11);
        // He no longer stands in one line with his neighbours.
        Assert.Equal((ada.Id, ada.Id, false), Find(ada.Ticket, ada.Device));
        // A list of nothing is short to send and long to read.
        await Assert.ThrowsAsync<RefusedException>(() => ada.Hosted("GetUserData", new { a = Enumerable.Repeat(Array.Empty<int>(), 6000) }));

        (string, string, bool) Find(string ticket, string device) =>
            callers.Find(new Input(new Dictionary<string, object?> { ["sessionTicket"] = ticket, ["deviceId"] = device }), "here") is var caller ? (caller.Id, caller.Queue, caller.IsStranger) : default;
    }

    /// <summary>What costs much stood before them, and they waited for forty seconds.</summary>
    [Fact]
    public async Task Strangers_who_look_or_say_too_much_keep_nobody_at_their_address_from_signing_in()
    {
        using var server = new TestServer();
        string text = new('x', 900);
        var flood = Enumerable.Range(0, 400).Select(async i =>
        {
            if (i % 12 == 0) await server.Page(new Uri(server.Server.Address, "graphql").ToString());
            else await Assert.ThrowsAsync<RefusedException>(() => server.Hosted(i % 3 == 1 ? "LoginWithCustomId" : "UpdateUserData", Enumerable.Range(0, 15).ToDictionary(static i => $"a{i}", _ => text)));
        }).ToList();
        var time = Stopwatch.StartNew();
        for (int i = 0; i < 5; i++) await server.NewGuest();
        Assert.True(time.Elapsed < TimeSpan.FromSeconds(4), $"It took {time.Elapsed}.");
        await Task.WhenAll(flood);
    }

    [Fact]
    public async Task Who_has_gone_waits_for_no_turn()
    {
        using var gone = new CancellationTokenSource();
        var turns = new Turns(TimeProvider.System);
        var eve = Caller.Stranger("there");
        var end = new TaskCompletionSource<object?>();
        var held = Enumerable.Range(0, 2).Select(_ => turns.Take(eve, 1, 0, ETurn.Look, TestContext.Current.CancellationToken, () => new(end.Task)).AsTask()).ToList();
        var waits = Enumerable.Range(0, 20).Select(_ => turns.Take(eve, 1, 0, ETurn.Look, gone.Token, static () => default).AsTask()).ToList();
        var desk = new Desk(places: 1);
        var first = await desk.Enter("here");
        waits.Add(desk.EnterUnless(gone.Token, "there", "").AsTask().ContinueWith(static wait => (object?)wait.Result, gone.Token));
        gone.Cancel();
        foreach (var wait in waits) await Assert.ThrowsAnyAsync<OperationCanceledException>(() => wait);
        // But what a player has changed with his last word is stored.
        Assert.Equal("stored", await turns.Take(new("ada", "here", "here", IsStranger: false), 1, 0, ETurn.Change, gone.Token, static () => new("stored")));

        // Nothing of his stays behind.
        first.Dispose();
        (await desk.Enter("here")).Dispose();
        end.SetResult(null);
        await Task.WhenAll(held);

        // Nor does he spend what all others at his address have to pay, though he had to wait for it.
        await turns.Take(eve, Limits.OfAddress.SavedRequests + Limits.OfAddress.Requests / 2, 0, ETurn.Look, TestContext.Current.CancellationToken, static () => default);
        using var soon = new CancellationTokenSource(TimeSpan.FromMilliseconds(50));
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => turns.Take(eve, 1_000_000, 0, ETurn.Look, soon.Token, static () => default).AsTask());
        await turns.Take(eve, 1, 0, ETurn.Look, TestContext.Current.CancellationToken, static () => default).AsTask().WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken);
    }

    [Fact]
    public async Task Who_only_looks_does_not_wait_for_those_who_search_through_all_players()
    {
        var turns = new Turns(TimeProvider.System);
        var end = new TaskCompletionSource<object?>();
        var searches = Enumerable.Range(0, 3 * Environment.ProcessorCount).Select(i => Take($"eve {i}", $"{i % 3}", ETurn.Search, end.Task)).ToList();
        await Take("ada", "ada's", ETurn.Look, Task.FromResult<object?>(null));
        end.SetResult(null);
        await Task.WhenAll(searches);

        Task Take(string player, string address, ETurn turn, Task<object?> work) => turns.Take(new(player, address, player, IsStranger: false), 1, 0, turn, CancellationToken.None, () => new(work)).AsTask().WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken);
    }

    /// <summary>Short questions with long answers would fill the machine's line, on which matches run too.</summary>
    [Fact]
    public async Task Whoever_asks_for_long_answers_again_and_again_waits_for_them_and_others_do_not()
    {
        using var gone = new CancellationTokenSource();
        var postage = new Postage(TimeProvider.System);
        await Pay("eve", "a school's", 1000 * (Limits.OfAddress.SavedAnswers + 2 * Limits.OfAddress.Answers));
        var more = Enumerable.Range(0, 100).Select(i => Pay($"eve {i}", "a school's", 100 * Limits.OfAddress.Answers, gone.Token)).ToList();
        await Pay("ada", "ada's", 100_000);
        await Pay("ben", "a school's", 500);
        Assert.DoesNotContain(more, static answer => answer.IsCompleted);

        // Who has finished a match comes before all guests together, and nobody waits for those who have gone.
        while (more.Count(static answer => answer.IsCompleted) < 11) await Task.Delay(20, TestContext.Current.CancellationToken);
        await Pay("ben", "a school's", 100_000);
        Assert.InRange(more.Count(static answer => answer.IsCompleted), 11, 40);
        gone.Cancel();
        await Pay("eve", "a school's", 2000);

        // Thousands of short ones a second filled it too, however short.
        int sent = 0;
        for (int i = 0; i < 120_000; i++) if (Pay("mal", "mal's", 1).IsCompletedSuccessfully) sent++;
        Assert.InRange(sent, 90_000, 119_000);
        await Pay("ada", "ada's", 900);

        Task Pay(string player, string address, int bytes, CancellationToken? gone = null) =>
            postage.Pay(new(player, address, player.StartsWith("eve") ? address : player, IsStranger: false), bytes, gone ?? TestContext.Current.CancellationToken).AsTask().WaitAsync(TimeSpan.FromMinutes(1), TestContext.Current.CancellationToken);
    }

    [Fact]
    public void Whoever_lets_much_wait_is_refused_until_it_is_answered()
    {
        const int mega = 1024 * 1024;
        var turns = new Turns(TimeProvider.System);
        Caller eve = new("eve", "there", "there", IsStranger: false), ada = new("ada", "here", "here", IsStranger: false);
        var first = turns.Admit(eve, 40 * mega);
        // Games and match servers ask again then, as they do when there is no answer.
        Assert.Equal(EPlayFabError.ConnectionError, Assert.Throws<ApiError>(() => turns.Admit(eve with { Id = "her other guest" }, 1)).Number);
        turns.Admit(ada, mega).Dispose();
        first.Dispose();
        turns.Admit(eve, 1).Dispose();
    }

    [Fact]
    public async Task Who_sends_slowly_keeps_nobody_waiting()
    {
        using var server = new TestServer();
        var (ada, eve) = (await server.NewGuest(), await server.NewGuest());
        var slow = Enumerable.Range(0, 40).Select(i =>
        {
            var line = new TcpClient(server.Server.Address.Host, server.Server.Address.Port);
            string who = i % 2 == 0 ? $"Authorization: Player {eve.Ticket}\r\nx-tarvo-deviceid: {eve.Device}\r\n" : "";
            line.GetStream().Write(Encoding.ASCII.GetBytes($"POST {(i % 2 == 0 ? "/hosted/UpdateUserData" : "/graphql")} HTTP/1.1\r\nHost: here\r\n{who}Content-Length: 60000\r\n\r\n{new string(' ', 20_000)}"));
            return line;
        }).ToList();
        await Task.Delay(300, TestContext.Current.CancellationToken);
        var time = Stopwatch.StartNew();
        server.Server.Backend.Store.Write(data => data.Run("UPDATE players SET battles = 1 WHERE id = ?1", ada.Id));
        await ada.Hosted("UpdateUserData", new { data = new Dictionary<string, string> { ["Long"] = new('x', 18_000) } });
        Assert.True(time.Elapsed < TimeSpan.FromSeconds(4), $"It took {time.Elapsed}.");
        slow.ForEach(static line => line.Dispose());
    }

    /// <summary>Each of them could keep a processor busy for many seconds, or fill the memory.</summary>
    [Fact]
    public async Task A_short_question_cannot_cost_much()
    {
        using var server = new TestServer();
        var (time, eve) = (Stopwatch.StartNew(), await server.NewGuest());
        string list = $"playerProfileGetPublicProfiles(auth: {{sessionTicket: \"{eve.Ticket}\", deviceId: \"{eve.Device}\"}}, ids: [\"{eve.Id}\"])";
        foreach (var (faults, told) in ((int, int)[])[(100, 10), (2400, 1)])
            Assert.Equal(told, (await Query($"{{ result: {list} {{ {string.Concat(Enumerable.Range(0, faults).Select(static i => $"fault{i}(a: {{ a: 1 }}) "))} }} }}"))["errors"]!.AsArray().Count);
        foreach (string twice in (string[])["{ a: level b: level }", "{ level level }", "{ level } again: version"])
            Assert.Equal("QUERY_TOO_LARGE", (await Query($"{{ result: {list} {twice} }}"))["errors"]![0]!["extensions"]!["code"]!.ToString());

        string lands = $"getLands(auth: {{sessionTicket: \"{eve.Ticket}\", deviceId: \"{eve.Device}\"}}, ids: $ids) {{ id }}", ids = JsonSerializer.Serialize(Enumerable.Range(1, 200).Select(static i => $"{i:x}"));
        foreach (int times in (int[])[1, 8])
            Assert.Equal(times > 1, (await server.Post($"{{\"query\": {JsonSerializer.Serialize($"query ($ids: [ID!]!) {{ {string.Concat(Enumerable.Range(0, times).Select(i => $"a{i}: {lands} "))} }}")}, \"variables\": {{\"ids\": {ids}}}}}", "starhollow/graphql"))["errors"] != null);

        var far = Enumerable.Range(0, 3000).Select(i =>
        {
            var ticket = new Ticket("Main", [$"{i}"], DateTimeOffset.UnixEpoch, TimeSpan.FromMinutes(10));
            ticket.Members.Add(new(new($"{i}", "", 0), $"{i}", 50, "1", new Dictionary<string, int> { ["eu"] = 1_000_000 }, [Pairing.c_Teams]));
            return ticket;
        }).ToList();
        Assert.Empty(Pairing.Find(far, DateTimeOffset.UnixEpoch.AddMinutes(1)));
        Assert.True(time.Elapsed < TimeSpan.FromSeconds(20), $"It took {time.Elapsed}.");

        Task<JsonNode> Query(string query) => server.Post(JsonSerializer.Serialize(new { query }));
    }

    /// <summary>Where the machine's owner has opened a hundred ports, each session needs one of them.</summary>
    [Fact]
    public void Guests_of_one_place_leave_others_an_open_port_for_their_party()
    {
        const int first = 29_000;
        using var parties = new Parties(IPAddress.Loopback, new UdpPorts(first), [], TimeProvider.System, static _ => { });
        for (int i = 0; i < 100; i++)
        {
            string name = $"EVE{i}";
            if (i < 85) Open(name, name, "eve's");
            else Assert.InRange(Open(name, name, $"{i}"), first, first + UdpPorts.c_Count - 1);
        }
        // Friends who meet again go on in theirs, also while there is no other port.
        int adas = Open("ADA", "ada", "ada's");
        Assert.Equal(adas, Open("ADA", "ada", "ada's"));

        int Open(string name, string player, string address) =>
            int.Parse(parties.Open(new StartArguments(EGameMode.Shared, name) { PlayerCount = 3 }, isNew: true, "1", new(player, address, 1))!.Address[1..]);
    }

    [Fact]
    public void New_guests_who_try_codes_and_begin_parties_keep_nobody_behind_their_address_from_his_friends()
    {
        using var parties = new Parties(IPAddress.Loopback, default, [], TimeProvider.System, static _ => { });
        Open("ADA", "ada", battles: 0, isNew: true);
        for (int i = 0; i < Limits.OfAddress.WrongCodes; i++) Assert.Null(Open("NONE", $"eve {i}", battles: 0));
        for (int i = 0; i < Limits.OfAddress.NewParties - 1; i++) Open($"EVE{i}", $"eve {i}", battles: 0, isNew: true);
        Assert.Null(Open("NONE", "eve", battles: 9));
        Assert.Throws<ApiError>(() => Open("ADA", "eve", battles: 9));
        Assert.NotNull(Open("BEN", "ben", battles: 10, isNew: true));
        Assert.NotNull(Open("BEN", "cleo", battles: 10));
        parties.Invite("BEN", "dan");
        Assert.NotNull(Open("BEN", "dan", battles: 0));
        // Who has fought and tries for the first time is no program that tries all.
        Assert.NotNull(Open("BEN", "fay", battles: 1));
        Assert.NotNull(Open("FAY", "fay", battles: 1, isNew: true));

        object? Open(string name, string player, int battles, bool isNew = false) => parties.Open(new StartArguments(EGameMode.Shared, name) { PlayerCount = 3 }, isNew, "1", new(player, "a school's", battles));
    }

    [Fact]
    public void Parties_to_which_nobody_comes_leave_their_ports_to_others_wherever_they_were_begun()
    {
        const int first = 28_000;
        using var parties = new Parties(IPAddress.Loopback, new UdpPorts(first), [], TimeProvider.System, static _ => { });
        // However fast: a port is held for a moment after its session has ended, and outside of the open ones nobody finds a party.
        Parallel.For(0, 6 * Limits.OfAll.OpenParties, new() { MaxDegreeOfParallelism = 2 }, i =>
            Assert.InRange(int.Parse(parties.Open(new StartArguments(EGameMode.Shared, $"PARTY{i}") { PlayerCount = 3 }, isNew: true, "1", new($"{i}", $"{i}", 1))!.Address[1..]), first, first + UdpPorts.c_Count - 1));
    }

    /// <summary>Without an answer nobody knows how far the regions are, and nobody searches.</summary>
    [Fact]
    public void Whoever_floods_the_beacon_leaves_answers_for_others_behind_his_address()
    {
        using var beacon = new LatencyBeacon(IPAddress.Loopback, default);
        using var eve = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var ada = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var end = new IPEndPoint(IPAddress.Loopback, beacon.Port);
        for (int i = 0; i < 3000; i++) eve.Send([1], 1, end);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            ada.Send([1], 1, end);
            Thread.Sleep(10);
            return ada.Available > 0;
        }, 500));
    }
}
