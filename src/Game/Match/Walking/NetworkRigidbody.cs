using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Physics;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Walking;

/// <summary>
/// A body that the host simulates. Other peers see it a little later, moving evenly between what they were told; where it
/// was put elsewhere it jumps.
/// </summary>
[Requires(typeof(RigidBody))]
public sealed partial class NetworkRigidbody : NetworkBehaviour
{
    const float c_AngleStep = 0.1f;

    [Networked(Blend = EBlend.Linear)] private partial Vector3 BodyPosition { get; set; }
    [Networked(Step = c_AngleStep, Smooth = true, Blend = EBlend.Angle)] private partial float BodyPitch { get; set; }
    [Networked(Step = c_AngleStep, Smooth = true, Blend = EBlend.Angle)] private partial float BodyYaw { get; set; }
    [Networked(Step = c_AngleStep, Smooth = true, Blend = EBlend.Angle)] private partial float BodyRoll { get; set; }

    public RigidBody? Rigidbody => Get<RigidBody>();

    /// <summary>The visible part that follows the body smoothly, if there is one.</summary>
    public SceneObject? InterpolationTarget { get; set; }

    [NotSetting]
    public Vector3 Position
    {
        get => Object.Position;
        set => TeleportToPosition(value);
    }

    public Quaternion Rotation => Object.Rotation;

    /// <summary>Elsewhere than on the host the next news undoes it.</summary>
    public void TeleportToPosition(Vector3 position)
    {
        Object.Position = position;
        WriteState();
    }

    public void TeleportToRotation(Quaternion rotation)
    {
        Object.Rotation = rotation;
        WriteState();
    }

    protected override void Spawned()
    {
        WriteState();
        if (!HasStateAuthority && Rigidbody is { } body) body.IsKinematic = true;
    }

    protected override void NetworkTick() => WriteState();

    protected override void OnUpdate()
    {
        if (Network is { IsSpawned: true, HasStateAuthority: false })
            Object.Place(BodyPosition, Angles.ToRotation(new Vector3(BodyPitch, BodyYaw, BodyRoll)));
    }

    void WriteState()
    {
        if (!HasStateAuthority) return;
        BodyPosition = Object.Position;
        var angles = Object.Rotation.ToAngles();
        (BodyPitch, BodyYaw, BodyRoll) = (angles.X, angles.Y, angles.Z);
    }
}
