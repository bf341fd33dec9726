namespace PawBrawl.Texts;

/// <summary>What texts need to know of a language. Languages go by their English names, which also name their tables.</summary>
public static class Language
{
    public const string c_English = "English";

    /// <summary>The culture, such as "fr-FR", whose numbers and dates stand in the texts; none for languages that the game is not made for.</summary>
    public static string? CultureOf(string language) => language switch
    {
        c_English => "en-US",
        "French" => "fr-FR",
        "ChineseSimplified" => "zh-CN",
        "Japanese" => "ja-JP",
        "Portuguese" => "pt-BR",
        "Russian" => "ru-RU",
        "Korean" => "ko-KR",
        "German" => "de-DE",
        "Italian" => "it-IT",
        _ => null,
    };

    /// <summary>The language of a culture or of a machine's settings, such as "de-CH" or "de_DE.UTF-8"; none when the game is not made for it.</summary>
    public static string? OfCulture(string culture) => culture.Split('-', '_', '.', ';')[0].Trim().ToLowerInvariant() switch
    {
        "en" => c_English,
        "fr" => "French",
        "zh" => culture.Contains("Hant") || culture.Contains("TW") || culture.Contains("HK") || culture.Contains("MO") ? null : "ChineseSimplified",
        "ja" => "Japanese",
        "pt" => "Portuguese",
        "ru" => "Russian",
        "ko" => "Korean",
        "de" => "German",
        "it" => "Italian",
        _ => null,
    };

    /// <summary>How many forms a word takes beside a number.</summary>
    public static int FormsOf(string language) => language switch
    {
        "Japanese" or "Korean" or "ChineseSimplified" => 1,
        "Russian" => 3,
        _ => 2,
    };

    /// <summary>Which of them it takes beside this one, counted from 0.</summary>
    public static int FormFor(string language, long number)
    {
        long n = Math.Abs(number);
        return FormsOf(language) switch
        {
            1 => 0,
            3 when n % 100 is >= 11 and <= 14 => 2,
            3 => (n % 10) switch { 1 => 0, 2 or 3 or 4 => 1, _ => 2 },
            _ when language is "French" or "Portuguese" => n < 2 ? 0 : 1,
            _ => n == 1 ? 0 : 1,
        };
    }
}
