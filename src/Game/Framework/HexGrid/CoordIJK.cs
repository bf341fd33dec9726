namespace PawBrawl.Framework.HexGrid;

/// <summary>A cell's place in a flat grid: steps along three axes a third of a turn apart, none below 0 and one of them 0.</summary>
public readonly record struct CoordIJK
{
    // Cells are the complex numbers a + bω, ω being a third of a turn: multiplying them turns and stretches the grid.
    readonly int m_A, m_B;

    public CoordIJK(int i, int j, int k) : this(i - k, j - k) { }

    CoordIJK(int a, int b) => (m_A, m_B) = (a, b);

    public int I => m_A + K;
    public int J => m_B + K;
    public int K => Math.Max(0, -Math.Min(m_A, m_B));

    /// <summary>The cell's centre on a plane with x along I, where neighbours are 1 apart.</summary>
    public (double X, double Y) ToHex2D() => (m_A - m_B / 2.0, m_B * Math.Sqrt(.75));

    /// <summary>Steps from cell to cell within the grid.</summary>
    public int DistanceTo(CoordIJK other)
    {
        var way = other - this;
        return Math.Max(way.I, Math.Max(way.J, way.K));
    }

    public override string ToString() => $"({I}, {J}, {K})";

    internal static CoordIJK Step(EHexDirection direction) => new((int)direction >> 2, (int)direction >> 1 & 1, (int)direction & 1);

    /// <summary>The cell that holds a point of the plane, given along I and J.</summary>
    internal static CoordIJK Nearest(double i, double j)
    {
        double a = Math.Round(i), b = Math.Round(j), across = Math.Round(i - j);
        double offA = Math.Abs(i - a), offB = Math.Abs(j - b), offAcross = Math.Abs(i - j - across);
        // Two of the three name the cell. The one that was rounded most may be wrong.
        if (offA > offB && offA > offAcross) a = b + across;
        else if (offB > offAcross) b = a - across;
        return new((int)a, (int)b);
    }

    /// <summary>For a single step.</summary>
    internal EHexDirection Direction => (EHexDirection)(I << 2 | J << 1 | K);

    /// <summary>The same point in the next finer grid, which has the resolution given. Its steps are shorter by √7, and it is
    /// turned one way for odd resolutions and back for even ones.</summary>
    internal CoordIJK Finer(int resolution) =>
        int.IsOddInteger(resolution) ? new(2 * m_A + m_B, 3 * m_B - m_A) : new(3 * m_A - m_B, m_A + 2 * m_B);

    /// <summary>The next larger cell around a cell of the resolution given.</summary>
    internal CoordIJK Coarser(int resolution)
    {
        // Two refinements in a row undo each other's turn and shrink by 7.
        var fine = Finer(resolution + 1);
        return new((int)Math.Round(fine.m_A / 7.0), (int)Math.Round(fine.m_B / 7.0));
    }

    /// <summary>Turned counter-clockwise about the grid's centre.</summary>
    internal CoordIJK Turned(int sixths) => (sixths % 6) switch
    {
        0 => this,
        1 => new(m_A - m_B, m_A),
        2 => new(-m_B, m_A - m_B),
        3 => new(-m_A, -m_B),
        4 => new(m_B - m_A, -m_A),
        _ => new(m_B, m_B - m_A),
    };

    public static CoordIJK operator +(CoordIJK a, CoordIJK b) => new(a.m_A + b.m_A, a.m_B + b.m_B);
    public static CoordIJK operator -(CoordIJK a, CoordIJK b) => new(a.m_A - b.m_A, a.m_B - b.m_B);
    public static CoordIJK operator *(CoordIJK a, int scale) => new(a.m_A * scale, a.m_B * scale);
}
