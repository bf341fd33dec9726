using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Match.Walking;

/// <summary>
/// One body for whoever moves a character, whether only this program simulates it or a match replicates it: places and
/// turns go through the networked body while that is in use, speeds always to the body itself.
/// </summary>
public sealed class RigidBodyWrapper(RigidBody? rigidbody)
{
    readonly RigidBody? m_Rigidbody = rigidbody;
    NetworkRigidbody? m_NetworkRigidbody;

    public NetworkRigidbody? NetworkRigidbody => m_NetworkRigidbody;

    NetworkRigidbody? InUse => m_NetworkRigidbody is { EnabledInHierarchy: true } ? m_NetworkRigidbody : null;

    public void SetNetworkRigidbody(NetworkRigidbody? networkRigidbody) => m_NetworkRigidbody = networkRigidbody;

    /// <summary>At the feet.</summary>
    public Vector3 Position
    {
        get => InUse.Live()?.Position ?? m_Rigidbody.Live()?.Object.Position ?? Vector3.Zero;
        set
        {
            if (InUse is { } networked) networked.Position = value;
            else if (m_Rigidbody is { IsDestroyed: false } body) body.Object.Position = value;
        }
    }

    public Quaternion Rotation
    {
        get => InUse.Live()?.Rotation ?? m_Rigidbody.Live()?.Object.Rotation ?? Quaternion.Identity;
        set
        {
            if (InUse is { } networked) networked.TeleportToRotation(value);
            else if (m_Rigidbody is { IsDestroyed: false } body) body.Object.Rotation = value;
        }
    }

    /// <summary>Dropped while the body is kinematic.</summary>
    public Vector3 Velocity
    {
        get => m_Rigidbody.Live()?.Velocity ?? Vector3.Zero;
        set { if (m_Rigidbody is { IsDestroyed: false, IsKinematic: false } body) body.Velocity = value; }
    }

    public bool IsKinematic
    {
        get => Simulated is { IsKinematic: true };
        set { if (Simulated is { IsDestroyed: false } body) body.IsKinematic = value; }
    }

    public SceneObject? Transform => (InUse.Live()?.Object).Live() ?? m_Rigidbody.Live()?.Object;

    /// <summary>Where it is seen, between two steps.</summary>
    public Vector3 InterpolateBodyPosition => (InUse.Live()?.InterpolationTarget).Live()?.Position ?? m_Rigidbody.Live()?.Object.Position ?? Vector3.Zero;

    RigidBody? Simulated => (InUse.Live()?.Rigidbody).Live() ?? m_Rigidbody;

    public void Teleport(Vector3 position)
    {
        if (InUse is { } networked) networked.TeleportToPosition(position);
        else if (m_Rigidbody is { IsDestroyed: false } body) body.Object.Position = position;
    }

    /// <summary>Changes the velocity at once, whatever the mass. A kinematic body does not feel it.</summary>
    public void AddVelocity(Vector3 change) => ((m_NetworkRigidbody.Live()?.Rigidbody).Live() ?? m_Rigidbody).Live()?.AddVelocity(change);

    /// <summary>Turns about the vertical axis to look along a direction.</summary>
    public void Face(Vector3 direction)
    {
        if (direction.NoY().LengthSquared() > 1e-8f) Rotation = Angles.Facing(direction.NoY());
    }
}
