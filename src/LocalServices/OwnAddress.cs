using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace PawBrawl.LocalServices;

/// <summary>By which others reach this machine. A number: few machines know their own name, and fewer know each other's.</summary>
public static class OwnAddress
{
    /// <summary>Before there is any network. By number, a server would listen to this machine alone, also when its friends can reach it at last.</summary>
    const string c_None = "localhost";

    /// <summary>The one that the way out begins with; nothing is sent. Where no way leads out, friends at the same cable or switch still reach it.</summary>
    public static string Find()
    {
        try
        {
            using var way = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            way.Connect("192.0.2.1", 9);
            return ((IPEndPoint)way.LocalEndPoint!).Address.ToString();
        }
        catch (SocketException) { return FindNear() ?? c_None; }
    }

    static string? FindNear() => NetworkInterface.GetAllNetworkInterfaces().Where(static network => network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback)
        .SelectMany(static network => network.GetIPProperties().UnicastAddresses).Select(static own => own.Address).FirstOrDefault(static own => own.AddressFamily == AddressFamily.InterNetwork)?.ToString();
}
