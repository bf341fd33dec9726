using System.Globalization;

namespace PawBrawl.Engine.Interface.Icons;

enum EIconPart { Add, Cut, Overlap }

/// <summary>One shape of an icon on a square of 100 units, y down, and how it joins those before it.</summary>
sealed class IconShape
{
    const float c_Degrees = MathF.PI / 180;

    readonly char m_Kind;
    readonly bool m_Mirrored;
    readonly float[] m_N;
    readonly float m_Cos = 1, m_Sin;

    /// <param name="kind">o round, b box, p polygon, l line, a arc, s star; a capital letter mirrors it too.</param>
    public IconShape(char kind, EIconPart part, float[] numbers)
    {
        m_Kind = char.ToLowerInvariant(kind);
        m_Mirrored = char.IsUpper(kind);
        Part = part;
        m_N = m_Kind == 's' ? Star(numbers) : numbers;
        if (m_Kind == 's') m_Kind = 'p';
        int needed = m_Kind switch { 'o' => 3, 'b' => 4, 'p' => 7, 'l' => 5, 'a' => 4, _ => throw new FormatException($"'{kind}' is no shape (o b p l a s)") };
        if (m_N.Length < needed) throw new FormatException($"'{kind}' needs at least {needed} numbers");
        float turn = m_Kind == 'o' && m_N.Length > 4 ? m_N[4] : m_Kind == 'b' && m_N.Length > 5 ? m_N[5] : 0;
        (m_Sin, m_Cos) = MathF.SinCos(turn * c_Degrees);
    }

    public EIconPart Part { get; }

    /// <summary>To the edge; below 0 inside.</summary>
    public float Distance(float x, float y)
    {
        float d = Measure(x, y);
        return m_Mirrored ? MathF.Min(d, Measure(100 - x, y)) : d;
    }

    float Measure(float x, float y) => m_Kind switch
    {
        'o' => Round(x - m_N[0], y - m_N[1]),
        'b' => Box(x - m_N[0], y - m_N[1]),
        'p' => Polygon(x, y) - m_N[0],
        'l' => Line(x, y) - m_N[0] / 2,
        _ => Arc(x - m_N[0], y - m_N[1]),
    };

    float Round(float x, float y)
    {
        if (m_N.Length == 3) return MathF.Sqrt(x * x + y * y) - m_N[2];
        (x, y) = (x * m_Cos + y * m_Sin, -x * m_Sin + y * m_Cos);
        float a = m_N[2], b = m_N[3];
        float near = MathF.Sqrt(x * x / (a * a) + y * y / (b * b)), slope = MathF.Sqrt(x * x / (a * a * a * a) + y * y / (b * b * b * b));
        return slope < 1e-6f ? -MathF.Min(a, b) : near * (near - 1) / slope;
    }

    float Box(float x, float y)
    {
        float r = m_N.Length > 4 ? m_N[4] : 0;
        (x, y) = (x * m_Cos + y * m_Sin, -x * m_Sin + y * m_Cos);
        float qx = MathF.Abs(x) - m_N[2] / 2 + r, qy = MathF.Abs(y) - m_N[3] / 2 + r;
        float ox = MathF.Max(qx, 0), oy = MathF.Max(qy, 0);
        return MathF.Min(MathF.Max(qx, qy), 0) + MathF.Sqrt(ox * ox + oy * oy) - r;
    }

    float Line(float x, float y)
    {
        float nearest = float.MaxValue;
        for (int i = 1; i + 3 < m_N.Length; i += 2) nearest = MathF.Min(nearest, ToEdge(x, y, m_N[i], m_N[i + 1], m_N[i + 2], m_N[i + 3]));
        return MathF.Sqrt(nearest);
    }

    float Polygon(float x, float y)
    {
        float nearest = float.MaxValue;
        bool inside = false;
        for (int i = 1, j = m_N.Length - 2; i + 1 < m_N.Length; j = i, i += 2)
        {
            float ax = m_N[i], ay = m_N[i + 1], bx = m_N[j], by = m_N[j + 1];
            nearest = MathF.Min(nearest, ToEdge(x, y, ax, ay, bx, by));
            if (ay > y != by > y && x < (bx - ax) * (y - ay) / (by - ay) + ax) inside = !inside;
        }
        return inside ? -MathF.Sqrt(nearest) : MathF.Sqrt(nearest);
    }

    /// <summary>Angles run clockwise from the top; without them it is a ring.</summary>
    float Arc(float x, float y)
    {
        float radius = m_N[2], half = m_N[3] / 2;
        if (m_N.Length < 6) return MathF.Abs(MathF.Sqrt(x * x + y * y) - radius) - half;
        var (sinMiddle, cosMiddle) = MathF.SinCos((m_N[4] + m_N[5]) / 2 * c_Degrees);
        var (sin, cos) = MathF.SinCos((m_N[5] - m_N[4]) / 2 * c_Degrees);
        float across = MathF.Abs(x * cosMiddle + y * sinMiddle), up = x * sinMiddle - y * cosMiddle;
        if (cos * across <= sin * up) return MathF.Abs(MathF.Sqrt(across * across + up * up) - radius) - half;
        float dx = across - sin * radius, dy = up - cos * radius;
        return MathF.Sqrt(dx * dx + dy * dy) - half;
    }

    /// <summary>Square of the distance to a straight piece.</summary>
    static float ToEdge(float x, float y, float ax, float ay, float bx, float by)
    {
        float ex = bx - ax, ey = by - ay, wx = x - ax, wy = y - ay;
        float t = Math.Clamp((wx * ex + wy * ey) / MathF.Max(ex * ex + ey * ey, 1e-9f), 0, 1);
        float dx = wx - ex * t, dy = wy - ey * t;
        return dx * dx + dy * dy;
    }

    /// <summary>x, y, outer and inner radius, points, rounding, turn: as a polygon.</summary>
    static float[] Star(float[] n)
    {
        if (n.Length < 5) throw new FormatException("'s' needs at least 5 numbers");
        int points = Math.Clamp((int)n[4], 2, 50);
        var polygon = new float[1 + 4 * points];
        polygon[0] = n.Length > 5 ? n[5] : 0;
        float turn = n.Length > 6 ? n[6] * c_Degrees : 0;
        for (int i = 0; i < 2 * points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / points + turn);
            float r = i % 2 == 0 ? n[2] : n[3];
            (polygon[1 + 2 * i], polygon[2 + 2 * i]) = (n[0] + r * sin, n[1] - r * cos);
        }
        return polygon;
    }

    public static float[] Numbers(string text) =>
        [.. text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture))];
}
