using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Sends back whatever small packet comes, so that games can measure how far this region is.</summary>
sealed class LatencyBeacon : IDisposable
{
    const int c_MostBytes = 32;

    /// <summary>To one port of an address. Whoever writes another beacon's on a packet would have the two answer each other for ever.</summary>
    const int c_MostASecond = 500;

    /// <summary>Senders share them. Each has two, which nobody can foresee, and is refused when both are spent: nobody spends another's.</summary>
    const int c_Counters = 4096;

    /// <summary>Bytes before the port and the number in a network address as the system writes it.</summary>
    const int c_PortAt = 2, c_AddressAt = 4;

    /// <summary>Milliseconds until it looks whether it is still needed.</summary>
    const int c_LongestWait = 500;

    readonly Socket m_Socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ExclusiveAddressUse = true };

    public LatencyBeacon(IPAddress host, UdpPorts ports)
    {
        _ = ports.All().First(port => TryBind(new IPEndPoint(host, port)));
        m_Socket.ReceiveTimeout = c_LongestWait;
        new Thread(Answer) { IsBackground = true, Name = "Beacon" }.Start();
    }

    public int Port => ((IPEndPoint)m_Socket.LocalEndPoint!).Port;

    public void Dispose() => m_Socket.Dispose();

    bool TryBind(IPEndPoint end)
    {
        try { m_Socket.Bind(end); }
        catch (SocketException) when (end.Port > 0) { return false; }
        return true;
    }

    /// <summary>A thread of its own takes in many times more than others do, so that a flood of packets leaves room for the few that matter.</summary>
    void Answer()
    {
        var (buffer, answers, from) = (new byte[c_MostBytes], new int[2 * c_Counters], new SocketAddress(AddressFamily.InterNetwork));
        for (long second = 0; ;)
        {
            try
            {
                int length = m_Socket.ReceiveFrom(buffer, SocketFlags.None, from);
                if (second != (second = Environment.TickCount64 / 1000)) Array.Clear(answers);
                var sender = (BinaryPrimitives.ReadUInt32BigEndian(from.Buffer.Span[c_AddressAt..]), BinaryPrimitives.ReadUInt16BigEndian(from.Buffer.Span[c_PortAt..]));
                int count = Math.Min(++answers[CounterOf(sender, 0)], ++answers[c_Counters + CounterOf(sender, 1)]);
                if (count > c_MostASecond) continue;
                m_Socket.SendTo(buffer.AsSpan(0, length), SocketFlags.None, from);
            }
            catch (ObjectDisposedException) { return; }
            catch (SocketException) when (!m_Socket.SafeHandle.IsClosed) { } // too long, its sender has gone, or nobody asks
            catch (SocketException) { return; }
        }
    }

    /// <summary>Other ones with each start of the program.</summary>
    static int CounterOf((uint Address, ushort Port) sender, int which) => (int)((uint)HashCode.Combine(sender, which) % c_Counters);
}
