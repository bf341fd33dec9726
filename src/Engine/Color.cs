/*
 * Carries a colour as four floats, which arithmetic may push outside of 0 to 1; ToString brings
 * them back into range. Text is written with eight digits, so a colour read from six comes out
 * with its opacity added.
 */
using System.Globalization;

namespace PawBrawl.Engine;

/// <summary>Red, green, blue and opacity from 0 to 1, in display space.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(1, 1, 1, 0);

    /// <summary>From RRGGBB or RRGGBBAA, with or without a leading #.</summary>
    public static bool TryParse(ReadOnlySpan<char> hex, out Color color)
    {
        color = White;
        if (hex.StartsWith("#")) hex = hex[1..];
        if (hex.Length is not (6 or 8) || !uint.TryParse(hex, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out uint v)) return false;
        // A full opacity byte lets both lengths unpack alike: FF8A3C becomes FF8A3CFF, and its
        // green, 8A, is 138 / 255 or about 0.54.
        if (hex.Length == 6) v = v << 8 | 0xFF;
        color = new((v >> 24) / 255f, (v >> 16 & 0xFF) / 255f, (v >> 8 & 0xFF) / 255f, (v & 0xFF) / 255f);
        return true;
    }

    public static Color Parse(string hex) => TryParse(hex, out var color) ? color : throw new FormatException($"'{hex}' is no colour (RRGGBB or RRGGBBAA).");

    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);

    public Color Faded(float opacity) => this with { A = opacity };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public override string ToString() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}{Byte(A):X2}";

    /// <summary>
    /// The half makes the cast round to the nearest: 0.5 gives 128, written 80.
    /// </summary>
    static int Byte(float v) => (int)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
}
