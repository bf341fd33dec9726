using System.Numerics;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>Stands off the target by a fixed way that turns around it.</summary>
public sealed class CameraOrbit : CameraFollower
{
    public Vector3 FollowOffset { get; set; } = new(0, 3, -8);

    /// <summary>Degrees around the upright axis.</summary>
    public float Heading { get; set; }

    public float Damping { get; set; } = 0.5f;

    protected override void Move(VirtualCamera camera, float seconds, bool snap)
    {
        var wanted = camera.Follow!.Position + Vector3.Transform(FollowOffset, Angles.ToRotation(0, Heading, 0));
        camera.Object.Position = snap ? wanted : Vector3.Lerp(camera.Object.Position, wanted, Closed(Damping, seconds));
    }
}
