using System.Security.Cryptography;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>Digests that tell whether a text changed, and a shifting cipher for flags. Neither keeps a secret.</summary>
public static class Crypto
{
    /// <summary>32 hexadecimal digits in small letters, of the text's ASCII form.</summary>
    public static string GetMd5(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.ASCII.GetBytes(text)));

    public static bool VerifyMd5(string text, string md5) => GetMd5(text).Equals(md5, StringComparison.OrdinalIgnoreCase);

    public static string EncodeVigenere(string text, string key) => EncodeVigenere(text, key, 8, 8);

    /// <param name="charBitLength">The width of a character; each must be below the largest number of so many bits.</param>
    /// <param name="lastCharBitLength">By how many bits the key turns after each character; no more than the width.</param>
    public static string EncodeVigenere(string text, string key, int lastCharBitLength, int charBitLength) =>
        Transform(text, key, lastCharBitLength, charBitLength, static (c, k, mask) => k + c);

    /// <summary>Undoes <see cref="EncodeVigenere(string, string, int, int)"/> with the same key and bits.</summary>
    public static string DecodeVigenere(string text, string key, int lastCharBitLength, int charBitLength) =>
        Transform(text, key, lastCharBitLength, charBitLength, static (c, k, mask) => mask + c - k);

    public static int LeftOverlay(char x, char y, int lastCharBitLength, int charBitLength) =>
        (y >> lastCharBitLength | x & -1 << charBitLength - lastCharBitLength) & Mask(charBitLength);

    public static int LeftShift(char x, char y, int lastCharBitLength, int charBitLength) => LeftShift((int)x, y, lastCharBitLength, charBitLength);

    static int LeftShift(int x, int y, int b, int w) => (y >> b | x << w - b) & Mask(w);

    static int Mask(int bits) => (1 << bits) - 1;

    static string Transform(string text, string key, int b, int w, Func<int, int, int, int> mix)
    {
        if (w < b) throw new ArgumentOutOfRangeException("lastCharBitLength", $"must be less or egal to {w}");
        int mask = Mask(w);
        var k = key.Select(static c => (int)c).ToArray();
        k[^1] = LeftOverlay(key[^1], key[0], b, w);
        var result = new StringBuilder(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            int value = mix(text[i], k[i % k.Length], mask);
            result.Append((char)(mask == 0 ? value : value % mask));
            for (int j = 0; j < k.Length; j++) k[j] = LeftShift(k[j], k[(j + 1) % k.Length], b, w);
        }
        return result.ToString();
    }
}
