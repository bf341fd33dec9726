using System.Net;
using Microsoft.AspNetCore.Connections;

namespace PawBrawl.LocalServices;

/// <summary>
/// The open connections, however idle. When there are too many, the oldest one goes that no player has claimed and on which nothing is
/// asked, of whoever has most of them: a newcomer is never sent away for those who only hold places.
/// </summary>
sealed class Connections
{
    const int c_Most = 5000;

    /// <summary>Unclaimed ones of a network address, where a whole school may begin at once; and of one player as many as he may ask for at once.</summary>
    const int c_ShareOfAddress = 500, c_ShareOfPlayer = 50;

    sealed class Open(ConnectionContext connection, IPAddress from, long number)
    {
        public ConnectionContext Connection => connection;
        public IPAddress From => from;
        public long Number => number;
        public string? Owner { get; set; }
        public bool IsAsking { get; set; }
    }

    readonly Dictionary<string, Open> m_Open = [];
    long m_Count;

    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        var from = (connection.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        lock (m_Open)
        {
            m_Open[connection.ConnectionId] = new(connection, from, m_Count++);
            MakeRoom(m_Open.Values.Where(open => open.Owner == null && open.From.Equals(from)), c_ShareOfAddress);
            if (m_Open.Count > c_Most) MakeRoom(m_Open.Values.GroupBy(static open => open.From).MaxBy(static group => group.Count())!, 0);
        }
        try { await next(connection); }
        finally
        {
            lock (m_Open) m_Open.Remove(connection.ConnectionId);
        }
    }

    /// <summary>A player or match server has proved to be behind it.</summary>
    public void Claim(string connection, string owner)
    {
        lock (m_Open)
        {
            if (!m_Open.TryGetValue(connection, out var open) || open.Owner == owner) return;
            open.Owner = owner;
            MakeRoom(m_Open.Values.Where(other => other.Owner == owner), c_ShareOfPlayer);
        }
    }

    /// <summary>A request has come, or its answer has gone.</summary>
    public void SetAsking(string connection, bool isAsking)
    {
        lock (m_Open)
            if (m_Open.TryGetValue(connection, out var open)) open.IsAsking = isAsking;
    }

    void MakeRoom(IEnumerable<Open> among, int most)
    {
        var all = among.ToList();
        if (all.Count <= most || all.OrderBy(static open => open.Owner != null).ThenBy(static open => open.IsAsking).ThenBy(static open => open.Number).First() is not { } oldest) return;
        m_Open.Remove(oldest.Connection.ConnectionId);
        oldest.Connection.Abort();
    }
}
