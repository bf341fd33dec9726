/*
 * Gives the body a round Jitter shape sized by its radius and the object's scale; setting the
 * radius rebuilds it.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

public sealed class SphereCollider : Collider
{
    float m_Radius = 0.5f;

    /// <summary>In the object's space; the largest side of an uneven scale counts.</summary>
    public float Radius
    {
        get => m_Radius;
        set
        {
            m_Radius = value;
            Rebuild();
        }
    }

    internal override bool IsRound => true;

    internal override void AddShapes(JitterBody body, Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        // Radius 0.5 under scale (1, -3, 2) gives 1.5; c_Thinnest is the lower bound, even at
        // scale zero.
        AddShape(body, new SphereShape(Math.Max(c_Thinnest, m_Radius * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)))));
    }
}
