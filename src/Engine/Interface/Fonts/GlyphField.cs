using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>Turns a glyph's outline into a distance field, exact to the texel's fraction.</summary>
static class GlyphField
{
    /// <param name="size">Texels to the font size.</param>
    /// <param name="range">How far from the edge distances are kept, in texels.</param>
    public static FieldPicture Make(List<Vector2[]> outline, int size, int range)
    {
        if (outline.Count == 0) return FieldPicture.Empty;
        var edges = Edges(outline, size);
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var (a, b) in edges) (min, max) = (Vector2.Min(min, Vector2.Min(a, b)), Vector2.Max(max, Vector2.Max(a, b)));
        int left = (int)MathF.Floor(min.X) - range - 1, top = (int)MathF.Floor(min.Y) - range - 1;
        int width = (int)MathF.Ceiling(max.X) + range + 1 - left, height = (int)MathF.Ceiling(max.Y) + range + 1 - top;
        var corner = new Vector2(left, top);
        for (int i = 0; i < edges.Length; i++) edges[i] = (edges[i].A - corner, edges[i].B - corner);

        var squares = new float[width * height];
        Array.Fill(squares, range * range * 4f);
        foreach (var (a, b) in edges)
            if (IsBorder(edges, a, b)) Spread(squares, width, height, a, b, range + 1);
        var pixels = new byte[width * height];
        var turns = new int[width + 1];
        for (int y = 0; y < height; y++)
        {
            Array.Clear(turns);
            foreach (var (a, b) in edges) Cross(turns, width, a, b, y + 0.5f);
            for (int x = 0, winding = 0; x < width; x++)
            {
                winding += turns[x];
                float distance = MathF.Sqrt(squares[y * width + x]);
                pixels[y * width + x] = FieldPicture.Encode(winding != 0 ? -distance : distance, range);
            }
        }
        return new FieldPicture(width, height, left, top, pixels).Trim();
    }

    /// <summary>In texels, y down.</summary>
    static (Vector2 A, Vector2 B)[] Edges(List<Vector2[]> outline, int size)
    {
        var edges = new List<(Vector2, Vector2)>();
        foreach (var line in outline)
            for (int i = 0; i < line.Length; i++)
            {
                Vector2 a = line[i] * size, b = line[(i + 1) % line.Length] * size;
                if (a != b) edges.Add((a with { Y = -a.Y }, b with { Y = -b.Y }));
            }
        return [.. edges];
    }

    /// <summary>Parts of a letter may overlap; lines inside of the letter are no edge.</summary>
    static bool IsBorder((Vector2 A, Vector2 B)[] edges, Vector2 a, Vector2 b)
    {
        var along = Vector2.Normalize(b - a) * 0.03f;
        var aside = new Vector2(-along.Y, along.X);
        var middle = (a + b) / 2;
        return Winding(edges, middle + aside) == 0 || Winding(edges, middle - aside) == 0;
    }

    static int Winding((Vector2 A, Vector2 B)[] edges, Vector2 p)
    {
        int winding = 0;
        foreach (var (a, b) in edges)
            if (a.Y <= p.Y != b.Y <= p.Y && a.X + (p.Y - a.Y) / (b.Y - a.Y) * (b.X - a.X) <= p.X) winding += a.Y < b.Y ? 1 : -1;
        return winding;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Spread(float[] squares, int width, int height, Vector2 a, Vector2 b, int reach)
    {
        int x0 = Math.Max(0, (int)(MathF.Min(a.X, b.X) - reach)), x1 = Math.Min(width - 1, (int)(MathF.Max(a.X, b.X) + reach));
        int y0 = Math.Max(0, (int)(MathF.Min(a.Y, b.Y) - reach)), y1 = Math.Min(height - 1, (int)(MathF.Max(a.Y, b.Y) + reach));
        var edge = b - a;
        float scale = 1 / edge.LengthSquared();
        for (int y = y0; y <= y1; y++)
            for (int x = x0; x <= x1; x++)
            {
                var to = new Vector2(x + 0.5f, y + 0.5f) - a;
                float square = (to - edge * Math.Clamp(Vector2.Dot(to, edge) * scale, 0, 1)).LengthSquared();
                ref float known = ref squares[y * width + x];
                if (square < known) known = square;
            }
    }

    static void Cross(int[] turns, int width, Vector2 a, Vector2 b, float y)
    {
        if (a.Y <= y == b.Y <= y) return;
        float x = a.X + (y - a.Y) / (b.Y - a.Y) * (b.X - a.X);
        turns[Math.Clamp((int)MathF.Ceiling(x - 0.5f), 0, width)] += a.Y < b.Y ? 1 : -1;
    }
}
