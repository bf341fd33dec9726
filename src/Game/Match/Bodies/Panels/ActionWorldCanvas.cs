using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>Carries the interface that stands above one object of the world. A hundred of its units are one of the world.</summary>
public sealed class ActionWorldCanvas : TQBehaviour
{
    const float c_Scale = 0.01f;

    /// <summary>An interface is read from its front, a camera looks forward.</summary>
    static readonly Quaternion s_ToCamera = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);

    /// <summary>It turns with the camera.</summary>
    [Setting] bool m_CanvasBillboard = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Get<Canvas>().IsValid("ActionWorldCanvas.m_Canvas");
        Object.LocalScale = new Vector3(c_Scale);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Object.Rotation = m_CanvasBillboard && CameraManager.Camera is { } camera ? camera.Object.Rotation * s_ToCamera : Quaternion.Identity;
    }
}
