using System.Net;
using System.Net.Sockets;

namespace PawBrawl.LocalServices;

/// <summary>By which others reach this machine. A number: few machines know their own name, and fewer know each other's.</summary>
public static class OwnAddress
{
    /// <summary>The one that the way out begins with; nothing is sent.</summary>
    public static string Find()
    {
        try
        {
            using var way = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            way.Connect("192.0.2.1", 9);
            return ((IPEndPoint)way.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException) { return LocalServerOptions.c_Here; }
    }
}
