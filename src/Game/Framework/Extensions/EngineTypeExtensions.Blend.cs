using PawBrawl.Engine.Graphics;

namespace PawBrawl.Framework.Extensions;

/// <summary>A colour with another one blended over it. Opacity takes part only if asked.</summary>
public static partial class EngineTypeExtensions
{
    const float c_LeastDivisor = 0.01f;

    public static Color Blend(this Color c, Color blend, EColorBlendMode mode, bool operateAlpha)
    {
        float luma = Luma(c);
        return mode switch
        {
            EColorBlendMode.Replace => blend with { A = operateAlpha ? blend.A : c.A },
            EColorBlendMode.TaintChangeDouble => Matht.ScaleRGB(blend, 2 * luma).Faded(operateAlpha ? blend.A : c.A),
            EColorBlendMode.TaintChange => Matht.ScaleRGB(blend, luma).Faded(operateAlpha ? blend.A : c.A),
            EColorBlendMode.TaintLessHalf => Matht.ScaleRGB(c, 1 / (2 * Luma(blend))),
            EColorBlendMode.TaintLess => Matht.ScaleRGB(c, 1 / luma),
            _ => Channel(mode) is { } channel ? Each(c, blend, operateAlpha, channel) : c,
        };
    }

    /// <summary>Modes without a rule for whole bytes are calculated in fractions.</summary>
    public static Color32 Blend(this Color32 c, Color32 blend, EColorBlendMode mode, bool operateAlpha)
    {
        int grey = (int)(0.21f * c.R + 0.72f * c.G + 0.07f * c.B), blendGrey = blend.Grayscale();
        return mode switch
        {
            EColorBlendMode.Replace => blend with { A = operateAlpha ? blend.A : c.A },
            EColorBlendMode.TaintChangeDouble => Each(blend, blend, false, (k, _) => (Math.Min(grey * 2, 510) * k).FastDivideBy255()) with { A = operateAlpha ? blend.A : c.A },
            EColorBlendMode.TaintChange => Each(blend, blend, false, (k, _) => (Math.Min(grey, 255) * k).FastDivideBy255()) with { A = operateAlpha ? blend.A : c.A },
            EColorBlendMode.TaintLessHalf => Each(c, blend, false, (v, _) => Divide(v, 2 * blendGrey)),
            EColorBlendMode.TaintLess => Each(c, blend, false, (v, _) => Divide(v, blendGrey)),
            EColorBlendMode.Darken => Each(c, blend, operateAlpha, Math.Min),
            EColorBlendMode.Lighten => Each(c, blend, operateAlpha, Math.Max),
            EColorBlendMode.Multiply => Each(c, blend, operateAlpha, static (v, k) => (v * k).FastDivideBy255()),
            EColorBlendMode.Divide => Each(c, blend, operateAlpha, Divide),
            EColorBlendMode.Screen => Each(c, blend, operateAlpha, static (v, k) => 255 - ((255 - v) * (255 - k)).FastDivideBy255()),
            EColorBlendMode.ColorDodge => Each(c, blend, operateAlpha, static (v, k) => (v * (255 - k)).FastDivideBy255()),
            EColorBlendMode.LinearDodge => Each(c, blend, operateAlpha, static (v, k) => v + k),
            EColorBlendMode.Difference => Each(c, blend, operateAlpha, static (v, k) => Math.Abs(v - k)),
            _ => Blend((Color)c, (Color)blend, mode, operateAlpha),
        };
    }

    /// <summary>A new picture; none when the two differ in size.</summary>
    public static Texture? Blend(this Texture picture, Texture blend, EColorBlendMode mode, bool operateAlpha) =>
        picture.Width == blend.Width && picture.Height == blend.Height ? Blend(picture, at => PixelAt(blend, at), mode, operateAlpha) : null;

    public static Texture Blend(this Texture picture, Color32 blend, EColorBlendMode mode, bool operateAlpha) => Blend(picture, _ => blend, mode, operateAlpha);

    public static Color[] Blend(this Color[] colors, Color blend, EColorBlendMode mode, bool operateAlpha) => Array.ConvertAll(colors, c => c.Blend(blend, mode, operateAlpha));
    public static Color32[] Blend(this Color32[] colors, Color32 blend, EColorBlendMode mode, bool operateAlpha) => Array.ConvertAll(colors, c => c.Blend(blend, mode, operateAlpha));

    static Func<float, float, float>? Channel(EColorBlendMode mode) => mode switch
    {
        EColorBlendMode.Darken => MathF.Min,
        EColorBlendMode.Lighten => MathF.Max,
        EColorBlendMode.Multiply => static (c, k) => c * k,
        EColorBlendMode.Divide => static (c, k) => c / k,
        EColorBlendMode.ColorBurn => static (c, k) => 1 - (1 - c) / MathF.Max(k, c_LeastDivisor),
        EColorBlendMode.LinearBurn => static (c, k) => c + k - 1,
        EColorBlendMode.Screen => static (c, k) => 1 - (1 - c) * (1 - k),
        EColorBlendMode.ColorDodge => static (c, k) => c * (1 - k),
        EColorBlendMode.LinearDodge => static (c, k) => c + k,
        EColorBlendMode.Overlay => static (c, k) => c <= 0.5f ? 2 * c * k : 1 - (1 - 2 * (c - 0.5f)) * (1 - k),
        EColorBlendMode.SoftLight => static (c, k) => k <= 0.5f ? c * (k + 0.5f) : 1 - (1 - c) * (1 - (k - 0.5f)),
        EColorBlendMode.HardLight => static (c, k) => k <= 0.5f ? 2 * c * k : 1 - (1 - c) * (1 - 2 * (k - 0.5f)),
        EColorBlendMode.VividLight => static (c, k) => k <= 0.5f ? c / MathF.Max(1 - 2 * k, c_LeastDivisor) : 1 - (1 - c) / MathF.Max(2 * (k - 0.5f), c_LeastDivisor),
        EColorBlendMode.LinearLight => static (c, k) => c + 2 * k - 1,
        EColorBlendMode.PinLight => static (c, k) => k <= 0.5f ? MathF.Min(c, 2 * k) : MathF.Max(c, 2 * (k - 0.5f)),
        EColorBlendMode.Difference => static (c, k) => MathF.Abs(c - k),
        EColorBlendMode.Exclusion => static (c, k) => 0.5f - 2 * (c - 0.5f) * (k - 0.5f),
        _ => null,
    };

    static float Luma(Color c) => 0.299f * c.R + 0.587f * c.G + 0.114f * c.B;

    static int Divide(int c, int by) => by == 0 ? 0 : c * 255 / by;

    static Color Each(Color c, Color k, bool alpha, Func<float, float, float> mix) => new(mix(c.R, k.R), mix(c.G, k.G), mix(c.B, k.B), alpha ? mix(c.A, k.A) : c.A);

    static Color32 Each(Color32 c, Color32 k, bool alpha, Func<int, int, int> mix) =>
        new(mix(c.R, k.R).ApplyByte(), mix(c.G, k.G).ApplyByte(), mix(c.B, k.B).ApplyByte(), alpha ? mix(c.A, k.A).ApplyByte() : c.A);

    static Texture Blend(Texture picture, Func<int, Color32> blendAt, EColorBlendMode mode, bool operateAlpha)
    {
        var blended = new Texture(picture.Width, picture.Height);
        for (int at = 0; at < blended.Pixels.Length; at += 4)
        {
            var c = PixelAt(picture, at).Blend(blendAt(at), mode, operateAlpha);
            (blended.Pixels[at], blended.Pixels[at + 1], blended.Pixels[at + 2], blended.Pixels[at + 3]) = (c.R, c.G, c.B, c.A);
        }
        return blended;
    }

    static Color32 PixelAt(Texture picture, int at) => new(picture.Pixels[at], picture.Pixels[at + 1], picture.Pixels[at + 2], picture.Pixels[at + 3]);
}
