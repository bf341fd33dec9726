using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Where one can stand, as a grid of heights seen from above, and which neighbours can be reached from each cell. Never
/// changes once it is made, so any number of searches can share it.
/// </summary>
sealed class WalkableGround
{
    public const int c_None = -1;

    /// <summary>Sides first, then corners; a corner lies between the sides of the same number and the next.</summary>
    static readonly (int X, int Z)[] s_Directions = [(1, 0), (0, 1), (-1, 0), (0, -1), (1, 1), (-1, 1), (-1, -1), (1, -1)];

    readonly Vector3 m_Corner;
    readonly float[] m_Heights;
    readonly byte[] m_Open;
    readonly int[] m_Areas;

    /// <param name="corner">The grid's corner with the lowest x and z.</param>
    /// <param name="spots">Height and normal of each cell, x first; not a number where nobody can stand.</param>
    public WalkableGround(Vector3 corner, float cell, int width, int depth, (float Height, Vector3 Normal)[] spots, float step)
    {
        (m_Corner, Cell, Width, Depth) = (corner, cell, width, depth);
        m_Heights = Array.ConvertAll(spots, s => s.Height);
        m_Open = new byte[spots.Length];
        m_Areas = new int[spots.Length];
        for (int i = 0; i < spots.Length; i++)
            for (int d = 0; d < 4; d++)
                if (Next(i, d) is >= 0 and var next && Connects(spots[i], spots[next], s_Directions[d], step)) m_Open[i] |= (byte)(1 << d);
        for (int i = 0; i < spots.Length; i++)
            for (int d = 4; d < 8; d++)
                if (BothWaysRound(i, d - 4, (d - 3) % 4)) m_Open[i] |= (byte)(1 << d);
        FindAreas();
    }

    public float Cell { get; }
    public int Width { get; }
    public int Depth { get; }
    public int Count => m_Heights.Length;

    public static float StepLength(int direction) => direction < 4 ? 1 : 1.41421356f;

    public bool IsOpen(int cell, int direction) => (m_Open[cell] & 1 << direction) != 0;

    /// <summary>Whether there is a way at all.</summary>
    public bool AreJoined(int a, int b) => m_Areas[a] == m_Areas[b];

    /// <summary>The neighbour in a direction of 0 to 7; <see cref="c_None"/> beyond the rim or where nobody can stand.</summary>
    public int Next(int cell, int direction)
    {
        var (dx, dz) = s_Directions[direction];
        int x = cell % Width + dx, z = cell / Width + dz;
        if (x < 0 || x >= Width || z < 0 || z >= Depth) return c_None;
        int next = z * Width + x;
        return float.IsNaN(m_Heights[next]) ? c_None : next;
    }

    public Vector3 Middle(int cell) =>
        new(m_Corner.X + (cell % Width + 0.5f) * Cell, m_Heights[cell], m_Corner.Z + (cell / Width + 0.5f) * Cell);

    /// <summary>The walkable cell nearest to a point and the place in it, within a radius; <see cref="c_None"/> if there is none.</summary>
    public int Nearest(Vector3 point, float radius, out Vector3 place)
    {
        place = default;
        int x = (int)MathF.Floor((point.X - m_Corner.X) / Cell), z = (int)MathF.Floor((point.Z - m_Corner.Z) / Cell);
        int best = c_None, rings = (int)MathF.Ceiling(radius / Cell);
        float nearest = radius * radius;
        for (int ring = 0; ring <= rings; ring++)
        {
            // What lies in a ring is at least so far away, however it is placed in its cell.
            float least = Math.Max(0, ring - 1) * Cell;
            if (best != c_None && least * least > nearest) break;
            for (int dz = -ring; dz <= ring; dz++)
            {
                int step = Math.Abs(dz) == ring || ring == 0 ? 1 : 2 * ring;
                for (int dx = -ring; dx <= ring; dx += step)
                {
                    if (x + dx < 0 || x + dx >= Width || z + dz < 0 || z + dz >= Depth) continue;
                    int cell = (z + dz) * Width + x + dx;
                    if (float.IsNaN(m_Heights[cell])) continue;
                    var inside = Clamp(point, cell);
                    float distance = Vector3.DistanceSquared(point, inside);
                    if (distance > nearest || best != c_None && distance == nearest) continue;
                    (best, nearest, place) = (cell, distance, inside);
                }
            }
        }
        return best;
    }

    /// <summary>Whether one can walk straight from a place in one cell to a place in another, border by border.</summary>
    public bool IsClear(int cell, Vector3 from, int goal, Vector3 to)
    {
        float dx = (to.X - from.X) / Cell, dz = (to.Z - from.Z) / Cell;
        float x = (from.X - m_Corner.X) / Cell, z = (from.Z - m_Corner.Z) / Cell;
        int right = dx > 0 ? 0 : 2, ahead = dz > 0 ? 1 : 3;
        for (int left = Width + Depth; cell != goal; left--)
        {
            if (left == 0) return false;
            int cx = cell % Width, cz = cell / Width;
            // Shares of the way at which the line leaves this cell sideways and lengthways.
            float sideways = dx == 0 ? float.MaxValue : ((dx > 0 ? cx + 1 : cx) - x) / dx;
            float lengthways = dz == 0 ? float.MaxValue : ((dz > 0 ? cz + 1 : cz) - z) / dz;
            if (Math.Min(sideways, lengthways) > 1.001f) return false;
            int direction = sideways < lengthways ? right : ahead;
            if (!IsOpen(cell, direction)) return false;
            cell = Next(cell, direction);
        }
        return true;
    }

    Vector3 Clamp(Vector3 point, int cell)
    {
        const float c_Inside = 0.01f;
        var middle = Middle(cell);
        float reach = Cell / 2 - c_Inside;
        return new(Math.Clamp(point.X, middle.X - reach, middle.X + reach), middle.Y, Math.Clamp(point.Z, middle.Z - reach, middle.Z + reach));
    }

    /// <summary>A step, or a rise that the slopes on both sides promise.</summary>
    bool Connects((float Height, Vector3 Normal) a, (float Height, Vector3 Normal) b, (int X, int Z) direction, float step)
    {
        const float c_Tolerance = 0.05f;
        if (float.IsNaN(a.Height) || float.IsNaN(b.Height)) return false;
        float rise = b.Height - a.Height;
        if (Math.Abs(rise) <= step) return true;
        float first = Promised(a.Normal), second = Promised(b.Normal);
        return rise >= Math.Min(first, second) - c_Tolerance && rise <= Math.Max(first, second) + c_Tolerance;

        float Promised(Vector3 normal) => -(normal.X * direction.X + normal.Z * direction.Z) * Cell / normal.Y;
    }

    bool BothWaysRound(int cell, int first, int second) =>
        IsOpen(cell, first) && IsOpen(Next(cell, first), second) && IsOpen(cell, second) && IsOpen(Next(cell, second), first);

    void FindAreas()
    {
        var waiting = new Stack<int>();
        int area = 0;
        for (int start = 0; start < m_Areas.Length; start++)
        {
            if (m_Areas[start] != 0) continue;
            m_Areas[start] = ++area;
            waiting.Push(start);
            while (waiting.TryPop(out int cell))
                for (int d = 0; d < 4; d++)
                    if (IsOpen(cell, d) && Next(cell, d) is var next && m_Areas[next] == 0)
                    {
                        m_Areas[next] = area;
                        waiting.Push(next);
                    }
        }
    }
}
