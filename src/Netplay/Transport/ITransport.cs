using System.Net;

namespace PawBrawl.Netplay.Transport;

/// <summary>
/// Carries datagrams between peers: unreliable, unordered, at most 1180 bytes. A line is one connection, known by a
/// number that is not used twice.
/// </summary>
public interface ITransport : IDisposable
{
    /// <summary>Bytes of the word that a peer says to who knocks. It is good for that address alone, and not for long.</summary>
    const int c_Word = sizeof(ulong);

    /// <summary>Whether the host who has said it knows a secret of whoever may come, see <see cref="ILineOwner.SecretOf"/>.</summary>
    static bool IsSecret(ReadOnlySpan<byte> word) => (word[0] & 1) != 0;

    ILineOwner Owner { set; }

    /// <summary>Begins to take connections.</summary>
    /// <returns>The address under which others reach this peer.</returns>
    string Listen();

    /// <summary>Ends in <see cref="ILineOwner.Opened"/> or <see cref="ILineOwner.Closed"/>.</summary>
    /// <param name="greet">What to say to a peer who has said a word: it ends with that.</param>
    void Connect(string address, Func<byte[], byte[]> greet);

    /// <summary>Reports to the owner what has happened since the last call.</summary>
    void Poll();

    void Send(int line, ReadOnlySpan<byte> datagram);

    /// <summary>Lets go at once what was sent since the last call.</summary>
    void Flush();

    /// <param name="reason">Reaches the other end.</param>
    void Close(int line, byte[] reason);
}

/// <summary>Hears of a transport's connections, always inside <see cref="ITransport.Poll"/>.</summary>
public interface ILineOwner
{
    /// <summary>What only both ends can reckon from a greeting, whoever has heard it. Empty where anybody may come.</summary>
    byte[] SecretOf(ReadOnlySpan<byte> greeting);

    /// <summary>Of a host: whether that is so for all who may come.</summary>
    bool HasSecrets { get; }

    /// <summary>Someone wants to connect. None lets him in, anything else is the reason he gets.</summary>
    /// <param name="from">His network address, or what all addresses of his household have in common.</param>
    byte[]? Refuse(ReadOnlySpan<byte> greeting, IPAddress from);

    void Opened(int line, ReadOnlySpan<byte> greeting, IPAddress from);
    void Received(int line, ReadOnlySpan<byte> datagram);

    /// <param name="reason">Given by the other end; empty if it fell silent or was never there.</param>
    void Closed(int line, ReadOnlySpan<byte> reason);
}
