/*
 * Builds the dome on a subdivided icosahedron: Ball gives points on a unit sphere and the
 * triangles between them, and each point above the cut becomes one panel whose corners are the
 * middles of the triangles touching it. Build gathers those corners, and AddPanel sorts and joins
 * them. Radius and Place come in only when Corner writes a vertex. The fine flag changes nothing,
 * so the shadow gets the same mesh.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>A dome of six-sided panels with bright edges, seen from inside and outside.</summary>
sealed class Honeycomb : Solid
{
    const float c_Gap = .07f, c_Edge = .24f, c_Golden = 1.618034f;

    public required float Radius { get; init; }
    public required Vector3 Panel { get; init; }
    public required Vector3 Edge { get; init; }

    /// <summary>How often the twenty faces of the ball under it are split in four: 2 gives 162 panels around a full ball.</summary>
    public int Splits { get; init; } = 2;

    public override void Build(MeshDraft into, bool fine)
    {
        var (points, faces) = Ball();
        var around = points.Select(_ => new List<Vector3>()).ToArray();
        foreach (var (a, b, c) in faces)
        {
            var middle = Vector3.Normalize(points[a] + points[b] + points[c]);
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c]) around[corner].Add(middle);
        }
        // The twelve starting points touch five triangles and give five-sided panels; points added
        // by splitting touch six. The limit just below zero also keeps panels centred on the
        // equator.
        for (var i = 0; i < points.Count; i++)
            if (points[i].Y > -.08f) AddPanel(into, points[i], around[i]);
    }

    void AddPanel(MeshDraft into, Vector3 facing, List<Vector3> corners)
    {
        // side and other span the plane across facing, which gives each corner an angle around the
        // panel. Corners arrive in the order of the faces; joined unsorted, the triangles would
        // cross.
        var side = Vector3.Normalize(corners[0] - facing * Vector3.Dot(corners[0], facing));
        var other = Vector3.Cross(facing, side);
        corners.Sort((a, b) => Angle(a).CompareTo(Angle(b)));
        var middle = corners.Aggregate((a, b) => a + b) / corners.Count;
        var first = into.VertexCount;
        Corner(into, middle, facing, Panel, .5f);
        foreach (var corner in corners) Corner(into, Vector3.Lerp(corner, middle, c_Edge), facing, Panel, .5f);
        // This ring repeats the places of the one before, because a vertex carries one tone and
        // one glow; shared vertices would blend the panel into its edge.
        foreach (var corner in corners) Corner(into, Vector3.Lerp(corner, middle, c_Edge), facing, Edge, .9f);
        foreach (var corner in corners) Corner(into, Vector3.Lerp(corner, middle, c_Gap), facing, Edge, .9f);
        var count = corners.Count;
        for (var i = 0; i < count; i++)
        {
            // With six corners, the middle is at first, the panel ring at first + 1 to 6, the
            // inner edge ring at 7 to 12 and the outer one at 13 to 18. next wraps from 5 to 0 to
            // close the rings.
            var next = (i + 1) % count;
            TwoSided(into, first, first + 1 + i, first + 1 + next);
            TwoSided(into, first + 1 + count + i, first + 1 + 2 * count + i, first + 1 + 2 * count + next);
            TwoSided(into, first + 1 + count + i, first + 1 + 2 * count + next, first + 1 + count + next);
        }

        float Angle(Vector3 corner) => MathF.Atan2(Vector3.Dot(corner, other), Vector3.Dot(corner, side));
    }

    void Corner(MeshDraft into, Vector3 point, Vector3 normal, Vector3 tone, float glow) =>
        into.Add(Vector3.Transform(point * Radius, Place), Vector3.Normalize(Vector3.TransformNormal(normal, Place)), tone, 1, glow, ETint.None, new(Bone, Bone, 1, 1));

    static void TwoSided(MeshDraft into, int a, int b, int c)
    {
        // Both windings are written, so one side always faces the viewer. They share vertices and
        // therefore the outward normal.
        into.Triangle(a, b, c);
        into.Triangle(a, c, b);
    }

    (List<Vector3> Points, List<(int, int, int)> Faces) Ball()
    {
        List<Vector3> points =
        [
            new(-1, c_Golden, 0), new(1, c_Golden, 0), new(-1, -c_Golden, 0), new(1, -c_Golden, 0),
            new(0, -1, c_Golden), new(0, 1, c_Golden), new(0, -1, -c_Golden), new(0, 1, -c_Golden),
            new(c_Golden, 0, -1), new(c_Golden, 0, 1), new(-c_Golden, 0, -1), new(-c_Golden, 0, 1),
        ];
        for (var i = 0; i < points.Count; i++) points[i] = Vector3.Normalize(points[i]);
        List<(int, int, int)> faces =
        [
            (0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4), (11, 10, 2), (10, 7, 6), (7, 1, 8),
            (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8), (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10), (8, 6, 7), (9, 8, 1),
        ];
        // Each round adds one point per triangle side: 12, 42, then 162 points, with 20, 80, then
        // 320 triangles.
        for (var split = 0; split < Splits; split++)
        {
            var middles = new Dictionary<(int, int), int>();
            faces = faces.SelectMany(face =>
            {
                var (a, b, c) = face;
                int ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
                return new[] { (a, ab, ca), (b, bc, ab), (c, ca, bc), (ab, bc, ca) };
            }).ToList();

            int Middle(int a, int b)
            {
                // Neighbouring triangles may name their common side as (5, 2) and (2, 5); both
                // must find the same point, or one panel's corners would be divided between two
                // points.
                var key = (Math.Min(a, b), Math.Max(a, b));
                if (middles.TryGetValue(key, out var known)) return known;
                points.Add(Vector3.Normalize(points[a] + points[b]));
                return middles[key] = points.Count - 1;
            }
        }
        return (points, faces);
    }
}
