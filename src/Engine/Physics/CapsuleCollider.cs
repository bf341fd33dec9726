using System.Numerics;
using Jitter2.Collision.Shapes;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

/// <summary>An upright cylinder with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    float m_Radius = 0.5f, m_Height = 2;

    public float Radius
    {
        get => m_Radius;
        set
        {
            m_Radius = value;
            Rebuild();
        }
    }

    /// <summary>From end to end; a ball when it is no more than twice the radius.</summary>
    public float Height
    {
        get => m_Height;
        set
        {
            m_Height = value;
            Rebuild();
        }
    }

    internal override void AddShapes(JitterBody body, Vector3 scale)
    {
        var (radius, height) = Measures(scale);
        AddShape(body, new CapsuleShape(radius, Math.Max(0, height - 2 * radius)));
    }

    internal (float Radius, float Height) Measures(Vector3 scale) =>
        (Math.Max(c_Thinnest, m_Radius * Math.Max(Math.Abs(scale.X), Math.Abs(scale.Z))), m_Height * Math.Abs(scale.Y));
}
