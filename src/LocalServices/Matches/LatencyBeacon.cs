using System.Net;
using System.Net.Sockets;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Sends back whatever small packet comes, so that games can measure how far this region is.</summary>
sealed class LatencyBeacon : IDisposable
{
    const int c_MostBytes = 32;

    /// <summary>To one address, or a few that count together. Whoever writes another beacon's address on a packet would have the two answer each other for ever.</summary>
    const int c_MostASecond = 500, c_Counters = 256;

    readonly Socket m_Socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { ExclusiveAddressUse = true };

    public LatencyBeacon(IPAddress host, UdpPorts ports)
    {
        _ = ports.All().First(port => TryBind(new IPEndPoint(host, port)));
        _ = Task.Run(Answer);
    }

    public int Port => ((IPEndPoint)m_Socket.LocalEndPoint!).Port;

    public void Dispose() => m_Socket.Dispose();

    bool TryBind(IPEndPoint end)
    {
        try { m_Socket.Bind(end); }
        catch (SocketException) when (end.Port > 0) { return false; }
        return true;
    }

    async Task Answer()
    {
        var buffer = new byte[c_MostBytes];
        var answers = new int[c_Counters];
        for (long second = 0; ;)
        {
            try
            {
                var from = await m_Socket.ReceiveFromAsync(buffer, new IPEndPoint(IPAddress.Any, 0));
                if (second != (second = Environment.TickCount64 / 1000)) Array.Clear(answers);
                if (++answers[(uint)((IPEndPoint)from.RemoteEndPoint).Address.GetHashCode() % c_Counters] > c_MostASecond) continue;
                await m_Socket.SendToAsync(buffer.AsMemory(0, from.ReceivedBytes), from.RemoteEndPoint);
            }
            catch (ObjectDisposedException) { return; }
            catch (SocketException) when (!m_Socket.SafeHandle.IsClosed) { } // too long, or its sender has gone
            catch (SocketException) { return; }
        }
    }
}
