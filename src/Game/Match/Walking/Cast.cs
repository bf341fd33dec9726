using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Match.Walking;

/// <summary>Short forms of the rays by which characters feel their way.</summary>
static class Cast
{
    const float c_AboveGround = 0.3f;

    /// <summary>What only notices is no ground: triggers count where others than the ground are looked for.</summary>
    public static bool Ray(Vector3 from, Vector3 direction, float length, uint mask, out PhysicsHit hit) =>
        PhysicsWorld.Current.Ray(from, direction, length, mask, out hit, triggers: (mask & ~AWMask.Ground) != 0);

    public static bool Down(Vector3 from, float length, uint mask, out PhysicsHit hit) => Ray(from, -Vector3.UnitY, length, mask, out hit);

    public static bool Down(Vector3 from, float length, uint mask) => Down(from, length, mask, out _);

    public static Vector3 Up(this Vector3 point, float by) => point with { Y = point.Y + by };

    /// <summary>Where things are put down that come to a point. False, and the point itself, where there is no ground near it.</summary>
    public static bool AboveGround(Vector3 point, out Vector3 above)
    {
        bool isThere = Down(point.Up(5), 10, AWMask.FlyOver, out var ground);
        above = isThere ? ground.Point.Up(c_AboveGround) : point;
        return isThere;
    }

    /// <summary>A point moved onto what lies below or above it; unchanged where there is nothing.</summary>
    public static Vector3 OntoSurface(Vector3 point, uint mask) => Down(point.Up(10), 30, mask, out var hit) ? hit.Point : point;
}
