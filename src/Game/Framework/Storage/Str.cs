using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// Conversions from and to text, and checks of texts. Waits for its first user; <c>DisplayHelper</c> writes what players read.
/// </summary>
public static partial class Str
{
    const string c_Sortable = "s";

    /// <summary>From "1, 2"; the default when there are not exactly two parts.</summary>
    public static Vector2 FromString(string str, Vector2 defaultValue) =>
        str.Split(',') is [var x, var y] ? new(x.ParseFloat(defaultValue.X), y.ParseFloat(defaultValue.Y)) : defaultValue;

    public static Vector3 FromString(string str, Vector3 defaultValue) =>
        str.Split(',') is [var x, var y, var z] ? new(x.ParseFloat(defaultValue.X), y.ParseFloat(defaultValue.Y), z.ParseFloat(defaultValue.Z)) : defaultValue;

    /// <summary>From x, y, z and w.</summary>
    public static Quaternion FromString(string str, Quaternion defaultValue) => str.Split(',') is [var x, var y, var z, var w]
        ? new(x.ParseFloat(defaultValue.X), y.ParseFloat(defaultValue.Y), z.ParseFloat(defaultValue.Z), w.ParseFloat(defaultValue.W)) : defaultValue;

    public static int FromString(string str, int defaultValue) => int.TryParse(str, CultureInfo.InvariantCulture, out int value) ? value : defaultValue;
    public static long FromString(string str, long defaultValue) => long.TryParse(str, CultureInfo.InvariantCulture, out long value) ? value : defaultValue;
    public static float FromString(string str, float defaultValue) => str.ParseFloat(defaultValue);

    /// <summary>From "2024-01-31T10:20:30Z", the Z being optional.</summary>
    public static DateTime? FromString(string? str, DateTime? defaultValue)
    {
        if (string.IsNullOrEmpty(str)) return defaultValue;
        if (str.EndsWith('Z')) str = str[..^1];
        return DateTime.TryParseExact(str, c_Sortable, CultureInfo.InvariantCulture, DateTimeStyles.None, out var value) ? value : defaultValue;
    }

    public static string ToString(DateTime? value) => value?.ToString(c_Sortable, CultureInfo.InvariantCulture) + (value != null ? "Z" : "");
    public static string ToString(Vector2 v) => $"{v.X}, {v.Y}";
    public static string ToString(Vector3 v) => $"{v.X}, {v.Y}, {v.Z}";
    public static string ToString(Quaternion v) => $"{v.X}, {v.Y}, {v.Z}, {v.W}";

    /// <summary>Minutes and seconds of two digits; minutes do not turn into hours.</summary>
    public static string ToStringTimer(int seconds, string format = "{0}:{1}") => string.Format(format, (seconds / 60).ToString("00"), (seconds % 60).ToString("00"));

    /// <summary>With hours from one hour on, or always.</summary>
    public static string ToStringTimerHMS(int seconds, bool forceHours = false) =>
        (seconds >= 3600 || forceHours ? $"{seconds / 3600:00}:" : "") + $"{seconds / 60 % 60:00}:{seconds % 60:00}";

    public static string FormatXmlParameter<T>(string name, T value) => $"{name}=\"{value}\" ";

    /// <summary>The names of the tags in a text, each once; a closing tag has the empty name.</summary>
    public static List<string> RetrieveFlags(string text) => [.. TagName().Matches(text).Select(m => m.Groups[1].Value).Distinct()];

    /// <summary>Each character as its number of at least three digits.</summary>
    public static string FormatCharToNumeric(string text) => string.Concat(text.Select(c => ((int)c).ToString("000", CultureInfo.InvariantCulture)));

    public static string FormatNumericToChar(string text)
    {
        if (text.Length % 3 != 0) throw new ArgumentException("The length of the text must be a multiple of 3");
        var characters = new StringBuilder();
        for (int i = 0; i < text.Length; i += 3)
        {
            if (int.TryParse(text.AsSpan(i, 3), CultureInfo.InvariantCulture, out int code)) characters.Append((char)code);
            else TQLog.LogYellow("Error", "The given text is not only composed of numeric characters");
        }
        return characters.ToString();
    }

    public static bool CheckEmailValidity(string? text) => !string.IsNullOrEmpty(text) && Email().IsMatch(text);

    /// <summary>Replaces \u and four hexadecimal digits by their character.</summary>
    public static string DecodeUnicode(string text) => Escape().Replace(text, static m => ((char)Convert.ToInt32(m.Groups[1].Value, 16)).ToString());

    public static string AlphabeticalSort(string text) => string.Concat(text.Order());

    const string c_Letters = @"\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF";
    const string c_Atom = @"[a-z0-9!#$%&'*+\-/=?^_`{|}~" + c_Letters + "]+";
    const string c_Quoted = @"""([ \t]*(\r\n[ \t]+)?([\x21\x23-\x5B\x5D-\x7E" + c_Letters + @"]|\\[\x01-\x7F" + c_Letters + @"]))*[ \t]*(\r\n[ \t]+)?""";
    const string c_Label = "[a-z0-9" + c_Letters + @"]([a-z0-9\-._~" + c_Letters + "]*[a-z0-9" + c_Letters + "])?";
    const string c_LastLabel = "[a-z" + c_Letters + @"]([a-z0-9\-._~" + c_Letters + "]*[a-z" + c_Letters + "])?";

    // Labels may hold points themselves, so backtracking would take exponential time for texts that are no address.
    [GeneratedRegex("^(" + c_Atom + @"(\." + c_Atom + ")*|" + c_Quoted + @")@(" + c_Label + @"\.)+" + c_LastLabel + @"\.?\z", RegexOptions.IgnoreCase | RegexOptions.NonBacktracking | RegexOptions.CultureInvariant | RegexOptions.ExplicitCapture)]
    private static partial Regex Email();

    [GeneratedRegex("<([^ />]*)")] private static partial Regex TagName();
    [GeneratedRegex(@"\\u([a-zA-Z0-9]{4})")] private static partial Regex Escape();
}
