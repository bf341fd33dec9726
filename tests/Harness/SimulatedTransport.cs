/*
 * Lets two ends hold a session over the simulated network, with messages whose first byte tells
 * their kind. Connect posts a greeting; the other end answers it with Closed and a reason, or with
 * Accepted, and each side then gives the peer's address a line number of its own. What the network
 * delivers only waits in a queue, and Owner hears of it when Poll is called. Owner must therefore
 * be set before the first Poll, and Listen or Connect must come before anything is sent.
 */
using System.Net;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Harness;

/// <summary>A session's line over a <see cref="SimulatedNetwork"/>, on the test's clock.</summary>
/// <param name="open">The network's <see cref="SimulatedNetwork.Open"/>.</param>
/// <param name="address">Of this end alone.</param>
public sealed class SimulatedTransport(Func<string, Action<string, byte[]>, Action<string, byte[]>> open, string address) : ITransport
{
    /// <summary>First byte of every message. Only datagrams can get lost.</summary>
    enum EMessage : byte { Datagram, Greeting, Accepted, Closed }

    readonly Queue<(string From, byte[] Message)> m_Arrived = [];
    readonly Dictionary<string, int> m_Lines = [];
    Action<string, byte[]>? m_Send;
    int m_LastLine;

    public ILineOwner Owner { get; set; } = null!;

    public string Listen()
    {
        Open();
        return address;
    }

    public void Connect(string to, Func<byte[], byte[]> greet)
    {
        Open();
        Post(to, EMessage.Greeting, greet(new byte[ITransport.c_Word]));
    }

    public void Poll()
    {
        while (m_Arrived.TryDequeue(out var next)) Take(next.From, (EMessage)next.Message[0], next.Message.AsSpan(1));
    }

    public void Send(int line, ReadOnlySpan<byte> datagram)
    {
        // A line that is closed or was never opened has no address, so its datagram is dropped
        // without an error.
        if (AddressOf(line) is { } to) Post(to, EMessage.Datagram, datagram);
    }

    public void Flush() { }

    public void Close(int line, byte[] reason)
    {
        if (AddressOf(line) is not { } to) return;
        // Removed before the message goes out, so a second Close of the same line does nothing.
        m_Lines.Remove(to);
        Post(to, EMessage.Closed, reason);
    }

    public void Dispose()
    {
        // Takes a copy first, because Close removes entries from m_Lines.
        foreach (int line in m_Lines.Values.ToArray()) Close(line, []);
    }

    void Take(string from, EMessage kind, ReadOnlySpan<byte> content)
    {
        switch (kind)
        {
            // A datagram from an address without a line matches no case and is dropped, such as
            // one that overtakes Accepted.
            case EMessage.Datagram when m_Lines.TryGetValue(from, out int line):
                Owner.Received(line, content);
                break;
            case EMessage.Greeting when Owner.Refuse(content, IPAddress.Loopback) is { } reason:
                Post(from, EMessage.Closed, reason);
                break;
            case EMessage.Greeting:
                Post(from, EMessage.Accepted, []);
                Owner.Opened(m_Lines[from] = ++m_LastLine, content, IPAddress.Loopback);
                break;
            case EMessage.Accepted:
                Owner.Opened(m_Lines[from] = ++m_LastLine, [], IPAddress.Loopback);
                break;
            case EMessage.Closed:
                m_Lines.Remove(from, out int closed);
                Owner.Closed(closed, content);
                break;
        }
    }

    /// <summary>
    /// Opens only once, so Listen and Connect may both be called and share one queue.
    /// </summary>
    void Open() => m_Send ??= open(address, (from, message) => m_Arrived.Enqueue((from, message)));

    void Post(string to, EMessage kind, ReadOnlySpan<byte> content) => m_Send!(to, [(byte)kind, .. content]);

    string? AddressOf(int line) => m_Lines.FirstOrDefault(l => l.Value == line).Key;
}
