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
    public static Patch Disc(Vector2 middle, Vector2 size, Coat coat, int layer, int corners, int rings = 1) =>
        Fan(middle, Enumerable.Range(0, corners).Select(i => MathF.SinCos(i * MathF.Tau / corners))
            .Select(angle => middle + new Vector2(angle.Cos, angle.Sin) * size).ToArray(), coat, layer, rings);

    /// <summary>A filled figure whose outline can all be seen from its middle. More rings let it bend with the surface.</summary>
    public static Patch Fan(Vector2 middle, IReadOnlyList<Vector2> outline, Coat coat, int layer, int rings = 1)
    {
        var points = new List<Vector2> { middle };
        var triangles = new List<int>();
        for (var ring = 1; ring <= rings; ring++)
            for (var i = 0; i < outline.Count; i++)
            {
                points.Add(Vector2.Lerp(middle, outline[i], ring / (float)rings));
                int here = points.Count - 1, next = here + 1 - (i == outline.Count - 1 ? outline.Count : 0);
                if (ring == 1) triangles.AddRange([0, here, next]);
                else triangles.AddRange([here - outline.Count, here, next, here - outline.Count, next, next - outline.Count]);
            }
        return new() { Points = [.. points], Triangles = [.. triangles], Coat = coat, Layer = layer };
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
