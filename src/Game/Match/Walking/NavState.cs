using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>A way of moving. Runs once for each fixed step and writes the body's velocity.</summary>
public abstract class NavState(ENavState reference, Navigator navigator) : FSMState(reference)
{
    protected const float c_NoInput = 0.01f, c_SlowestWalk = 0.4f;

    protected readonly Navigator m_Navigator = navigator;

    /// <summary>The last way it went: along this it comes to a stop.</summary>
    protected Vector3 m_OldDirection;

    protected RigidBodyWrapper Body => m_Navigator.RigidBody;
    protected Vector3 Position => m_Navigator.RigidBody.Position;
    protected float DeltaTime => m_Navigator.PhysicDeltaTime;

    /// <summary>Speeds up to what the stick asks for, or slows down, and gives the way of one second.</summary>
    protected Vector3 Accelerate(float maxSpeed)
    {
        var conf = m_Navigator.NavConf;
        var control = m_Navigator.GetMoveControl();
        float length = control.Length();
        if (length > c_NoInput)
        {
            m_Navigator.CurrentSpeed = Math.Min(maxSpeed * Math.Max(length, c_SlowestWalk), m_Navigator.CurrentSpeed + conf.MoveSpeedAcc * DeltaTime);
            m_OldDirection = control.ToVector3XZ() / length;
            if (m_Navigator.ControlAngle) m_Navigator.Face(m_OldDirection);
        }
        else m_Navigator.CurrentSpeed = Math.Max(0, m_Navigator.CurrentSpeed - conf.MoveSpeedDec * DeltaTime);
        return m_OldDirection * m_Navigator.CurrentSpeed;
    }

    /// <summary>Deep enough in water to swim.</summary>
    protected bool IsInDeepWater() =>
        Cast.Down(Position.Up(10), 11, AWMask.Swimable, out var water) && Position.Y <= water.Point.Y - NavStateSwiming.c_SwimsFrom;
}
