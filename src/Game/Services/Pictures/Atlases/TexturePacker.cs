using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Lays pictures on one page, in rows from the highest to the lowest. If they are too many, all become smaller. Waits for its
/// first user.
/// </summary>
static class TexturePacker
{
    const float c_Smaller = .9f;

    /// <param name="padding">Pixels between two.</param>
    /// <param name="maxSize">Longest side of the page.</param>
    /// <param name="rects">Where each lies, from 0 to 1, in the order of the textures.</param>
    public static Texture Pack(IReadOnlyList<Texture> textures, int padding, int maxSize, out Rect[] rects)
    {
        for (float scale = 1; ; scale *= c_Smaller)
        {
            (int Width, int Height)[] sizes = [.. textures.Select(t => (Math.Max(1, (int)(t.Width * scale)), Math.Max(1, (int)(t.Height * scale))))];
            for (int side = 1; side <= maxSize; side = side < maxSize ? Math.Min(side * 2, maxSize) : side + 1)
                if (Arrange(sizes, padding, side) is { } places) return Draw(textures, sizes, places, side, out rects);
            if (sizes.All(size => size is (1, 1)))
            {
                rects = [];
                return new Texture(maxSize, maxSize);
            }
        }
    }

    /// <summary>None when they do not fit.</summary>
    static (int X, int Y)[]? Arrange((int Width, int Height)[] sizes, int padding, int side)
    {
        var places = new (int, int)[sizes.Length];
        int x = 0, y = 0, row = 0;
        foreach (int i in Enumerable.Range(0, sizes.Length).OrderByDescending(i => sizes[i].Height))
        {
            if (x > 0 && x + sizes[i].Width > side) (x, y, row) = (0, y + row + padding, 0);
            if (x + sizes[i].Width > side || y + sizes[i].Height > side) return null;
            places[i] = (x, y);
            x += sizes[i].Width + padding;
            row = Math.Max(row, sizes[i].Height);
        }
        return places;
    }

    static Texture Draw(IReadOnlyList<Texture> textures, (int Width, int Height)[] sizes, (int X, int Y)[] places, int side, out Rect[] rects)
    {
        var page = new Texture(side, side);
        for (int i = 0; i < textures.Count; i++)
        {
            var sprite = textures[i].Width == sizes[i].Width && textures[i].Height == sizes[i].Height ? textures[i] : ImageFile.Resize(textures[i], sizes[i].Width, sizes[i].Height);
            AtlasMaker.Copy(sprite, page, places[i].X, places[i].Y);
        }
        rects = [.. places.Select((at, i) => new Rect(at.X / (float)side, at.Y / (float)side, sizes[i].Width / (float)side, sizes[i].Height / (float)side))];
        return page;
    }
}
