using System.Numerics;
using Jitter2.Dynamics.Constraints;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Hangs the body on this object from another one, as an arm from a shoulder. The two no longer bump into each other.
/// </summary>
[UpdateOrder(-1)]
public sealed class Joint : Component
{
    BallSocket? m_Socket;
    ConeLimit? m_Limit;

    /// <summary>None for the nearest body above this object.</summary>
    public RigidBody? To { get; set; }

    /// <summary>The point around which it turns, in this object's space.</summary>
    public Vector3 Anchor { get; set; }

    /// <summary>Where the limb points at rest, in this object's space.</summary>
    public Vector3 Axis { get; set; } = -Vector3.UnitY;

    /// <summary>Degrees by which it can swing away from that.</summary>
    public float Swing { get; set; } = 70;

    protected override void OnEnabled() => PhysicsWorld.Current.Joints.Add(this);

    protected override void OnDisabled()
    {
        var physics = PhysicsWorld.Current;
        physics.Joints.Remove(this);
        if (m_Socket is { IsValid: true }) physics.Jitter.Remove(m_Socket);
        if (m_Limit is { IsValid: true }) physics.Jitter.Remove(m_Limit);
    }

    /// <summary>Before each step: bodies come and go, and their joints with them.</summary>
    internal void Connect(PhysicsWorld physics)
    {
        if (m_Socket is { IsValid: true }) return;
        var to = To.Live() ?? Object.Parent.Live()?.GetAbove<RigidBody>();
        if (Get<RigidBody>() is not { Jitter: { } limb } body || to is not { Jitter: { } trunk }) return;
        m_Socket = physics.Jitter.CreateConstraint<BallSocket>(trunk, limb);
        m_Socket.Initialize(Object.ToWorld(Anchor).ToJitter());
        m_Limit = physics.Jitter.CreateConstraint<ConeLimit>(trunk, limb);
        m_Limit.Initialize(Vector3.Normalize(Vector3.Transform(Axis, Object.Rotation)).ToJitter(), AngularLimit.FromDegree(0, Swing));
        if (body.Carried is { } a && to.Carried is { } b) physics.Ignore(a, b);
    }
}
