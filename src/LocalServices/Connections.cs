using System.Net;
using Microsoft.AspNetCore.Connections;

namespace PawBrawl.LocalServices;

/// <summary>
/// The open connections, however idle. Each belongs to the network address it came from, until a player has proved that it is his. When
/// somebody has too many, the one goes on which nothing was asked for longest: a newcomer is never sent away for those who only hold places. When
/// there are too many in all, one goes from the address that has a large part of them, or else from that which has most on which nobody waits for an
/// answer, whichever players they belong to.
/// </summary>
sealed class Connections
{
    /// <summary>On which nobody has asked anything. They have half of all places.</summary>
    const string c_Silent = "nobody";

    /// <summary>Of all requests and answers that are on their way. Hardly any lies here for more than a moment, unless somebody neither ends what he says nor reads.</summary>
    const long c_MostBytes = 64 * 1024 * 1024;

    /// <summary>Milliseconds that an answer may take to somebody far away.</summary>
    const int c_OnItsWay = 5000;

    sealed record Open(ConnectionContext Connection)
    {
        public string Owner { get; set; } = c_Silent;
        public string Address { get; } = $"{(Connection.RemoteEndPoint as IPEndPoint)?.Address}";
        public WholePieces Pieces { get; } = new(Connection.Transport, Connection.Abort);

        /// <summary>Its place among those of its address.</summary>
        public LinkedListNode<Open>? Neighbour { get; set; }

        /// <summary>When it was answered; none while something is asked there. Searches wait some seconds for their answers.</summary>
        public long? Answered { get; set; }

        /// <summary>Nobody waits there for an answer, nor for the rest of a long one.</summary>
        public bool IsIdle => Environment.TickCount64 - Answered > c_OnItsWay;

        public bool IsSilent => Owner == c_Silent;

        /// <summary>Of what he asks, or of the answer that he has not read yet.</summary>
        public int Bytes { get; set; }
    }

    /// <summary>More than this is a large part of all places. A school class has some hundred.</summary>
    static readonly int s_LargePart = Limits.OfAll.Connections / 8;

    /// <summary>Of those on which nobody has asked anything, more than games open at one address within the second that one far away needs to ask. Where few files can be open, a few addresses would fill all places with less.</summary>
    static readonly int s_ManySilent = Math.Min(200, Limits.OfAll.Connections / 16);

    readonly Lock m_Lock = new();
    readonly Dictionary<string, LinkedListNode<Open>> m_Open = [];

    /// <summary>By whom they belong to, the one that was used last at the end.</summary>
    readonly Dictionary<string, LinkedList<Open>> m_Owners = [];

    /// <summary>The same by where they come from. One person can be any number of players.</summary>
    readonly Dictionary<string, LinkedList<Open>> m_Addresses = [];

    long m_Bytes;

    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        ConnectionContext? old, oldest = null;
        WholePieces pieces;
        lock (m_Lock)
        {
            var node = m_Open[connection.ConnectionId] = new(new(connection));
            string address = node.Value.Address;
            pieces = node.Value.Pieces;
            PutLast(node.Value);
            old = Give(node, c_Silent, Limits.OfAll.Connections / 2);
            if (m_Open.Count > Limits.OfAll.Connections) oldest = Drop(OldestOf(m_Addresses.MaxBy(known =>
                (Math.Max(known.Value.Count, s_LargePart), known.Value.Count(static open => open.IsIdle), known.Value.Count, known.Key != address)).Value));
        }
        old?.Abort();
        oldest?.Abort();
        connection.Transport = pieces;
        try { await next(connection); }
        finally
        {
            lock (m_Lock)
                if (m_Open.TryGetValue(connection.ConnectionId, out var node)) Drop(node.Value);
        }
    }

    /// <summary>Something is asked there.</summary>
    public void Use(string connection)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
            if (m_Open.TryGetValue(connection, out var node))
            {
                node.Value.Answered = null;
                PutLast(node.Value);
                old = node.Value.IsSilent ? Give(node, node.Value.Address, Limits.OfAddress.Connections) : Give(node, node.Value.Owner, int.MaxValue);
            }
        old?.Abort();
    }

    /// <summary>The player who has proved to be behind it, else its network address; nobody before anything was asked there.</summary>
    public string OwnerOf(string connection)
    {
        lock (m_Lock) return m_Open.TryGetValue(connection, out var node) ? node.Value.Owner : c_Silent;
    }

    /// <summary>It was answered.</summary>
    public void Rest(string connection)
    {
        lock (m_Lock)
        {
            if (!m_Open.TryGetValue(connection, out var node)) return;
            node.Value.Answered = Environment.TickCount64;
            node.Value.Pieces.TellAnswered();
        }
    }

    /// <summary>A player or match server has proved to be behind it.</summary>
    public void Claim(string connection, string player)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
            if (m_Open.TryGetValue(connection, out var node) && node.Value.Owner != player) old = Give(node, player, Limits.OfPlayer.Connections);
        old?.Abort();
    }

    /// <summary>So much lies here for him; nothing once he has his answer. Of too much, the address with most loses what it asked for longest ago.</summary>
    public void Hold(string connection, int bytes)
    {
        ConnectionContext? old = null;
        lock (m_Lock)
        {
            if (!m_Open.TryGetValue(connection, out var node)) return;
            m_Bytes += bytes - node.Value.Bytes;
            node.Value.Bytes = bytes;
            if (bytes > 0 && m_Bytes > c_MostBytes) old = Drop(m_Addresses.Values.MaxBy(static all => all.Sum(static open => (long)open.Bytes))!.First(static open => open.Bytes > 0));
        }
        old?.Abort();
    }

    /// <returns>One that has to go for it.</returns>
    ConnectionContext? Give(LinkedListNode<Open> node, string owner, int share)
    {
        Take(node);
        node.Value.Owner = owner;
        if (!m_Owners.TryGetValue(owner, out var own)) m_Owners.Add(owner, own = []);
        own.AddLast(node);
        return own.Count <= share ? null : Drop(node.Value.IsSilent && OldestOfCrowd() is { } silent ? silent : own.First!.Value);
    }

    /// <summary>Of those who say nothing where most do; none where nobody opens many.</summary>
    Open? OldestOfCrowd()
    {
        var (crowd, count) = m_Addresses.Values.Select(static all => (all, Count: all.Count(static open => open.IsSilent))).MaxBy(static address => address.Count);
        return count > s_ManySilent ? crowd.First(static open => open.IsSilent) : null;
    }

    void Take(LinkedListNode<Open> node)
    {
        if (node.List is not { } own) return;
        own.Remove(node);
        if (own.Count == 0) m_Owners.Remove(node.Value.Owner);
    }

    /// <summary>If possible one on which nobody waits for an answer: games open another one when they need it.</summary>
    static Open OldestOf(LinkedList<Open> all) => all.FirstOrDefault(static open => open.IsIdle) ?? all.First!.Value;

    void PutLast(Open open)
    {
        Leave(open);
        if (!m_Addresses.TryGetValue(open.Address, out var all)) m_Addresses.Add(open.Address, all = []);
        open.Neighbour = all.AddLast(open);
    }

    void Leave(Open open)
    {
        if (open.Neighbour is not { List: { } all } own) return;
        all.Remove(own);
        if (all.Count == 0) m_Addresses.Remove(open.Address);
    }

    ConnectionContext Drop(Open open)
    {
        m_Open.Remove(open.Connection.ConnectionId, out var node);
        Take(node!);
        Leave(open);
        m_Bytes -= open.Bytes;
        return open.Connection;
    }
}
