using System.Numerics;

namespace PawBrawl.Match.Walking;

public sealed partial class Navigator
{
    const float c_BlockedFrom = 0.7f, c_Slows = 5, c_Recovers = 20, c_SlowestWalk = 0.3f;
    const float c_SmallInput = 0.2f, c_SameWay = 0.7f, c_TurnRate = 8;

    double m_LastTime = -1;
    float m_RealSpeed, m_SlowerRatio, m_RealSpeedAnimationFactor = 1;
    Vector2 m_OldPosition;

    /// <summary>The walk's pace: of the speed that is reached, at least half as soon as somebody wants to walk.</summary>
    float AnimationSpeedFactor => m_NavStateMachine.TopState is NavStateFreez ? 0
        : m_RealSpeedAnimationFactor * Math.Max(isMovingFromControl() ? 0.5f : 0, m_CurrentSpeed / m_Conf.MoveSpeedMax);

    /// <summary>Against a wall the legs slow down.</summary>
    void MeasureRealSpeed()
    {
        var position = m_RigidBody.Position.XZ();
        if (!IsSwimming && !m_CinematicMove)
        {
            float elapsed = (float)(World.Clock.RealTime - m_LastTime);
            m_LastTime = World.Clock.RealTime;
            if (elapsed <= 0) return;
            if (m_OldPosition != Vector2.Zero) m_RealSpeed = Vector2.Distance(position, m_OldPosition) / elapsed;
            m_SlowerRatio = m_RealSpeed < c_BlockedFrom * m_CurrentSpeed
                ? Math.Min(1, m_SlowerRatio + c_Slows * elapsed)
                : Math.Max(0, m_SlowerRatio - c_Recovers * elapsed);
            m_RealSpeedAnimationFactor = Math.Max(c_SlowestWalk, 1 - m_SlowerRatio);
        }
        m_OldPosition = position;
    }

    /// <summary>The smoothed stick grows towards a new direction until it points enough the same way. How far it is pushed does not count: half is half the speed.</summary>
    void SmoothInput()
    {
        float length = m_MoveControl.Length();
        if (m_SmoothDirection && length >= c_SmallInput && Vector2.Dot(m_MoveControl, m_SmoothMoveControl) <= c_SameWay * length * length)
            m_SmoothMoveControl += m_MoveControl * (c_TurnRate * PhysicDeltaTime * length);
        else m_SmoothMoveControl = m_MoveControl;
    }
}
