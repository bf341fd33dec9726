using System.Numerics;
using PawBrawl.Engine.Models;

namespace PawBrawl.Engine.Graphics.Islands;

/// <summary>Where the island ends, where its trails run and how high it lies, as distances that can be asked for at any place.</summary>
public sealed class IslandShape
{
    public const float c_WaterLevel = -0.3f;
    const float c_Far = 1000;

    readonly float m_Radius, m_Sea, m_Front, m_Turn, m_Shift;
    readonly (Vector2 From, Vector2 To, float Half)[] m_Trails;
    readonly (Vector2 At, float Radius)[] m_Clearings, m_Ponds;

    public IslandShape(Island island)
    {
        (m_Radius, m_Sea, m_Front) = (island.Radius, island.Sea, island.Front);
        m_Turn = island.Seed * 1.7f;
        m_Shift = island.Seed * 13.37f;
        m_Trails = [.. island.Trails.SelectMany(t => t.Points.Zip(t.Points.Skip(1), (a, b) => (a, b, t.Width / 2)))];
        m_Clearings = [.. island.Clearings.Select(c => (c.At, c.Radius))];
        m_Ponds = [.. island.Ponds.Select(c => (c.At, c.Radius))];
    }

    /// <summary>Half the width of the square around everything.</summary>
    public float Reach => m_Radius + m_Sea + m_Front + 3;

    /// <summary>Distance from the middle at which the water ends.</summary>
    public float Rim => m_Radius + m_Sea;

    /// <summary>To the water's edge: below 0 on land.</summary>
    public float Shore(float x, float z)
    {
        float along = z - Math.Clamp(z, 0, m_Front), a = MathF.Atan2(along, x) + m_Turn, wide = m_Radius / 11;
        float shore = MathF.Sqrt(x * x + along * along) - m_Radius
            - (MathF.Sin(3 * a + 1) + 1) * 0.21f * wide - (MathF.Sin(7 * a + 2.2f) + 1) * 0.14f * wide - MathF.Sin(17 * a) * 0.12f;
        var p = Bend(x, z, 0.5f);
        foreach (var (at, radius) in m_Ponds) shore = SmoothMax(shore, radius - (p - at).Length(), 0.8f);
        return shore;
    }

    /// <summary>To the nearest trail or clearing: below 0 on it.</summary>
    public float Path(float x, float z)
    {
        var p = Bend(x, z, 0.75f) + new Vector2(Noise(x * 2.3f, z * 2.3f) - 0.5f, Noise(x * 2.3f + 5, z * 2.3f) - 0.5f) * 0.22f;
        float d = c_Far;
        foreach (var (at, radius) in m_Clearings) d = SmoothMin(d, (p - at).Length() - radius, 0.7f);
        foreach (var (from, to, half) in m_Trails) d = SmoothMin(d, ToLine(p, from, to) - half, 0.7f);
        return d;
    }

    public float Height(float x, float z)
    {
        float s = Shore(x, z);
        return -0.75f * Ramp.At(-0.10f, 0.75f, s) + 0.05f * Ramp.At(-2.2f, -0.5f, s) * (1 - Ramp.At(-0.35f, 0, s));
    }

    /// <summary>Patches of lighter and darker ground.</summary>
    public float Tone(float x, float z) =>
        0.5f * Noise(x * 0.42f + 3, z * 0.42f) + 0.32f * Noise(x * 1.1f, z * 1.1f + 7) + 0.18f * Noise(x * 2.7f, z * 2.7f);

    float Noise(float x, float z) => ValueNoise.At(x + m_Shift, z);

    /// <summary>Nothing natural runs straight.</summary>
    Vector2 Bend(float x, float z, float by) =>
        new Vector2(x, z) + new Vector2(Noise(x * 0.7f, z * 0.7f) - 0.5f, Noise(x * 0.7f + 9, z * 0.7f + 4) - 0.5f) * by;

    static float ToLine(Vector2 p, Vector2 a, Vector2 b)
    {
        Vector2 along = b - a, from = p - a;
        return (from - along * Math.Clamp(Vector2.Dot(from, along) / along.LengthSquared(), 0, 1)).Length();
    }

    static float SmoothMin(float a, float b, float k)
    {
        float h = MathF.Max(k - MathF.Abs(a - b), 0) / k;
        return MathF.Min(a, b) - h * h * k * 0.25f;
    }

    static float SmoothMax(float a, float b, float k) => -SmoothMin(-a, -b, k);
}
