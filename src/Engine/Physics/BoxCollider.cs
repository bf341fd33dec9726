/*
 * Gives a collider the form of a box, made anew from its edges and the object's scale whenever
 * either changes.
 */
using System.Numerics;
using Jitter2.Collision.Shapes;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

public sealed class BoxCollider : Collider
{
    Vector3 m_Size = Vector3.One;

    /// <summary>Whole edges, in the object's space.</summary>
    public Vector3 Size
    {
        get => m_Size;
        set
        {
            m_Size = value;
            // Does nothing while the collider is off; Join reads the size later.
            Rebuild();
        }
    }

    /// <summary>
    /// Mirrored scales count as positive, and each edge has a floor: size (2, 0, 1) at scale (-1,
    /// 1, 1) gives (2, 0.001, 1).
    /// </summary>
    internal override void AddShapes(JitterBody body, Vector3 scale) =>
        AddShape(body, new BoxShape(Vector3.Max(Vector3.Abs(m_Size * scale), new Vector3(c_Thinnest)).ToJitter()));
}
