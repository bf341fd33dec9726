using System.Globalization;

namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>The small pieces that the texts of sounds and scores are made of.</summary>
static class RecipeText
{
    public static double Number(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"'{text}' is no number");

    public static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"key=value" words.</summary>
    public static IEnumerable<(string Key, string Value)> Settings(IEnumerable<string> words)
    {
        foreach (var word in words)
        {
            var equals = word.IndexOf('=');
            if (equals <= 0) throw new FormatException($"'{word}' has no value");
            yield return (word[..equals], word[(equals + 1)..]);
        }
    }

    /// <summary>Value n of a list like "3,.1".</summary>
    public static double Item(string list, int n, double otherwise)
    {
        var items = list.Split(',');
        return n < items.Length ? Number(items[n]) : otherwise;
    }
}
