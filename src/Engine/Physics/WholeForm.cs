using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// A character from head to feet, as triggers and questions meet it. What bumps into things is the shorter form beside it.
/// </summary>
sealed class WholeForm(float radius, float length, JVector offset) : TransformedShape(new CapsuleShape(radius, length), offset)
{
    /// <summary>Whether a ball reaches into it. Characters stand upright, so this is quick.</summary>
    public bool Reaches(in JVector center, float ballRadius)
    {
        var from = center - RigidBody.Position - Translation;
        from.Y -= Math.Clamp(from.Y, -length / 2, length / 2);
        return from.LengthSquared() <= (radius + ballRadius) * (radius + ballRadius);
    }
}
