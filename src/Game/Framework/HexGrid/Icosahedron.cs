namespace PawBrawl.Framework.HexGrid;

/// <summary>The twenty flat triangles around the globe on which the cells are drawn. Each has a grid of its own, with its
/// corners on the axes I, J and K.</summary>
static class Icosahedron
{
    const int c_Faces = 20;

    // Corner 11 - n lies opposite corner n.
    static readonly GlobePoint[] s_NorthernCorners =
    [
        new(.42015242670871001, .078145249402782942, .90408255061501929),
        new(-.51545595994404186, -.38171689828713302, .7672009925177475),
        new(-.41468222532033508, .65596240543480068, .63067580789147527),
        new(.35578140253294477, -.84358000246617812, .40223422660292552),
        new(.51883673032736443, .83542038037823587, .18133183755726244),
        new(.99500943943624156, -.0913477952764279, .040147175877166692),
    ];

    // Counter-clockwise for each face: its corners on I, J and K.
    static ReadOnlySpan<byte> Corners =>
    [
        0, 4, 2, 0, 2, 1, 0, 1, 3, 0, 3, 5, 0, 5, 4,
        8, 2, 4, 6, 1, 2, 7, 3, 1, 9, 5, 3, 10, 4, 5,
        2, 8, 6, 1, 6, 7, 3, 7, 9, 5, 9, 10, 4, 10, 8,
        11, 6, 8, 11, 7, 6, 11, 9, 7, 11, 10, 9, 11, 8, 10,
    ];

    static ReadOnlySpan<int> Sizes => [2, 14, 98, 686, 4802, 33614, 235298, 1647086, 11529602];

    // For each face, the edges opposite its corners.
    static readonly Edge[] s_Edges = [.. Enumerable.Range(0, 3 * c_Faces).Select(n => FindEdge(n / 3, n % 3))];

    /// <summary>Steps from a face's centre to its corners. Odd resolutions are turned against the faces: for them it counts the
    /// steps of the next finer grid, which is in line again.</summary>
    public static int Size(int resolution) => Sizes[(resolution + 1) / 2];

    /// <summary>How far a point lies above the edge opposite a corner, in half steps; negative beyond the edge.</summary>
    public static int Height(CoordIJK point, int corner, int size) =>
        size - point.I - point.J - point.K + 3 * (corner switch { 0 => point.I, 1 => point.J, _ => point.K });

    /// <summary>The point of the globe under a point of a face, where the corners balance that weigh as much as the heights.</summary>
    public static GlobePoint ToGlobe(int face, CoordIJK point, int size) =>
        Corner(face, 0) * Height(point, 0, size) + Corner(face, 1) * Height(point, 1, size) + Corner(face, 2) * Height(point, 2, size);

    /// <summary>The face over a point of the globe, and the place there along I and J.</summary>
    public static (int Face, double I, double J) FromGlobe(GlobePoint point, int size)
    {
        Span<double> near = stackalloc double[12];
        for (var n = 0; n < 6; n++) near[11 - n] = -(near[n] = s_NorthernCorners[n].Dot(point));
        var (face, nearest) = (0, 0.0);
        for (var n = 0; n < c_Faces; n++)
        {
            var sum = near[Corners[3 * n]] + near[Corners[3 * n + 1]] + near[Corners[3 * n + 2]];
            if (sum > nearest) (face, nearest) = (n, sum);
        }
        // A corner's own nearness is 1 and that of the two others 1 / √5. It has to come out at the size.
        var scale = (Math.Sqrt(5) + 2) / (Math.Sqrt(5) - 1) * size / nearest;
        var k = near[Corners[3 * face + 2]];
        return (face, (near[Corners[3 * face]] - k) * scale, (near[Corners[3 * face + 1]] - k) * scale);
    }

    /// <summary>Goes over to the neighbouring face at a point on or beyond an edge, around a corner counter-clockwise.</summary>
    /// <returns>How many sixths the grid turned.</returns>
    public static int Cross(ref int face, ref CoordIJK point, int size)
    {
        var edge = s_Edges[3 * face + (point is { I: > 0, J: 0 } ? 1 : point is { J: > 0, K: 0 } ? 2 : 0)];
        face = edge.Face;
        point = point.Turned(edge.Turn) + edge.Center * size;
        return edge.Turn;
    }

    /// <summary>Goes over to the face that the point lies on.</summary>
    /// <returns>How many sixths the grid turned.</returns>
    public static int Settle(ref int face, ref CoordIJK point, int size)
    {
        var turn = 0;
        while (point.I + point.J + point.K > size) turn += Cross(ref face, ref point, size);
        return turn;
    }

    static GlobePoint Corner(int face, int axis)
    {
        int n = Corners[3 * face + axis];
        return n < 6 ? s_NorthernCorners[n] : s_NorthernCorners[11 - n] * -1;
    }

    static Edge FindEdge(int face, int opposite)
    {
        int first = (opposite + 1) % 3, second = (opposite + 2) % 3;
        for (var n = 0; ; n++)
        {
            // The neighbour meets the shared corners in opposite order.
            int other = n / 3, start = n % 3, end = (start + 1) % 3;
            if (Corners[3 * other + start] == Corners[3 * face + second] && Corners[3 * other + end] == Corners[3 * face + first])
                return new(other, 3 + 2 * (3 + start - first), CoordIJK.Step(EHexDirection.JK).Turned(2 * (start + 2)));
        }
    }

    /// <summary>How to see a face's points from the neighbour: turned, and moved to where the face's centre lies there.</summary>
    readonly record struct Edge(int Face, int Turn, CoordIJK Center);
}
