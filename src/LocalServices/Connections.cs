using System.Net;
using Microsoft.AspNetCore.Connections;

namespace PawBrawl.LocalServices;

/// <summary>One network address has a share of the connections, however idle they are.</summary>
sealed class Connections
{
    /// <summary>A game has two or three.</summary>
    public const int c_Most = 5000;
    const int c_ShareOfAddress = 1000;

    readonly Dictionary<IPAddress, int> m_Open = [];

    /// <summary>One too many is closed unheard.</summary>
    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        var from = (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        try
        {
            if (Count(from, 1) <= c_ShareOfAddress) await next(connection);
        }
        finally
        {
            Count(from, -1);
        }
    }

    int Count(IPAddress from, int change)
    {
        lock (m_Open)
        {
            int count = m_Open.GetValueOrDefault(from) + change;
            if (count > 0) m_Open[from] = count;
            else m_Open.Remove(from);
            return count;
        }
    }
}
