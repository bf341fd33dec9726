/*
 * Writes numbers as "a=1;b=2" and reads them back, both in the invariant culture, so the machine's
 * language settings do not matter.
 */
using System.Globalization;

namespace PawBrawl.Netplay;

/// <summary>A session's numbers by name, as one text.</summary>
static class SessionProperty
{
    /// <summary>
    /// Names go in unescaped and must hold no semicolon, where Read splits.
    /// </summary>
    public static string Write(IReadOnlyDictionary<string, int> properties) =>
        string.Join(";", properties.Select(p => $"{p.Key}={p.Value.ToString(CultureInfo.InvariantCulture)}"));

    public static IReadOnlyDictionary<string, int> Read(string text)
    {
        var properties = new Dictionary<string, int>();
        // Splitting at the last '=' reads "a=b=3" as 3 for "a=b"; nameless or non-integer entries
        // are skipped, and a repeated name keeps its last value.
        foreach (var entry in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
            if (entry.LastIndexOf('=') is > 0 and var at && int.TryParse(entry.AsSpan(at + 1), CultureInfo.InvariantCulture, out int value))
                properties[entry[..at]] = value;
        return properties;
    }
}
