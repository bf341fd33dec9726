/*
 * Builds each blade as one triangle with its own three vertices, leaning outward from the middle
 * of the tuft. The random draws start from Seed, so equal settings give the same tuft as long as
 * the order of the draws is kept.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>A tuft of blades.</summary>
sealed class Grass : Solid
{
    public required int Blades { get; init; }
    public required float Height { get; init; }
    public required Vector3 Root { get; init; }
    public required Vector3 Tip { get; init; }
    public int Seed { get; init; } = 1;

    public override void Build(MeshDraft into, bool fine)
    {
        var random = new Random(Seed);
        for (var i = 0; i < Blades; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + random.NextSingle());
            var away = new Vector3(cos, 0, sin);
            // blades always show some width to the camera, which looks along z
            var side = new Vector3(MathF.Abs(sin) * .13f + .05f, 0, cos * .05f) * Height;
            var foot = away * Height * .22f * random.NextSingle();
            // The tip stands .75 to 1.15 times Height above the ground and .25 to .6 times Height
            // further out than the foot.
            var tip = foot + away * Height * (.25f + .35f * random.NextSingle()) + Vector3.UnitY * Height * (.75f + .4f * random.NextSingle());
            var first = into.VertexCount;
            foreach (var (point, tone) in (ReadOnlySpan<(Vector3, Vector3)>)[(foot - side, Root), (foot + side, Root), (tip, Tip)])
                into.Add(Vector3.Transform(point, Place), Vector3.UnitY, tone, 1, 0, ETint.None, new(Bone, Bone, 1, tone == Tip ? .8f : 0));
            into.Triangle(first, first + 1, first + 2);
        }
    }

    /// <summary>
    /// Stays empty so that the tuft casts no shadow; the inherited method would call Build.
    /// </summary>
    public override void BuildShadow(MeshDraft into) { }
}
