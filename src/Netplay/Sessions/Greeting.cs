using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>What a player says when it knocks.</summary>
readonly record struct Greeting(string Version, string Session, bool IsShared, string Ticket)
{
    /// <summary>Of the packets themselves; raised whenever their form changes.</summary>
    public const uint c_Form = 7;

    const int c_MostText = 64, c_MostTicket = 600;

    public byte[] Write()
    {
        var to = new BitWriter();
        to.Put(c_Form, 16);
        to.Text(Version);
        to.Text(Session);
        to.Put(IsShared);
        to.Text(Ticket);
        return to.Written().ToArray();
    }

    public static Greeting? Read(ReadOnlySpan<byte> data)
    {
        var from = new BitReader(data);
        if (from.Get(16) != c_Form) return null;
        var greeting = new Greeting(from.Text(c_MostText), from.Text(c_MostText), from.Flag(), from.Text(c_MostTicket));
        return from.Failed || from.BitsLeft >= 8 ? null : greeting;
    }
}
