namespace PawBrawl.Framework.Extensions;

/// <summary>Packed colours hold red in the highest byte and opacity in the lowest.</summary>
public static partial class EngineTypeExtensions
{
    public static Color ToColor(this int packed) => packed.ToColor32();
    public static Color32 ToColor32(this int packed) => new((byte)(packed >> 24), (byte)(packed >> 16), (byte)(packed >> 8), (byte)packed);

    public static int ToInt(this Color32 c) => c.R << 24 | c.G << 16 | c.B << 8 | c.A;
    public static int ToInt(this Color c) => ((Color32)c).ToInt();
    public static int[] ToIntArray(this Color32 c) => [c.R, c.G, c.B, c.A];
    public static int[] ToIntArray(this Color c) => ((Color32)c).ToIntArray();

    public static string ToTk2d(this Color32 c) => $"^C{c.ToInt():X8}";
    public static string ToTk2d(this Color c) => ((Color32)c).ToTk2d();
    public static string ToTextMeshPro(this Color32 c) => $"#{c.ToInt():X8}";
    public static string ToTextMeshPro(this Color c) => ((Color32)c).ToTextMeshPro();

    /// <summary>The text with a tag that gives it a colour.</summary>
    public static string FormatToTextMeshPro(this string text, Color color) => $"<color={color.ToTextMeshPro()}>{text}</color>";

    public static byte Grayscale(this Color32 c) => ((int)(0.21f * c.R + 0.72f * c.G + 0.07f * c.B)).ApplyByte();

    public static float OverHalf(this float value) => value > 0.5f ? 1 : 0;
    public static float SubHalf(this float value) => value > 0.5f ? 0 : 1;
    public static float OverHalf(this byte value) => value >= 128 ? 1 : 0;
    public static float SubHalf(this byte value) => value >= 128 ? 0 : 1;

    public static byte ApplyByte(this int value) => value < 256 ? (byte)value : (byte)255;
    public static int FastMultiplyBy255(this int v) => v * 255;
    public static int FastDivideBy255(this int v) => v + (v >> 8) + 1 >> 8;

    public static bool Equals(this Color32 a, Color32 b, bool considerAlpha) => considerAlpha ? a == b : a with { A = b.A } == b;
    public static bool Equals(this Color a, Color b, bool considerAlpha) => ((Color32)a).Equals(b, considerAlpha);

    /// <summary>Brings the length of red, green and blue between two limits; black stays black.</summary>
    public static Color AdjustLit(this Color c, float minBright, float maxBright)
    {
        float light = MathF.Sqrt(c.R * c.R + c.G * c.G + c.B * c.B);
        if (light <= 1e-6f || light >= minBright && light <= maxBright) return c;
        float limit = light < minBright ? minBright : maxBright;
        return Matht.ScaleRGB(c, limit > 1e-5f ? limit / light : 1 / light);
    }
}
