using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices;

/// <summary>
/// Takes connections in, no faster than others are let go. The web server by itself takes all that come: whoever opens thousands a
/// second leaves the program no file to open, and it ends.
/// </summary>
sealed class Entrance : IConnectionListenerFactory
{
    /// <summary>Connections that wait to be taken. Whoever finds no room among them knocks again after one second, three, seven.</summary>
    const int c_MostKnocking = 4096;

    /// <summary>Bytes that lie here from one connection before anybody wants them. By itself it is a megabyte.</summary>
    const int c_MostUnread = 32 * 1024;

    /// <summary>Those that have been told to end take a moment for it.</summary>
    static readonly int s_Most = Limits.OfAll.Connections * 3 / 2;

    /// <summary>So many connections without a pause between them are a flood. From then on new ones stand aside until they have sent something, so many of them.</summary>
    const int c_Crowd = 64, c_MostSilent = 1024;

    static readonly TimeSpan s_Pause = TimeSpan.FromMilliseconds(10);

    public ValueTask<IConnectionListener> BindAsync(EndPoint end, CancellationToken stop)
    {
        var socket = new Socket(end.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try { socket.Bind(end); }
        catch (SocketException e) when (e.SocketErrorCode == SocketError.AddressAlreadyInUse)
        {
            socket.Dispose();
            throw new AddressInUseException(e.Message, e);
        }
        socket.Listen(c_MostKnocking);
        return new(new Door(socket));
    }

    sealed class Door(Socket socket) : IConnectionListener
    {
        /// <summary>From one address. Who opens more is sent away before it costs anything.</summary>
        readonly RateLimit m_Knocks = new(TimeProvider.System, Limits.OfAddress.NewConnections);

        readonly SemaphoreSlim m_Places = new(s_Most);
        readonly SocketConnectionContextFactory m_Connections = new(new() { MaxReadBufferSize = c_MostUnread }, NullLogger.Instance);
        readonly CancellationTokenSource m_Closed = new();
        readonly Queue<Socket> m_Silent = [];
        Task<Socket>? m_Knock;
        int m_InARow;

        public EndPoint EndPoint { get; } = socket.LocalEndPoint!;

        /// <returns>None when the door has been closed.</returns>
        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken stop)
        {
            try
            {
                await m_Places.WaitAsync(m_Closed.Token);
                while (true)
                    if (await Next() is { } guest) return new Visit(guest, m_Places);
            }
            catch (OperationCanceledException)
            {
                while (m_Silent.TryDequeue(out var silent)) silent.Close(0);
                return null;
            }
        }

        /// <returns>None for who is sent away, or has gone already.</returns>
        async ValueTask<ConnectionContext?> Next()
        {
            Socket guest;
            try { guest = await Take(); }
            catch (SocketException)
            {
                // Others have left no file to open.
                await Task.Delay(s_Pause, m_Closed.Token);
                return null;
            }
            try
            {
                string address = $"{(guest.RemoteEndPoint as IPEndPoint)?.Address}";
                if (!m_Knocks.IsSpent(address))
                {
                    m_Knocks.Add(address);
                    guest.NoDelay = true;
                    return m_Connections.Create(guest);
                }
            }
            // Some systems tell nothing of a line that has broken meanwhile. An error here would end the web server's own loop.
            catch (SocketException) { }
            guest.Close(0);
            return null;
        }

        /// <summary>
        /// The next connection to be served, which costs far more than to take it from the system. A game sends its request at once. In a flood
        /// those that have sent nothing are closed when there are too many, the oldest first.
        /// </summary>
        async ValueTask<Socket> Take()
        {
            while (true)
            {
                m_Knock ??= socket.AcceptAsync(m_Closed.Token).AsTask();
                if (!m_Knock.IsCompleted)
                {
                    m_InARow = 0;
                    if (m_Silent.TryDequeue(out var patient)) return patient;
                }
                Socket guest;
                try { guest = await m_Knock; }
                finally { m_Knock = null; }
                if (++m_InARow < c_Crowd) return guest;
                m_Silent.Enqueue(guest);
                if (m_Silent.Count < c_MostSilent) continue;
                var oldest = m_Silent.Dequeue();
                if (oldest.Available > 0) return oldest;
                oldest.Close(0);
            }
        }

        public ValueTask UnbindAsync(CancellationToken stop) => DisposeAsync();

        public ValueTask DisposeAsync()
        {
            m_Closed.Cancel();
            socket.Dispose();
            return default;
        }
    }

    /// <summary>
    /// A connection that gives its place back as soon as its line is closed. What was asked there may still be worked on: with enough of that
    /// nobody new could connect.
    /// </summary>
    internal sealed class Visit(ConnectionContext connection, SemaphoreSlim places) : ConnectionContext
    {
        int m_HasLeft;

        public override string ConnectionId { get => connection.ConnectionId; set => connection.ConnectionId = value; }
        public override IFeatureCollection Features => connection.Features;
        public override IDictionary<object, object?> Items { get => connection.Items; set => connection.Items = value; }
        public override System.IO.Pipelines.IDuplexPipe Transport { get => connection.Transport; set => connection.Transport = value; }
        public override CancellationToken ConnectionClosed { get => connection.ConnectionClosed; set => connection.ConnectionClosed = value; }
        public override EndPoint? LocalEndPoint { get => connection.LocalEndPoint; set => connection.LocalEndPoint = value; }
        public override EndPoint? RemoteEndPoint { get => connection.RemoteEndPoint; set => connection.RemoteEndPoint = value; }

        public override void Abort(ConnectionAbortedException reason)
        {
            connection.Abort(reason);
            Leave();
        }

        public override async ValueTask DisposeAsync()
        {
            try { await connection.DisposeAsync(); }
            finally { Leave(); }
        }

        void Leave()
        {
            if (Interlocked.Exchange(ref m_HasLeft, 1) == 0) places.Release();
        }
    }
}
