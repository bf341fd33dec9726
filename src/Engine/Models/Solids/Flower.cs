/*
 * Draws each petal as two triangles from the centre and covers the place where they meet with a
 * low cone. Sizes are shares of Radius, and all normals point up in the flower's own axes, so it
 * is lit as one flat surface.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>Flat petals around a raised heart.</summary>
sealed class Flower : Solid
{
    public required float Radius { get; init; }
    public required Vector3 Petal { get; init; }
    public required Vector3 Heart { get; init; }
    public int Petals { get; init; } = 5;

    public override void Build(MeshDraft into, bool fine)
    {
        // Petals fill 80% of their share: five of them span 57.6 of 72 degrees each.
        var half = MathF.PI / Petals * .8f;
        for (var i = 0; i < Petals; i++)
        {
            var angle = i * MathF.Tau / Petals;
            var first = Corner(into, default, Vector3.Lerp(Petal, Heart, .35f));
            Corner(into, At(angle - half, .8f, .12f), Petal);
            Corner(into, At(angle, 1, .18f), Petal);
            Corner(into, At(angle + half, .8f, .12f), Petal);
            // Angles run from x to z, so the larger angle comes first to make the triangle face
            // up.
            into.Triangle(first, first + 2, first + 1);
            into.Triangle(first, first + 3, first + 2);
        }
        var middle = Corner(into, new(0, Radius * .35f, 0), Heart);
        for (var i = 0; i < Petals; i++) Corner(into, At(i * MathF.Tau / Petals, .34f, .3f), Heart * .94f);
        // Relies on the ring's corners directly following the middle one.
        for (var i = 0; i < Petals; i++) into.Triangle(middle, middle + 1 + (i + 1) % Petals, middle + 1 + i);
    }

    public override void BuildShadow(MeshDraft into) { }

    Vector3 At(float angle, float share, float up) => new Vector3(MathF.Cos(angle) * share, up, MathF.Sin(angle) * share) * Radius;

    int Corner(MeshDraft into, Vector3 point, Vector3 tone) =>
        into.Add(Vector3.Transform(point, Place), Vector3.Normalize(Vector3.TransformNormal(Vector3.UnitY, Place)), tone, 1, 0, ETint.None, new(Bone, Bone, 1, 0));
}
