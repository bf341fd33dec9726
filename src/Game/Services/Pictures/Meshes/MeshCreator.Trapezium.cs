/*
 * Builds flat and curved trapeziums as grids of cells. The flat methods pass on to the curved ones
 * without a direction, so both share one path: vertices first, then the two UV sets measured from
 * them, then the triangles, and Store puts all into the mesh. FillCells sets the order of the
 * vertices, on which both the corner lookup for the UVs and the triangles rely. Corners a, b, c
 * and d run from the lower left over the lower right and upper right to the upper left.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Trapeziums. Each cell has four vertices of its own. A material of the kind <see cref="PictureRenderer.c_Divided"/> divides
/// their two sets of UVs, so that a picture runs evenly from the narrow side to the wide one. A curved one bends towards a
/// direction, most in the middle of its top.
/// </summary>
public static partial class MeshCreator
{
    /// <summary>Column and row of a cell's four vertices, counted from the cell's own.</summary>
    static readonly (int Column, int Row)[] s_CellCorners = [(0, 0), (1, 0), (1, 1), (0, 1)];

    public static PictureMesh CreateTrapezium(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0) =>
        CreateCurvedTrapezium(a, b, c, d, tesselation, minUV, maxUV, meshDataMask);

    /// <summary>
    /// Writes into the arrays the mesh has already, which are not resized here, so the tesselation
    /// should give the same number of cells as at creation.
    /// </summary>
    public static void ModifyTrapezium(PictureMesh mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0) =>
        ModifyCurvedTrapezium(mesh, a, b, c, d, tesselation, minUV, maxUV, meshDataMask);

    /// <summary>
    /// Leaves the vertices alone and measures them as they stand. The tesselation has to be the one
    /// they were made with, because the corners are found by it.
    /// </summary>
    public static void ModifyTrapeziumUV(PictureMesh mesh, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null)
    {
        var (from, to) = EnsureUV(minUV, maxUV);
        ComputeTrapeziumUV(mesh.Vertices, mesh.Uv, mesh.Uv2, from, to, EnsureTesselation(tesselation));
    }

    public static void ComputeTrapezium(PictureMesh mesh, Vector3[] vertices, Vector2[] uvShiftedPos, Vector2[] uvWidthHeight, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV, Vector2? maxUV, int meshDataMask) =>
        ComputeCurvedTrapezium(mesh, vertices, uvShiftedPos, uvWidthHeight, a, b, c, d, tesselation, minUV, maxUV, meshDataMask, null);

    public static void ComputeTrapeziumVertices(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3[] vertices, Vector2 tesselation) =>
        ComputeCurvedTrapeziumVertices(a, b, c, d, vertices, tesselation, null);

    /// <summary>Reads the corners back from the vertices.</summary>
    public static void ComputeTrapeziumUV(Vector3[] vertices, Vector2[] uvShiftedPos, Vector2[] uvWidthHeight, Vector2 minUV, Vector2 maxUV, Vector2 tesselation)
    {
        var (columns, rows) = Cells(tesselation);
        // These are the outer corners of the four corner cells. With 2 columns and 3 rows they are
        // vertices 0, 5, 22 and 19. Bending does not move them, so this also works for a curved
        // mesh.
        Vector3 a = vertices[0], b = vertices[4 * columns - 3], c = vertices[4 * columns * rows - 2], d = vertices[4 * columns * (rows - 1) + 3];
        // The length of the left edge counts as the height for all vertices.
        float height = Vector3.Distance(a, d);
        FillCells(columns, rows, (vertex, column, row) =>
        {
            // Points on the straight edges: left and right at the height of the vertex's row, foot
            // on the bottom edge below its column.
            Vector3 left = Vector3.Lerp(a, d, row / (float)rows), right = Vector3.Lerp(b, c, row / (float)rows), foot = Vector3.Lerp(a, b, column / (float)columns);
            var size = new Vector2(Vector3.Distance(left, right), height);
            var place = new Vector2(Vector3.Distance(vertices[vertex], left), Vector3.Distance(vertices[vertex], foot));
            // Multiplied by the size in advance, so that dividing by the second set gives the UV
            // again. From 0 to 1, a vertex 1 from the left in a row 4 wide stores 1 and 4, which
            // gives .25.
            uvShiftedPos[vertex] = minUV * size + (maxUV - minUV) * place;
            uvWidthHeight[vertex] = size;
        });
    }

    /// <summary>
    /// Cells share no vertices, so each one uses only its own four. Cell 2 starts at vertex 8 and
    /// gives 8, 11, 9 and 9, 11, 10; both triangles turn the same way.
    /// </summary>
    public static void TriangulateTrapezium(out int[] triangles, Vector2 tesselation)
    {
        var (columns, rows) = Cells(tesselation);
        triangles = new int[columns * rows * 6];
        for (int cell = 0; cell < columns * rows; cell++)
        {
            int first = cell * 4;
            ((ReadOnlySpan<int>)[first, first + 3, first + 1, first + 1, first + 3, first + 2]).CopyTo(triangles.AsSpan(cell * 6));
        }
    }

    /// <summary>
    /// The arrays get their length here, four vertices a cell, and the tesselation is passed on as
    /// it came, so that the later steps arrive at the same cells.
    /// </summary>
    public static PictureMesh CreateCurvedTrapezium(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0, Vector3? curveDir = null)
    {
        var (columns, rows) = Cells(EnsureTesselation(tesselation));
        int count = columns * rows * 4;
        var mesh = new PictureMesh { Name = c_Trapezium };
        ComputeCurvedTrapezium(mesh, new Vector3[count], new Vector2[count], new Vector2[count], a, b, c, d, tesselation, minUV, maxUV, meshDataMask, curveDir);
        return mesh;
    }

    public static void ModifyCurvedTrapezium(PictureMesh mesh, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null, int meshDataMask = 0, Vector3? curveDir = null) =>
        ComputeCurvedTrapezium(mesh, mesh.Vertices, mesh.Uv, mesh.Uv2, a, b, c, d, tesselation, minUV, maxUV, meshDataMask, curveDir);

    /// <summary>
    /// Needs no direction, since the bend is already in the vertices that are measured.
    /// </summary>
    public static void ModifyCurvedTrapeziumUV(PictureMesh mesh, Vector2? tesselation, Vector2? minUV = null, Vector2? maxUV = null) => ModifyTrapeziumUV(mesh, tesselation, minUV, maxUV);

    public static void ComputeCurvedTrapezium(PictureMesh mesh, Vector3[] vertices, Vector2[] uvShiftedPos, Vector2[] uvWidthHeight, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector2? tesselation, Vector2? minUV, Vector2? maxUV, int meshDataMask, Vector3? curveDir)
    {
        var cells = EnsureTesselation(tesselation);
        var (from, to) = EnsureUV(minUV, maxUV);
        ComputeCurvedTrapeziumVertices(a, b, c, d, vertices, cells, curveDir);
        // Has to come after the vertices, as it reads the corners and distances from them.
        ComputeCurvedTrapeziumUV(vertices, uvShiftedPos, uvWidthHeight, from, to, cells);
        TriangulateCurvedTrapezium(out var triangles, cells);
        Store(mesh, vertices, triangles, uvShiftedPos, uvWidthHeight, meshDataMask);
    }

    public static void ComputeCurvedTrapeziumVertices(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3[] vertices, Vector2 tesselation, Vector3? curveDir)
    {
        var (columns, rows) = Cells(tesselation);
        FillCells(columns, rows, (vertex, column, row) =>
        {
            float across = column / (float)columns, up = row / (float)rows;
            // Is 0 at both sides and at the bottom, and 1 in the middle of the top, where a vertex
            // moves by the whole curveDir; a quarter across the top it is about .71. A single
            // column has vertices only at the sides, so it stays straight.
            float bend = MathF.Sqrt(1 - MathF.Abs(2 * across - 1)) * up;
            vertices[vertex] = Vector3.Lerp(Vector3.Lerp(a, d, up), Vector3.Lerp(b, c, up), across) + (curveDir ?? Vector3.Zero) * bend;
        });
    }

    public static void ComputeCurvedTrapeziumUV(Vector3[] vertices, Vector2[] uvShiftedPos, Vector2[] uvWidthHeight, Vector2 minUV, Vector2 maxUV, Vector2 tesselation) =>
        ComputeTrapeziumUV(vertices, uvShiftedPos, uvWidthHeight, minUV, maxUV, tesselation);

    public static void TriangulateCurvedTrapezium(out int[] triangles, Vector2 tesselation) => TriangulateTrapezium(out triangles, tesselation);

    /// <summary>
    /// Cells go row by row from the bottom. The column and row handed over are those of the grid
    /// point, so they reach columns and rows themselves: with 3 columns, corner 2 of cell 4 is
    /// vertex 18 at column 2, row 2. Neighbouring cells get the same numbers for a common point, so
    /// their vertices meet without a gap.
    /// </summary>
    static void FillCells(int columns, int rows, Action<int, int, int> fill)
    {
        for (int cell = 0; cell < columns * rows; cell++)
            for (int corner = 0; corner < 4; corner++)
                fill(cell * 4 + corner, cell % columns + s_CellCorners[corner].Column, cell / columns + s_CellCorners[corner].Row);
    }
}
