using System.Numerics;
using Jitter2.LinearMath;

namespace PawBrawl.Engine.Physics;

/// <summary>Between our vectors and those of the physics library.</summary>
static class JitterMath
{
    public static bool IsReal(this Vector3 v) => float.IsFinite(v.X + v.Y + v.Z);

    /// <exception cref="ArithmeticException">One value that is no number would spoil the whole world.</exception>
    public static JVector ToJitter(this Vector3 v) =>
        v.IsReal() ? new(v.X, v.Y, v.Z) : throw new ArithmeticException($"{v} is neither a place nor a velocity.");

    public static Vector3 ToVector(this in JVector v) => new(v.X, v.Y, v.Z);
    public static JQuaternion ToJitter(this Quaternion q) => new(q.X, q.Y, q.Z, q.W);
    public static Quaternion ToQuaternion(this in JQuaternion q) => new(q.X, q.Y, q.Z, q.W);
}
