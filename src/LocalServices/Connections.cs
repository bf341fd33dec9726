using System.Net;
using Microsoft.AspNetCore.Connections;

namespace PawBrawl.LocalServices;

/// <summary>
/// The open connections, however idle. Each belongs to the network address it came from, until a player has proved that it is his. When
/// somebody has too many, the one goes on which nothing was asked for longest: a newcomer is never sent away for those who only hold places.
/// </summary>
sealed class Connections
{
    /// <summary>On which nobody has asked anything. They have half of all places, and the oldest goes first.</summary>
    const string c_Silent = "nobody";

    /// <summary>Of all requests and answers that are on their way. Hardly any lies here for more than a moment, unless somebody neither ends what he says nor reads.</summary>
    const long c_MostBytes = 64 * 1024 * 1024;

    sealed record Open(ConnectionContext Connection)
    {
        public string Owner { get; set; } = c_Silent;
        public string Address { get; } = $"{(Connection.RemoteEndPoint as IPEndPoint)?.Address}";

        /// <summary>Of what he asks, or of the answer that he has not read yet.</summary>
        public int Bytes { get; set; }
    }

    readonly Lock m_Lock = new();
    readonly Dictionary<string, LinkedListNode<Open>> m_Open = [];

    /// <summary>By whom they belong to, the one that was used last at the end.</summary>
    readonly Dictionary<string, LinkedList<Open>> m_Owners = [];

    long m_Bytes;

    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        ConnectionContext? old, oldest = null;
        lock (m_Lock)
        {
            var node = m_Open[connection.ConnectionId] = new(new(connection));
            old = Give(node, c_Silent, Limits.OfAll.Connections / 2);
            if (m_Open.Count > Limits.OfAll.Connections) oldest = Drop(m_Owners.Values.MaxBy(static own => own.Count)!.First!);
        }
        old?.Abort();
        oldest?.Abort();
        try { await next(connection); }
        finally
        {
            lock (m_Lock)
                if (m_Open.TryGetValue(connection.ConnectionId, out var node)) Drop(node);
        }
    }

    /// <summary>Something is asked there.</summary>
    public void Use(string connection)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
            if (m_Open.TryGetValue(connection, out var node)) old = node.Value.Owner == c_Silent ? Give(node, node.Value.Address, Limits.OfAddress.Connections) : Give(node, node.Value.Owner, int.MaxValue);
        old?.Abort();
    }

    /// <summary>A player or match server has proved to be behind it.</summary>
    public void Claim(string connection, string player)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
            if (m_Open.TryGetValue(connection, out var node) && node.Value.Owner != player) old = Give(node, player, Limits.OfPlayer.Connections);
        old?.Abort();
    }

    /// <summary>So much lies here for him; nothing once he has his answer. When there is too much, whoever has most lying here loses what he asked for longest ago.</summary>
    public void Hold(string connection, int bytes)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
        {
            if (!m_Open.TryGetValue(connection, out var node)) return;
            m_Bytes += bytes - node.Value.Bytes;
            node.Value.Bytes = bytes;
            if (bytes > 0 && m_Bytes > c_MostBytes) old = Drop(NodesOf(m_Owners.Values.MaxBy(static own => own.Sum(static open => (long)open.Bytes))!).First(static open => open.Value.Bytes > 0));
        }
        old?.Abort();
    }

    static IEnumerable<LinkedListNode<Open>> NodesOf(LinkedList<Open> own)
    {
        for (var node = own.First; node != null; node = node.Next) yield return node;
    }

    /// <returns>One that has to go for it.</returns>
    ConnectionContext? Give(LinkedListNode<Open> node, string owner, int share)
    {
        Take(node);
        node.Value.Owner = owner;
        if (!m_Owners.TryGetValue(owner, out var own)) m_Owners.Add(owner, own = []);
        own.AddLast(node);
        return own.Count > share ? Drop(own.First!) : null;
    }

    void Take(LinkedListNode<Open> node)
    {
        if (node.List is not { } own) return;
        own.Remove(node);
        if (own.Count == 0) m_Owners.Remove(node.Value.Owner);
    }

    ConnectionContext Drop(LinkedListNode<Open> node)
    {
        Take(node);
        m_Open.Remove(node.Value.Connection.ConnectionId);
        m_Bytes -= node.Value.Bytes;
        return node.Value.Connection;
    }
}
