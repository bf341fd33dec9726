using System.Collections.Concurrent;
using System.Net;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Tests;

/// <summary>Players come to a shared session, go, and come again.</summary>
public sealed class ArrivalTests : ITransport
{
    const string c_Session = "A party";
    static readonly byte[] s_Key = [1, 2, 3];

    readonly Dictionary<int, ClientSession> m_Clients = [];
    int m_Lines;
    double m_Now = 1;

    public ILineOwner Owner { get; set; } = null!;

    /// <summary>Each time all others would hear of it, and his number would soon be one that bots have.</summary>
    [Fact]
    public void Who_comes_too_often_waits_and_keeps_nobody_out()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this);
        int came = Enumerable.Range(0, 1000).Count(_ => Comes("Mal"));
        Assert.InRange(came, 5, 10);
        Assert.True(Comes("Ada"));

        for (; m_Now < 60; m_Now++) relay.Move(m_Now);
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => Comes("Mal")), 1, came);
    }

    /// <summary>Each arrival is counted, and so are places. Neither is for those who only come and go, or who come and do not play.</summary>
    [Fact]
    public void Guests_from_one_place_do_not_close_an_open_match_to_others()
    {
        var host = new HostEnd(new NetworkWorld(isServer: true, new NoObjects()), new AdmissionRules("1", c_Session, 7, s_Key), this, playsAlong: false, "");
        for (int second = 0; second < 60; second++)
        {
            host.Receive(m_Now++, 0);
            for (int i = 0; i < 50; i++)
                if (Comes($"Mal {i}", isShared: false) && second < 30) Owner.Closed(m_Lines, []);
            if (second is 29 or 59) Assert.True(Comes($"Ada {second}", isShared: false, from: "192.0.2.2"));
        }
    }

    /// <summary>When the numbers below those of bots were used up, nobody could join any more before the next match: so there was none.</summary>
    [Fact]
    public void Guests_who_come_to_an_open_match_by_turns_come_no_more_often_than_one()
    {
        const int Guests = 250, Seconds = 1000;
        var host = new HostEnd(new NetworkWorld(isServer: true, new NoObjects()), new AdmissionRules("1", c_Session, 6, s_Key), this, playsAlong: false, "");
        int came = 0;
        for (; m_Now < Seconds; m_Now++)
        {
            host.Receive(m_Now, 0);
            for (int i = 0; i < Guests; i++)
            {
                if (!Comes($"Guest {i}", isShared: false)) continue;
                came++;
                Owner.Closed(m_Lines, []);
            }
        }
        Assert.InRange(came, 0, Seconds);
    }

    /// <summary>The lowest number leads. Whoever was back first from a match, or never went, would take his friends' party over.</summary>
    [Fact]
    public void Whoever_came_first_leads_whenever_he_is_there()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this, new() { Order = ["Ada", "Ben"] });
        Assert.Equal("Mal Ben Ada", string.Join(' ', new[] { "Mal", "Ben", "Ada" }.Select(player => Comes(player) ? relay.Leader : null)));
        Owner.Closed(m_Lines, []);
        Assert.Equal("Ben", relay.Leader);
        Assert.True(Comes("Ada"));
        Assert.Equal("Ada", relay.Leader);
        relay.PutOut("Ada");                                                // for good, but welcome
        Assert.True(Comes("Ada"));
        Assert.Equal(("Ben", 3), (relay.Leader, relay.PlayerCount));
    }

    /// <summary>Guests of a member who was back first from a match had filled all places.</summary>
    [Fact]
    public void Who_comes_back_finds_his_place_whoever_has_come_meanwhile()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this, new() { Order = ["Ada", "Mal", "Ben"] });
        var left = new List<string>();
        relay.PlayerLeft += left.Add;
        foreach (string player in (string[])["Mal", "Eve", "Dan", "Ada", "Ben"]) Assert.True(Comes(player));
        Assert.Equal(("Dan Eve", 3, false), (string.Join(' ', left), relay.PlayerCount, Comes("Eve")));
    }

    /// <summary>Guests of somebody who was sent away came by turns, and kept whoever was invited out.</summary>
    [Fact]
    public void A_friend_takes_the_place_of_a_stranger_who_has_just_come()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this, new() { IsFriend = static player => player is "Cleo" or "Dan", KeepsPlace = static player => player == "Ada" });
        Assert.True(Comes("Ada") && Comes("Ben"));
        for (; m_Now < 90; m_Now++) relay.Move(m_Now);
        for (int i = 0; i < 200; i++) Comes($"Mal {i}");
        Assert.True(Comes("Cleo"));
        Assert.Equal((true, false, false), (relay.Has("Ben"), Comes("Dan"), Comes("Eve")));

        // Ben has been there for long, also when his line breaks.
        Assert.Equal((true, false, true), (Comes("Ben"), Comes("Dan"), relay.Has("Ben")));
    }

    /// <summary>Nobody sees him, but he takes a friend's place.</summary>
    [Fact]
    public void Who_has_shown_nothing_of_himself_for_a_while_is_found()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this);
        Assert.True(Comes("Mal"));
        for (; m_Now < 15; m_Now++) relay.Move(m_Now);
        Assert.True(Comes("Ada"));
        for (; m_Now < 20; m_Now++) relay.Move(m_Now);
        Assert.Equal(["Mal"], relay.FindWithout("record", seconds: 10));
    }

    /// <summary>His ticket is good for some more minutes.</summary>
    [Fact]
    public void Who_was_sent_away_does_not_come_back_by_his_old_ticket()
    {
        var unwanted = new ConcurrentDictionary<string, bool>();
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this, new() { Unwanted = unwanted });
        Assert.True(Comes("Mal") && Comes("Ada"));
        unwanted["Mal"] = true;
        relay.PutOut("Mal");
        Assert.Equal((1, "Ada", false), (relay.PlayerCount, relay.Leader, Comes("Mal")));
    }

    /// <summary>There are six million codes, and a thousand could be tried in a second.</summary>
    [Fact]
    public void Without_a_ticket_nobody_hears_whether_a_party_has_a_code()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this);
        Assert.Equal(Ask("Another party"), Ask(c_Session));

        byte[]? Ask(string code) => Owner.Refuse(new Greeting("1", code, IsShared: true, "").Write(new byte[ITransport.c_Word]), IPAddress.Loopback);
    }

    /// <summary>What shared sessions may send was counted for matches too: with more than one player they stood still for seconds.</summary>
    [Fact]
    public void A_match_of_six_is_told_thirty_times_a_second_to_its_end()
    {
        const int Players = 6, Seconds = 25;
        var host = new HostEnd(new NetworkWorld(isServer: true, new NoObjects()), new AdmissionRules("1", c_Session, Players, s_Key), this, playsAlong: false, "");
        for (int line = 1; line <= Players; line++)
        {
            int own = line;
            m_Clients[line] = new(new NetworkWorld(isServer: false, new NoObjects())) { Send = datagram => Owner.Received(own, datagram) };
            Assert.True(Comes($"Player {line}", isShared: false));
        }
        int before = 0;
        for (int tick = 0; tick < Seconds * 60; tick++, m_Now += 1 / 60.0)
        {
            if (tick == (Seconds - 1) * 60) before = m_Clients[1].Snapshots;
            host.Receive(m_Now, 0);
            host.BeginTick(m_Now, static () => 0);
            host.EndTick();
            host.Send(m_Now);
            foreach (var client in m_Clients.Values) client.SendInput(host.Tick + 1, 0);
        }
        Assert.InRange(m_Clients[1].Snapshots - before, 29, 31);
    }

    /// <summary>He had no name then, took anybody's, and could not be sent away.</summary>
    [Fact]
    public void Whose_ticket_ends_while_he_is_let_in_is_not_there()
    {
        var host = new HostEnd(new NetworkWorld(isServer: true, new NoObjects()), new AdmissionRules("1", c_Session, 6, s_Key), this, playsAlong: false, "");
        Owner.Opened(1, Greet("Mal", TimeSpan.Zero), IPAddress.Loopback);
        Assert.Equal(0, host.OtherPlayers);
    }

    /// <summary>Lines of matches are not encrypted: somebody in the same network could take a player's place with what he heard.</summary>
    [Fact]
    public void A_ticket_that_was_heard_on_the_way_opens_nothing_elsewhere()
    {
        byte[] word = [1, 2, 3, 4, 5, 6, 7, 8], another = [8, 7, 6, 5, 4, 3, 2, 1];
        string ticket = new SessionTicket("Ada", c_Session, DateTimeOffset.UtcNow.AddMinutes(5)).Sign(s_Key);
        var heard = Greeting.Read(new Greeting("1", c_Session, IsShared: true, ticket).Write(word))!.Value;
        Assert.Equal("Ada", Check(heard.Ticket, heard.Word!)?.UserId);
        // By what was not said all that follows is sealed.
        Assert.Equal(SessionTicket.SecretFor(word, ticket), SessionTicket.SecretFor(word, heard.Ticket, s_Key));
        Assert.NotEqual(SessionTicket.SecretFor(word, ticket), SessionTicket.SecretFor(word, heard.Ticket));
        foreach (string shown in (string[])[heard.Ticket, SessionTicket.For(another, heard.Ticket)]) Assert.Null(Check(shown, another));

        static SessionTicket? Check(string shown, byte[] word) => SessionTicket.Check(shown, c_Session, s_Key, DateTimeOffset.UtcNow, word);
    }

    bool Comes(string player, bool isShared = true, string from = "192.0.2.1")
    {
        byte[] greeting = Greet(player, TimeSpan.FromMinutes(5), isShared);
        if (Owner.Refuse(greeting, IPAddress.Parse(from)) != null) return false;
        Owner.Opened(++m_Lines, greeting, IPAddress.Parse(from));
        return true;
    }

    static byte[] Greet(string player, TimeSpan ticket, bool isShared = false) =>
        new Greeting("1", c_Session, isShared, new SessionTicket(player, c_Session, DateTimeOffset.UtcNow + ticket).Sign(s_Key)).Write(new byte[ITransport.c_Word]);

    string ITransport.Listen() => "nowhere:1";
    void ITransport.Connect(string address, Func<byte[], byte[]> greet) { }
    void ITransport.Poll() { }
    void ITransport.Send(int line, ReadOnlySpan<byte> datagram) => m_Clients.GetValueOrDefault(line)?.Receive(datagram);
    void ITransport.Flush() { }
    void ITransport.Close(int line, byte[] reason) { }
    void IDisposable.Dispose() { }
}
