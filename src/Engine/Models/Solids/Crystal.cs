/*
 * Builds a crystal from three rings of corners and an off-centre tip, with three facets for each
 * side. Both builds share the same form and differ only in the method that turns a facet into
 * triangles: Facet adds shading and a border, Plain only the bare polygon. Facets share no
 * vertices, so normals and tones break sharply between them.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>
/// Flat facets from a dark foot to a light tip, each with its own brightness and a light border, so that it sparkles
/// without reflections. A gem is pointed at both ends.
/// </summary>
sealed class Crystal : Solid
{
    const float c_Border = .13f;

    public required float Radius { get; init; }
    public required float Height { get; init; }
    public required Vector3 Deep { get; init; }
    public required Vector3 Core { get; init; }
    public required Vector3 Light { get; init; }
    public bool Gem { get; init; }
    public int Sides { get; init; } = 6;
    public ETint Tint { get; init; }

    public override void Build(MeshDraft into, bool fine) => Build(into, Facet);

    /// <summary>Without the borders of its facets.</summary>
    public override void BuildShadow(MeshDraft into) => Build(into, Plain);

    void Build(MeshDraft into, Action<MeshDraft, Vector3[]> facet)
    {
        // A gem starts from a ring of almost no width, so its lowest facets are triangles; other
        // crystals start a little below the ground with a foot of 78% of the radius.
        var foot = Ring(Gem ? 0 : -.05f * Height, Gem ? .001f : Radius * .78f);
        var waist = Ring(Height * (Gem ? .5f : .12f), Radius);
        var shoulder = Ring(Height * (Gem ? .62f : .66f), Radius * (Gem ? .98f : .92f));
        var tip = new Vector3(Radius * .12f, Height, Radius * .06f);
        for (var i = 0; i < Sides; i++)
        {
            var next = (i + 1) % Sides;
            // Corners run up one side and down the next, which makes the cross product in Facet
            // point outwards.
            facet(into, Gem ? [foot[i], waist[i], waist[next]] : [foot[i], waist[i], waist[next], foot[next]]);
            facet(into, [waist[i], shoulder[i], shoulder[next], waist[next]]);
            facet(into, [shoulder[i], tip, shoulder[next]]);
        }
    }

    void Plain(MeshDraft into, Vector3[] points)
    {
        var first = into.VertexCount;
        foreach (var point in points) into.Add(Vector3.Transform(point, Place), Vector3.UnitY, Core, 1, 0, ETint.None, new(Bone, Bone, 1, 0));
        for (var i = 1; i + 1 < points.Length; i++) into.Triangle(first, first + i, first + i + 1);
    }

    Vector3[] Ring(float y, float radius)
    {
        var ring = new Vector3[Sides];
        for (var i = 0; i < Sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .25f) * MathF.Tau / Sides);
            ring[i] = new(cos * radius, y, sin * radius);
        }
        return ring;
    }

    void Facet(MeshDraft into, Vector3[] points)
    {
        // This overwrites the array passed in, which is harmless to the rings only because Build
        // makes a new array for each facet.
        for (var i = 0; i < points.Length; i++) points[i] = Vector3.Transform(points[i], Place);
        var normal = Vector3.Normalize(Vector3.Cross(points[1] - points[0], points[2] - points[0]));
        var middle = points.Aggregate(Vector3.Zero, (sum, point) => sum + point) / points.Length;
        // Taken after placing, so a turned crystal is still lit from the same side; the result
        // runs from 0 facing away to 1 facing the light.
        var bright = .5f + .5f * Vector3.Dot(normal, Vector3.Normalize(new(-.55f, .6f, .58f)));
        // Each corner moves 13% towards the middle, which leaves a strip for the border.
        var inner = Array.ConvertAll(points, point => Vector3.Lerp(point, middle, c_Border));
        var skin = new Vector4(Bone, Bone, 1, .8f);

        var first = into.VertexCount;
        foreach (var point in inner) into.Add(point, normal, Tone(point, bright, 0), 1, .45f, Tint, skin);
        for (var i = 1; i + 1 < points.Length; i++) into.Triangle(first, first + i, first + i + 1);
        for (var i = 0; i < points.Length; i++)
        {
            var next = (i + 1) % points.Length;
            // An edge shorter than about .003 would only give a sliver.
            if ((points[i] - points[next]).LengthSquared() < 1e-5f) continue;
            first = into.VertexCount;
            foreach (var point in (ReadOnlySpan<Vector3>)[points[i], points[next], inner[next], inner[i]])
                into.Add(point, normal, Tone(point, bright, .35f), 1, .6f, Tint, skin);
            into.Triangle(first, first + 1, first + 2);
            into.Triangle(first, first + 2, first + 3);
        }
    }

    Vector3 Tone(Vector3 point, float bright, float lighter)
    {
        // Height is measured straight up from the placed origin and clamped, so a foot below it
        // counts as 0.
        var up = Math.Clamp((point.Y - Place.Translation.Y) / Height, 0, 1);
        var tone = Vector3.Lerp(Deep, Core, Ramp.At(0, .55f, up * .65f + bright * .5f));
        // The border's .35 is added after the ramp, so even a dark facet gets some of Light at its
        // edges.
        return Vector3.Lerp(tone, Light, Math.Clamp(Ramp.At(.45f, 1.05f, up * .45f + bright * .62f) + lighter, 0, 1));
    }
}
