using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// A form that others bump into, or only notice when it is a trigger. It follows its object; with a
/// <see cref="RigidBody"/> on the same object, the object follows it. Moves, sizes, layers and switches are seen by the
/// next query.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>No form is thinner; the library cannot work with nothing.</summary>
    protected const float c_Thinnest = 0.001f;

    bool m_IsTrigger;
    Vector3 m_Center, m_Scale;
    PhysicsMaterial? m_Material;
    bool m_IsWaiting;

    /// <summary>Others are noticed but not stopped. At least one of two must belong to a body, or nobody hears of it.</summary>
    public bool IsTrigger
    {
        get => m_IsTrigger;
        set
        {
            if (m_IsTrigger == value) return;
            m_IsTrigger = value;
            Rejoin();
        }
    }

    /// <summary>Middle of the form in the object's space.</summary>
    public Vector3 Center
    {
        get => m_Center;
        set
        {
            m_Center = value;
            Rebuild();
        }
    }

    /// <summary>None is plain friction without bounce.</summary>
    public PhysicsMaterial? Material
    {
        get => m_Material;
        set
        {
            m_Material = value;
            ApplyMaterial();
        }
    }

    /// <summary>The body on this object or the nearest above it: what this collider belongs to.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>Corners of the box around it, along the world's axes. Empty while it is off.</summary>
    public (Vector3 Min, Vector3 Max) Bounds
    {
        get
        {
            if (Jitter == null) return default;
            Physics!.Settle();
            var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
            foreach (var shape in Jitter.Shapes)
            {
                if (!PairRules.IsSeen(shape, this)) continue;
                min = Vector3.Min(min, shape.WorldBoundingBox.Min.ToVector());
                max = Vector3.Max(max, shape.WorldBoundingBox.Max.ToVector());
            }
            return (min, max);
        }
    }

    /// <summary>In order of creation; decides every order that the library leaves to chance.</summary>
    internal int Id { get; private set; }

    internal PhysicsWorld? Physics { get; private set; }

    /// <summary>What carries the form: its own fixed body, or that of the <see cref="RigidBody"/> beside it.</summary>
    internal JitterBody? Jitter { get; private set; }

    internal bool IsCarried => Jitter != null && Body != null && ReferenceEquals(Body.Carried, this);

    /// <summary>The layer for which its present contacts were allowed.</summary>
    internal int SeenLayer { get; set; }

    internal uint LayerBit => 1u << Object.Layer;

    /// <summary>From the object's place to the middle of the form, not yet turned.</summary>
    internal Vector3 Offset => m_Center * Object.Scale;

    /// <summary>Looks the same however it is turned.</summary>
    internal virtual bool IsRound => false;

    /// <summary>The form at a size, its middle at the origin.</summary>
    internal abstract void AddShapes(JitterBody body, Vector3 scale);

    protected sealed override void OnCreate()
    {
        Physics = PhysicsWorld.Current;
        Id = Physics.NextId();
    }

    protected sealed override void OnEnabled() => Join();

    protected sealed override void OnDisabled()
    {
        Physics!.Touches.Leave(this);
        Part();
    }

    protected sealed override void OnDestroyed() => Physics!.Rules.Forget(this);

    protected internal sealed override void OnMoved()
    {
        if (Jitter == null || m_IsWaiting || IsCarried && Object.Scale == m_Scale) return;
        m_IsWaiting = true;
        Physics!.PlaceLater(this);
    }

    /// <summary>Takes the place of its object. Written only when something changed, for that costs as much as a sixtieth of a step.</summary>
    internal void Place()
    {
        m_IsWaiting = false;
        if (Jitter == null) return;
        if (Object.Scale != m_Scale) Rebuild();
        if (IsCarried) return;
        Body = Object.GetAbove<RigidBody>();
        var (position, rotation) = (Object.ToWorld(m_Center).ToJitter(), Object.Rotation.ToJitter());
        if (Jitter.Position != position) Jitter.Position = position;
        if (!IsRound && Jitter.Orientation != rotation) Jitter.Orientation = rotation;
    }

    /// <summary>Moves with the body beside it, or stands for itself.</summary>
    internal void Join()
    {
        m_Scale = Object.Scale;
        SeenLayer = Object.Layer;
        Body = Object.GetAbove<RigidBody>();
        if (!m_IsTrigger && Body is { Carried: null } beside && ReferenceEquals(beside.Object, Object) && beside.Carry(this) is { } carrier) Jitter = carrier;
        else
        {
            Jitter = Physics!.Jitter.CreateRigidBody();
            Jitter.Tag = this;
            Jitter.Position = Object.ToWorld(m_Center).ToJitter();
            Jitter.Orientation = Object.Rotation.ToJitter();
            AddShapes(Jitter, m_Scale);
            Jitter.MotionType = MotionType.Static;
        }
        ApplyMaterial();
        Physics!.Colliders.Add(this);
    }

    internal void Part()
    {
        if (Jitter == null) return;
        Physics!.Colliders.Remove(this);
        PhysicsWorld.LetGo(Jitter);
        if (IsCarried) Body!.Drop();
        else Physics.Jitter.Remove(Jitter);
        Jitter = null;
    }

    internal void Rejoin()
    {
        if (Jitter == null) return;
        Part();
        Join();
    }

    /// <summary>To be called after any change of the form.</summary>
    protected void Rebuild()
    {
        if (Jitter == null) return;
        m_Scale = Object.Scale;
        PhysicsWorld.LetGo(Jitter);
        Jitter.ClearShapes(MassInertiaUpdateMode.Preserve);
        if (IsCarried) Body!.Reshape();
        else
        {
            AddShapes(Jitter, m_Scale);
            Place();
        }
    }

    protected void AddShape(JitterBody body, RigidBodyShape shape) => body.AddShape(shape, MassInertiaUpdateMode.Preserve);

    /// <summary>A contact takes the larger values of its two sides when it begins; so what stands still has none.</summary>
    void ApplyMaterial()
    {
        if (Jitter == null) return;
        Jitter.Friction = IsCarried ? Body!.IsUpright ? 0 : m_Material.Live()?.Friction ?? PhysicsMaterial.c_Friction : 0;
        Jitter.Restitution = IsCarried ? m_Material.Live()?.Bounce ?? 0 : 0;
        if (IsCarried) Jitter.SetActivationState(true);
        foreach (var contact in Jitter.Contacts) contact.Handle.Data.Friction = Math.Max(contact.Body1.Friction, contact.Body2.Friction);
    }
}
