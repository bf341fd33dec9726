using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Floats on the surface, and climbs out where a border or a beach lies ahead.</summary>
public sealed class NavStateSwiming(Navigator navigator) : NavState(ENavState.Swiming, navigator)
{
    /// <summary>How deep the feet must be to swim, and where they hang while it does.</summary>
    public const float c_SwimsFrom = 0.4f, c_Draught = 0.6f;

    const int c_RefreshSurfaceLimiter = 10;
    const float c_WalkableNormal = 0.7f;

    float? m_SurfaceY;
    int m_LimiterProgress;

    public override void Enter()
    {
        base.Enter();
        m_SurfaceY = GetSurfaceY();
        m_LimiterProgress = 0;
        Swim(true);
    }

    public override void Exit()
    {
        base.Exit();
        Swim(false);
    }

    public override void Update()
    {
        base.Update();
        if (m_LimiterProgress++ == c_RefreshSurfaceLimiter) (m_SurfaceY, m_LimiterProgress) = (GetSurfaceY(), 0);
        if (m_SurfaceY is not { } surface)
        {
            m_Navigator.NavStateMachine.ChangeState(ENavState.Grounded);
            return;
        }
        DetectPoolBorder(surface);
        var move = m_Navigator.MoveOff ? Vector3.Zero : Accelerate(m_Navigator.SwimSpeedMax);
        Body.Velocity = move with { Y = Body.Velocity.Y };
        m_Navigator.Walker.Live()?.Float(surface, c_Draught);
        DetectGround(surface);
    }

    void Swim(bool swims)
    {
        m_Navigator.Animator.Live()?.SetBool("Swim", swims);
        m_Navigator.IsSwimming = swims;
        m_Navigator.Grounded = false;
        // The world's gravity pulls it down, the water carries it.
        if (m_Navigator.Walker is { } walker) (walker.Walks, walker.UsesGravity) = (!swims, swims);
    }

    /// <summary>None where ground covers the water.</summary>
    float? GetSurfaceY()
    {
        if (!Cast.Down(Position.Up(100), 102, AWMask.Swimable, out var water)) return null;
        return Cast.Down(Position.Up(10), 12, AWMask.Ground, out var ground) && ground.Point.Y > water.Point.Y ? null : water.Point.Y;
    }

    void DetectPoolBorder(float surface)
    {
        if (!m_Navigator.isMovingFromControl() || Cast.Ray(Position.Up(0.5f), m_Navigator.Forward, 2, AWMask.NotReachable, out _)) return;
        if (!Cast.Down((Position + m_Navigator.Forward).Up(2.5f), 2.5f, AWMask.Ground, out var hit) || hit.Point.Y < surface) return;
        if (hit.Normal.Y > c_WalkableNormal) m_Navigator.getOutWater(hit.Point);
    }

    /// <summary>Shallow enough to stand. Its feet hang below a beach that it swims onto, so the ground is felt from above.</summary>
    void DetectGround(float surface)
    {
        if (Cast.Down(Position with { Y = surface + 0.5f }, 0.5f + c_SwimsFrom, AWMask.Ground)) m_Navigator.NavStateMachine.ChangeState(ENavState.Grounded);
    }
}
