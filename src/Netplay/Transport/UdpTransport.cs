using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using LiteNetLib;
using LiteNetLib.Utils;

namespace PawBrawl.Netplay.Transport;

/// <summary>
/// Real sockets. The library under it connects and notices silence; all else is ours. Every datagram
/// carries a seal, made with what only both ends know, or else with a random key that the greeting told. Damaged ones are dropped unseen, and
/// those of strangers who write a player's address on theirs, or stand on the way. Nobody is let in before he has repeated a word that was sent to his
/// address: a session's state goes to nobody who has not asked for it.
/// </summary>
/// <param name="publicHost">Name or number under which others reach this machine. By default only programs on it do.</param>
/// <param name="port">Port to listen on; 0 for any free one of <paramref name="ports"/>.</param>
public sealed partial class UdpTransport(string publicHost = "127.0.0.1", int port = 0, UdpPorts ports = default) : ITransport
{
    /// <summary>Leaves room for our packets: the library sends 1023 bytes at most by itself.</summary>
    const int c_Mtu = 1232;

    /// <summary>Longer than an outage that a match should survive, shorter than anybody waits for a server that is gone.</summary>
    const int c_SilenceMilliseconds = 8000;

    /// <summary>The library counts silence by the clock, and so also the hours in which a laptop slept with both ends on it. We count it ourselves, from one poll to the next, and a long way between two of them as this.</summary>
    const int c_LongestWait = 250, c_LongestSleep = 24 * 60 * 60 * 1000;

    const int c_TidyingMilliseconds = 1000;

    /// <summary>A server that begins its match answers late.</summary>
    const int c_AskAgainMilliseconds = 250, c_LongestAskingMilliseconds = 10000;

    const int c_MostGreeting = 1000;

    const int c_Seal = sizeof(uint), c_Word = ITransport.c_Word;

    /// <summary>How long a word is good, and as long again; and how many a host may ask for, one after the other.</summary>
    const int c_WordMilliseconds = 20_000, c_MostWords = 3;

    delegate bool WordCheck(IPEndPoint address, ReadOnlySpan<byte> greeting);

    sealed record Line(NetPeer Peer, byte[] Key)
    {
        public double Silence { get; set; }
    }

    readonly Dictionary<int, Line> m_Lines = [];
    readonly GreetingGuard m_Guard = new();
    readonly Stopwatch m_Clock = Stopwatch.StartNew();
    readonly byte[] m_Buffer = new byte[c_Mtu], m_Secret = RandomNumberGenerator.GetBytes(32), m_OwnKey = RandomNumberGenerator.GetBytes(c_Seal);
    NetManager? m_Manager;
    Func<byte[], byte[]> m_Greet = static word => word;
    byte[] m_Greeting = [];
    int m_LastLine, m_WordsHeard;
    double m_LastPoll, m_NextTidying;
    bool m_HasClosed;

    public ILineOwner Owner { get; set; } = null!;

    /// <summary>Greetings that a host hears from a network address between two polls. One thread that polls many hosts hears few at each.</summary>
    public int MostGreetings { init => m_Guard.MostGreetings = value; }

    public string Listen()
    {
        m_Guard.KnowsWord = HasWord;
        Start(IPAddress.TryParse(publicHost, out var number) ? number : IPAddress.Any, port > 0 ? [port] : ports.All());
        return $"{publicHost}:{m_Manager!.LocalPort}";
    }

    public void Connect(string address, Func<byte[], byte[]> greet)
    {
        int colon = address.LastIndexOf(':');
        if (colon < 0 || !ushort.TryParse(address.AsSpan(colon + 1), out ushort to)) throw new FormatException($"'{address}' is no address.");
        string host = address[..colon];
        if (!IPAddress.TryParse(host, out var number)) number = NetUtils.ResolveAddress(host, AddressFamily.InterNetwork) ?? NetUtils.ResolveAddress(host);
        Start(number, [0]);
        m_Greet = greet;
        // Who we are is told to whom we have heard.
        if (m_Manager!.Connect(new IPEndPoint(number, to), Knock(new byte[c_Word])) is { } peer) peer.Tag = 0;
    }

    NetDataWriter Knock(byte[] greeting) => NetDataWriter.FromBytes([.. greeting, .. m_OwnKey], false);

    public void Poll()
    {
        m_Guard.BeginPoll();
        m_Manager?.PollEvents();
        while (m_Guard.ToSay.TryDequeue(out var say)) m_Manager?.SendUnconnectedMessage(say.Answer ?? WordFor(say.To, WordPeriod), say.To);
        CloseSilentLines();
    }

    public void Send(int line, ReadOnlySpan<byte> datagram)
    {
        if (!m_Lines.TryGetValue(line, out var to)) return;
        BinaryPrimitives.WriteUInt32LittleEndian(m_Buffer, Seal(to.Key, datagram));
        datagram.CopyTo(m_Buffer.AsSpan(c_Seal));
        to.Peer.Send(m_Buffer, 0, c_Seal + datagram.Length, DeliveryMethod.Unreliable);
    }

    public void Flush() => m_Manager?.TriggerUpdate();

    public void Close(int line, byte[] reason)
    {
        if (!m_Lines.Remove(line, out var closed)) return;
        closed.Peer.Disconnect(reason);
        m_Guard.Forget(closed.Peer);
    }

    public void Dispose()
    {
        m_Manager?.Stop(sendDisconnectMessages: true);
        m_Manager = null;
        m_Lines.Clear();
    }

    /// <param name="host">Number of this end or of the other one. When it is this machine, no other one reaches the port, and no firewall asks the player.</param>
    void Start(IPAddress host, IEnumerable<int> listenOn)
    {
        if (m_Manager != null) return;
        var (own, own6) = IPAddress.IsLoopback(host) ? (IPAddress.Loopback, IPAddress.IPv6Loopback) : (IPAddress.Any, IPAddress.IPv6Any);
        NetDebug.Logger = new SilentLog();
        var listener = new EventBasedNetListener();
        listener.ConnectionRequestEvent += Decide;
        listener.PeerConnectedEvent += p =>
        {
            if (p.Tag is not 0) return;
            // A host says a word first. This one would rather not know who comes.
            if (m_Greeting.Length > 0) Open(p, m_OwnKey, m_Greeting);
            else p.Disconnect();
        };
        listener.NetworkReceiveEvent += (p, reader, _, method) =>
        {
            if (method == DeliveryMethod.Unreliable && p.Tag is int line) Take(line, reader.GetRemainingBytesSpan());
        };
        listener.PeerDisconnectedEvent += Lose;
        m_Manager = new NetManager(listener, m_Guard)
        {
            AutoRecycle = true,
            MtuOverride = c_Mtu,
            MaxFragmentsCount = 8, // by itself it assembles messages of many megabytes for anybody
            DisconnectTimeout = c_SilenceMilliseconds,
            ReconnectDelay = c_AskAgainMilliseconds,
            MaxConnectAttempts = c_LongestAskingMilliseconds / c_AskAgainMilliseconds,
            // One kind of number leads to a host: by both, one household would seem to be two.
            IPv6Enabled = host.AddressFamily == AddressFamily.InterNetworkV6,
        };
        if (!listenOn.Any(port => m_Manager.Start(own, own6, port))) throw new IOException($"Port {port} is taken.");
    }

    void CloseSilentLines()
    {
        double now = m_Clock.Elapsed.TotalMilliseconds, passed = now - m_LastPoll;
        m_LastPoll = now;
        foreach (var line in m_Lines.Values)
        {
            line.Silence = Math.Min(line.Silence + Math.Min(passed, c_LongestWait), line.Peer.TimeSinceLastPacket);
            if (line.Silence > c_SilenceMilliseconds) line.Peer.Disconnect();
        }
        if (m_Manager == null) return;
        if (now > m_NextTidying) (m_NextTidying, m_HasClosed) = (now + c_TidyingMilliseconds, m_Manager.GetPeersCount(ConnectionState.ShutdownRequested) > 0);
        // So long it also keeps those that were closed and do not answer.
        m_Manager.DisconnectTimeout = m_Lines.Count > 0 && !m_HasClosed ? c_LongestSleep : c_SilenceMilliseconds;
    }

    void Decide(ConnectionRequest request)
    {
        const int tail = c_Word + c_Seal;
        var data = request.Data.AvailableBytes is >= tail and <= c_MostGreeting + tail ? request.Data.GetRemainingBytes() : new byte[tail];
        var greeting = data[..^c_Seal];
        // One answer for each greeting: by itself the library would repeat it for hours, to whatever address somebody has written on his.
        if ((HasWord(request.RemoteEndPoint, data) ? Owner.Refuse(greeting, HomeOf(request.RemoteEndPoint)) : WordFor(request.RemoteEndPoint, WordPeriod)) is { } reason) request.Reject(reason, 0, reason.Length, force: true);
        // On a busy machine a greeting may come twice; it is still the same line.
        else if (request.Accept() is { Tag: null } peer) Open(peer, data[^c_Seal..], greeting);
    }

    /// <summary>Of the long addresses each household has as many as it wants, which begin alike.</summary>
    static IPAddress HomeOf(IPEndPoint end) => end.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. end.Address.GetAddressBytes()[..7], .. new byte[9]]) : end.Address;

    long WordPeriod => m_Clock.ElapsedMilliseconds / c_WordMilliseconds;

    /// <summary>Who greets has heard what was sent to his address. Asked on the library's threads too.</summary>
    bool HasWord(IPEndPoint address, ReadOnlySpan<byte> greeting)
    {
        if (greeting.Length < c_Word + c_Seal) return false;
        var said = greeting[^(c_Word + c_Seal)..^c_Seal];
        long period = WordPeriod;
        return said.SequenceEqual(WordFor(address, period)) || said.SequenceEqual(WordFor(address, period - 1));
    }

    /// <summary>Nothing is kept for those who only knock.</summary>
    byte[] WordFor(IPEndPoint address, long period)
    {
        byte[] word = BitConverter.GetBytes(SipHash.Of(m_Secret, (byte[])[.. address.Address.GetAddressBytes(), .. BitConverter.GetBytes(address.Port), .. BitConverter.GetBytes(period)]));
        if (ITransport.IsSecret(word) != Owner is { HasSecrets: true }) word[0] ^= 1;
        return word;
    }

    /// <param name="told">The random key at the greeting's end.</param>
    void Open(NetPeer peer, byte[] told, byte[] greeting)
    {
        int line = ++m_LastLine;
        peer.Tag = line;
        byte[] key = HMACSHA256.HashData(Owner.SecretOf(greeting), told);
        m_Lines[line] = new Line(peer, key);
        m_Guard.Remember(peer, BinaryPrimitives.ReadUInt32LittleEndian(told), key);
        Owner.Opened(line, greeting, HomeOf(peer));
    }

    void Take(int line, ReadOnlySpan<byte> sealedData)
    {
        if (sealedData.Length < c_Seal || !m_Lines.TryGetValue(line, out var from)) return;
        var datagram = sealedData[c_Seal..];
        if (BinaryPrimitives.ReadUInt32LittleEndian(sealedData) == Seal(from.Key, datagram)) Owner.Received(line, datagram);
    }

    static uint Seal(ReadOnlySpan<byte> key, ReadOnlySpan<byte> datagram) => (uint)SipHash.Of(key, datagram);

    void Lose(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not int line || line > 0 && !m_Lines.Remove(line)) return;
        if (line == 0 && info is { Reason: DisconnectReason.ConnectionRejected, AdditionalData.AvailableBytes: c_Word } && m_WordsHeard++ < c_MostWords)
        {
            if (m_Manager!.Connect(peer, Knock(m_Greeting = m_Greet(info.AdditionalData.GetRemainingBytes()))) is { } again) again.Tag = 0;
            return;
        }
        m_Guard.Forget(peer);
        Owner.Closed(line, info.AdditionalData is { AvailableBytes: > 0 } reason ? reason.GetRemainingBytesSpan() : []);
    }

    /// <summary>Otherwise a line goes to the console for every bad packet that anybody sends.</summary>
    sealed class SilentLog : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }
}
