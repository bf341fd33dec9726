using System.IO.Pipelines;
using System.Net;
using System.Net.Security;
using System.Security.Authentication;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Connections.Features;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices;

/// <summary>Games on other machines speak encrypted. What programs of this one say, and browsers that follow a letter, comes through the same port as it is.</summary>
/// <param name="options">With the services' certificate. Known once their data is open.</param>
sealed class EncryptedLines(Task<SslServerAuthenticationOptions> options, Connections connections)
{
    /// <summary>For the first byte; and for agreeing on a key, which takes memory and work.</summary>
    static readonly TimeSpan s_Patience = TimeSpan.FromSeconds(30), s_Greeting = TimeSpan.FromSeconds(10);

    const string c_Greeting = "greeting";

    /// <summary>Bytes that are deciphered in one go. Made up of nothing but new keys, they take two thousandths of a second.</summary>
    const int c_AtOnce = 4096;

    /// <summary>
    /// Bytes that may come on a line before something is answered there: more than any request has. Among them can be thousands of wishes for new keys,
    /// and what answers those waits in memory until then. The second is enough for what games ask, and holds once there are too many bytes on all lines.
    /// </summary>
    const int c_MostUnanswered = 320 * 1024, c_EnoughUnanswered = 48 * 1024, c_ManyUnanswered = 64 * 1024 * 1024;

    /// <summary>To agree on a key, or on the next one, costs far more than a request. Whoever does so again and again waits here, and hardly anybody else does.</summary>
    readonly Desk m_Deciphering = new(Math.Max(2, Environment.ProcessorCount / 4));

    /// <summary>Bytes on all lines.</summary>
    long m_Unanswered;

    public async Task Serve(ConnectionContext connection, ConnectionDelegate next)
    {
        var plain = connection.Transport;
        Line? line;
        try { line = await Open(connection); }
        // Whoever it was has gone, says nothing, or speaks something else.
        catch (Exception e) when (e is OperationCanceledException or IOException or AuthenticationException) { return; }
        if (line == null)
        {
            await next(connection);
            return;
        }
        try
        {
            await using (line)
            {
                connection.Transport = new Pipes(PipeReader.Create(line), PipeWriter.Create(line));
                await next(connection);
            }
        }
        finally { connection.Transport = plain; }
    }

    /// <returns>None for who speaks plainly.</returns>
    async Task<Line?> Open(ConnectionContext connection)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(connection.ConnectionClosed, connection.Features.Get<IConnectionLifetimeNotificationFeature>()?.ConnectionClosedRequested ?? default);
        limit.CancelAfter(s_Patience);
        var pipe = connection.Transport;
        var first = await pipe.Input.ReadAsync(limit.Token);
        bool isEncrypted = first.Buffer.FirstSpan is [ServicesLine.c_FirstByte, ..];
        pipe.Input.AdvanceTo(first.Buffer.Start);
        if (!isEncrypted) return null;
        limit.CancelAfter(s_Greeting);
        string address = $"{(connection.RemoteEndPoint as IPEndPoint)?.Address}";
        bool isAgreed = false;
        // A player who is known on his line waits for no stranger at his address, nor do those who greet.
        var line = new Line(new(this, pipe, stop => m_Deciphering.EnterUnless(stop, address, isAgreed ? connections.OwnerOf(connection.ConnectionId) : c_Greeting)));
        try
        {
            await line.Agree(await options.WaitAsync(limit.Token), limit.Token);
            isAgreed = true;
            return line;
        }
        catch
        {
            await line.DisposeAsync();
            throw;
        }
    }

    sealed record Pipes(PipeReader Input, PipeWriter Output) : IDuplexPipe;

    /// <summary>Has a place at the desk whenever it works on what was said.</summary>
    sealed class Line(PipeStream stream) : SslStream(stream)
    {
        public async Task Agree(SslServerAuthenticationOptions options, CancellationToken stop)
        {
            try { await AuthenticateAsServerAsync(options, stop); }
            finally { stream.Leave(); }
        }

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default)
        {
            await stream.Enter(stop);
            try { return await base.ReadAsync(buffer, stop); }
            finally { stream.Leave(); }
        }
    }

    /// <summary>Both ways of a pipe. It stays open for whoever has it.</summary>
    /// <param name="enter">To a place for the work on what was read. It is given back as long as nothing comes.</param>
    sealed class PipeStream(EncryptedLines lines, IDuplexPipe pipe, Func<CancellationToken, ValueTask<IDisposable>> enter) : Stream
    {
        readonly Stream m_Input = pipe.Input.AsStream(leaveOpen: true), m_Output = pipe.Output.AsStream(leaveOpen: true);
        IDisposable? m_Place;
        int m_Unanswered;
        bool m_IsClosed;

        public async ValueTask Enter(CancellationToken stop) => m_Place = await enter(stop);
        public void Leave() => m_Place?.Dispose();

        public override bool CanRead => true;
        public override bool CanWrite => true;
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();
        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();

        public override int Read(byte[] buffer, int offset, int count) => m_Input.Read(buffer, offset, count);

        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken stop = default)
        {
            Leave();
            int count = await m_Input.ReadAsync(buffer[..Math.Min(buffer.Length, c_AtOnce)], stop);
            int most = Interlocked.Add(ref lines.m_Unanswered, count) > c_ManyUnanswered ? c_EnoughUnanswered : c_MostUnanswered;
            bool isTooMuch = Interlocked.Add(ref m_Unanswered, count) > most;
            if (m_IsClosed) Forget();
            if (isTooMuch) throw new IOException("More has come than any request has.");
            await Enter(stop);
            return count;
        }

        public override void Write(byte[] buffer, int offset, int count) => m_Output.Write(buffer, offset, count);

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken stop = default)
        {
            Forget();
            return m_Output.WriteAsync(buffer, stop);
        }

        protected override void Dispose(bool isDisposing)
        {
            m_IsClosed = true;
            Forget();
            base.Dispose(isDisposing);
        }

        void Forget() => Interlocked.Add(ref lines.m_Unanswered, -Interlocked.Exchange(ref m_Unanswered, 0));

        public override void Flush() => m_Output.Flush();
        public override Task FlushAsync(CancellationToken stop) => m_Output.FlushAsync(stop);
    }
}
