/*
 * Copies textures into lists of colours, works on the lists and writes them back. A texture's own
 * rows count the other way from a list's, so reading and writing both flip y, and the two flips
 * cancel. Blending pads both pictures to a common size, weights each pair of pixels through
 * ProcessColor and adds the two sides.
 */
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>Works on pictures pixel by pixel. Lists of pixels run row by row from the bottom. Waits for its first user.</summary>
public static partial class Tex
{
    static readonly Color s_Zero = new(0, 0, 0, 0), s_One = Color.White, s_Padding = Color.Clear;

    public static Color[] GetPixels(Texture texture)
    {
        var pixels = new Color[texture.Width * texture.Height];
        for (int y = 0, i = 0; y < texture.Height; y++)
            for (int x = 0; x < texture.Width; x++) pixels[i++] = texture[x, texture.Height - 1 - y];
        return pixels;
    }

    /// <summary>
    /// Needs at least width times height pixels; a shorter list throws when part of the texture is
    /// already written. Apply is left to the caller.
    /// </summary>
    public static void SetPixels(Texture texture, Color[] pixels)
    {
        for (int y = 0, i = 0; y < texture.Height; y++)
            for (int x = 0; x < texture.Width; x++) texture[x, texture.Height - 1 - y] = pixels[i++];
    }

    public static Texture Create(int width, int height, Color[] pixels, ETextureFormat format = ETextureFormat.ARGB32)
    {
        var texture = new Texture(width, height);
        // RGB24 is the only format with an effect: alpha becomes 1, in a copy, so the caller's
        // list stays as it was.
        SetPixels(texture, format == ETextureFormat.RGB24 ? Array.ConvertAll(pixels, static pixel => pixel with { A = 1 }) : pixels);
        return texture;
    }

    /// <summary>One over the other, both in the middle. The other one alone when one is missing.</summary>
    public static Texture? BlendTextures(Texture? src, Texture? dst, EBlendFactor srcFactor = EBlendFactor.SrcAlpha, EBlendFactor dstFactor = EBlendFactor.InvSrcAlpha)
    {
        // The one that is left is returned itself, not as a copy; null comes back only when both
        // are missing.
        if (src == null || dst == null) return src != null ? src : dst;
        int width = Math.Max(src.Width, dst.Width), height = Math.Max(src.Height, dst.Height);
        var (over, under) = (GetPixels(src, width, height), GetPixels(dst, width, height));
        // With the default factors, alpha 0.5 over an opaque pixel gives half of each colour and
        // an alpha of 0.5 * 0.5 + 1 * 0.5 = 0.75.
        return Create(width, height, [.. over.Zip(under, (s, d) => Sum(ProcessColor(s, s, d, srcFactor), ProcessColor(d, s, d, dstFactor)))]);
    }

    /// <summary>The pixels of a larger picture with this one in its middle, transparent around it.</summary>
    public static Color[] GetPixels(Texture? texture, int width, int height)
    {
        var pixels = new Color[width * height];
        Array.Fill(pixels, s_Padding);
        if (texture == null) return pixels;
        // The size must be no smaller than the texture's, or pixels land in other rows or outside
        // the list. An odd rest goes right and above: 2 in 5 leaves 1 on the left and 2 on the
        // right.
        int left = (width - texture.Width) / 2, below = (height - texture.Height) / 2;
        for (int y = 0; y < texture.Height; y++)
            for (int x = 0; x < texture.Width; x++) pixels[left + x + (below + y) * width] = texture[x, texture.Height - 1 - y];
        return pixels;
    }

    /// <summary>
    /// Input is the side being weighted; src and dst are the pair that the factor reads. Factors
    /// without a case leave input unchanged. For SrcAlphaSat, alphas of 0.8 and 0.7 scale the
    /// colours by 0.3 and keep input's alpha.
    /// </summary>
    public static Color ProcessColor(Color input, Color src, Color dst, EBlendFactor factor) => factor switch
    {
        EBlendFactor.Zero => s_Zero,
        EBlendFactor.SrcColor => input * src,
        EBlendFactor.InvSrcColor => input * Inverse(src),
        EBlendFactor.SrcAlpha => Scale(input, src.A),
        EBlendFactor.InvSrcAlpha => Scale(input, 1 - src.A),
        EBlendFactor.DestAlpha => Scale(input, dst.A),
        EBlendFactor.InvDestAlpha => Scale(input, 1 - dst.A),
        EBlendFactor.DestColor => input * dst,
        EBlendFactor.InvDestColor => input * Inverse(dst),
        EBlendFactor.SrcAlphaSat => Scale(input, MathF.Min(src.A, 1 - dst.A)) with { A = input.A },
        _ => input,
    };

    /// <summary>Call <see cref="Texture.Apply"/> afterwards if it is shown.</summary>
    public static void ConvertToGreyScale(Texture texture)
    {
        var pixels = GetPixels(texture);
        ConvertToGreyScale(pixels);
        SetPixels(texture, pixels);
    }

    /// <summary>
    /// Overwrites the caller's list, which lets the texture version write the same list back.
    /// </summary>
    public static void ConvertToGreyScale(Color[] pixels)
    {
        for (int i = 0; i < pixels.Length; i++) pixels[i] = Matht.ConvertToGreyScale(pixels[i]);
    }

    /// <summary>
    /// Not held to 1, so two bright sides can add up to more.
    /// </summary>
    static Color Sum(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A);
    static Color Scale(Color c, float by) => new(c.R * by, c.G * by, c.B * by, c.A * by);
    static Color Inverse(Color c) => new(s_One.R - c.R, s_One.G - c.G, s_One.B - c.B, s_One.A - c.A);
}
