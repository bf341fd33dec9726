using System.Numerics;

namespace PawBrawl.Engine.Graphics;

public enum EClear { Sky, Color, Depth, Nothing }

/// <summary>
/// Looks along its object's forward direction. Screen and viewport points have their origin at the bottom left; their z
/// is the distance along the view, negative behind the camera.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Degrees from bottom to top.</summary>
    public float FieldOfView { get; set; } = 30;

    public bool Orthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float OrthographicSize { get; set; } = 5;

    public float Near { get; set; } = 0.5f;
    public float Far { get; set; } = 300;

    /// <summary>One bit for each layer it sees.</summary>
    public uint CullingMask { get; set; } = uint.MaxValue;

    public EClear Clear { get; set; }
    public Color Background { get; set; } = Color.Black;

    /// <summary>Cameras draw in this order, later ones over earlier ones.</summary>
    public int Order { get; set; }

    /// <summary>The picture it draws into instead of the screen.</summary>
    [NotSetting]
    public TargetTexture? Target { get; set; }

    /// <summary>The ambient light in its picture, instead of the scene's.</summary>
    [NotSetting]
    public Lighting? Lighting { get; set; }

    /// <summary>The sun in its picture. Switch that light off, and it shines nowhere else.</summary>
    public Light? Sun { get; set; }

    public Vector2 PixelSize => Target != null ? new(Target.Width, Target.Height) : Visuals.Current.ScreenSize;
    public float Aspect => PixelSize.X / PixelSize.Y;

    public Matrix4x4 View
    {
        get
        {
            var (at, forward, up) = (Object.Position, Object.Forward, Object.Up);
            return Matrix4x4.CreateLookAt(at, at + forward, up);
        }
    }

    /// <summary>To a cube from -1 to 1 in all three directions.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            float depth = Far - Near;
            if (Orthographic)
                return new(1 / (OrthographicSize * Aspect), 0, 0, 0, 0, 1 / OrthographicSize, 0, 0, 0, 0, -2 / depth, 0, 0, 0, -(Far + Near) / depth, 1);
            float zoom = 1 / MathF.Tan(FieldOfView * Angles.ToRadians / 2);
            return new(zoom / Aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, -(Far + Near) / depth, -1, 0, 0, -2 * Far * Near / depth, 0);
        }
    }

    /// <summary>Draws once at the end of this frame, also when the camera is switched off.</summary>
    public void Render()
    {
        if (!EnabledInHierarchy && !Visuals.Current.Asked.Contains(this)) Visuals.Current.Asked.Add(this);
    }

    public bool Sees(int layer) => (CullingMask & 1u << layer) != 0;

    /// <summary>0 to 1 across the picture.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        float w = MathF.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, -seen.Z);
    }

    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var p = Projection;
        float x = viewport.X * 2 - 1, y = viewport.Y * 2 - 1, reach = Orthographic ? 1 : viewport.Z;
        var seen = new Vector3(x * reach / p.M11, y * reach / p.M22, -viewport.Z);
        Matrix4x4.Invert(View, out var back);
        return Vector3.Transform(seen, back);
    }

    /// <summary>In pixels.</summary>
    public Vector3 WorldToScreen(Vector3 world) => WorldToViewport(world) * new Vector3(PixelSize, 1);

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(screen / new Vector3(PixelSize, 1));

    /// <summary>From the near plane away from the viewer; the direction has length 1.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 screen) => ViewportToRay(screen / PixelSize);

    public (Vector3 Origin, Vector3 Direction) ViewportToRay(Vector2 viewport)
    {
        var near = ViewportToWorld(new(viewport, Near));
        return (near, Vector3.Normalize(ViewportToWorld(new(viewport, Near + 1)) - near));
    }

    /// <summary>Whether a ball reaches into the picture.</summary>
    public bool CanSee(Vector3 centre, float radius) => new ViewVolume(View * Projection).Touches(centre, radius);

    protected override void OnEnabled() => Visuals.Current.Cameras.Add(this);
    protected override void OnDisabled() => Visuals.Current.Cameras.Remove(this);
}
