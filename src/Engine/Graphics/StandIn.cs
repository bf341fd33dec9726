using System.Numerics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Graphics;

/// <summary>A plain lilac box, half a unit wide, that stands where a model is missing.</summary>
static class StandIn
{
    const float c_Half = 0.25f;

    public static ModelMesh Make()
    {
        var draft = new MeshDraft();
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            var side = MathF.Abs(normal.Y) > 0.5f ? Vector3.UnitX : Vector3.UnitY;
            var other = Vector3.Cross(normal, side);
            int first = draft.VertexCount;
            foreach (var (a, b) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
                draft.Add((normal + side * a + other * b) * c_Half + new Vector3(0, c_Half, 0), normal, new(0.78f, 0.66f, 0.92f));
            draft.Triangle(first, first + 1, first + 2, normal);
            draft.Triangle(first, first + 2, first + 3, normal);
        }
        return draft.Finish("Missing");
    }
}
