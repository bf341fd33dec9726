using System.Numerics;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>Keeps the target at a place of the picture and at a distance. The object's own direction is the view.</summary>
public sealed class CameraFraming : CameraFollower
{
    /// <summary>Where the target stands in the picture: 0 left, 1 right.</summary>
    public float ScreenX { get; set; } = 0.5f;

    /// <summary>0 top, 1 bottom.</summary>
    public float ScreenY { get; set; } = 0.5f;

    public float CameraDistance { get; set; } = 10;

    /// <summary>Added to the target's place.</summary>
    public Vector3 TargetOffset { get; set; }

    /// <summary>Seconds in which a gap closes: sideways, upwards and in depth, as the camera sees them.</summary>
    public float XDamping { get; set; } = 1;
    public float YDamping { get; set; } = 1;
    public float ZDamping { get; set; } = 1;

    protected override void Move(VirtualCamera camera, float seconds, bool snap)
    {
        var o = camera.Object;
        var (right, up, forward) = (o.Right, o.Up, o.Forward);
        float half = MathF.Tan(camera.SeenField * Angles.ToRadians / 2) * CameraDistance, aspect = Visuals.Current.ScreenSize.X / Visuals.Current.ScreenSize.Y;
        var target = camera.Follow!.Position + TargetOffset;
        var wanted = target - forward * CameraDistance - right * ((ScreenX * 2 - 1) * half * aspect) - up * ((1 - ScreenY * 2) * half);
        if (snap) { o.Position = wanted; return; }
        var gap = wanted - o.Position;
        o.Position += right * (Vector3.Dot(gap, right) * Closed(XDamping, seconds))
            + up * (Vector3.Dot(gap, up) * Closed(YDamping, seconds))
            + forward * (Vector3.Dot(gap, forward) * Closed(ZDamping, seconds));
    }
}
