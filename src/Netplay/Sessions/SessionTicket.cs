using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Proof of who a player is, signed by the service that he logged in to and checked by the host he joins. Both know the
/// key from their settings.
/// </summary>
/// <param name="Session">The only session it opens; empty for any.</param>
public sealed record SessionTicket(string UserId, string Session, DateTimeOffset Expires)
{
    const char c_Separator = '.';

    public string Sign(ReadOnlySpan<byte> key)
    {
        string body = $"{Encode(Encoding.UTF8.GetBytes(UserId))}{c_Separator}{Encode(Encoding.UTF8.GetBytes(Session))}{c_Separator}{Expires.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture)}";
        return $"{body}{c_Separator}{Encode(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(body)))}";
    }

    /// <summary>The ticket as it is shown to a host who has said a word: whoever hears that on the way can show it nowhere.</summary>
    public static string For(ReadOnlySpan<byte> word, string ticket)
    {
        int end = ticket.LastIndexOf(c_Separator) + 1;
        return ticket[..end] + Answer(ticket[end..], word);
    }

    /// <summary>What only the player and his host know, which both have the whole signature.</summary>
    public static byte[] SecretFor(ReadOnlySpan<byte> word, string ticket) => HMACSHA256.HashData(Encoding.UTF8.GetBytes(ticket), (byte[])[.. word, 1]);

    /// <summary>The same for the host, who was only shown it <see cref="For"/> the word.</summary>
    public static byte[] SecretFor(ReadOnlySpan<byte> word, string shown, ReadOnlySpan<byte> key)
    {
        string body = shown[..Math.Max(shown.LastIndexOf(c_Separator), 0)];
        return SecretFor(word, $"{body}{c_Separator}{Encode(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(body)))}");
    }

    /// <summary>None for a ticket that is forged, damaged, out of date or made for another session.</summary>
    /// <param name="word">When it was shown <see cref="For"/> that one.</param>
    public static SessionTicket? Check(string text, string session, ReadOnlySpan<byte> key, DateTimeOffset now, ReadOnlySpan<byte> word = default)
    {
        int end = text.LastIndexOf(c_Separator);
        if (end < 0) return null;
        string signature = Encode(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(text[..end])));
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(word.IsEmpty ? signature : Answer(signature, word)), Encoding.UTF8.GetBytes(text[(end + 1)..]))) return null;
        // Signed by us, so it has the right form.
        var parts = text.Split(c_Separator);
        var ticket = new SessionTicket(Decode(parts[0]), Decode(parts[1]), DateTimeOffset.FromUnixTimeSeconds(long.Parse(parts[2], CultureInfo.InvariantCulture)));
        return ticket.Expires > now && (ticket.Session == "" || ticket.Session == session) ? ticket : null;
    }

    static string Answer(string signature, ReadOnlySpan<byte> word) => Encode(HMACSHA256.HashData(Encoding.UTF8.GetBytes(signature), word));

    static string Encode(ReadOnlySpan<byte> bytes) => Base64Url.EncodeToString(bytes);

    static string Decode(string text) => Encoding.UTF8.GetString(Base64Url.DecodeFromChars(text));
}
