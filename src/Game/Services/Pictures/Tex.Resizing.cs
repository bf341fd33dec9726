/*
 * Resizes by building a new texture and putting it in the caller's variable. The overloads with
 * factors work out a size and hand it to the main one, which picks a sampler by mode, reads the
 * old pixels once and samples them for each new pixel. The samplers that blend get their
 * neighbours from Around.
 */
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>Other sizes.</summary>
public static partial class Tex
{
    /// <summary>How new pixels are taken from old ones: the nearest below, two across a corner, or all four around.</summary>
    public enum EInterpolation { None, Lineare, Bilineare }

    public delegate Color ColorInterpolation(float x, float y, int srcWitdh, int srcHeight, Color[] src);

    /// <summary>Puts a new texture in place of one of another size. The old one is left as it is.</summary>
    public static void Resize(ref Texture texture, int width, int height, EInterpolation mode, ETextureFormat format = ETextureFormat.ARGB32)
    {
        // With an equal size the caller keeps the same texture, and format has no effect.
        if (texture.Width == width && texture.Height == height) return;
        ColorInterpolation sample = mode switch
        {
            EInterpolation.Lineare => LineareInterpolation,
            EInterpolation.Bilineare => BilineareInterpolation,
            _ => WithoutInterpolation,
        };
        var (old, oldWidth, oldHeight) = (GetPixels(texture), texture.Width, texture.Height);
        var pixels = new Color[width * height];
        // Each step is old size over new: from 2 wide to 4, the columns read x = 0, 0.5, 1 and
        // 1.5.
        for (int j = 0; j < height; j++)
            for (int i = 0; i < width; i++) pixels[i + width * j] = sample(oldWidth / (float)width * i, oldHeight / (float)height * j, oldWidth, oldHeight, old);
        texture = Create(width, height, pixels, format);
    }

    public static void Resize(ref Texture texture, float factor, EInterpolation mode, ETextureFormat format = ETextureFormat.ARGB32) =>
        Resize(ref texture, factor, factor, mode, format);

    /// <summary>
    /// Rounds down: 5 wide by 0.5 becomes 2.
    /// </summary>
    public static void Resize(ref Texture texture, float widthFact, float heightFact, EInterpolation mode, ETextureFormat format = ETextureFormat.ARGB32) =>
        Resize(ref texture, (int)MathF.Floor(texture.Width * widthFact), (int)MathF.Floor(texture.Height * heightFact), mode, format);

    public static Color WithoutInterpolation(float x, float y, int srcWitdh, int srcHeight, Color[] src) => src[(int)x + srcWitdh * (int)y];

    /// <summary>
    /// Only x sets the weight: (1.25, 2.5) gives a quarter of the way from pixel (1, 2) to pixel
    /// (2, 3).
    /// </summary>
    public static Color LineareInterpolation(float x, float y, int srcWitdh, int srcHeight, Color[] src)
    {
        var (left, right, below, above) = Around(x, y, srcWitdh, srcHeight);
        return Color.Lerp(src[left + srcWitdh * below], src[right + srcWitdh * above], x - left);
    }

    public static Color BilineareInterpolation(float x, float y, int srcWitdh, int srcHeight, Color[] src)
    {
        var (left, right, below, above) = Around(x, y, srcWitdh, srcHeight);
        Color Across(int row) => Color.Lerp(src[left + srcWitdh * row], src[right + srcWitdh * row], x - left);
        return Color.Lerp(Across(below), Across(above), y - below);
    }

    /// <summary>
    /// Right and above stop at the last column and row, so x = 3.5 in a width of 4 blends column 3
    /// with itself. Left and below are not held, so x and y must lie inside the picture.
    /// </summary>
    static (int Left, int Right, int Below, int Above) Around(float x, float y, int width, int height) =>
        ((int)x, Math.Min((int)x + 1, width - 1), (int)y, Math.Min((int)y + 1, height - 1));
}
