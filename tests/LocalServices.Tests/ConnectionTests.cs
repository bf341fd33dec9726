using System.Diagnostics;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Tests;

/// <summary>Whose lines go when there are too many, or too much lies on them.</summary>
public sealed class ConnectionTests
{
    [Fact]
    public void Whoever_leaves_long_answers_unread_loses_his_own_lines_for_them()
    {
        const int mega = 1024 * 1024;
        var connections = new Connections();
        // She is two guests.
        var open = new[] { "eve 1", "eve 2", "ada" }.Select((owner, i) =>
        {
            var line = new DefaultConnectionContext($"{i}") { RemoteEndPoint = new IPEndPoint(owner[0], 1) };
            _ = connections.Serve(line, static _ => new TaskCompletionSource().Task);
            connections.Claim(line.ConnectionId, owner);
            return line;
        }).ToList();
        connections.Hold("0", 30 * mega);
        connections.Hold("2", 31 * mega);
        connections.Hold("1", 30 * mega);
        Assert.True(SpinWait.SpinUntil(() => open[0].ConnectionClosed.IsCancellationRequested, TimeSpan.FromSeconds(20)));
        connections.Hold("1", 0);
        connections.Hold("2", 40 * mega);
        Assert.DoesNotContain(open[1..], static line => line.ConnectionClosed.IsCancellationRequested);
    }

    [Fact]
    public async Task Whoever_opens_connections_for_nothing_takes_nobodys_place()
    {
        using var server = new TestServer();
        var ada = await server.NewGuest();
        var lines = Enumerable.Range(0, 4 * Limits.OfAddress.NewConnections).Select(_ => Knock()).OfType<TcpClient>().ToList();
        await ada.Ask("playerProfileHeartbeat");
        // He is sent away before it costs anything, though a busy machine needs some seconds for so many.
        Assert.True(SpinWait.SpinUntil(() => lines.Count(static line => !line.Client.Poll(0, SelectMode.SelectRead)) <= 3 * Limits.OfAddress.NewConnections, TimeSpan.FromSeconds(20)));
        lines.ForEach(static line => line.Dispose());

        // From as many addresses he does no better.
        var connections = new Connections();
        var open = Enumerable.Range(0, Limits.OfAll.Connections).Select(i =>
        {
            // The second is a game far away, whose first question is still on its way.
            var line = new DefaultConnectionContext($"{i}") { RemoteEndPoint = new IPEndPoint(i == 1 ? 1 : 2 + i % 3, 1) };
            _ = connections.Serve(line, static _ => new TaskCompletionSource().Task);
            if (i == 0) connections.Use(line.ConnectionId);
            return line;
        }).ToList();
        Assert.True(SpinWait.SpinUntil(() => open[2].ConnectionClosed.IsCancellationRequested, TimeSpan.FromSeconds(20)));
        Assert.DoesNotContain([open[0], open[1], open[^1]], static line => line.ConnectionClosed.IsCancellationRequested);

        TcpClient? Knock()
        {
            try { return new(server.Server.Address.Host, server.Server.Address.Port); }
            catch (SocketException) { return null; } // already sent away
        }
    }

    /// <summary>Otherwise whoever stands on the way hears a guest's identifier, or passwords, and is that guest from then on.</summary>
    [Fact]
    public async Task Games_elsewhere_speak_encrypted_and_only_with_the_services_that_they_know()
    {
        using var server = new TestServer();
        var question = new Uri(server.Server.Address, HostedProtocol.c_Name);
        string known = "";
        using var first = new HttpClient(ServicesLine.Connect(name => (known = name).Length > 0));
        Assert.Equal($"{server.Server.Backend.Name} {server.Server.Address.Host} {server.Server.Address.Authority}", await first.GetStringAsync(question, TestContext.Current.CancellationToken));
        using var later = new HttpClient(ServicesLine.Connect(name => name == known));
        using var plain = new HttpClient();
        Assert.Equal(await plain.GetStringAsync(question, TestContext.Current.CancellationToken), await later.GetStringAsync(question, TestContext.Current.CancellationToken));

        using var eves = new TestServer();
        using var betrayed = new HttpClient(ServicesLine.Connect(name => name == known));
        await Assert.ThrowsAsync<HttpRequestException>(() => betrayed.GetStringAsync(new Uri(eves.Server.Address, HostedProtocol.c_Name), TestContext.Current.CancellationToken));
    }

    /// <summary>What he sends beside his words is worked on and answered too, and the answers wait in memory.</summary>
    [Fact]
    public async Task Who_says_next_to_nothing_in_many_bytes_is_not_heard_out()
    {
        using var server = new TestServer();
        using var socket = new TcpClient(server.Server.Address.Host, server.Server.Address.Port) { NoDelay = true };
        await using var line = new SslStream(socket.GetStream(), false, static (_, _, _, _) => true);
        await line.AuthenticateAsClientAsync("anybody");
        line.Write("POST /hosted/LoginWithDevice HTTP/1.1\r\nHost: a\r\nContent-Length: 16000\r\n\r\n"u8);
        try
        {
            for (int i = 0; i < 15_000; i++) await line.WriteAsync(new byte[1], TestContext.Current.CancellationToken);
            await line.CopyToAsync(Stream.Null, TestContext.Current.CancellationToken).WaitAsync(TimeSpan.FromSeconds(20), TestContext.Current.CancellationToken);
        }
        catch (IOException) { } // cut off
    }

    /// <summary>Each letter kept the services as busy as a whole question: with three thousand such lines nobody else was answered.</summary>
    [Fact]
    public async Task Whoever_spells_his_question_is_cut_off()
    {
        using var server = new TestServer();
        using var eve = new TcpClient(server.Server.Address.Host, server.Server.Address.Port) { NoDelay = true };
        eve.Client.Send("POST /hosted/FindRoom HTTP/1.1\r\nHost: a\r\nContent-Length: 15000\r\n\r\n"u8);
        var since = Stopwatch.StartNew();
        while (!eve.Client.Poll(1000, SelectMode.SelectRead))
        {
            Assert.True(since.Elapsed < TimeSpan.FromSeconds(20));
            eve.Client.Send("a"u8);
        }
        try { Assert.Equal(0, await eve.Client.ReceiveAsync(new byte[10])); }
        catch (SocketException) { }

        // Whole questions are not, however short and many.
        using var ada = new TcpClient(server.Server.Address.Host, server.Server.Address.Port) { NoDelay = true };
        byte[] answer = new byte[1000];
        for (int i = 0; i < 150; i++)
        {
            await ada.Client.SendAsync("HEAD /name HTTP/1.1\r\nHost: a\r\n\r\n"u8.ToArray());
            Assert.NotEqual(0, await ada.Client.ReceiveAsync(answer));
        }
    }

    /// <summary>Without a pause a few lines kept all processors busy with them.</summary>
    [Theory]
    [InlineData("hosted/")]
    [InlineData("x")]
    public async Task What_no_game_asks_for_is_answered_after_a_moment(string path)
    {
        using var server = new TestServer();
        _ = server.Server.Backend;
        using var web = new HttpClient();
        long since = Stopwatch.GetTimestamp();
        await web.PostAsync(new Uri(server.Server.Address, path), content: null, TestContext.Current.CancellationToken);
        Assert.True(Stopwatch.GetElapsedTime(since) > TimeSpan.FromSeconds(0.9));
    }

    /// <summary>With enough of them nobody new could connect.</summary>
    [Fact]
    public async Task A_closed_line_takes_no_place_while_its_request_is_worked_on()
    {
        using var places = new SemaphoreSlim(0);
        var line = new DefaultConnectionContext("eve");
        var visit = new Entrance.Visit(line, places);
        visit.Abort();
        Assert.Equal(1, places.CurrentCount);
        Assert.True(SpinWait.SpinUntil(() => line.ConnectionClosed.IsCancellationRequested, TimeSpan.FromSeconds(20)));
        await visit.DisposeAsync();
        Assert.Equal(1, places.CurrentCount);
    }

    /// <summary>Also when something is always asked there, while others have their answers.</summary>
    [Fact]
    public void Guests_of_one_place_who_each_hold_a_connection_send_nobody_else_away()
    {
        var connections = new Connections();
        var eves = Enumerable.Range(0, Limits.OfAll.Connections).Select(i => Open($"eve {i}", 0)).ToList();
        var others = Enumerable.Range(1, 20).Select(i =>
        {
            var line = Open($"{i}", i);
            connections.Rest(line.ConnectionId);
            return line;
        }).ToList();
        Assert.True(SpinWait.SpinUntil(() => eves.Count(IsClosed) == others.Count, TimeSpan.FromSeconds(20)));
        Assert.DoesNotContain(others, IsClosed);

        DefaultConnectionContext Open(string player, int address)
        {
            var line = new DefaultConnectionContext(player) { RemoteEndPoint = new IPEndPoint(address, 1) };
            _ = connections.Serve(line, static _ => new TaskCompletionSource().Task);
            connections.Use(player);
            connections.Claim(player, player);
            return line;
        }

        static bool IsClosed(DefaultConnectionContext line) => line.ConnectionClosed.IsCancellationRequested;
    }
}
