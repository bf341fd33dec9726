/*
 * Joins a party's session over UDP with the ticket of a greeting and then only stays connected, so
 * that tests can see whether it got in and how it ended. The constructor starts to connect; the
 * transport reports back through ILineOwner, which sets the state that End and IsThere return.
 */
using System.Net;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Tests;

/// <summary>A program that does nothing in a party's session but be there.</summary>
sealed class PartyGuest : ILineOwner, IDisposable
{
    readonly UdpTransport m_Transport = new();
    int m_Line;

    readonly string m_Ticket;

    public PartyGuest(string address, Greeting greeting)
    {
        m_Ticket = greeting.Ticket;
        m_Transport.Owner = this;
        m_Transport.Connect(address, greeting.Write);
    }

    /// <summary>
    /// Null until the line has closed. Reading it polls the transport first, so a test that waits
    /// on it also drives the connection.
    /// </summary>
    public EShutdownReason? End { get { m_Transport.Poll(); return field; } private set; }
    public bool IsThere { get { m_Transport.Poll(); return field; } private set; }

    public void Dispose()
    {
        // The line is 0 until Opened has been called, so a guest who never got in has nothing to
        // close. The reason is one byte, as Closed reads it.
        if (m_Line > 0) m_Transport.Close(m_Line, [(byte)EShutdownReason.Ok]);
        m_Transport.Dispose();
    }

    bool ILineOwner.HasSecrets => false;
    byte[] ILineOwner.SecretOf(ReadOnlySpan<byte> greeting) => SessionTicket.SecretFor(greeting[^ITransport.c_Word..], m_Ticket);
    byte[]? ILineOwner.Refuse(ReadOnlySpan<byte> greeting, IPAddress from) => [];
    void ILineOwner.Opened(int line, ReadOnlySpan<byte> greeting, IPAddress from) => (m_Line, IsThere) = (line, true);
    void ILineOwner.Received(int line, ReadOnlySpan<byte> datagram) { }
    void ILineOwner.Closed(int line, ReadOnlySpan<byte> reason) => End = reason.IsEmpty ? EShutdownReason.Disconnected : (EShutdownReason)reason[0];
}
