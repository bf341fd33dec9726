namespace PawBrawl.Framework.HexGrid;

public readonly partial record struct HexCell
{
    /// <summary>Room for the corners of any cell.</summary>
    public const int MaxCorners = 10;

    public GeoCoord Center
    {
        get
        {
            var (face, place) = OnFace;
            return Icosahedron.ToGlobe(face, place, Icosahedron.Size(Resolution)).Ground;
        }
    }

    /// <summary>From the centre to the first corner.</summary>
    public double RadiusKm
    {
        get
        {
            Span<GeoCoord> corners = stackalloc GeoCoord[MaxCorners];
            Boundary(corners);
            return Center.KmTo(corners[0]);
        }
    }

    /// <summary>The cell's place on the face that its centre lies on.</summary>
    public FaceIJK FaceIJK
    {
        get
        {
            var (face, place) = OnFace;
            return new(face, IsTurned ? place.Coarser(Resolution + 1) : place);
        }
    }

    bool IsTurned => int.IsOddInteger(Resolution);

    /// <summary>The centre's place in the grid that <see cref="Icosahedron.Size"/> counts.</summary>
    FaceIJK OnFace
    {
        get
        {
            var offset = Offset(default);
            return BaseCells.Locate(BaseCell, Sixth, IsTurned ? offset.Finer(Resolution + 1) : offset, Icosahedron.Size(Resolution));
        }
    }

    /// <summary>The cell of a resolution that a place lies in.</summary>
    public static HexCell At(GeoCoord place, int resolution)
    {
        var found = new HexCell(0, resolution);
        var (face, i, j) = Icosahedron.FromGlobe(GlobePoint.At(place), Icosahedron.Size(resolution));
        if (found.IsTurned) (i, j) = ((2 * i + j) / 7, (3 * j - i) / 7);
        var cell = CoordIJK.Nearest(i, j);
        for (var level = resolution; level > 0; level--)
        {
            var larger = cell.Coarser(level);
            found = found.WithDigit(level, (cell - larger.Finer(level)).Direction);
            cell = larger;
        }
        var (baseCell, turn) = BaseCells.Find(face, cell);
        return found.WithBaseCell(baseCell).Turned(turn).OverGap(face == BaseCells.HomeFace(baseCell) ? EHexDirection.JK : EHexDirection.IK);
    }

    /// <summary>Writes the corners counter-clockwise, and a point wherever a side bends over an edge between the globe's faces.</summary>
    /// <returns>How many were written, at most <see cref="MaxCorners"/>.</returns>
    public int Boundary(Span<GeoCoord> corners)
    {
        // Corners of cells are cells of a grid with steps a third as long.
        var (home, center) = OnFace;
        center *= 3;
        var size = 3 * Icosahedron.Size(Resolution);
        var corner = new CoordIJK(2, 1, 0);
        if (IsTurned) corner = corner.Finer(Resolution + 1);
        var count = 0;
        for (var n = IsPentagon ? 5 : 6; n > 0; n--)
        {
            var next = corner.Turned(1);
            var (face, start) = (home, center + corner);
            var turn = Icosahedron.Settle(ref face, ref start, size);
            var end = start + (next - corner).Turned(turn);
            var from = Icosahedron.ToGlobe(face, start, size);
            corners[count++] = from.Ground;
            for (var axis = 0; axis < 3; axis++)
            {
                int above = Icosahedron.Height(start, axis, size), below = -Icosahedron.Height(end, axis, size);
                if (above > 0 && below > 0) corners[count++] = (from * below + Icosahedron.ToGlobe(face, end, size) * above).Ground;
            }
            corner = next;
        }
        return count;
    }

    /// <summary>The cell's place in a flat grid of its resolution, given that of its base cell in the grid of resolution 0.</summary>
    CoordIJK Offset(CoordIJK baseCell)
    {
        var place = baseCell;
        for (var level = 1; level <= Resolution; level++) place = place.Finer(level) + CoordIJK.Step(Digit(level));
        return place;
    }
}
