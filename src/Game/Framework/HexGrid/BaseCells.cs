namespace PawBrawl.Framework.HexGrid;

/// <summary>The 122 cells of resolution 0. Twelve of them, at the corners of the faces, are pentagons.</summary>
static class BaseCells
{
    public const int Count = 122;

    const int c_None = 255, c_Corner = 7, c_Size = 2;

    // For each face the cells at its centre, one step towards K, J, JK, I, IK and IJ, and at its corner on I.
    // A cell on an edge is at home on one of the faces, whose grid it shares. The others have none there.
    static ReadOnlySpan<byte> Layout =>
    [
        16, 18, 33, 30, 8, 255, 22, 4,
        2, 6, 10, 11, 0, 255, 5, 255,
        7, 21, 9, 19, 3, 255, 1, 255,
        26, 42, 29, 43, 12, 255, 13, 255,
        31, 41, 44, 53, 15, 255, 28, 255,
        50, 48, 32, 255, 70, 67, 255, 83,
        25, 23, 17, 255, 45, 39, 255, 63,
        36, 20, 34, 255, 55, 40, 255, 72,
        64, 47, 62, 255, 84, 69, 255, 97,
        75, 65, 61, 255, 94, 86, 255, 107,
        57, 59, 74, 255, 37, 255, 52, 24,
        46, 60, 56, 255, 27, 255, 35, 14,
        71, 89, 73, 255, 51, 255, 54, 38,
        96, 104, 98, 255, 76, 255, 82, 58,
        85, 87, 101, 255, 66, 255, 81, 49,
        95, 92, 79, 78, 109, 108, 255, 255,
        90, 77, 80, 68, 106, 93, 255, 255,
        105, 88, 103, 91, 113, 99, 255, 255,
        119, 111, 115, 110, 121, 116, 255, 255,
        114, 112, 100, 102, 118, 120, 255, 117,
    ];

    static readonly FaceIJK[] s_Homes = FindHomes();

    // Eight places for each cell: itself, then by direction.
    static readonly byte[] s_Neighbors = FindNeighbors();

    public static bool IsPentagon(int cell) => s_Homes[cell].Coord.I == 2;

    public static int HomeFace(int cell) => s_Homes[cell].Face;

    public static int Neighbor(int cell, EHexDirection direction) => s_Neighbors[8 * cell + (int)direction];

    /// <summary>The direction to a neighbour, or the centre for the cell itself.</summary>
    public static EHexDirection? DirectionTo(int cell, int other) =>
        s_Neighbors.AsSpan(8 * cell, 7).IndexOf((byte)other) is >= 0 and var n ? (EHexDirection)n : null;

    /// <summary>The cell at a place on a face, and how many sixths the face's grid must turn to become the cell's.</summary>
    public static (int Cell, int Turn) Find(int face, CoordIJK place)
    {
        var turn = 0;
        int cell;
        while ((cell = AtHome(face, place)) == c_None) turn += Icosahedron.Cross(ref face, ref place, c_Size);
        return (cell, turn);
    }

    /// <summary>Where on the faces a point lies that is off a cell's centre in the cell's grid.</summary>
    /// <param name="sixth">The direction of the part of the cell that the point belongs to.</param>
    public static FaceIJK Locate(int cell, EHexDirection sixth, CoordIJK offset, int size)
    {
        // A pentagon has no part towards K. Around that side, what follows as far as the axis I lies a sixth nearer.
        if (IsPentagon(cell) && (sixth == EHexDirection.IK || sixth == EHexDirection.I && offset.J == 0)) offset = offset.Turned(5);
        var (face, place) = s_Homes[cell];
        place = place * (size / c_Size) + offset;
        Icosahedron.Settle(ref face, ref place, size);
        return new(face, place);
    }

    static int AtHome(int face, CoordIJK place) => place switch
    {
        { I: 2, J: 0, K: 0 } => Layout[8 * face + c_Corner],
        { I: < 2, J: < 2, K: < 2 } => Layout[8 * face + (int)place.Direction],
        _ => c_None,
    };

    static FaceIJK[] FindHomes()
    {
        var homes = new FaceIJK[Count];
        for (var n = 0; n < Layout.Length; n++)
            if (Layout[n] != c_None) homes[Layout[n]] = new(n / 8, n % 8 == c_Corner ? new(2, 0, 0) : CoordIJK.Step((EHexDirection)(n % 8)));
        return homes;
    }

    static byte[] FindNeighbors()
    {
        var neighbors = new byte[8 * Count];
        for (var n = 0; n < neighbors.Length; n++)
        {
            var direction = (EHexDirection)(n % 8);
            var (face, place) = Locate(n / 8, direction, CoordIJK.Step(direction), c_Size);
            neighbors[n] = direction == EHexDirection.K && IsPentagon(n / 8) ? (byte)c_None : (byte)Find(face, place).Cell;
        }
        return neighbors;
    }
}
