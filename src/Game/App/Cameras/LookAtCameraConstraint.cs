using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.App.Cameras;

/// <summary>Keeps an object turned towards the camera. Waits for its first user.</summary>
public sealed class LookAtCameraConstraint : TQBehaviour
{
    /// <summary>Further turned by this, in degrees.</summary>
    [Setting] Vector3 m_RotationOffset;

    protected override void OnCreate()
    {
        base.OnCreate();
        CameraManager.OnCameraUpdated += Turn;
    }

    protected override void OnDestroyed()
    {
        CameraManager.OnCameraUpdated -= Turn;
        base.OnDestroyed();
    }

    void Turn(Camera camera)
    {
        Object.LookAt(camera.Object.Position);
        Object.Rotation *= Angles.ToRotation(m_RotationOffset);
    }
}
