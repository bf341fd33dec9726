using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Looks;

/// <summary>
/// Put on an area of a screen: moves the camera so that a place of the scene is seen behind that area, at any shape of
/// the window. What stands there keeps its size and looks at the player.
/// </summary>
public sealed class StageView : Component
{
    /// <summary>What is to be seen in the middle of the area.</summary>
    public Vector3 Place { get; set; } = new(0, 1, 0);
    public float Distance { get; set; } = 7;
    public float Pitch { get; set; } = 5;
    public float FieldOfView { get; set; } = 23.6f;

    /// <summary>The main camera when left out.</summary>
    [NotSetting] public Camera? Camera { get; set; }

    protected override void OnLateUpdate()
    {
        var (camera, screen) = (Camera.Live() ?? Visuals.Current.MainCamera, Visuals.Current.ScreenSize);
        if (camera == null) return;
        camera.FieldOfView = FieldOfView;
        var eye = camera.Object;
        eye.LocalAngles = new(Pitch, 180, 0);
        var at = Get<Area>()!.WorldRect().Center / screen * 2 - Vector2.One;
        float high = Distance * MathF.Tan(FieldOfView / 2 * MathF.PI / 180), wide = high * screen.X / screen.Y;
        eye.Position = Place - eye.Forward * Distance - eye.Right * (at.X * wide) - eye.Up * (at.Y * high);
        Visuals.Current.Lighting.SkyBox.Live()?.SetFloat("_SunX", (at.X + 1) / 2);
    }
}
