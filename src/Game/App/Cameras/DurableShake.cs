using System.Numerics;

namespace PawBrawl.App.Cameras;

/// <summary>Shakes the camera again and again for a while, or until its source is gone.</summary>
sealed class DurableShake(float force, float duration, SceneObject? source)
{
    readonly double m_End = World.Time + duration;
    readonly float m_TimeInterval = Math.Clamp(force * 0.02f / 0.1f, 0.1f, 0.2f);
    readonly bool m_SourceNotNullAtStart = source != null;
    SceneObject? m_Source = source;
    Vector3? m_SourcePosition;
    float m_Progress;

    /// <summary>True when it is over.</summary>
    public bool UpdateShake()
    {
        if (m_End < World.Time) return true;
        if (m_Source != null && !m_Source.ActiveInHierarchy) m_Source = null;
        if (m_SourceNotNullAtStart && m_Source == null) return true;
        if (m_Source != null) m_SourcePosition = m_Source.Position;
        m_Progress += World.Clock.Delta;
        if (m_Progress <= m_TimeInterval) return false;
        CameraManager.Shake(force, 0, m_SourcePosition, null);
        m_Progress -= m_TimeInterval;
        return false;
    }
}
