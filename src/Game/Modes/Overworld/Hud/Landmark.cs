using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>The two signs of something worth a flight: over its head, and on the compass for when it is out of sight.</summary>
sealed class Landmark
{
    const float c_UnitsPerDegree = 4;

    readonly SceneObject m_Target;
    readonly WorldToScreenUI m_Above;
    readonly Area m_OnCompass;

    /// <param name="height">How far above its target the sign floats.</param>
    public Landmark(SceneObject target, SceneObject sign, SceneObject screen, SceneObject compass, float height)
    {
        m_Target = target;
        m_OnCompass = sign.Copy(compass).Get<Area>()!;
        m_Above = sign.Copy(screen).Add<WorldToScreenUI>();
        m_Above.Initialize(static above => above.Object.Destroy());
        m_Above.Show(target, new(0, height, 0));
    }

    /// <param name="heading">Where the middle of the compass points.</param>
    public void Update(ORBShip ship, float heading)
    {
        if (m_Target == null) return;
        float bearing = H3Helper.OverworldDirToCompas((m_Target.Position - ship.Object.Position).XZ());
        m_OnCompass.AnchoredPosition = new((heading + MathF.IEEERemainder(bearing - heading, 360)) * c_UnitsPerDegree, 0);
        // What is behind the viewer would be drawn upside down before him.
        bool isSeen = CameraManager.Camera is { } camera && Vector3.Dot(camera.Object.Forward, m_Target.Position - camera.Object.Position) > 0;
        if (m_Above.Object.Active != isSeen) m_Above.Object.SetActive(isSeen);
    }
}
