using System.Numerics;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>Where a camera stands, where it looks and how wide.</summary>
public readonly record struct CameraShot(Vector3 Position, Quaternion Rotation, float FieldOfView)
{
    public static CameraShot Blend(CameraShot from, CameraShot to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Slerp(from.Rotation, to.Rotation, share),
        float.Lerp(from.FieldOfView, to.FieldOfView, share));
}
