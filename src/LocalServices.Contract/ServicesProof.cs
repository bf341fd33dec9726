using System.Security.Cryptography;
using System.Text;

namespace PawBrawl.Backend.Hosted;

/// <summary>
/// By which games recognise services that they know, wherever those are. A name alone could be repeated by anybody, so they are known by
/// a public key, and sign a question that nobody could have asked before.
/// </summary>
public static class ServicesProof
{
    /// <summary>Of the request for <see cref="HostedProtocol.c_Name"/>. Without a question only the name is answered.</summary>
    public const string c_Question = "question";

    /// <summary>No plain name has such a sign.</summary>
    const string c_Proven = "key:";

    const char c_Separator = ' ';

    /// <param name="name">What the services were known by before they had a key.</param>
    /// <param name="secret">Of 32 bytes. As long as they have it they are the same.</param>
    public static string Answer(string name, ReadOnlySpan<byte> secret, string question)
    {
        var exponent = HMACSHA256.HashData(secret, "services"u8);
        exponent[0] &= 0x7F; // less than the curve's order, whatever it is
        using var key = ECDsa.Create(new ECParameters { Curve = ECCurve.NamedCurves.nistP256, D = exponent });
        return string.Join(c_Separator, name, Convert.ToHexString(key.ExportSubjectPublicKeyInfo()), Convert.ToHexString(key.SignData(Signed(question), HashAlgorithmName.SHA256)));
    }

    /// <returns>What only these services can say that they are, and their name. The first is none when they prove nothing.</returns>
    public static (string? Proven, string Name) Read(string answer, string question)
    {
        var parts = answer.Split(c_Separator);
        if (parts.Length != 3) return (null, answer);
        try
        {
            byte[] shown = Convert.FromHexString(parts[1]);
            using var key = ECDsa.Create();
            key.ImportSubjectPublicKeyInfo(shown, out _);
            return (key.VerifyData(Signed(question), Convert.FromHexString(parts[2]), HashAlgorithmName.SHA256) ? c_Proven + Convert.ToHexString(SHA256.HashData(shown)) : null, parts[0]);
        }
        catch (Exception e) when (e is FormatException or CryptographicException) { return (null, parts[0]); }
    }

    static byte[] Signed(string question) => Encoding.UTF8.GetBytes("These services were asked: " + question);
}
