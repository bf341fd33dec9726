/*
 * Holds a colour ramp as an array of keys and blends between the two that surround a given time.
 * Keys stand in strictly rising time, and At leans on that for its search and its division. Read
 * does the parsing for both entrances: Parse throws the problem it returns, TryParse turns it into
 * false.
 */
using System.Globalization;

namespace PawBrawl.Engine.Animation;

public readonly record struct GradientKey(float Time, Color Color);

/// <summary>Colours over time, blended evenly between the keys. Text form: "0:FFFFFF .5:FF8A3C 1:FF8A3C00".</summary>
public readonly struct Gradient : IParsable<Gradient>
{
    readonly GradientKey[]? m_Keys;

    public Gradient(params ReadOnlySpan<GradientKey> keys)
    {
        m_Keys = keys.ToArray();
        // Asked as "not greater", so that a NaN between others is refused like an equal time.
        for (int i = 1; i < m_Keys.Length; i++)
            if (!(m_Keys[i].Time > m_Keys[i - 1].Time)) throw new ArgumentException("The keys of a gradient are not in order of time.");
    }

    public ReadOnlySpan<GradientKey> Keys => m_Keys;

    /// <summary>
    /// A default gradient has a null array, one made from no keys an empty one.
    /// </summary>
    public bool IsEmpty => m_Keys is not { Length: > 0 };

    /// <summary>The first or last colour outside of the keys, white without keys.</summary>
    public Color At(float time)
    {
        var keys = m_Keys;
        if (keys is not { Length: > 0 }) return Color.White;
        // A NaN time also ends here, with the first colour.
        if (!(time > keys[0].Time)) return keys[0].Color;
        if (time >= keys[^1].Time) return keys[^1].Color;
        // The time now lies before the last key, so the search stops inside the array. With keys
        // at 0 and .5, a time of .2 stops at 1 and blends by .4.
        int i = 1;
        while (time >= keys[i].Time) i++;
        return Color.Lerp(keys[i - 1].Color, keys[i].Color, (time - keys[i - 1].Time) / (keys[i].Time - keys[i - 1].Time));
    }

    public static Gradient Parse(string text, IFormatProvider? provider = null) =>
        Read(text, out var gradient) is { } problem ? throw new FormatException(problem) : gradient;

    public static bool TryParse(string? text, IFormatProvider? provider, out Gradient gradient) => Read(text, out gradient) == null;

    public override string ToString() => string.Join(' ', (m_Keys ?? []).Select(k => string.Create(CultureInfo.InvariantCulture, $"{k.Time}:{k.Color}")));

    /// <summary>What is wrong with the text, or nothing.</summary>
    internal static string? Read(ReadOnlySpan<char> text, out Gradient gradient)
    {
        gradient = default;
        var keys = new List<GradientKey>();
        foreach (var range in text.Split(' '))
        {
            var word = text[range];
            if (word.IsEmpty) continue;
            int colon = word.IndexOf(':');
            if (colon < 0 || !float.TryParse(word[..colon], NumberStyles.Float, CultureInfo.InvariantCulture, out float time)
                || !float.IsFinite(time) || !Color.TryParse(word[(colon + 1)..], out var color))
                return $"'{word}' is no key (time:RRGGBB)";
            // Found here, a wrong order becomes a message before the constructor can throw.
            if (keys.Count > 0 && time <= keys[^1].Time) return $"'{word}' comes no later than the key before it";
            keys.Add(new(time, color));
        }
        gradient = new Gradient(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(keys));
        return null;
    }
}
