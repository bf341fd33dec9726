/*
 * Turns a set of planes into a closed, bevelled mesh. Outline finds each face by clipping a square
 * against the other planes, and Inset pulls its corners inwards. Build then fills the gaps this
 * leaves: Bridge joins two faces along a shared edge, and Cap closes the hole where three or more
 * meet. Faces are matched by corner numbers, which Corner gives to positions that nearly coincide.
 * The static methods only make sets of planes, with the block's middle at the origin.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>A convex block given by the planes that cut it, with bevelled, slightly lighter edges: rocks, bricks, paving.</summary>
sealed class CutStone : Solid
{
    /// <summary>
    /// Normals have unit length and point out of the block; a point is inside when its dot product
    /// with each normal is at most the distance. The planes must close the block well within 9
    /// units of the origin, or the starting square of Outline shows.
    /// </summary>
    public required (Vector3 Normal, float Distance)[] Planes { get; init; }
    public required Vector3 Top { get; init; }
    public required Vector3 Side { get; init; }
    public float Bevel { get; init; } = .05f;

    /// <summary>How much lighter the edges are.</summary>
    public float Edge { get; init; } = .12f;

    public float Gloss { get; init; }

    public static (Vector3, float)[] Rock(Random random, int cuts)
    {
        var planes = new (Vector3, float)[cuts];
        for (var i = 0; i < cuts; i++)
        {
            // Heights are spread evenly from top to bottom: 10 cuts give .9, .7 and so on down to
            // -.9. Together with the steps of 2.4 radians this scatters the normals over a ball,
            // and the random part keeps rocks from looking alike.
            var y = 1 - 2 * (i + .5f) / cuts;
            var (sin, cos) = MathF.SinCos(i * 2.4f + random.NextSingle() * .8f);
            var around = MathF.Sqrt(1 - y * y);
            // Distances lie between .72 and .98 before the last factor, which brings the top and
            // bottom closer and makes the rock squat; at y = .9 it is .82.
            planes[i] = (Vector3.Normalize(new(cos * around, y * 1.15f, sin * around)), (.72f + random.NextSingle() * .26f) * (1 - .2f * MathF.Abs(y)));
        }
        return planes;
    }

    public static (Vector3, float)[] Brick(Random random, Vector3 half, float crooked)
    {
        // Each component shifts by at most half of crooked before normalizing. The distance stays
        // the same, so a face tilts without moving away from the middle.
        Vector3 Tilt(float x, float y, float z) => Vector3.Normalize(new Vector3(x, y, z)
            + new Vector3(random.NextSingle() - .5f, random.NextSingle() - .5f, random.NextSingle() - .5f) * crooked);
        return
        [
            (Tilt(1, 0, 0), half.X), (Tilt(-1, 0, 0), half.X), (Tilt(0, 1, 0), half.Y),
            (Tilt(0, -1, 0), half.Y), (Tilt(0, 0, 1), half.Z), (Tilt(0, 0, -1), half.Z),
        ];
    }

    /// <summary>A piece of a ring around the origin, its middle on the x axis.</summary>
    public static (Vector3, float)[] Wedge(Random random, float inner, float outer, float halfAngle, float halfHeight, float gap)
    {
        // No tilt in y, so the sides stay upright.
        Vector3 Tilt(float x, float y, float z) =>
            Vector3.Normalize(new Vector3(x, y, z) + new Vector3(random.NextSingle() - .5f, 0, random.NextSingle() - .5f) * .05f);
        var (sin, cos) = MathF.SinCos(halfAngle);
        // Distances count from the piece's own middle, so the ring's centre lies at x = -middle.
        // With inner 2 and outer 3 the curved sides become flat faces .5 away. The slanted sides
        // would pass through the ring's centre, which puts them middle * sin away, less the gap
        // left for the joint.
        var middle = (inner + outer) / 2;
        return
        [
            (Tilt(1, 0, 0), outer - middle), (Tilt(-1, 0, 0), middle - inner), (Tilt(-sin, 0, cos), middle * sin - gap),
            (Tilt(-sin, 0, -cos), middle * sin - gap), (Vector3.UnitY, halfHeight), (-Vector3.UnitY, halfHeight),
        ];
    }

    /// <summary>An upright block with equal sides, one of them facing along x.</summary>
    public static (Vector3, float)[] Prism(int sides, float toSide, float halfHeight) =>
    [
        .. Enumerable.Range(0, sides).Select(i => MathF.SinCos(i * MathF.Tau / sides)).Select(turn => (new Vector3(turn.Cos, 0, turn.Sin), toSide)),
        (Vector3.UnitY, halfHeight), (-Vector3.UnitY, halfHeight),
    ];

    public override void Build(MeshDraft into, bool fine)
    {
        // The first face to reach an edge waits here until the second one arrives and is bridged
        // to it.
        var edges = new Dictionary<(int, int), (int Face, Vector3 A, Vector3 B)>();
        var corners = new Dictionary<int, List<(Vector3 Position, Vector3 Normal)>>();
        var known = new List<Vector3>();

        for (var face = 0; face < Planes.Length; face++)
        {
            var normal = Planes[face].Normal;
            var outline = Outline(face);
            // The other planes cut this one away entirely, or leave too little to draw.
            if (outline.Count < 3) continue;
            var inner = Inset(outline, normal);
            Polygon(into, Array.ConvertAll(inner, point => (point, normal)), normal, 0);

            for (var i = 0; i < outline.Count; i++)
            {
                var next = (i + 1) % outline.Count;
                int a = Corner(known, outline[i]), b = Corner(known, outline[next]);
                if (!corners.TryGetValue(a, out var list)) corners[a] = list = [];
                list.Add((inner[i], normal));
                if (a == b) continue;
                // Neighbouring faces walk their shared edge in opposite directions. Ordering both
                // ends by corner number makes A and B mean the same corners on both faces, so the
                // bridge does not cross itself.
                var (from, to) = a < b ? (inner[i], inner[next]) : (inner[next], inner[i]);
                var key = a < b ? (a, b) : (b, a);
                if (!edges.TryGetValue(key, out var other)) edges[key] = (face, from, to);
                else Bridge(into, other, (face, from, to));
            }
        }

        // With fewer than three insets there is no hole to close.
        foreach (var corner in corners.Values.Where(corner => corner.Count >= 3)) Cap(into, corner);
    }

    /// <summary>Without bevels.</summary>
    public override void BuildShadow(MeshDraft into)
    {
        for (var face = 0; face < Planes.Length; face++)
        {
            var (outline, normal) = (Outline(face), Planes[face].Normal);
            if (outline.Count >= 3) Polygon(into, [.. outline.Select(point => (point, normal))], normal, 0);
        }
    }

    /// <summary>The face's polygon: a huge square, cut by all other planes.</summary>
    List<Vector3> Outline(int face)
    {
        const float c_Huge = 9;
        var (normal, distance) = Planes[face];
        // The helper axis changes for steep normals, because a cross product with a nearly
        // parallel one would vanish.
        var t = Vector3.Normalize(Vector3.Cross(normal, MathF.Abs(normal.Y) > .8f ? Vector3.UnitX : Vector3.UnitY)) * c_Huge;
        var u = Vector3.Cross(normal, t);
        var middle = normal * distance;
        List<Vector3> outline = [middle + t + u, middle + u - t, middle - t - u, middle + t - u];
        for (var other = 0; other < Planes.Length && outline.Count > 2; other++)
        {
            if (other == face) continue;
            var kept = new List<Vector3>();
            for (var i = 0; i < outline.Count; i++)
            {
                Vector3 p = outline[i], q = outline[(i + 1) % outline.Count];
                var a = Vector3.Dot(Planes[other].Normal, p) - Planes[other].Distance;
                var b = Vector3.Dot(Planes[other].Normal, q) - Planes[other].Distance;
                if (a <= 0) kept.Add(p);
                // The edge crosses the plane, so the crossing point is added: with a = -1 and b =
                // 3 it lies a quarter of the way from p to q. A corner exactly on the plane gives
                // a product of 0 and is kept just once, by the line above.
                if (a * b < 0) kept.Add(Vector3.Lerp(p, q, a / (a - b)));
            }
            outline = kept;
        }
        // Points closer than about .006 are merged, because such short edges have no reliable
        // direction for Inset. Going backwards keeps the remaining indices valid.
        for (var i = outline.Count - 1; i >= 0 && outline.Count > 2; i--)
            if ((outline[i] - outline[(i + 1) % outline.Count]).LengthSquared() < 4e-5f) outline.RemoveAt(i);
        return outline;
    }

    Vector3[] Inset(List<Vector3> outline, Vector3 normal)
    {
        var middle = outline.Aggregate(Vector3.Zero, (sum, point) => sum + point) / outline.Count;
        var count = outline.Count;
        var inner = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            Vector3 before = Inwards(outline[(i + count - 1) % count], outline[i]), after = Inwards(outline[i], outline[(i + 1) % count]);
            // Moves the corner so that both its edges shift inwards by Bevel; at a right angle
            // that is simply before + after times Bevel. The floor of .35 stops very sharp corners
            // from shooting far inwards.
            var move = (before + after) * (Bevel / MathF.Max(.35f, 1 + Vector3.Dot(before, after)));
            // On small faces the corner goes at most 60% of the way to the middle, so the inset
            // cannot turn inside out there.
            var room = (middle - outline[i]).Length() * .6f;
            if (move.Length() > room) move = Vector3.Normalize(middle - outline[i]) * room;
            inner[i] = outline[i] + move;
        }
        return inner;

        Vector3 Inwards(Vector3 a, Vector3 b)
        {
            var side = Vector3.Normalize(Vector3.Cross(normal, b - a));
            return Vector3.Dot(side, middle - a) < 0 ? -side : side;
        }
    }

    void Bridge(MeshDraft into, (int Face, Vector3 A, Vector3 B) one, (int Face, Vector3 A, Vector3 B) other)
    {
        Vector3 n = Planes[one.Face].Normal, m = Planes[other.Face].Normal;
        var outwards = Vector3.Normalize(n + m);
        // The normals lean from each face towards the edge's own direction, so the flat strip is
        // shaded as if rounded.
        Vector3 first = Vector3.Normalize(n + outwards * 1.2f), second = Vector3.Normalize(m + outwards * 1.2f);
        Polygon(into, [(one.A, first), (one.B, first), (other.B, second), (other.A, second)], outwards, Edge);
    }

    void Cap(MeshDraft into, List<(Vector3 Position, Vector3 Normal)> corner)
    {
        Vector3 outwards = default, middle = default;
        foreach (var (position, normal) in corner)
        {
            outwards += normal;
            middle += position / corner.Count;
        }
        outwards = Vector3.Normalize(outwards);
        var t = Vector3.Normalize(corner[0].Position - middle);
        var u = Vector3.Cross(outwards, t);
        // Insets were collected in the order of the faces, so they are sorted by angle around the
        // corner before they can form a polygon.
        var around = corner.OrderBy(point => MathF.Atan2(Vector3.Dot(point.Position - middle, u), Vector3.Dot(point.Position - middle, t)));
        Polygon(into, around.Select(point => (point.Position, Vector3.Normalize(point.Normal + outwards))).ToArray(), outwards, Edge);
    }

    void Polygon(MeshDraft into, (Vector3 Position, Vector3 Normal)[] points, Vector3 outwards, float lighter)
    {
        var first = into.VertexCount;
        var facing = Vector3.TransformNormal(outwards, Place);
        foreach (var (position, normal) in points)
        {
            var turned = Vector3.Normalize(Vector3.TransformNormal(normal, Place));
            // The colour follows the normal after placing, so Top stays on the upper side however
            // the block is turned.
            var tone = Vector3.Lerp(Side, Top, Ramp.At(-.1f, .85f, turned.Y));
            tone = Vector3.Lerp(tone, Vector3.One, lighter * Ramp.At(-.4f, .6f, turned.Y));
            into.Add(Vector3.Transform(position, Place), turned, tone, 1, 0, ETint.None, new(Bone, Bone, 1, Gloss));
        }
        // The order of a bridge's corners depends on their numbers, so the outward direction is
        // passed along with each triangle. The fan needs a convex polygon.
        for (var i = 1; i + 1 < points.Length; i++) into.Triangle(first, first + i, first + i + 1, facing);
    }

    static int Corner(List<Vector3> known, Vector3 point)
    {
        // Compares with a tolerance of about .003, because each face computes the same corner with
        // its own rounding.
        var index = known.FindIndex(other => (other - point).LengthSquared() < 1e-5f);
        if (index >= 0) return index;
        known.Add(point);
        return known.Count - 1;
    }
}
