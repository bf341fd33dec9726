/*
 * Stores position, rotation and scale relative to the parent and derives the world values from
 * them. The local setters go through Touch, which marks this object and those below it as moved
 * and tells their components. WorldMatrix rebuilds its cached matrix at the next read and fetches
 * the parent's on the way, while Rotation and Scale climb the parents at each read. The world
 * setters convert into the parent's space and then use the local setters.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

namespace PawBrawl.Engine;

/// <summary>
/// Placement. Right-handed, y up, objects face +z; a positive turn about y goes from +z to +x. Angles are degrees.
/// </summary>
public sealed partial class SceneObject
{
    static readonly ConcurrentDictionary<Type, bool> s_WantsMoves = new();
    static readonly ConcurrentDictionary<Type, bool> s_WantsTree = new();

    Vector3 m_LocalPosition;
    Quaternion m_LocalRotation = Quaternion.Identity;
    Vector3 m_LocalScale = Vector3.One;
    Matrix4x4 m_World = Matrix4x4.Identity;
    bool m_Moved = true;
    /// <summary>
    /// Set when a component that overrides OnMoved is added, and not cleared when it leaves; it
    /// spares other objects the calls.
    /// </summary>
    bool m_HasMoveHooks;

    public Vector3 LocalPosition { get => m_LocalPosition; set { m_LocalPosition = value; Touch(); } }
    public Quaternion LocalRotation { get => m_LocalRotation; set { m_LocalRotation = value; Touch(); } }
    public Vector3 LocalScale { get => m_LocalScale; set { m_LocalScale = value; Touch(); } }

    /// <summary>Pitch, yaw and roll; applied roll first, yaw last.</summary>
    public Vector3 LocalAngles { get => m_LocalRotation.ToAngles(); set => LocalRotation = Angles.ToRotation(value); }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = m_Parent != null ? m_Parent.ToLocal(value) : value;
    }

    public Quaternion Rotation
    {
        get => m_Parent != null ? Quaternion.Normalize(m_Parent.Rotation * m_LocalRotation) : m_LocalRotation;
        // Takes the parent's turn out of the wanted one: under a parent with yaw 90, a world yaw
        // of 120 becomes a local yaw of 30.
        set => LocalRotation = m_Parent != null ? Quaternion.Normalize(Quaternion.Inverse(m_Parent.Rotation) * value) : value;
    }

    /// <summary>World size; exact as long as no turned object stands below an unevenly scaled one.</summary>
    public Vector3 Scale
    {
        get => m_Parent != null ? m_Parent.Scale * m_LocalScale : m_LocalScale;
        set => LocalScale = m_Parent != null ? Divide(value, m_Parent.Scale) : value;
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    /// <summary>The object's own right hand, as seen when looking along <see cref="Forward"/>.</summary>
    public Vector3 Right => Vector3.Transform(-Vector3.UnitX, Rotation);

    /// <summary>From this object's space to the world's, for row vectors.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (!m_Moved) return m_World;
            // With row vectors the factors apply from left to right: scale, turn, shift, then the
            // parent. A local x of 1 under an unturned parent at x 5 with scale 2 ends at 1 * 2 +
            // 5 = 7.
            m_World = Matrix4x4.CreateScale(m_LocalScale) * Matrix4x4.CreateFromQuaternion(m_LocalRotation);
            m_World.Translation = m_LocalPosition;
            if (m_Parent != null) m_World *= m_Parent.WorldMatrix;
            m_Moved = false;
            return m_World;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);

    /// <summary>
    /// A matrix without an inverse, as with a scale of 0, gives the zero vector.
    /// </summary>
    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    public void Place(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Scale = scale;
        Place(position, rotation);
    }

    /// <summary>Turns to face a point, head up.</summary>
    public void LookAt(Vector3 target)
    {
        var direction = target - Position;
        // A target within a millionth of a unit gives no usable direction, so the rotation stays
        // as it is.
        if (direction.LengthSquared() > 1e-12f) Rotation = Angles.Facing(direction);
    }

    void Touch()
    {
        // Below an object marked as moved, the others are marked too, because reading a child's
        // matrix also reads and clears its parent's. So the walk can stop here, and OnMoved comes
        // once until the next read.
        if (m_Moved) return;
        m_Moved = true;
        if (m_HasMoveHooks)
            foreach (var c in m_Components) c.OnMoved();
        foreach (var child in m_Children) child.Touch();
    }

    static bool WantsMoves(Component c) => s_WantsMoves.GetOrAdd(c.GetType(), static type => Overrides(type, "OnMoved"));

    static bool WantsTree(Component c) =>
        s_WantsTree.GetOrAdd(c.GetType(), static type => Overrides(type, "OnParentChanged") || Overrides(type, "OnChildrenChanged"));

    static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);

    /// <summary>
    /// An axis on which the divisor is 0 gives 0 instead of infinity or NaN: 6 / 2 is 3, 6 / 0 is
    /// 0.
    /// </summary>
    static Vector3 Divide(Vector3 a, Vector3 b) => new(b.X != 0 ? a.X / b.X : 0, b.Y != 0 ? a.Y / b.Y : 0, b.Z != 0 ? a.Z / b.Z : 0);
}
