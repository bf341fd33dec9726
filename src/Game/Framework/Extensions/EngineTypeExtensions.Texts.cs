using System.Globalization;
using System.Numerics;

namespace PawBrawl.Framework.Extensions;

/// <summary>Numbers from texts, in which a comma counts as a point. What is no number is reported and gives the default.</summary>
public static partial class EngineTypeExtensions
{
    public static int ParseInt(this string str, int defaultValue) => Parse(str, defaultValue, "int");
    public static float ParseInt(this string str) => str.ParseInt(0);
    public static float ParseFloat(this string str, float defaultValue = 0) => Parse(str, defaultValue, "float");
    public static double ParseDouble(this string str, double defaultValue = 0) => Parse(str, defaultValue, "double");

    /// <summary>What stands after the last point.</summary>
    public static string ClassNameClean(this string str) => str[(str.LastIndexOf('.') + 1)..];

    /// <summary>Cuts a number's text after so many decimals; one always stays. Negative leaves it alone.</summary>
    public static string LimitDecimalPrecision(this string str, char decimalChar, int decimalPrecision)
    {
        int point = str.IndexOf(decimalChar);
        if (decimalPrecision < 0 || point < 0) return str;
        if (str.Length > point + decimalPrecision + 1) str = str[..(point + decimalPrecision + 1)];
        return str.EndsWith(decimalChar) ? str + "0" : str;
    }

    public static string EnsureTwoDigits(this string str) => str.Length == 1 ? "0" + str : str;

    static T Parse<T>(string str, T defaultValue, string kind) where T : INumberBase<T>
    {
        if (T.TryParse(str.Replace(',', '.'), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)) return value;
        TQLog.Error($"Unable to Parse {kind} from string: {str}");
        return defaultValue;
    }
}
