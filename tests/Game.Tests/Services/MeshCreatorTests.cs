/*
 * Checks the vertices, texture coordinates and triangles of generated meshes against values worked
 * out by hand, and the components that rework the mesh of a renderer. The shapes are small enough
 * for each number to be followed. The last test also makes sure that changes go to the renderer's
 * own mesh and leave the shared one as it was.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;
using PawBrawl.Services.Pictures;

namespace PawBrawl.Game.Tests.Services;

public sealed class MeshCreatorTests : IDisposable
{
    /// <summary>
    /// The corners of a unit square, counter-clockwise when seen from +Z.
    /// </summary>
    static readonly Vector3 s_A = new(0, 0, 0), s_B = new(1, 0, 0), s_C = new(1, 1, 0), s_D = new(0, 1, 0);

    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_quad_faces_whoever_sees_its_corners_in_order()
    {
        var quad = MeshCreator.CreateQuad(s_A, s_B, s_C, s_D, meshDataMask: 3);
        // Vertices are stored row by row, so the third and fourth corners change places. Triangle
        // 0, 2, 1 is then A, D, B, clockwise seen from +Z, the side to which the normals point.
        Assert.Equal([s_A, s_B, s_D, s_C], quad.Vertices);
        Assert.Equal([new(0, 0), new(1, 0), new(0, 1), new(1, 1)], quad.Uv);
        Assert.Equal([0, 2, 1, 1, 2, 3], quad.Triangles);
        Assert.All(quad.Normals, normal => Assert.Equal(Vector3.UnitZ, normal));
        Assert.All(quad.Tangents, tangent => Assert.Equal(Vector4.UnitX + Vector4.UnitW, tangent));

        // A copy, so that the second set can be seen to stay at 1 when ModifyQuad halves the
        // first.
        quad.Uv2 = [.. quad.Uv];
        MeshCreator.ModifyQuad(quad, s_A, 2 * s_B, s_C, s_D, maxUV: new(.5f, 1));
        Assert.Equal((2, new(.5f, 0), new(1, 0)), (quad.Max.X, quad.Uv[1], quad.Uv2[1]));

        // The width of 1 is cut into 2.5 parts, so the columns stand 1 / 2.5 = .4 apart.
        var uneven = MeshCreator.CreateQuad(s_A, s_B, s_C, s_D, new(2.5f, 0));
        Assert.Equal([0f, .4f, .8f], uneven.Vertices.Take(3).Select(vertex => vertex.X));
    }

    [Fact]
    public void A_picture_lies_evenly_across_a_trapezium()
    {
        var flat = MeshCreator.CreateTrapezium(s_A, new(4, 0, 0), new(3, 1, 0), new(1, 1, 0), new(2, 1));
        // Two segments of four vertices each; the vertices on the line between them are not
        // shared.
        Assert.Equal(8, flat.Vertices.Length);
        // The first set holds the coordinates multiplied by a weight and the second the weight
        // itself, so the division gives the point of the picture that is shown.
        var shown = flat.Uv.Zip(flat.Uv2, (first, second) => first / second).ToArray();
        Assert.Equal([0f, .5f, .5f, 0f, .5f, 1, 1, .5f], shown.Select(uv => uv.X));

        var bent = MeshCreator.CreateCurvedTrapezium(s_A, new(4, 0, 0), new(3, 1, 0), new(1, 1, 0), new(2, 1), curveDir: Vector3.UnitZ);
        // Vertices 2 and 7 are the same point in neighbouring segments and must be lifted alike,
        // or the surface would tear there.
        Assert.Equal([0f, 0, 1, 0, 0, 0, 0, 1], bent.Vertices.Select(vertex => vertex.Z));
    }

    [Fact]
    public void A_ring_has_three_segments_at_least()
    {
        var ring = MeshCreator.CreateDonut(Vector3.Zero, 1, 2, 2);
        // Two segments are asked for and three are made: 3 * 2 = 6 vertices and 3 * 6 = 18
        // indices.
        Assert.Equal((6, 18), (ring.Vertices.Length, ring.Triangles.Length));
        // The first vertex lies on the inner radius, half of the outer one, so u = .5 + .5 * 1 / 2
        // = .75.
        Assert.Equal((new Vector3(1, 0, 0), new Vector2(.75f, .5f)), (ring.Vertices[0], ring.Uv[0]));
        Assert.Equal(-MathF.Sqrt(3) / 2, ring.Vertices[2].Y, .001f);
    }

    [Fact]
    public void Meshes_are_worked_on_without_touching_the_shared_one()
    {
        var shared = MeshCreator.CreateQuad(new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f), meshDataMask: 1);
        var obj = new SceneObject("Quad") { LocalScale = new(2, 1, 3) };
        var renderer = obj.Add<PictureRenderer>(r => r.SharedMesh = shared);
        MeshScaler.AdaptTransformScaleToMesh(obj);
        // The scale has moved into the mesh: .5 * 2 = 1 and .5 * 3 = 1.5, and the object itself is
        // back at one.
        Assert.Equal((Vector3.One, new Vector3(1, 0, 1.5f)), (obj.LocalScale, renderer.Mesh!.Max));

        obj.Add<UVCopier>();
        obj.Add<NoSharedVertices>();
        // Each of the six indices now has a vertex of its own, where the quad had four vertices
        // for them.
        Assert.Equal([0, 1, 2, 3, 4, 5], renderer.Mesh.Triangles);
        Assert.Equal(renderer.Mesh.Uv, renderer.Mesh.Uv2);
        Assert.Equal((4, new Vector3(.5f, 0, .5f)), (shared.Vertices.Length, shared.Max));
        m_Game.Frames(2);
        Assert.Null(obj.Get<UVCopier>());
    }
}
