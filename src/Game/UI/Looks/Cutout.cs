using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

/// <summary>Brings the photograph of a thing down to the size it is shown in and draws the outline that icons have. Takes long: not for the main thread.</summary>
public static class Cutout
{
    static readonly Color s_Ink = Color.Parse("0E2038");

    /// <param name="taken">So many times finer as <paramref name="finer"/> says; opaque where the thing is.</param>
    /// <param name="outline">Its width in pixels of the result.</param>
    public static Texture Make(Texture taken, int finer, float outline)
    {
        int side = taken.Width, pixels = side / finer;
        var near = Near(taken, outline * finer);
        var result = new Texture(pixels, pixels);
        byte[] from = taken.Pixels, to = result.Pixels;
        byte[] ink = [.. new[] { s_Ink.R, s_Ink.G, s_Ink.B }.Select(static part => (byte)MathF.Round(part * 255))];
        for (int y = 0; y < pixels; y++)
            for (int x = 0; x < pixels; x++)
            {
                int red = 0, green = 0, blue = 0, count = 0;
                for (int j = 0; j < finer; j++)
                    for (int i = 0; i < finer; i++)
                    {
                        int place = (y * finer + j) * side + x * finer + i;
                        if (!near[place]) continue;
                        var (seen, at) = IsThing(taken, place) ? (from, 4 * place) : (ink, 0);
                        (red, green, blue, count) = (red + seen[at], green + seen[at + 1], blue + seen[at + 2], count + 1);
                    }
                if (count == 0) continue;
                int target = 4 * (y * pixels + x);
                (to[target], to[target + 1], to[target + 2], to[target + 3]) =
                    (Mean(red), Mean(green), Mean(blue), (byte)(255 * count / (finer * finer)));

                byte Mean(int sum) => (byte)((sum + count / 2) / count);
            }
        result.Apply();
        return result;
    }

    static bool IsThing(Texture taken, int place) => taken.Pixels[4 * place + 3] > 127;

    /// <summary>
    /// Which pixels are no farther than that from the thing, itself included. Each knows how far it is straight up and down; the nearer
    /// that is, the farther it reaches to both sides, and the longest reach so far is carried along the row.
    /// </summary>
    static bool[] Near(Texture taken, float reach)
    {
        var (width, height) = (taken.Width, taken.Height);
        var up = new int[width * height];
        int none = (int)reach + 1;
        for (int x = 0; x < width; x++)
        {
            int far = none;
            for (int y = 0; y < height; y++) up[y * width + x] = far = IsThing(taken, y * width + x) ? 0 : Math.Min(far + 1, none);
            far = none;
            for (int y = height - 1; y >= 0; y--) up[y * width + x] = far = Math.Min(up[y * width + x], Math.Min(far + 1, none));
        }
        int[] aside = [.. Enumerable.Range(0, none + 1).Select(far => far > reach ? -1 : (int)MathF.Sqrt(reach * reach - far * far))];
        var near = new bool[width * height];
        for (int row = 0; row < near.Length; row += width)
        {
            for (int x = 0, left = -1; x < width; x++) near[row + x] = (left = Math.Max(left - 1, aside[up[row + x]])) >= 0;
            for (int x = width - 1, left = -1; x >= 0; x--) near[row + x] |= (left = Math.Max(left - 1, aside[up[row + x]])) >= 0;
        }
        return near;
    }
}
