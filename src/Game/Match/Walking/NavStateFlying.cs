using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Hovers above whatever lies below, and rises in time for what lies ahead.</summary>
public sealed class NavStateFlying(Navigator navigator) : NavState(ENavState.Flying, navigator)
{
    const float c_Bob = 0.5f, c_Ahead = 3;

    public override void Enter()
    {
        base.Enter();
        if (m_Navigator.Walker is { } walker) walker.Walks = false;
    }

    public override void Exit()
    {
        base.Exit();
        if (m_Navigator.Walker is { } walker) walker.Walks = true;
    }

    public override void Update()
    {
        base.Update();
        var move = m_Navigator.MoveOff ? Vector3.Zero : Accelerate(m_Navigator.NavConf.MoveSpeedMax);
        float ground = GroundAt(Position) ?? 0;
        ground = Math.Max(ground, GroundAt(Position + m_Navigator.Forward * c_Ahead) ?? ground);
        float rise = ground + m_Navigator.NavConf.FlyingHeight + c_Bob * (float)Math.Cos(World.Clock.FixedTime) - Position.Y;
        Body.Velocity = move with { Y = Math.Clamp(rise, -m_Navigator.MaxSpeed, m_Navigator.MaxSpeed) };
    }

    static float? GroundAt(Vector3 point) => Cast.Down(point.Up(50), 100, AWMask.FlyOver, out var hit) ? hit.Point.Y : null;
}
