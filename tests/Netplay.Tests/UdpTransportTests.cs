using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Tests;

/// <summary>Real sockets, and between them somebody who damages datagrams and adds his own under the player's address.</summary>
public sealed class UdpTransportTests : IDisposable
{
    const int c_Datagrams = 50;

    /// <summary>The library's numbers for them.</summary>
    const int c_Ping = 4, c_Pong = 5, c_Greeting = 6, c_Farewell = 8, c_Bundle = 13;

    readonly UdpTransport m_Host = new(), m_Player = new();
    readonly Listener m_AtHost = new(), m_AtPlayer = new();
    readonly UdpClient m_Front = new(new IPEndPoint(IPAddress.Loopback, 0)), m_OldBack = new(new IPEndPoint(IPAddress.Loopback, 0));
    readonly IPEndPoint m_HostAddress;

    /// <summary>As whom the host sees the player.</summary>
    UdpClient m_Back;
    IPEndPoint? m_PlayerAddress;
    byte[]? m_Knock, m_Said;

    /// <summary>What stands beside the kind in the first byte of all that the player sends.</summary>
    int m_Head;
    int m_Answers;

    public UdpTransportTests()
    {
        m_Back = m_OldBack;
        m_Host.Owner = m_AtHost;
        m_Player.Owner = m_AtPlayer;
        m_HostAddress = IPEndPoint.Parse(m_Host.Listen());
        m_Player.Connect($"127.0.0.1:{((IPEndPoint)m_Front.Client.LocalEndPoint!).Port}", static word => [1, 2, 3, .. word]);
        Until(() => m_AtHost.Line > 0 && m_AtPlayer.Line > 0);
    }

    [Fact]
    public void Forged_and_damaged_datagrams_reach_nobody()
    {
        Assert.Equal([1, 2, 3], m_AtHost.Greeting[..3]);
        // A later greeting from the same address, without the key: byte 5 begins its time.
        BitConverter.TryWriteBytes(m_Knock.AsSpan(5), BitConverter.ToInt64(m_Knock!, 5) + TimeSpan.TicksPerMinute);
        m_Knock![^1] ^= 1;
        m_Back.Send(m_Knock, m_Knock.Length, m_HostAddress);
        // "I don't know you."
        m_Front.Send([15, 1], 2, m_PlayerAddress);
        m_Back.Send([15, 1], 2, m_HostAddress);
        // Fewer than a line may bring between two polls: what comes then is dropped, real ones too.
        for (int i = 0; i < 200; i++)
        {
            m_Back.Send([0, 1, 2, 3, 4, 5, 6, (byte)i], 8, m_HostAddress);
            m_Front.Send([0, 1, 2, 3, 4, 5, 6, (byte)i], 8, m_PlayerAddress);
        }
        for (int i = 1; i <= c_Datagrams; i++)
        {
            m_Player.Send(m_AtPlayer.Line, Filled(i));
            m_Host.Send(m_AtHost.Line, Filled(i));
            m_Player.Flush();
            m_Host.Flush();
            Until(() => m_AtHost.Heard.Contains(i) && m_AtPlayer.Heard.Contains(i));
        }
        Assert.Equal(Enumerable.Range(1, c_Datagrams), m_AtHost.Heard);
        Assert.Equal(Enumerable.Range(1, c_Datagrams), m_AtPlayer.Heard);
    }

    /// <summary>Whatever address he has written on a player's greeting: somebody else would get a whole match sent.</summary>
    [Fact]
    public void Who_was_not_heard_from_his_own_address_gets_one_short_answer()
    {
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        int player = m_AtHost.Line;
        stranger.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        Until(() => stranger.Available > 0);
        IPEndPoint? from = null;
        Assert.InRange(stranger.Receive(ref from).Length, 1, 20);
        var clock = Stopwatch.StartNew();
        Until(() => clock.Elapsed.TotalSeconds > 1.5);
        Assert.Equal((0, player), (stranger.Available, m_AtHost.Line));
    }

    /// <summary>Eighty thousand greetings a second kept a match server busy for most of each second.</summary>
    [Fact]
    public void Greetings_in_excess_wait_outside()
    {
        var crowd = Enumerable.Range(0, 200).Select(static _ => new UdpClient(new IPEndPoint(IPAddress.Loopback, 0))).ToList();
        foreach (var stranger in crowd) stranger.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        Thread.Sleep(200);
        m_Host.Poll();
        Thread.Sleep(200);
        Assert.InRange(crowd.Count(static stranger => stranger.Available > 0), 1, 100);
        crowd.ForEach(static stranger => stranger.Dispose());
        m_Player.Send(m_AtPlayer.Line, Filled(1));
        m_Player.Flush();
        Until(() => m_AtHost.Heard.Contains(1));
    }

    /// <summary>Each port counted as a stranger: with 260 of them one address kept newcomers from all others out for seconds.</summary>
    [Fact]
    public void Many_ports_of_one_address_keep_out_nobody_from_elsewhere()
    {
        var crowd = Enumerable.Range(0, 260).Select(static _ => new UdpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0))).ToList();
        var greetings = crowd.ConvertAll(GreetingWithWord);
        m_Host.Poll();
        foreach (var (eve, greeting) in crowd.Zip(greetings)) eve.Send(greeting, greeting.Length, m_HostAddress);
        Thread.Sleep(200);
        using var ada = new UdpClient(new IPEndPoint(IPAddress.Parse("127.0.0.9"), 0));
        ada.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        Thread.Sleep(200);
        Until(() => ada.Available > 0);
        crowd.ForEach(static eve => eve.Dispose());
    }

    /// <summary>Their addresses may be forged.</summary>
    [Fact]
    public void Who_has_repeated_his_word_is_let_in_while_hundreds_knock()
    {
        using var ada = new UdpClient(new IPEndPoint(IPAddress.Parse("127.0.0.9"), 0));
        byte[] greeting = GreetingWithWord(ada);
        m_Host.Poll();
        for (int i = 0; i < 260; i++)
        {
            using var stranger = new UdpClient(new IPEndPoint(IPAddress.Parse($"127.0.{1 + i / 250}.{1 + i % 250}"), 0));
            stranger.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        }
        Thread.Sleep(200);
        int player = m_AtHost.Line;
        ada.Send(greeting, greeting.Length, m_HostAddress);
        Thread.Sleep(200);
        Until(() => m_AtHost.Line > player);
    }

    /// <summary>The library answers each. One player held up a match for all others with them.</summary>
    [Fact]
    public void Pings_in_excess_get_no_answer()
    {
        Say(1);
        for (ushort i = 1; i < 200; i++)
        {
            byte[] ping = [(byte)(c_Ping | m_Head), (byte)i, 1], next = [ping[0], (byte)i, 2];
            m_Back.Send(ping, ping.Length, m_HostAddress);
            byte[] bundle = [(byte)(c_Bundle | m_Head), (byte)next.Length, 0, .. next];
            m_Back.Send(bundle, bundle.Length, m_HostAddress);
        }
        Thread.Sleep(200);
        Say(2);
        Assert.InRange(m_Answers, 1, 50);

        void Say(int value)
        {
            m_Player.Send(m_AtPlayer.Line, Filled(value));
            m_Player.Flush();
            Until(() => m_AtHost.Heard.Contains(value));
        }
    }

    /// <summary>They bear no seal, so anybody can write his address on them: he was not heard any more.</summary>
    [Fact]
    public void Pings_in_a_players_name_keep_out_none_of_his_messages()
    {
        m_Host.Poll();
        for (ushort i = 1; i < 100; i++)
        {
            byte[] ping = [(byte)(c_Ping | m_Head), (byte)i, 1];
            m_Back.Send(ping, ping.Length, m_HostAddress);
        }
        m_Player.Send(m_AtPlayer.Line, Filled(1));
        m_Player.Flush();
        for (var clock = Stopwatch.StartNew(); clock.ElapsedMilliseconds < 300; Thread.Sleep(1))
            while (m_Front.Available > 0) PassOn(m_Front.Receive(ref m_PlayerAddress), m_Back, m_HostAddress);
        m_Host.Poll();
        Assert.Contains(1, m_AtHost.Heard);
    }

    /// <summary>A cable is plugged in, or the router gets another number: his match goes on. Strangers do not move him, nor end his line from where he was.</summary>
    [Fact]
    public void Who_comes_from_another_address_keeps_his_line()
    {
        Say(1);
        using var elsewhere = m_Back = new(new IPEndPoint(IPAddress.Loopback, 0));
        Thread.Sleep(600);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        byte[] forged = [(byte)m_Head, 1, 2, 3, 4, 5, 6, 7, 8];
        stranger.Send(forged, forged.Length, m_HostAddress);
        // Who has heard what he says is asked for a word that he cannot seal.
        stranger.Send(m_Said!, m_Said!.Length, m_HostAddress);
        Until(() => stranger.Available > 0);
        IPEndPoint? from = null;
        byte[] asked = stranger.Receive(ref from), answer = [.. asked, 1, 2, 3, 4];
        stranger.Send(answer, answer.Length, m_HostAddress);
        Say(2);
        Assert.Equal((9, 0), (asked.Length, stranger.Available));
        m_OldBack.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        m_Knock[^1] ^= 1;
        m_OldBack.Send(m_Knock, m_Knock.Length, m_HostAddress);
        byte[] farewell = [(byte)(c_Farewell | m_Head), 0, 0, 0, 0, 0, 0, 0, 0];
        m_OldBack.Send(farewell, farewell.Length, m_HostAddress);
        Thread.Sleep(100);
        Say(3);
        // The cable is pulled out again.
        m_Back = m_OldBack;
        Thread.Sleep(600);
        Say(4);
        m_Host.Close(m_AtHost.Line, [9]);
        Until(() => m_AtPlayer.Reason.Length > 0);
        Assert.Equal([9], m_AtPlayer.Reason);
        Assert.Equal([1, 2, 3, 4], m_AtHost.Heard.Distinct());

        void Say(int value)
        {
            Until(() =>
            {
                m_Player.Send(m_AtPlayer.Line, Filled(value));
                m_Player.Flush();
                return m_AtHost.Heard.Contains(value);
            });
            m_Host.Send(m_AtHost.Line, Filled(value));
            m_Host.Flush();
            Until(() => m_AtPlayer.Heard.Contains(value));
        }
    }

    [Fact]
    public void Who_is_refused_hears_why()
    {
        m_AtHost.Refuses = true;
        using var late = new UdpTransport { Owner = new Listener() };
        late.Connect(m_HostAddress.ToString(), static word => [1, .. word]);
        Until(() =>
        {
            late.Poll();
            return ((Listener)late.Owner).Reason.Length > 0;
        });
        Assert.Equal([7], ((Listener)late.Owner).Reason);
    }

    /// <summary>He counted as two households, and had more seats than others.</summary>
    [Fact]
    public void Nobody_comes_by_another_kind_of_number_than_the_hosts_own()
    {
        Assert.SkipUnless(Socket.OSSupportsIPv6, "Here is only one kind.");
        using var free = new UdpClient(new IPEndPoint(IPAddress.IPv6Loopback, m_HostAddress.Port));
    }

    byte[] GreetingWithWord(UdpClient from)
    {
        from.Send(m_Knock!, m_Knock!.Length, m_HostAddress);
        Until(() => from.Available > 0);
        IPEndPoint? host = null;
        byte[] word = from.Receive(ref host)[^ITransport.c_Word..];
        return [.. m_Knock[..^(word.Length + sizeof(uint))], .. word, .. m_Knock[^sizeof(uint)..]];
    }

    static byte[] Filled(int value) => [.. Enumerable.Repeat((byte)value, 99)];

    void Until(Func<bool> holds)
    {
        for (var clock = Stopwatch.StartNew(); !holds(); Thread.Sleep(1))
        {
            Assert.True(clock.Elapsed.TotalSeconds < 30, "Nothing comes through.");
            while (m_Front.Available > 0) PassOn(m_Front.Receive(ref m_PlayerAddress), m_Back, m_HostAddress);
            IPEndPoint? from = null;
            while (m_Back.Available > 0) PassOn(m_Back.Receive(ref from), m_Front, m_PlayerAddress!);
            m_Host.Poll();
            m_Player.Poll();
        }
    }

    /// <summary>A damaged copy goes ahead of each of our datagrams.</summary>
    void PassOn(byte[] data, UdpClient through, IPEndPoint to)
    {
        if ((data[0] & 31) == c_Greeting && through == m_Back) m_Knock = (byte[])data.Clone();
        if (through == m_Back && data.Length > 99) m_Said = data;
        if (through == m_Back) m_Head = data[0] & ~31;
        else if ((data[0] & 31) == c_Pong) m_Answers++;
        if (data.Length is > 99 and < 120)
        {
            var damaged = (byte[])data.Clone();
            damaged[^(1 + data[^1])] ^= 64;
            through.Send(damaged, damaged.Length, to);
        }
        through.Send(data, data.Length, to);
    }

    [Fact]
    public void An_owners_open_ports_are_taken_first_and_then_any()
    {
        using UdpTransport open = new(ports: new UdpPorts(30000)), first = new(ports: new UdpPorts(ushort.MaxValue)), second = new(ports: new UdpPorts(ushort.MaxValue));
        Assert.InRange(PortOf(open), 30000, 30000 + UdpPorts.c_Count - 1);
        Assert.NotEqual(PortOf(first), PortOf(second)); // which has only one to choose from

        static int PortOf(UdpTransport host) => IPEndPoint.Parse(host.Listen()).Port;
    }

    public void Dispose()
    {
        m_Host.Dispose();
        m_Player.Dispose();
        m_Front.Dispose();
        m_OldBack.Dispose();
    }

    sealed class Listener : ILineOwner
    {
        public int Line { get; private set; }
        public byte[] Greeting { get; private set; } = [];
        public List<int> Heard { get; } = [];

        public bool Refuses { get; set; }
        public byte[] Reason { get; private set; } = [];

        public bool HasSecrets => false;
        public byte[] SecretOf(ReadOnlySpan<byte> greeting) => [];
        public byte[]? Refuse(ReadOnlySpan<byte> greeting, IPAddress from) => Refuses ? [7] : null;
        public void Opened(int line, ReadOnlySpan<byte> greeting, IPAddress from) => (Line, Greeting) = (line, greeting.ToArray());
        public void Received(int line, ReadOnlySpan<byte> datagram) => Heard.Add(datagram.Length == 99 && datagram.IndexOfAnyExcept(datagram[0]) < 0 ? datagram[0] : -1);
        public void Closed(int line, ReadOnlySpan<byte> reason)
        {
            Reason = reason.ToArray();
            Heard.Add(-2);
        }
    }
}
