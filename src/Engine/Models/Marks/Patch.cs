using System.Numerics;

namespace PawBrawl.Engine.Models.Marks;

/// <summary>A flat figure of a mark, measured from the mark's middle: points and the triangles between them.</summary>
sealed class Patch
{
    public required Vector2[] Points { get; init; }
    public required int[] Triangles { get; init; }
    public required Coat Coat { get; init; }

    /// <summary>Patches of one mark lie on top of each other: how many lie below this one.</summary>
    public int Layer { get; init; }

    /// <summary>A filled egg.</summary>
    public static Patch Disc(Vector2 middle, Vector2 size, Coat coat, int layer, int corners, int rings = 1)
    {
        var points = new List<Vector2> { middle };
        var triangles = new List<int>();
        for (var ring = 1; ring <= rings; ring++)
            for (var i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                points.Add(middle + new Vector2(cos, sin) * size * ring / rings);
                int here = points.Count - 1, next = here + 1 - (i == corners - 1 ? corners : 0);
                if (ring == 1) triangles.AddRange([0, here, next]);
                else triangles.AddRange([here - corners, here, next, here - corners, next, next - corners]);
            }
        return new() { Points = [.. points], Triangles = [.. triangles], Coat = coat, Layer = layer };
    }

    /// <summary>A filled figure whose corners can all be seen from its middle.</summary>
    public static Patch Fan(Vector2 middle, IReadOnlyList<Vector2> corners, Coat coat, int layer)
    {
        var triangles = new int[corners.Count * 3];
        for (var i = 0; i < corners.Count; i++)
            (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, i + 1, (i + 1) % corners.Count + 1);
        return new() { Points = [middle, .. corners], Triangles = triangles, Coat = coat, Layer = layer };
    }

    /// <summary>A pen stroke along a line, thinner towards its ends.</summary>
    public static Patch Stroke(IReadOnlyList<Vector2> line, float width, float taper, Coat coat, int layer)
    {
        var points = new Vector2[line.Count * 2];
        var triangles = new List<int>();
        for (var i = 0; i < line.Count; i++)
        {
            var along = Vector2.Normalize(line[Math.Min(i + 1, line.Count - 1)] - line[Math.Max(i - 1, 0)]);
            var t = i / (line.Count - 1f) * 2 - 1;
            var side = new Vector2(-along.Y, along.X) * (width * .5f * (1 - taper * t * t));
            points[i * 2] = line[i] + side;
            points[i * 2 + 1] = line[i] - side;
            if (i > 0) triangles.AddRange([i * 2 - 2, i * 2 - 1, i * 2, i * 2 - 1, i * 2 + 1, i * 2]);
        }
        return new() { Points = points, Triangles = [.. triangles], Coat = coat, Layer = layer };
    }
}
