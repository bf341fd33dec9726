/*
 * Builds quads and rings from vertex, UV and triangle arrays. The Create methods allocate arrays
 * for a new mesh and ModifyQuad takes those of an existing one; from there ComputeQuad or
 * ComputeDonut fills positions and UVs, builds the triangles and hands the result to Store.
 * Allocation, filling and triangulation each derive their counts from the tesselation anew, so
 * they must be given the same one. The Ensure methods supply defaults and minimums before those
 * steps run. Nothing is kept between calls.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Flat meshes from a few points. Corners a, b, c and d are bottom left, bottom right, top right and top left; the tesselation
/// is the number of cells across and up. Modify changes a mesh that was created with the same tesselation. Waits for its first
/// user.
/// </summary>
public static partial class MeshCreator
{
    const string c_Quad = "TQQuad", c_Trapezium = "TQTrapezium";

    public static PictureMesh CreateQuad(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation = null, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0)
    {
        var (columns, rows) = Cells(EnsureTesselation(tesselation));
        // Cells share their edges, so each direction has one vertex more than cells: 2 by 1 cells
        // take 3 * 2 = 6.
        int count = (columns + 1) * (rows + 1);
        var mesh = new PictureMesh { Name = c_Quad };
        ComputeQuad(mesh, new Vector3[count], new Vector2[count], a, b, c, d, tesselation, minUV, maxUV, meshDataMask);
        return mesh;
    }

    /// <summary>
    /// The mesh's arrays are refilled, so a finer tesselation than the one it was created with
    /// would run past their end.
    /// </summary>
    public static void ModifyQuad(PictureMesh mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation = null, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0) =>
        ComputeQuad(mesh, mesh.Vertices, mesh.Uv, a, b, c, d, tesselation, minUV, maxUV, meshDataMask);

    /// <summary>
    /// Does not go through Store, so positions, triangles and bounds are left alone.
    /// </summary>
    public static void ModifyQuadUV(PictureMesh mesh, Vector2? tesselation = null, Vector2? minUV = null, Vector2? maxUV = null)
    {
        var (from, to) = EnsureUV(minUV, maxUV);
        ComputeQuadUV(mesh.Uv, from, to, EnsureTesselation(tesselation));
    }

    /// <summary>
    /// Both arrays need at least (columns + 1) * (rows + 1) places; the triangles are built anew on
    /// each call.
    /// </summary>
    public static void ComputeQuad(PictureMesh mesh, Vector3[] vertices, Vector2[] uv, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV, Vector2? maxUV, int meshDataMask)
    {
        var cells = EnsureTesselation(tesselation);
        var (from, to) = EnsureUV(minUV, maxUV);
        ComputeQuadVertices(a, b, c, d, vertices, cells);
        ComputeQuadUV(uv, from, to, cells);
        TriangulateQuad(out var triangles, cells);
        Store(mesh, vertices, triangles, uv, null, meshDataMask);
    }

    /// <summary>
    /// Goes up the left side a-d and the right side b-c by v, then across between those two points
    /// by u, so the sides need not be parallel. One cell gives the order a, b, d, c.
    /// </summary>
    public static void ComputeQuadVertices(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3[] vertices, Vector2 tesselation) =>
        FillQuad(vertices, tesselation, (u, v) => Vector3.Lerp(Vector3.Lerp(a, d, v), Vector3.Lerp(b, c, v), u));

    public static void ComputeQuadUV(Vector2[] uv, Vector2 minUV, Vector2 maxUV, Vector2 tesselation) =>
        FillQuad(uv, tesselation, (u, v) => minUV + (maxUV - minUV) * new Vector2(u, v));

    public static void TriangulateQuad(out int[] triangles, Vector2 tesselation)
    {
        var (columns, rows) = Cells(tesselation);
        triangles = new int[columns * rows * 6];
        for (int cell = 0; cell < columns * rows; cell++)
        {
            // A row holds columns + 1 vertices, so the one above is that much further on. With 2
            // columns, cell 3 is the second of row 1: below = 1 * 3 + 1 = 4, above = 7, giving
            // triangles 4, 7, 5 and 5, 7, 8.
            int below = cell / columns * (columns + 1) + cell % columns, above = below + columns + 1;
            ((ReadOnlySpan<int>)[below, above, below + 1, below + 1, above, above + 1]).CopyTo(triangles.AsSpan(cell * 6));
        }
    }

    /// <summary>A flat ring that faces like a quad.</summary>
    /// <param name="tesselation">Segments, at least 3.</param>
    public static PictureMesh CreateDonut(Vector3 center, float innerDistance, float outerDistance, int tesselation = 3, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0)
    {
        int segments = EnsureTesselation(tesselation);
        var (from, to) = EnsureUV(minUV, maxUV);
        var mesh = new PictureMesh { Name = c_Quad };
        ComputeDonut(mesh, new Vector3[segments * 2], new Vector2[segments * 2], center, innerDistance, outerDistance, segments, from, to, meshDataMask);
        return mesh;
    }

    /// <summary>
    /// Expects a tesselation and UV limits that are already settled, and two places for each
    /// segment in both arrays.
    /// </summary>
    public static void ComputeDonut(PictureMesh mesh, Vector3[] vertices, Vector2[] uv, Vector3 center, float innerDistance, float outerDistance, int tesselation, Vector2 minUV, Vector2 maxUV, int meshDataMask)
    {
        ComputeDonutVerticesAndUV(center, innerDistance, outerDistance, vertices, uv, tesselation, minUV, maxUV);
        TriangulateDonut(out var triangles, tesselation);
        Store(mesh, vertices, triangles, uv, null, meshDataMask);
    }

    /// <summary>Inner and outer vertex in turn, clockwise from the right.</summary>
    public static void ComputeDonutVerticesAndUV(Vector3 center, float innerDistance, float outerDistance, Vector3[] vertices, Vector2[] uv, int tesselation, Vector2 minUV, Vector2 maxUV)
    {
        for (int i = 0; i < tesselation; i++)
        {
            // The minus sign makes the ring run clockwise, which the index order in
            // TriangulateDonut relies on for its facing.
            var (sin, cos) = MathF.SinCos(-i * MathF.Tau / tesselation);
            var direction = new Vector3(cos, sin, 0);
            (vertices[2 * i], vertices[2 * i + 1]) = (center + direction * innerDistance, center + direction * outerDistance);
            (uv[2 * i], uv[2 * i + 1]) = (ComputeDonutUV(direction * innerDistance / outerDistance, minUV, maxUV), ComputeDonutUV(direction, minUV, maxUV));
        }
    }

    /// <param name="position">From -1 to 1 across the ring.</param>
    public static Vector2 ComputeDonutUV(Vector3 position, Vector2 minUV, Vector2 maxUV) =>
        minUV + (new Vector2(position.X, position.Y) * .5f + new Vector2(.5f)) * (maxUV - minUV);

    /// <summary>
    /// There is no second vertex pair at the seam; the remainder leads the last segment back to the
    /// first pair. With 3 segments, segment 2 gets 4, 5, 0 and 0, 5, 1.
    /// </summary>
    public static void TriangulateDonut(out int[] triangles, int tesselation)
    {
        int count = tesselation * 2;
        triangles = new int[tesselation * 6];
        for (int i = 0; i < tesselation; i++)
        {
            int inner = 2 * i, next = (inner + 2) % count;
            ((ReadOnlySpan<int>)[inner, inner + 1, next, next, inner + 1, (inner + 3) % count]).CopyTo(triangles.AsSpan(i * 6));
        }
    }

    /// <summary>
    /// Raises each direction on its own: (0.4, 3) becomes (1, 3), and null becomes a single cell.
    /// </summary>
    public static Vector2 EnsureTesselation(Vector2? tesselation) => Vector2.Max(tesselation ?? Vector2.One, Vector2.One);
    /// <summary>
    /// Fewer than three segments would enclose no area.
    /// </summary>
    public static int EnsureTesselation(int tesselation) => Math.Max(3, tesselation);
    /// <summary>
    /// The limits are not put in order; a minimum above its maximum mirrors the picture.
    /// </summary>
    public static (Vector2 Min, Vector2 Max) EnsureUV(Vector2? minUV, Vector2? maxUV) => (minUV ?? Vector2.Zero, maxUV ?? Vector2.One);

    static (int Columns, int Rows) Cells(Vector2 tesselation) => ((int)tesselation.X, (int)tesselation.Y);

    /// <summary>Asks for each vertex by its shares of width and height, row by row.</summary>
    static void FillQuad<T>(T[] into, Vector2 tesselation, Func<float, float, T> at)
    {
        var (columns, rows) = Cells(tesselation);
        // Both loops include their upper end, as the last row and column of vertices close the
        // outer cells.
        for (int row = 0; row <= rows; row++)
            for (int column = 0; column <= columns; column++) into[row * (columns + 1) + column] = at(column / tesselation.X, row / tesselation.Y);
    }

    /// <param name="uv2">None leaves the second set as it is.</param>
    static void Store(PictureMesh mesh, Vector3[] vertices, int[] triangles, Vector2[] uv, Vector2[]? uv2, int meshDataMask)
    {
        (mesh.Vertices, mesh.Triangles, mesh.Uv, mesh.Uv2) = (vertices, triangles, uv, uv2 ?? mesh.Uv2);
        mesh.RecalculateBounds();
        // The enum value is the number of the bit in the mask. A mask of 0 recalculates neither
        // normals nor tangents.
        if ((meshDataMask & 1 << (int)EMeshData.Normal) != 0) mesh.RecalculateNormals();
        if ((meshDataMask & 1 << (int)EMeshData.Tangent) != 0) mesh.RecalculateTangents();
    }
}
