using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Climbs out of the water: straight up beside the border, then onto it.</summary>
public sealed class NavStateFromWaterToPoolBorder(Navigator navigator) : NavState(ENavState.FromWaterToPoolBorder, navigator)
{
    /// <summary>Units a second.</summary>
    const float c_SpeedToReachY = 4, c_SpeedToReachXZ = 6;
    const float c_OntoTheBorder = 0.5f, c_HighEnough = 0.05f, c_AboveGround = 0.1f;
    const int c_Rays = 8;

    Vector3 m_SurfacePoint, m_CurrentPosition;
    float m_TimeToReach;
    bool m_Reached;

    public Vector3 SurfacePoint { set => m_SurfacePoint = value; }

    public override void Enter()
    {
        base.Enter();
        m_TimeToReach = -1;
        m_Reached = false;
        m_CurrentPosition = Position;
        m_SurfacePoint += (m_SurfacePoint - m_CurrentPosition).NoY().NormalizedSafe() * c_OntoTheBorder;
        m_SurfacePoint = FoundSurfaceAt(m_SurfacePoint, c_OntoTheBorder).Up(c_AboveGround);
        m_Navigator.Face(m_SurfacePoint - m_CurrentPosition);
        Body.Velocity = Vector3.Zero;
        m_Navigator.CurrentSpeed = 0;
    }

    public override void Exit()
    {
        base.Exit();
        Body.Velocity = Vector3.Zero;
        m_Navigator.CurrentSpeed = m_Navigator.NavConf.MoveSpeedMax / 2;
    }

    public override void Update()
    {
        base.Update();
        if (m_Reached) return;
        if (m_CurrentPosition.Y < m_SurfacePoint.Y - c_HighEnough) m_CurrentPosition.Y = Math.Min(m_SurfacePoint.Y, m_CurrentPosition.Y + c_SpeedToReachY * DeltaTime);
        else Glide();
        Body.Velocity = Vector3.Zero;
        Body.Teleport(m_CurrentPosition);
    }

    void Glide()
    {
        var way = m_SurfacePoint - m_CurrentPosition;
        if (m_TimeToReach < 0) m_TimeToReach = way.NoY().Length() / c_SpeedToReachXZ;
        m_CurrentPosition += way.NormalizedSafe() * Math.Min(way.Length(), c_SpeedToReachXZ * DeltaTime);
        m_Navigator.CurrentSpeed = c_SpeedToReachXZ;
        m_TimeToReach -= DeltaTime;
        if (m_TimeToReach >= 0) return;
        m_Reached = true;
        m_Navigator.NavStateMachine.ChangeState(ENavState.Grounded);
    }

    /// <summary>The point at the height of the highest ground around it.</summary>
    static Vector3 FoundSurfaceAt(Vector3 point, float radius)
    {
        float highest = float.MinValue;
        for (int i = 0; i < c_Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / c_Rays);
            if (Cast.Down(point.Up(2) + new Vector3(cos, 0, sin) * radius, 3, AWMask.Ground, out var hit)) highest = Math.Max(highest, hit.Point.Y);
        }
        return point with { Y = highest > float.MinValue ? highest : point.Y + 2 };
    }
}
