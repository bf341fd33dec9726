/*
 * Turns a distance field, negative inside, into triangles. Trace has Fill sample a slightly
 * thickened field on a grid, then sets one point in each crossed cell where Middle finds the
 * average crossing. A second pass joins the points of neighbouring cells through Quad, which needs
 * the first pass to be complete. Relax finally evens the points out and snaps them to the group
 * itself.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>Finds the surface of a distance field on a grid: one point in every cell that the surface crosses.</summary>
static class SurfaceNet
{
    const int c_Block = 4;
    /// <summary>
    /// Unset lies above far, so the one test for at least c_Far finds both kinds of value that have
    /// no true distance yet.
    /// </summary>
    const float c_Unset = 9, c_Far = 8;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Surface Trace(ShapeGroup group, float step)
    {
        // tips thinner than a cell would be cut flat: they are traced thicker and then drawn in to their true form
        var field = group.Thickened(step * .62f);
        var (min, max) = field.Bounds();
        min -= new Vector3(step * 2.5f);
        var cells = (max - min) / step + new Vector3(2.5f);
        // Rounds up to whole blocks plus one closing point: 13.2 cells become 16 cells with 17
        // points.
        int nx = ((int)cells.X / c_Block + 1) * c_Block + 1, ny = ((int)cells.Y / c_Block + 1) * c_Block + 1, nz = ((int)cells.Z / c_Block + 1) * c_Block + 1;
        int rowStep = nx, layerStep = nx * ny;
        var values = Fill(field, min, step, nx, ny, nz);

        var surface = new Surface();
        var pointOf = new int[values.Length];
        Span<int> corner = stackalloc int[8];
        // Bit 0 of a corner's number is x, bit 1 is y and bit 2 is z, so corner 5 lies at 1 +
        // layerStep.
        for (var i = 0; i < 8; i++) corner[i] = (i & 1) + (i >> 1 & 1) * rowStep + (i >> 2) * layerStep;
        for (var z = 0; z < nz - 1; z++)
            for (var y = 0; y < ny - 1; y++)
                for (var x = 0; x < nx - 1; x++)
                {
                    int cell = x + y * rowStep + z * layerStep, inside = 0;
                    for (var i = 0; i < 8; i++) if (values[cell + corner[i]] < 0) inside |= 1 << i;
                    if (inside is 0 or 255) continue;
                    pointOf[cell] = surface.Points.Count;
                    surface.Points.Add(min + (new Vector3(x, y, z) + Middle(values, cell, corner, inside)) * step);
                }

        // A grid edge whose ends differ in sign joins the points of the four cells around it.
        // Those cells are all crossed, so pointOf is set for them. Starting at 1 keeps the lower
        // neighbours inside the grid.
        for (var z = 1; z < nz - 1; z++)
            for (var y = 1; y < ny - 1; y++)
                for (var x = 1; x < nx - 1; x++)
                {
                    var cell = x + y * rowStep + z * layerStep;
                    var inside = values[cell] < 0;
                    if (inside != values[cell + 1] < 0)
                        Quad(surface, pointOf[cell], pointOf[cell - rowStep], pointOf[cell - rowStep - layerStep], pointOf[cell - layerStep], inside);
                    if (inside != values[cell + rowStep] < 0)
                        Quad(surface, pointOf[cell], pointOf[cell - layerStep], pointOf[cell - layerStep - 1], pointOf[cell - 1], inside);
                    if (inside != values[cell + layerStep] < 0)
                        Quad(surface, pointOf[cell], pointOf[cell - 1], pointOf[cell - 1 - rowStep], pointOf[cell - rowStep], inside);
                }
        Relax(surface, group);
        return surface;
    }

    /// <summary>Blocks far from the surface keep one value.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static float[] Fill(ShapeGroup field, Vector3 min, float step, int nx, int ny, int nz)
    {
        var values = new float[nx * ny * nz];
        Array.Fill(values, c_Unset);
        // Half a block's diagonal is about .87 of its side, so a surface farther than that from
        // the centre misses the block; the rest is headroom. A step of .05 gives about .3.
        var reach = step * c_Block * .87f * 1.6f + .02f;
        for (var z = 0; z < nz - 1; z += c_Block)
            for (var y = 0; y < ny - 1; y += c_Block)
                for (var x = 0; x < nx - 1; x += c_Block)
                {
                    var distance = field.Distance(min + (new Vector3(x, y, z) + new Vector3(c_Block * .5f)) * step);
                    var far = MathF.Abs(distance) > reach;
                    for (var c = z; c <= z + c_Block; c++)
                        for (var b = y; b <= y + c_Block; b++)
                            for (var a = x; a <= x + c_Block; a++)
                            {
                                ref var value = ref values[a + b * nx + c * nx * ny];
                                // Neighbouring blocks share their border points. A far block fills
                                // only unset points and a near one replaces far values, so the
                                // order of the blocks does not matter.
                                if (far)
                                {
                                    if (value == c_Unset) value = distance > 0 ? c_Far : -c_Far;
                                }
                                else if (MathF.Abs(value) >= c_Far) value = field.Distance(min + new Vector3(a, b, c) * step);
                            }
                }
        return values;
    }

    static Vector3 Middle(float[] values, int cell, Span<int> corner, int inside)
    {
        var sum = Vector3.Zero;
        var crossings = 0;
        for (var i = 0; i < 8; i++)
            for (var axis = 1; axis < 8; axis <<= 1)
            {
                var j = i | axis;
                // Setting a bit that is already set gives i again, so each of the cell's twelve
                // edges is looked at once. Past this line the signs differ and a - b cannot be
                // zero: -1 and 3 cross at .25 of the way.
                if (i == j || (inside >> i & 1) == (inside >> j & 1)) continue;
                float a = values[cell + corner[i]], b = values[cell + corner[j]];
                sum += Vector3.Lerp(new(i & 1, i >> 1 & 1, i >> 2), new(j & 1, j >> 1 & 1, j >> 2), a / (a - b));
                crossings++;
            }
        return sum / crossings;
    }

    static void Quad(Surface surface, int a, int b, int c, int d, bool flip)
    {
        var points = surface.Points;
        // The cut runs from a to c. If that is the longer diagonal, moving the corners on by one
        // cuts the other way and keeps the winding. The swap of b and d below turns the winding
        // but keeps the cut.
        if ((points[a] - points[c]).LengthSquared() > (points[b] - points[d]).LengthSquared()) (a, b, c, d) = (b, c, d, a);
        if (flip) (b, d) = (d, b);
        surface.Triangle(a, c, b);
        surface.Triangle(a, d, c);
    }

    /// <summary>Evens the triangles out along the surface.</summary>
    static void Relax(Surface surface, ShapeGroup group)
    {
        var points = surface.Points;
        var corners = surface.Corners;
        var sums = new Vector3[points.Count];
        var counts = new int[points.Count];
        for (var round = 0; round < 2; round++)
        {
            Array.Clear(sums);
            Array.Clear(counts);
            for (var i = 0; i < corners.Count; i += 3)
                for (var k = 0; k < 3; k++)
                {
                    // Adding only the next corner is enough: around a point of a closed surface,
                    // each neighbour comes next in one triangle and so counts once.
                    sums[corners[i + k]] += points[corners[i + (k + 1) % 3]];
                    counts[corners[i + k]]++;
                }
            for (var i = 0; i < points.Count; i++)
                if (counts[i] > 0) points[i] = group.Snap(Vector3.Lerp(points[i], sums[i] / counts[i], .5f), 1);
        }
    }
}
