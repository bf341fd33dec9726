using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;

namespace PawBrawl.Netplay.Transport;

/// <summary>Real sockets. The library under it connects, notices silence and measures the line; all else is ours.</summary>
/// <param name="publicHost">Name or number under which others reach this machine. By default only programs on it do.</param>
/// <param name="port">Port to listen on; 0 for any free one.</param>
public sealed class UdpTransport(string publicHost = "127.0.0.1", int port = 0) : ITransport
{
    /// <summary>Leaves room for our packets: the library sends 1023 bytes at most by itself.</summary>
    const int c_Mtu = 1232;

    /// <summary>Longer than an outage that a match should survive, shorter than anybody waits for a server that is gone.</summary>
    const int c_SilenceMilliseconds = 5000;

    const int c_MostGreeting = 1000;

    readonly Dictionary<int, NetPeer> m_Lines = [];
    readonly byte[] m_Buffer = new byte[c_Mtu];
    NetManager? m_Manager;
    int m_LastLine;

    public ILineOwner Owner { get; set; } = null!;

    public string Listen()
    {
        bool isLocal = IPAddress.TryParse(publicHost, out var host) && IPAddress.IsLoopback(host);
        if (isLocal) Start(IPAddress.Loopback, IPAddress.IPv6Loopback, port);
        else Start(IPAddress.Any, IPAddress.IPv6Any, port);
        return $"{publicHost}:{m_Manager!.LocalPort}";
    }

    public void Connect(string address, byte[] greeting)
    {
        int colon = address.LastIndexOf(':');
        if (colon < 0 || !ushort.TryParse(address.AsSpan(colon + 1), out ushort to)) throw new FormatException($"'{address}' is no address.");
        Start(IPAddress.Any, IPAddress.IPv6Any, 0);
        var peer = m_Manager!.Connect(address[..colon], to, NetDataWriter.FromBytes(greeting, false));
        if (peer != null) peer.Tag = 0;
    }

    public void Poll() => m_Manager?.PollEvents();

    public void Send(int line, ReadOnlySpan<byte> datagram)
    {
        if (!m_Lines.TryGetValue(line, out var peer)) return;
        datagram.CopyTo(m_Buffer);
        peer.Send(m_Buffer, 0, datagram.Length, DeliveryMethod.Unreliable);
    }

    public void Flush() => m_Manager?.TriggerUpdate();

    public void Close(int line, byte[] reason)
    {
        if (m_Lines.Remove(line, out var peer)) peer.Disconnect(reason);
    }

    public double RoundTrip(int line) => m_Lines.TryGetValue(line, out var peer) ? peer.RoundTripTime / 1000.0 : 0;

    public void Dispose()
    {
        m_Manager?.Stop(sendDisconnectMessages: true);
        m_Manager = null;
        m_Lines.Clear();
    }

    void Start(IPAddress own, IPAddress own6, int listenOn)
    {
        if (m_Manager != null) return;
        NetDebug.Logger = new SilentLog();
        var listener = new EventBasedNetListener();
        listener.ConnectionRequestEvent += Decide;
        listener.PeerConnectedEvent += p => { if (p.Tag is 0) Open(p, []); };
        listener.NetworkReceiveEvent += (p, reader, _, method) =>
        {
            if (method == DeliveryMethod.Unreliable && p.Tag is int line && line > 0) Owner.Received(line, reader.GetRemainingBytesSpan());
        };
        listener.PeerDisconnectedEvent += Lose;
        m_Manager = new NetManager(listener)
        {
            AutoRecycle = true,
            MtuOverride = c_Mtu,
            MaxFragmentsCount = 8, // by itself it assembles messages of many megabytes for anybody
            DisconnectTimeout = c_SilenceMilliseconds,
            ReconnectDelay = 250,
            MaxConnectAttempts = 12,
        };
        if (!m_Manager.Start(own, own6, listenOn)) throw new IOException($"Port {listenOn} is taken.");
    }

    void Decide(ConnectionRequest request)
    {
        var greeting = request.Data.AvailableBytes <= c_MostGreeting ? request.Data.GetRemainingBytes() : [];
        if (Owner.Refuse(greeting) is { } reason) request.Reject(reason, 0, reason.Length, false);
        // On a busy machine a greeting may come twice; it is still the same line.
        else if (request.Accept() is { Tag: null } peer) Open(peer, greeting);
    }

    void Open(NetPeer peer, byte[] greeting)
    {
        int line = ++m_LastLine;
        peer.Tag = line;
        m_Lines[line] = peer;
        Owner.Opened(line, greeting);
    }

    void Lose(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is not int line || line > 0 && !m_Lines.Remove(line)) return;
        Owner.Closed(line, info.AdditionalData is { AvailableBytes: > 0 } reason ? reason.GetRemainingBytesSpan() : []);
    }

    /// <summary>Otherwise a line goes to the console for every bad packet that anybody sends.</summary>
    sealed class SilentLog : INetLogger
    {
        public void WriteNet(NetLogLevel level, string str, params object[] args) { }
    }
}
