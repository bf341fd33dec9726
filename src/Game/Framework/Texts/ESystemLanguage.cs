using System.Globalization;
using PawBrawl.Texts;

namespace PawBrawl.Framework.Texts;

/// <summary>Languages by their English names, which also name their tables and stand in saves.</summary>
public enum ESystemLanguage
{
    Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English, Estonian, Faroese,
    Finnish, French, German, Greek, Hebrew, Hindi, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian,
    Lithuanian, Norwegian, Polish, Portuguese, Romanian, Russian, Serbian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish,
    Ukrainian, Vietnamese, ChineseSimplified, ChineseTraditional, Unknown,
}

public static class SystemLanguage
{
    /// <summary>What the device is set to.</summary>
    public static ESystemLanguage OfDevice
    {
        get
        {
            // Not the installed one: on Windows that is how numbers are written, not the language.
            var culture = CultureInfo.CurrentUICulture;
            // A machine may lack what tells .NET about cultures.
            string name = culture.Name.Length > 0 ? culture.Name : Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG") ?? "";
            if (Language.OfCulture(name) is { } known) return Enum.Parse<ESystemLanguage>(known);
            while (!culture.IsNeutralCulture && culture.Parent.Name.Length > 0) culture = culture.Parent;
            return Enum.TryParse(culture.EnglishName.Split(' ')[0], out ESystemLanguage language) ? language : ESystemLanguage.Unknown;
        }
    }
}
