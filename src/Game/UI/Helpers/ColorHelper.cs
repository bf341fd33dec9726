namespace PawBrawl.UI.Helpers;

/// <summary>Reads, judges and derives colours. Derived ones are opaque. Waits for its first user.</summary>
public static class ColorHelper
{
    const float c_Dull = 0.25f, c_EnoughContrast = 1.5f, c_SaturatedBrightness = 0.75f;

    /// <summary>From RRGGBB or RRGGBBAA; black, with a line in the log, for anything else.</summary>
    public static Color ColorFromHex(string hex)
    {
        if (Color.TryParse(hex.Replace("#", ""), out var color)) return color;
        TQLog.Error("Invalid hexadecimal color: " + hex);
        return Color.Black;
    }

    public static Color ColorFromHex(string hex, float alpha) => ColorFromHex(hex).Faded(alpha);

    public static Color SetAlpha(this Color color, float alpha) => color.Faded(alpha);

    public static float Luminance(Color color) => 0.2126f * color.R + 0.7152f * color.G + 0.0722f * color.B;

    /// <summary>1 for colours as bright as each other, 21 for black and white.</summary>
    public static float Contrast(Color color1, Color color2)
    {
        float a = Luminance(color1), b = Luminance(color2);
        return (Math.Max(a, b) + 0.05f) / (Math.Min(a, b) + 0.05f);
    }

    public static bool IsWellContrasted(Color color1, Color color2, float contrastRatio) => Contrast(color1, color2) >= contrastRatio;

    /// <summary>From the other side of the colour circle.</summary>
    public static Color Opposite(Color color)
    {
        var (hue, saturation, value) = ToHsv(color);
        return FromHsv(hue + 0.5f, saturation, value);
    }

    /// <summary>The same, but in full colour where the two could not be told apart.</summary>
    public static Color Opposite2(Color color)
    {
        var opposite = Opposite(color);
        return IsDull(color) && Contrast(color, opposite) < c_EnoughContrast ? FromHsv(ToHsv(opposite).Hue, 1, 1) : opposite;
    }

    public static bool IsDull(Color color) => ToHsv(color).Saturation < c_Dull;

    public static Color GetSaturated(Color color)
    {
        var (hue, _, value) = ToHsv(color);
        return FromHsv(hue, 1, Math.Max(value, c_SaturatedBrightness));
    }

    public static Color GetMinBright(Color color, float minBright)
    {
        var (hue, saturation, value) = ToHsv(color);
        return FromHsv(hue, saturation, Math.Max(value, minBright));
    }

    /// <summary>All from 0 to 1.</summary>
    static (float Hue, float Saturation, float Value) ToHsv(Color c)
    {
        float max = Math.Max(c.R, Math.Max(c.G, c.B)), range = max - Math.Min(c.R, Math.Min(c.G, c.B));
        if (range <= 0) return (0, 0, max);
        float sixth = max == c.R ? (c.G - c.B) / range : max == c.G ? 2 + (c.B - c.R) / range : 4 + (c.R - c.G) / range;
        return ((sixth + 6) % 6 / 6, range / max, max);
    }

    static Color FromHsv(float hue, float saturation, float value)
    {
        return new(Channel(5), Channel(3), Channel(1));

        float Channel(float shift)
        {
            float k = (shift + hue * 6) % 6;
            return value - value * saturation * Math.Clamp(Math.Min(k, 4 - k), 0, 1);
        }
    }
}
