/*
 * Builds a crown from rough balls and scatters folded leaves over them. Both builds call Measure
 * first, because the tones and the choice of leaves depend on the foot and height it stores. Cover
 * spreads leaf positions over one ball, drops the hidden ones and hands the rest to Leaf. One
 * seeded random runs through all balls, so the same seed gives the same crown, and an extra draw
 * anywhere changes the leaves after it.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>
/// A crown of leaves: balls in nearly the leaf colour, covered with folded leaves that hang like shingles and take their
/// light from the ball under them. The plain balls cast the shadow.
/// </summary>
sealed class Foliage : Solid
{
    public required (Vector3 Centre, float Radius)[] Balls { get; init; }
    public required int Leaves { get; init; }
    public required Vector3 Dark { get; init; }
    public required Vector3 Middle { get; init; }
    public required Vector3 Light { get; init; }

    /// <summary>Length of a leaf.</summary>
    public float Length { get; init; } = .26f;
    public int Seed { get; init; } = 1;

    float m_Foot, m_Height;

    public override void Build(MeshDraft into, bool fine)
    {
        Measure();
        // Slightly smaller than the radius at which the leaves sit, so that they lie over it.
        foreach (var (centre, radius) in Balls) Ball(into, centre, radius * .92f, 8, 4);
        var random = new Random(Seed);
        var surface = Balls.Sum(ball => ball.Radius * ball.Radius);
        // Leaves are shared out by surface: with radii 2 and 1, 100 leaves become 80 and 20.
        // Fractions are dropped and Cover skips some, so Leaves is an upper limit.
        foreach (var ball in Balls) Cover(into, random, ball, (int)(Leaves * ball.Radius * ball.Radius / surface));
    }

    public override void BuildShadow(MeshDraft into)
    {
        Measure();
        // Larger than the drawn ball, to make up for the leaves that are left out here.
        foreach (var (centre, radius) in Balls) Ball(into, centre, radius * 1.1f, 6, 4);
    }

    void Measure()
    {
        // Balls must not be empty, or Min throws. The foot lies .6 of a radius below a centre, the
        // same depth at which Cover stops placing leaves.
        m_Foot = Balls.Min(ball => ball.Centre.Y - ball.Radius * .6f);
        m_Height = Balls.Max(ball => ball.Centre.Y + ball.Radius) - m_Foot;
    }

    /// <summary>0 at the crown's foot, 1 at its top.</summary>
    float Up(Vector3 point) => (point.Y - m_Foot) / m_Height;

    void Ball(MeshDraft into, Vector3 centre, float radius, int around, int down)
    {
        var first = into.VertexCount;
        for (var row = 0; row <= down; row++)
            for (var i = 0; i < around; i++)
            {
                var (sinRow, cosRow) = MathF.SinCos(row * MathF.PI / down);
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / around);
                var normal = new Vector3(sinRow * cos, cosRow, sinRow * sin);
                var point = centre + normal * radius;
                var up = Up(point);
                Corner(into, point, normal, Vector3.Lerp(Vector3.Lerp(Dark, Middle, .55f), Light, Math.Clamp(up * .5f - .14f, 0, 1)), .55f + .4f * Ramp.At(0, .6f, up));
                // The first row has none above it to connect to.
                if (row == 0) continue;
                int here = first + row * around + i, next = first + row * around + (i + 1) % around;
                into.Triangle(here - around, next - around, here);
                into.Triangle(next - around, next, here);
            }
    }

    void Cover(MeshDraft into, Random random, (Vector3 Centre, float Radius) ball, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Runs from the top down to -.6 and leaves the underside bare; 10 leaves go from .92
            // to -.52. The turn of 2.39996 radians, the golden angle, keeps them from lining up in
            // columns.
            var y = 1 - 1.6f * (i + .5f) / count;
            var (sin, cos) = MathF.SinCos(i * 2.39996f + random.NextSingle() * .5f);
            var around = MathF.Sqrt(MathF.Max(0, 1 - y * y));
            var normal = new Vector3(cos * around, y, sin * around);
            var point = ball.Centre + normal * ball.Radius;
            // Leaves well inside another ball would not be seen. The .86 keeps those near the
            // seam, so that no bare line shows where two balls meet.
            if (point.Y < m_Foot || Balls.Any(other => other != ball && (point - other.Centre).Length() < other.Radius * .86f)) continue;
            Leaf(into, random, point, normal, new(cos, 0, sin));
        }
    }

    /// <summary>Root up, tip down and out, folded along its middle, so that it never looks like a sliver from the side.</summary>
    void Leaf(MeshDraft into, Random random, Vector3 point, Vector3 normal, Vector3 away)
    {
        // Straight down with its part along the normal removed, so it lies on the ball's surface.
        // Near the top this shrinks to almost nothing and could not be normalized, so the leaf
        // points away from the axis instead.
        var down = -Vector3.UnitY + normal * normal.Y;
        down = down.LengthSquared() < .02f ? away : Vector3.Normalize(down);
        // Swings the leaf by up to .55 radians to either side.
        var (sin, cos) = MathF.SinCos((random.NextSingle() - .5f) * 1.1f);
        var along = down * cos + Vector3.Cross(normal, down) * sin;
        var side = Vector3.Cross(normal, along);
        // The tip lifts off the ball, more so near the top, where leaves would otherwise lie flat.
        var tip = Vector3.Normalize(along + normal * (.5f + .7f * MathF.Max(0, normal.Y)));
        var fold = Vector3.Normalize(Vector3.Cross(tip, side));
        if (Vector3.Dot(fold, normal) < 0) fold = -fold;

        var length = Length * (.9f + .2f * random.NextSingle()) * (1 + .25f * MathF.Max(0, normal.Y));
        var width = length * .33f;
        var up = Up(point);
        var light = Vector3.Normalize(normal + Vector3.UnitY * .15f);
        var tone = Vector3.Lerp(Middle, Light, Math.Clamp(up * .95f - .12f + (random.NextSingle() - .5f) * .16f, 0, 1));
        var open = .5f + .5f * Ramp.At(0, .6f, up);

        var root = Corner(into, point - tip * length * .35f, light, Vector3.Lerp(Dark, tone, .55f), open);
        // Both sides sink below the line from root to tip, which makes that line the ridge of the
        // fold.
        var left = Corner(into, point + side * width + tip * length * .12f - fold * width * .35f, light, tone, open, .25f);
        var end = Corner(into, point + tip * length * .75f, light, Vector3.Lerp(tone, Light, .45f), open, .6f);
        var right = Corner(into, point - side * width + tip * length * .12f - fold * width * .35f, light, tone * .93f, open, .25f);
        into.Triangle(root, left, end);
        into.Triangle(root, end, right);
    }

    /// <summary>
    /// Sway goes into the last component: 0 for balls and leaf roots, which keeps them together,
    /// and most at the tips.
    /// </summary>
    int Corner(MeshDraft into, Vector3 point, Vector3 normal, Vector3 tone, float open, float sway = 0) =>
        into.Add(Vector3.Transform(point, Place), Vector3.Normalize(Vector3.TransformNormal(normal, Place)), tone, open, 0, ETint.None, new(Bone, Bone, 1, sway));
}
