using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>What one camera sees this frame, from where, and in which light.</summary>
public sealed class SceneView
{
    const float c_ShadowsAhead = 1.15f, c_SmallestLit = 8, c_WidestLit = 60;
    static readonly Vector3 s_Noon = Vector3.Normalize(new(-0.66f, 0.80f, 0.30f));

    public SceneView(Camera camera, Visuals visuals, int width, int height)
    {
        (Camera, Width, Height) = (camera, width, height);
        Position = camera.Object.Position;
        Forward = camera.Object.Forward;
        View = camera.View;
        ViewProjection = View * camera.Projection;
        Volume = new ViewVolume(ViewProjection);
        Lighting = camera.Lighting ?? visuals.Lighting;
        SunLight = camera.Sun != null ? camera.Sun : visuals.Lights.LastOrDefault();
        Sun = SunLight != null ? -SunLight.Object.Forward : s_Noon;

        // The middle of what is looked at: where the view meets the ground, or a point ahead when it looks level.
        float ahead = Forward.Y < -0.05f ? Math.Clamp(Position.Y / -Forward.Y, 3, 40) : 10;
        Focus = Position + Forward * ahead;
        LitWidth = Math.Clamp(ahead * c_ShadowsAhead * camera.FieldOfView / 30, c_SmallestLit, c_WidestLit);
    }

    public Camera Camera { get; }

    /// <summary>Of the picture drawn into, which may be finer than the screen.</summary>
    public int Width { get; }
    public int Height { get; }

    public Vector3 Position { get; }
    public Vector3 Forward { get; }
    public Matrix4x4 View { get; }
    public Matrix4x4 ViewProjection { get; }
    public ViewVolume Volume { get; }

    public Lighting Lighting { get; }
    public Light? SunLight { get; }

    /// <summary>Towards the sun.</summary>
    public Vector3 Sun { get; }

    public Vector3 Focus { get; }

    /// <summary>Width of the place around the focus that has shadows.</summary>
    public float LitWidth { get; }

    /// <summary>How much of the picture's height a ball fills.</summary>
    public float ShareOfHeight(Vector3 centre, float radius)
    {
        if (Camera.Orthographic) return radius / Camera.OrthographicSize;
        float distance = MathF.Max(Vector3.Dot(centre - Position, Forward), 0.1f);
        return radius / (distance * MathF.Tan(Camera.FieldOfView * Angles.ToRadians / 2));
    }
}
