using System.Net;
using System.Net.Sockets;

namespace PawBrawl.Harness;

/// <summary>A web server of this process, which a test answers for.</summary>
public static class WebServer
{
    /// <summary>On a port that is free, with a slash at the end of its address.</summary>
    public static HttpListener Start(out string url)
    {
        while (true)
        {
            using var probe = new TcpListener(IPAddress.Loopback, 0);
            probe.Start();
            url = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
            probe.Stop();
            var server = new HttpListener();
            server.Prefixes.Add(url);
            try
            {
                server.Start();
                return server;
            }
            catch (HttpListenerException) { } // somebody was faster
        }
    }
}
