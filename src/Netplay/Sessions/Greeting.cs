using PawBrawl.Netplay.Transport;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>What a player says when it knocks, and the host has answered with a word.</summary>
/// <param name="Word">What the ticket was shown for; empty before.</param>
readonly record struct Greeting(string Version, string Session, bool IsShared, string Ticket, byte[]? Word = null)
{
    /// <summary>Of the packets themselves; raised whenever their form changes.</summary>
    public const uint c_Form = 8;

    const int c_MostText = 64, c_MostTicket = 600;

    /// <summary>With the word at the end.</summary>
    public byte[] Write(byte[] word)
    {
        var to = new BitWriter();
        to.Put(c_Form, 16);
        to.Text(Version);
        to.Text(Session);
        to.Put(IsShared);
        to.Text(SessionTicket.For(word, Ticket));
        return [.. to.Written(), .. word];
    }

    public static Greeting? Read(ReadOnlySpan<byte> data)
    {
        if (data.Length < ITransport.c_Word) return null;
        var from = new BitReader(data[..^ITransport.c_Word]);
        if (from.Get(16) != c_Form) return null;
        var greeting = new Greeting(from.Text(c_MostText), from.Text(c_MostText), from.Flag(), from.Text(c_MostTicket), data[^ITransport.c_Word..].ToArray());
        return from.Failed || from.BitsLeft >= 8 ? null : greeting;
    }
}
