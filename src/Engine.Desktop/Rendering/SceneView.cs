using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>What one camera sees this frame, from where, and in which light.</summary>
public sealed class SceneView
{
    const float c_ShadowsAhead = 1.15f, c_SmallestLit = 8, c_WidestLit = 60;
    static readonly Vector3 s_Noon = Vector3.Normalize(new(-0.66f, 0.80f, 0.30f));

    /// <summary>Looks anew; one view serves all cameras in turn.</summary>
    public void Take(Camera camera, Visuals visuals, int width, int height)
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

    public Camera Camera { get; private set; } = null!;

    /// <summary>Of the picture drawn into, which may be finer than the screen.</summary>
    public int Width { get; private set; }
    public int Height { get; private set; }

    public Vector3 Position { get; private set; }
    public Vector3 Forward { get; private set; }
    public Matrix4x4 View { get; private set; }
    public Matrix4x4 ViewProjection { get; private set; }
    public ViewVolume Volume { get; private set; }

    public Lighting Lighting { get; private set; } = null!;
    public Light? SunLight { get; private set; }

    /// <summary>Towards the sun.</summary>
    public Vector3 Sun { get; private set; }

    public Vector3 Focus { get; private set; }

    /// <summary>Width of the place around the focus that has shadows.</summary>
    public float LitWidth { get; private set; }

    /// <summary>How much of the picture's height a ball fills.</summary>
    public float ShareOfHeight(Vector3 centre, float radius)
    {
        if (Camera.Orthographic) return radius / Camera.OrthographicSize;
        float distance = MathF.Max(Vector3.Dot(centre - Position, Forward), 0.1f);
        return radius / (distance * MathF.Tan(Camera.FieldOfView * Angles.ToRadians / 2));
    }
}
