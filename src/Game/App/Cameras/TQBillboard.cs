namespace PawBrawl.App.Cameras;

/// <summary>Turns its object as the camera is turned, so that it is always seen from the front.</summary>
public sealed class TQBillboard : TQBehaviour
{
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (CameraManager.Camera is { } camera) Object.Rotation = camera.Object.Rotation;
    }
}
