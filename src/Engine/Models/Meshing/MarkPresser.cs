/*
 * Turns a mark's flat patches into vertices and triangles of the draft. Press takes the seat and
 * facing from the mark, lays a right and an up axis across the facing, and marches each patch
 * point along it to the surface before lifting it off again.
 */
using System.Numerics;
using PawBrawl.Engine.Models.Marks;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>
/// Presses a mark onto its surface. Only its middle is found by a ray from outside; every other point goes in along the
/// surface's own direction there, so the drawing never stretches.
/// </summary>
static class MarkPresser
{
    const float c_LayerStep = .006f, c_FromAbove = .07f;

    public static void Press(Mark mark, MeshDraft into, bool fine)
    {
        var (seat, facing) = mark.Seat();
        // Facing almost straight up or down, UnitY would give a cross product near zero, so
        // another axis stands in.
        var up = MathF.Abs(facing.Y) > .95f ? -Vector3.UnitZ : Vector3.UnitY;
        var right = Vector3.Normalize(Vector3.Cross(up, facing));
        up = Vector3.Cross(facing, right);
        var (sin, cos) = MathF.SinCos(mark.Turn);
        foreach (var patch in mark.Patches(fine))
        {
            var first = into.VertexCount;
            var skin = new Vector4(mark.Bone, mark.Bone, 1, patch.Coat.Gloss);
            foreach (var point in patch.Points)
            {
                var x = point.X * cos - point.Y * sin;
                var y = point.X * sin + point.Y * cos;
                // Starts .07 above the seat's plane and walks at most .22; a point that meets
                // nothing stays where the walk stopped.
                var place = mark.March(seat + right * x + up * y + facing * c_FromAbove, facing, .22f);
                var normal = mark.On.Normal(place, .02f);
                // Full at the middle, three quarters halfway out, none at the rim. Without a bulge
                // the division is skipped, as a Line may have no Size and would give NaN.
                var dome = mark.Bulge == 0 ? 0 : mark.Bulge * MathF.Max(0, 1 - (point / mark.Size).LengthSquared());
                into.Add(place + normal * (mark.Lift + patch.Layer * c_LayerStep + dome), normal, patch.Coat.Colour, 1, patch.Coat.Glow, patch.Coat.Tint, skin);
            }
            for (var i = 0; i < patch.Triangles.Length; i += 3)
            {
                int a = first + patch.Triangles[i], b = first + patch.Triangles[i + 1], c = first + patch.Triangles[i + 2];
                // The winding is chosen from the placed corners, so mirrored patches need no care.
                into.Triangle(a, b, c, facing);
                if (mark.TwoSided) into.Triangle(a, b, c, -facing);
            }
        }
    }
}
