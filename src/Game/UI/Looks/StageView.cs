using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Looks;

/// <summary>
/// Put on an area of a screen: the camera comes to a place of the scene, so that this is seen behind that area, at any shape of
/// the window. What stands there keeps its size and looks at the player. When the area goes, the camera goes back.
/// </summary>
public sealed class StageView : Component
{
    const int c_Priority = 200;

    /// <summary>Width to height. On narrower screens the interface is smaller, and so is what stands behind it.</summary>
    const float c_Wide = 16 / 9f;

    /// <summary>Of the way to a new place, in a second.</summary>
    const float c_Pace = 6;
    const string c_SunX = "_SunX";
    const float c_SunInTheMiddle = 0.5f;

    /// <summary>How many are shown: a page may open while the last one still closes.</summary>
    static int s_Shown;

    SceneObject? m_Eye;
    Vector3 m_Seen;
    float m_Away;

    /// <summary>What is to be seen in the middle of the area.</summary>
    public Vector3 Place { get; set; } = new(0, 1, 0);
    public float Distance { get; set; } = 7;
    public float Pitch { get; set; } = 5;
    public float FieldOfView { get; set; } = 23.6f;

    /// <summary>Seconds in which the camera comes.</summary>
    public float BlendTime { get; set; } = 0.4f;

    /// <summary>Where feet stand: on a pedestal.</summary>
    public Vector3 Ground => Place with { Y = 0.2f };

    static Material? Sky => Visuals.Current.Lighting.SkyBox.Live();

    protected override void OnEnabled()
    {
        (m_Seen, m_Away) = (Place, Distance);
        s_Shown++;
        Object.GetOrAdd<ClearAir>();
    }

    protected override void OnLateUpdate()
    {
        var (camera, screen) = (Visuals.Current.MainCamera, Visuals.Current.ScreenSize);
        if (camera == null) return;
        float step = 1 - MathF.Exp(-c_Pace * World.Clock.RealDelta);
        (m_Seen, m_Away) = (Vector3.Lerp(m_Seen, Place, step), float.Lerp(m_Away, Distance, step));
        var eye = EyeOf(camera);
        eye.LocalAngles = new(Pitch, 180, 0);
        var at = Get<Area>()!.WorldRect().Center / screen * 2 - Vector2.One;
        float away = m_Away * MathF.Max(1, c_Wide * screen.Y / screen.X);
        float high = away * MathF.Tan(FieldOfView / 2 * MathF.PI / 180), wide = high * screen.X / screen.Y;
        eye.Position = m_Seen - eye.Forward * away - eye.Right * (at.X * wide) - eye.Up * (at.Y * high);
        if (Sky is { } sky) sky.SetFloat(c_SunX, float.Lerp(sky.GetFloat(c_SunX), (at.X + 1) / 2, step));
    }

    protected override void OnDisabled()
    {
        m_Eye.Live()?.Destroy();
        m_Eye = null;
        if (--s_Shown == 0) Sky.Live()?.SetFloat(c_SunX, c_SunInTheMiddle);
    }

    /// <summary>A camera that follows shots gets one; any other is moved itself.</summary>
    SceneObject EyeOf(Camera camera)
    {
        if (camera.Get<CameraBrain>() == null)
        {
            camera.FieldOfView = FieldOfView;
            return camera.Object;
        }
        if (m_Eye == null)
        {
            m_Eye = new SceneObject("StageView");
            m_Eye.Add<VirtualCamera>(shot => (shot.FieldOfView, shot.Priority, shot.BlendTime) = (FieldOfView, c_Priority, BlendTime));
        }
        return m_Eye;
    }
}
