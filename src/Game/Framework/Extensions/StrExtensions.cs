namespace PawBrawl.Framework.Extensions;

public static class StrExtensions
{
    public static string ReplaceAt(this string str, int idx, char newValue) => str.ReplaceAt(idx, newValue.ToString());

    /// <summary>Puts a text in the place of one character.</summary>
    public static string ReplaceAt(this string str, int idx, string newValue) => str[..idx] + newValue + str[(idx + 1)..];

    /// <summary>Keeps both ends of a text that is too long, with two points between them.</summary>
    public static string Shorten(this string str, int maxLength) => maxLength >= str.Length ? str : $"{str[..(maxLength / 2)]}..{str[^(maxLength / 2)..]}";

    /// <summary>Whether two texts are equal but for places where either has the joker.</summary>
    public static bool Matches(this string? str1, string? str2, char matchChar)
    {
        if (string.IsNullOrEmpty(str1) || string.IsNullOrEmpty(str2) || str1.Length != str2.Length) return false;
        for (int i = 0; i < str1.Length; i++)
            if (str1[i] != str2[i] && str1[i] != matchChar && str2[i] != matchChar) return false;
        return true;
    }

    /// <summary>The same on every machine and in every run, unlike the runtime's own.</summary>
    public static int StableHash(this string text)
    {
        int even = 5381, odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
        {
            if (i % 2 == 0) even = unchecked(even * 33) ^ text[i];
            else odd = unchecked(odd * 33) ^ text[i];
        }
        return unchecked(even + odd * 1566083941);
    }
}
