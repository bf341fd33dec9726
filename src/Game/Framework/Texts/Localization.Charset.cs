namespace PawBrawl.Framework.Texts;

/// <summary>Collects the characters that a font must have.</summary>
public sealed partial class Localization
{
    readonly HashSet<char> m_CharTable = [];

    public static IReadOnlySet<char> Chartable => Current.m_CharTable;

    /// <summary>Collects those of all languages; the last one stays loaded.</summary>
    public static void UpdateCharset() => Current.CreateCustomCharset();

    /// <summary>Only in a development session.</summary>
    public static void PushToCharset(params ReadOnlySpan<string> texts)
    {
        if (!World.Options.Development) return;
        foreach (string text in texts) Current.ExtractCharsetFromString(text);
    }

    public static void PushToCharset(IEnumerable<char> chars) => PushToCharset(string.Concat(chars));

    public void AddCharToCharset(char c)
    {
        if (c != '\0') m_CharTable.Add(c);
    }

    public void ExtractCharsetFromString(string str)
    {
        foreach (char c in str) AddCharToCharset(c);
    }

    public void ExtractCharsetFromLocalizedTexts()
    {
        foreach (string text in m_LocalizedTexts.Values) ExtractCharsetFromString(text);
    }

    public void CreateCustomCharset()
    {
        for (char c = '\u0001'; c <= '\u00FF'; c++) AddCharToCharset(c);
        for (var language = ESystemLanguage.Afrikaans; language < ESystemLanguage.Unknown; language++)
            if (LoadLanguage(language.ToString(), fallback: false)) ExtractCharsetFromLocalizedTexts();
    }

    public void CreateNumbersCharset() => ExtractCharsetFromString("0123456789");

    /// <summary>Runs of characters as "chars=65-67", from a list in ascending order.</summary>
    public static List<string> CreateCharsFromCharset(IReadOnlyList<char> charset)
    {
        var runs = new List<string>();
        for (int begin = 0; begin < charset.Count;)
        {
            int end = begin;
            while (end + 1 < charset.Count && charset[end + 1] == charset[end] + 1) end++;
            runs.Add(end == begin ? $"chars={(int)charset[begin]}" : $"chars={(int)charset[begin]}-{(int)charset[end]}");
            begin = end + 1;
        }
        return runs;
    }
}
