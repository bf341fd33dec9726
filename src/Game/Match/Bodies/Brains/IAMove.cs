using System.Numerics;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>
/// Moves a character as a player's stick would: towards a point or an object, round obstacles, and on when it is stuck.
/// </summary>
public sealed partial class IAMove : TQObject
{
    const float c_DefaultTolerenceDistance = 0.5f, c_SlowsFrom = 5;
    const float c_SlowTurn = 2, c_TurnGrows = 10;
    const float c_SteadyAngle = 70, c_SteadyTime = 0.3f;

    Navigator m_Navigator = null!;
    RigidBodyWrapper m_RigidBody = null!;
    Vector3? m_ToFollow_P0;
    SceneObject? m_ToFollow_T0;
    float? m_ToleranceDistance;
    Vector2 m_Move, m_StabilizedPosToFollow2D, m_OldPos;
    float m_DeltaTime, m_RotFactor = c_SlowTurn, m_StabilisationTimeProgress, m_StabilisationAngle;
    bool m_IsMoving, m_Stoped, m_SetsOut;

    /// <summary>At every step while it is there.</summary>
    public event Action? OnPositionReached;

    public Navigator Navigator => m_Navigator;

    /// <summary>Where its direction goes instead of the navigator: to the stick, for who plays with a player's controls.</summary>
    public Action<Vector2>? Steer { get; set; }

    public IAMove Init(Navigator navigator)
    {
        m_Navigator = navigator;
        m_RigidBody = navigator.RigidBody;
        if (navigator.IsValid("BuddyIA navigator") & m_RigidBody.IsValid("BuddyIA rigidBody")) m_StabilizedPosToFollow2D = m_RigidBody.Position.XZ();
        return this;
    }

    /// <param name="tolerance">How near is there; half a unit without it.</param>
    public void FollowP0(SceneObject? target, float? tolerance = null) => Follow(null, target, tolerance);
    public void FollowP0(Vector3 target, float? tolerance = null) => Follow(target, null, tolerance);

    /// <summary>Turns to its next place at once, instead of running on to the last one while it turns.</summary>
    public void SetOut() => m_SetsOut = true;

    public void Stop(bool stopVelocity)
    {
        m_SetsOut = false;
        if (m_Stoped) return;
        m_ToFollow_P0 = null;
        m_ToFollow_T0 = null;
        m_Stoped = true;
        StopMoving(stopVelocity);
    }

    public void StopMoving(bool stopVelocity)
    {
        if (m_IsMoving) Push(Vector2.Zero, false);
        if (stopVelocity) m_RigidBody.Velocity = Vector3.Zero;
        m_IsMoving = false;
    }

    public void FireUpdate(float deltaTime)
    {
        m_DeltaTime = deltaTime;
        var target = m_ToFollow_P0 ?? m_ToFollow_T0.Live()?.Position;
        if (m_Stoped || target is not { } to)
        {
            StopMoving(false);
            return;
        }
        HopFree(to);
        GoTo(Steady(WayPoint(to)));
    }

    void Follow(Vector3? point, SceneObject? target, float? tolerance)
    {
        (m_ToFollow_P0, m_ToFollow_T0, m_ToleranceDistance) = (point, target, tolerance);
        m_Stoped = false;
    }

    void GoTo(Vector2 to)
    {
        var way = to - m_RigidBody.Position.XZ();
        float distance = way.Length();
        if (distance < (m_ToleranceDistance ?? c_DefaultTolerenceDistance))
        {
            OnPositionReached?.Invoke();
            StopMoving(false);
            return;
        }
        m_IsMoving = true;
        var wanted = way.NormalizedSafe() * Math.Min(distance / c_SlowsFrom, 1);
        m_Move += (wanted - m_Move) * (m_SetsOut ? 1 : Math.Clamp(m_DeltaTime * TurnRate(to), 0, 1));
        m_SetsOut = false;
        Push(m_Move, true);
    }

    void Push(Vector2 direction, bool cinematicMove)
    {
        if (Steer != null) Steer(direction);
        else m_Navigator.SetMoveControl(direction, cinematicMove);
    }

    /// <summary>A new target is turned to slowly, a steady one ever more quickly.</summary>
    float TurnRate(Vector2 to)
    {
        if (Vector2.DistanceSquared(to, m_OldPos) < 1e-10f) m_RotFactor += c_TurnGrows * m_DeltaTime;
        else (m_OldPos, m_RotFactor) = (to, c_SlowTurn);
        return m_RotFactor;
    }

    /// <summary>A target that jumps to and fro is not run after until its direction has held for a moment.</summary>
    Vector2 Steady(Vector3 to)
    {
        var position = m_RigidBody.Position.XZ();
        if (IsOnPath || m_SetsOut) return m_StabilizedPosToFollow2D = to.XZ();
        var way = to.XZ() - position;
        if (way.Length() < 0.5f) return m_StabilizedPosToFollow2D;
        float angle = MathF.Atan2(way.Y, way.X) * Angles.ToDegrees;
        if (Math.Abs(angle - m_StabilisationAngle) >= c_SteadyAngle) m_StabilisationTimeProgress = 0;
        else if ((m_StabilisationTimeProgress += m_DeltaTime) > c_SteadyTime) m_StabilizedPosToFollow2D = to.XZ();
        m_StabilisationAngle = angle;
        return m_StabilizedPosToFollow2D;
    }
}
