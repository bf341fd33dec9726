using System.Numerics;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>Shakes the camera it sits on. Strength 1 is a good hit nearby; many at once never throw the view far off.</summary>
public sealed class ImpulseSource : Component
{
    const float c_Life = 0.35f, c_Move = 0.10f, c_Turn = 0.5f, c_Pace = 38, c_Most = 3;

    float m_Strength, m_Time;

    public void Generate(float strength)
    {
        if (strength > 0) m_Strength = MathF.Min(c_Most, MathF.Sqrt(m_Strength * m_Strength + strength * strength));
    }

    /// <summary>Steps it and tells how far the camera is moved, in its own space, and turned, in degrees.</summary>
    internal (Vector3 Move, Vector3 Turn) Shake(float seconds)
    {
        if (m_Strength < 0.01f) return default;
        m_Time += seconds;
        m_Strength *= MathF.Exp(-4.6f * seconds / c_Life);
        float a = MathF.Sin(m_Time * c_Pace), b = MathF.Sin(m_Time * c_Pace * 1.37f + 1), c = MathF.Sin(m_Time * c_Pace * 0.73f + 2);
        return (new Vector3(a, b, 0) * (c_Move * m_Strength), new Vector3(b * 0.4f, a * 0.4f, c) * (c_Turn * m_Strength));
    }
}
