using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Lets physics move its object: it falls, is pushed and takes the first solid collider of its object with it. Writing the
/// object's placement moves it there at once. Switched off it rests where it is.
/// </summary>
public class RigidBody : Component
{
    JVector m_SeenPosition;
    JQuaternion m_SeenRotation;
    Vector3 m_Velocity, m_Spin;
    bool m_IsKinematic, m_IsWaiting, m_IsWriting;

    public float Mass { get; set { field = Math.Max(0.001f, value); Apply(); } } = 1;

    public bool UsesGravity { get; set { field = value; Apply(); } } = true;

    /// <summary>
    /// Moved by its object's placement alone, and never stopped. Its velocity is kept for the time after.
    /// </summary>
    public bool IsKinematic
    {
        get => m_IsKinematic;
        set
        {
            if (m_IsKinematic == value) return;
            (m_Velocity, m_Spin) = (Velocity, Spin);
            m_IsKinematic = value;
            Apply();
            if (Jitter == null) return;
            PhysicsWorld.LetGo(Jitter);
            Launch();
        }
    }

    /// <summary>Stays upright, or however it is placed.</summary>
    public bool KeepsRotation { get; set { field = value; Apply(); } }

    /// <summary>Never passes through thin walls, whatever its speed. Costs a quarter more for each.</summary>
    public bool IsFast { get; set { field = value; Apply(); } }

    /// <summary>Share of the speed lost in a step.</summary>
    public float Damping { get; set { field = value; Apply(); } } = 0.002f;

    /// <summary>Share of the spin lost in a step. Less lets balls roll on for long.</summary>
    public float SpinDamping { get; set { field = value; Apply(); } } = 0.05f;

    /// <summary>Units a second. Written values hold from the next step on, also for a kinematic body once it is released.</summary>
    [NotSetting]
    public Vector3 Velocity
    {
        get => Jitter == null || m_IsKinematic ? m_Velocity : Jitter.Velocity.ToVector();
        set
        {
            m_Velocity = value;
            if (Jitter != null && !m_IsKinematic) Launch();
        }
    }

    /// <summary>Radians a second about each axis.</summary>
    [NotSetting]
    public Vector3 Spin
    {
        get => Jitter == null || m_IsKinematic ? m_Spin : Jitter.AngularVelocity.ToVector();
        set
        {
            m_Spin = value;
            if (Jitter != null && !m_IsKinematic) Jitter.AngularVelocity = value.ToJitter();
        }
    }

    /// <summary>Stands so still that it costs nothing, until something touches or moves it.</summary>
    public bool IsAsleep => Jitter is { IsActive: false };

    /// <summary>A push: the heavier the body, the less it takes up. Kinematic bodies do not feel it.</summary>
    public void Push(Vector3 impulse) => AddVelocity(impulse / Mass);

    /// <summary>Changes the velocity at once, whatever the mass. Kinematic bodies do not feel it.</summary>
    public void AddVelocity(Vector3 change)
    {
        if (!m_IsKinematic) Velocity += change;
    }

    /// <summary>Changes the spin at once. Kinematic bodies do not feel it.</summary>
    public void AddSpin(Vector3 change)
    {
        if (!m_IsKinematic) Spin += change;
    }

    internal JitterBody? Jitter { get; private set; }
    internal PhysicsWorld Physics { get; private set; } = null!;

    /// <summary>The collider that moves with it.</summary>
    internal Collider? Carried { get; private set; }

    /// <summary>A character: slides off all that is steep, and others do not stand on it.</summary>
    internal virtual bool IsUpright => false;

    protected sealed override void OnEnabled()
    {
        Physics = PhysicsWorld.Current;
        Jitter = Physics.Jitter.CreateRigidBody();
        (m_SeenPosition, m_SeenRotation) = (Jitter.Position, Jitter.Orientation);
        // A body moves its object before those below it move theirs.
        int below = Physics.Bodies.FindIndex(b => b.Object.IsBelow(Object));
        Physics.Bodies.Insert(below >= 0 ? below : Physics.Bodies.Count, this);
        foreach (var c in Object.Components)
            if (c is Collider { Jitter: not null, IsTrigger: false } collider) collider.Rejoin();
        foreach (var c in Object.GetAll<Collider>()) Physics.PlaceLater(c); // they belong to this body now
        Apply();
        Place();
    }

    protected sealed override void OnDisabled()
    {
        (m_Velocity, m_Spin) = (Vector3.Zero, Vector3.Zero);
        var (jitter, carried) = (Jitter!, Carried);
        PhysicsWorld.LetGo(jitter);
        carried.Live()?.Part();
        Jitter = null;
        Physics.Bodies.Remove(this);
        Physics.Jitter.Remove(jitter);
        if (carried is { EnabledInHierarchy: true }) carried.Join();
    }

    protected internal sealed override void OnMoved()
    {
        if (Jitter == null || m_IsWriting || m_IsWaiting) return;
        m_IsWaiting = true;
        Physics.PlaceLater(this);
    }

    /// <summary>Takes a collider along; none while this is off.</summary>
    internal JitterBody? Carry(Collider collider)
    {
        if (Jitter == null) return null;
        Carried = collider;
        Jitter.Tag = collider;
        Reshape();
        return Jitter;
    }

    /// <summary>The collider is off; without it the body goes on and meets nothing.</summary>
    internal void Drop()
    {
        Jitter!.ClearShapes(MassInertiaUpdateMode.Preserve);
        Jitter.Tag = null;
        Carried = null;
    }

    internal void Reshape()
    {
        AddShapes(Carried!, Jitter!);
        Apply();
        Place();
    }

    private protected virtual void AddShapes(Collider collider, JitterBody body) => collider.AddShapes(body, Object.Scale);

    /// <summary>From the object's place to the middle of the form, not yet turned.</summary>
    private protected virtual Vector3 Offset => Carried.Live()?.Offset ?? Vector3.Zero;

    /// <summary>Takes over the object's placement, if it is another one than physics gave it.</summary>
    internal void Place()
    {
        m_IsWaiting = false;
        if (Jitter == null) return;
        var rotation = Object.Rotation;
        var (position, turn) = ((Object.Position + Vector3.Transform(Offset, rotation)).ToJitter(), rotation.ToJitter());
        if (position != m_SeenPosition) Jitter.Position = m_SeenPosition = position;
        if (!IsUpright && turn != m_SeenRotation) Jitter.Orientation = m_SeenRotation = turn;
        if (!m_IsKinematic) Jitter.SetActivationState(true);
    }

    internal virtual void BeforeStep(float seconds) { }

    /// <summary>The object goes where physics has moved the body.</summary>
    internal virtual void AfterStep()
    {
        if (m_IsKinematic || !Jitter!.IsActive) return;
        m_IsWriting = true;
        var rotation = IsUpright ? Object.Rotation : Jitter.Orientation.ToQuaternion();
        var position = Jitter.Position.ToVector() - Vector3.Transform(Offset, rotation);
        if (IsUpright) Object.Position = position;
        else Object.Place(position, rotation);
        // What is read back may differ by a hair; only what others write from now on is a move.
        rotation = Object.Rotation;
        m_SeenPosition = (Object.Position + Vector3.Transform(Offset, rotation)).ToJitter();
        m_SeenRotation = rotation.ToJitter();
        m_IsWriting = false;
    }

    void Launch()
    {
        Jitter!.Velocity = m_IsKinematic ? JVector.Zero : m_Velocity.ToJitter();
        Jitter.AngularVelocity = m_IsKinematic ? JVector.Zero : m_Spin.ToJitter();
    }

    void Apply()
    {
        if (Jitter == null) return;
        var motion = m_IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        if (Jitter.MotionType != motion) Jitter.MotionType = motion;
        Jitter.AllowedMotion = KeepsRotation || IsUpright ? MotionAxes.Linear : MotionAxes.All;
        Jitter.AffectedByGravity = UsesGravity && !IsUpright;
        Jitter.Damping = IsUpright ? (0, 0) : (Damping, SpinDamping);
        Jitter.EnableCcd = IsFast;
        if (Jitter.Shapes.Count > 0 && Carried is not MeshCollider) Jitter.SetMassInertia(Mass);
    }
}
