using System.Numerics;

namespace PawBrawl.Services.Props;

/// <summary>Drifts to and fro between its place and one beside it. Switched off, it stays where it is.</summary>
public sealed class FloatingSway : Component
{
    const float c_LegTime = 3;

    Vector3 m_PointA, m_PointB;
    float m_Progress;

    public float Speed { get; set; } = 1;
    public float TravelDistance { get; set; } = .05f;

    /// <summary>Along z unless one of the others is set; x counts before y.</summary>
    public bool X { get; set; }
    public bool Y { get; set; }
    public bool Z { get; set; }

    protected override void OnStart()
    {
        m_PointA = Object.Position;
        m_PointB = m_PointA + TravelDistance * (X ? Vector3.UnitX : Y ? Vector3.UnitY : Vector3.UnitZ);
    }

    protected override void OnUpdate()
    {
        m_Progress += World.Clock.Delta * Speed / c_LegTime * .5f;
        if (m_Progress >= 1)
        {
            (m_PointA, m_PointB) = (m_PointB, m_PointA);
            m_Progress = 0;
        }
        Object.Position = Vector3.Lerp(m_PointA, m_PointB, m_Progress);
    }
}
