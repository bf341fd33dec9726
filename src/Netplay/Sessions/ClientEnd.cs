using System.Net;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Sessions;

/// <summary>A joining player's side of a session.</summary>
sealed class ClientEnd : SessionEnd, ILineOwner
{
    /// <summary>While no tick runs, as in a paused game, this still tells the server that we are there.</summary>
    const double c_LongestSilence = 0.1;

    const double c_LongestJoining = 10;

    /// <summary>While a program stands still, as when it loads a map, it does not wait for an answer: one may have come long ago.</summary>
    const double c_LongestWait = 0.25;

    /// <summary>Seconds between two snapshots that are no sign of a bad line.</summary>
    const double c_ShortGap = 0.25;

    readonly ITransport m_Transport;
    readonly string m_Ticket;
    readonly bool m_KnowsTickets;
    readonly ClientSession m_Session;
    readonly ClientClock m_Clock;
    readonly TaskCompletionSource<EShutdownReason> m_Joined = new();
    readonly double m_TickSeconds;
    int m_Line, m_LastSnapshot;
    uint m_Input;
    double m_Now, m_SentAt, m_HeardAt, m_Waited;

    /// <param name="knowsTickets">The host is one of the services' own, which have the key to tickets. Any other says in his word whether he has it.</param>
    public ClientEnd(NetworkWorld world, ITransport transport, string address, Greeting greeting, double tickSeconds, bool knowsTickets) : base(world)
    {
        (m_Transport, m_Ticket, m_KnowsTickets) = (transport, greeting.Ticket, knowsTickets);
        m_TickSeconds = tickSeconds;
        m_Clock = new ClientClock(tickSeconds);
        m_Session = new ClientSession(world) { Send = datagram => m_Transport.Send(m_Line, datagram) };
        m_Session.PlayerJoined += TellJoined;
        m_Session.PlayerLeft += TellLeft;
        transport.Owner = this;
        transport.Connect(address, greeting.Write);
    }

    public override int Tick => m_Clock.Tick;

    /// <summary>How fast the local simulation should run.</summary>
    public double Pace => m_Clock.Pace;

    /// <summary>Ends when the whole session has come, or with the reason why it will not.</summary>
    public Task<EShutdownReason> Joined => m_Joined.Task;

    /// <summary>Whoever still waits to be let in need not any more.</summary>
    public void GiveUp() => m_Joined.TrySetResult(EShutdownReason.Error);

    public override void Receive(double now, float tickPhase)
    {
        if (m_Now > 0) m_Waited += Math.Min(now - m_Now, c_LongestWait);
        m_Now = now;
        m_Transport.Poll();
        if (!m_Session.HasJoined && m_Waited > c_LongestJoining) m_Joined.TrySetResult(EShutdownReason.ConnectionTimeout);
        if (m_Clock.Tick > 0) World.Show(m_Clock.Shown(now));
    }

    public override void BeginTick(double now, Func<uint> input)
    {
        if (m_Clock.Tick == 0) return;
        m_Clock.NextTick(now);
        m_Input = input();
    }

    public override void EndTick()
    {
        if (m_Clock.Tick == 0) return;
        World.RunTick();
        SendInput();
    }

    public override void Send(double now)
    {
        m_Now = now;
        if (m_Line > 0 && now - m_SentAt > c_LongestSilence) SendInput();
        m_Transport.Flush();
    }

    public override uint? InputOf(PlayerRef player) => player == World.LocalPlayer ? m_Input : null;

    /// <summary>While nothing comes, at least as long as that lasts.</summary>
    public override float RoundTrip(PlayerRef player) => m_Now - m_HeardAt is > c_ShortGap and var silence ? MathF.Max(m_Session.RoundTrip, (float)(silence / m_TickSeconds)) : m_Session.RoundTrip;

    public override string? UserId(PlayerRef player) => m_Session.UserId(player);

    public override void Leave(double now) => m_Transport.Close(m_Line, [(byte)EShutdownReason.Ok]);

    public override bool IsDone(double now) => true;

    public override void Dispose() => m_Transport.Dispose();

    bool ILineOwner.HasSecrets => false;

    byte[] ILineOwner.SecretOf(ReadOnlySpan<byte> greeting) =>
        Greeting.Read(greeting) is { Word: { } word } && m_Ticket.Length > 0 && (m_KnowsTickets || ITransport.IsSecret(word)) ? SessionTicket.SecretFor(word, m_Ticket) : [];

    byte[]? ILineOwner.Refuse(ReadOnlySpan<byte> greeting, IPAddress from) => [(byte)EShutdownReason.GameNotFound];

    void ILineOwner.Opened(int line, ReadOnlySpan<byte> greeting, IPAddress from) => m_Line = line;

    void ILineOwner.Received(int line, ReadOnlySpan<byte> datagram)
    {
        m_HeardAt = m_Now;
        m_Session.Receive(datagram);
        if (!m_Session.HasJoined || World.Tick == m_LastSnapshot) return;
        m_LastSnapshot = World.Tick;
        // The welcome may have come late; only snapshots tell how far the server is.
        if (m_Session.Snapshots > 0) m_Clock.TakeSnapshot(m_Now, World.Tick, m_Session.Slack, m_Session.RoundTrip);
        if (m_Joined.Task.IsCompleted) return;
        Properties = m_Session.Properties;
        SendInput();
        m_Joined.SetResult(EShutdownReason.Ok);
    }

    void ILineOwner.Closed(int line, ReadOnlySpan<byte> reason)
    {
        var why = reason.Length == 1 && Enum.IsDefined((EShutdownReason)reason[0]) ? (EShutdownReason)reason[0] : EShutdownReason.ConnectionTimeout;
        m_Line = 0;
        if (!m_Joined.TrySetResult(why)) TellEnded(why);
    }

    void SendInput()
    {
        m_SentAt = m_Now;
        m_Session.SendInput(m_Clock.Tick, m_Input);
    }
}
