using System.Globalization;
using System.Text.RegularExpressions;

namespace PawBrawl.Texts;

/// <summary>
/// The places of a text that are filled in when it is shown: <c>{0}</c>, <c>{1}</c>, or by a name, <c>{Enemy}</c>. A word that
/// depends on the number in a place gives all its forms: <c>{0} {0:match|matches}</c>.
/// </summary>
public static partial class Places
{
    /// <summary>What nothing is given for stays as it is written.</summary>
    public static string Fill(string text, string language, IFormatProvider culture, params ReadOnlySpan<object?> about)
    {
        if (!text.Contains('{')) return text;
        object?[] values = [.. about];
        return Fill(text, language, culture, name => int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int i) && i < values.Length ? (true, values[i]) : default);
    }

    /// <param name="valueOf">Whether there is something for the place of that name, and what.</param>
    public static string Fill(string text, string language, IFormatProvider culture, Func<string, (bool IsKnown, object? Value)> valueOf) => Place().Replace(text, match =>
    {
        if (valueOf(match.Groups["name"].Value) is not (true, var value)) return match.Value;
        string format = match.Groups["format"].Value;
        if (format.Contains('|'))
        {
            var forms = format.Split('|');
            return forms[Math.Min(Language.FormFor(language, NumberIn(value)), forms.Length - 1)];
        }
        return value is IFormattable number ? number.ToString(format, culture) : value?.ToString() ?? "";
    });

    /// <summary>Also of one that is written out already, such as "1,200".</summary>
    static long NumberIn(object? value) => long.TryParse(string.Concat($"{value}".Where(char.IsAsciiDigit)), CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>The names of a text's places.</summary>
    public static IEnumerable<string> Of(string text) => Place().Matches(text).Select(static place => place.Groups["name"].Value).Distinct();

    /// <summary>How many forms each word gives that depends on a number.</summary>
    public static IEnumerable<int> FormsIn(string text) => Place().Matches(text).Select(static place => place.Groups["format"].Value.Split('|').Length).Where(static forms => forms > 1);

    [GeneratedRegex(@"\{(?<name>\w+)(?::(?<format>[^{}]*))?\}")] private static partial Regex Place();
}
