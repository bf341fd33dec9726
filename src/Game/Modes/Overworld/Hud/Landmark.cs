using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>The two signs of something worth a flight: over its head, and on the compass for when it is out of sight.</summary>
sealed class Landmark
{
    const float c_UnitsPerDegree = 4, c_Beside = 30;

    readonly SceneObject m_Target;
    readonly WorldToScreenUI m_Above;
    readonly Area m_OnCompass;
    (bool IsOffered, EControlDevice Device) m_Key = (true, default);

    /// <param name="height">How far above its target the sign floats.</param>
    /// <param name="compass">Hangs below its middle.</param>
    public Landmark(SceneObject target, SceneObject sign, SceneObject screen, SceneObject compass, float height)
    {
        m_Target = target;
        m_OnCompass = sign.Copy(compass).Get<Area>()!;
        m_Above = sign.Copy(screen).Add<WorldToScreenUI>();
        m_Above.Initialize(static above => above.Object.Destroy());
        m_Above.Show(target, new(0, height, 0));
    }

    /// <param name="heading">Where the middle of the compass points.</param>
    /// <param name="edges">Units from there to where the compass ends on both sides: what lies further round waits there, one beside the other.</param>
    /// <param name="inReach">What a key would open now.</param>
    public void Update(ORBShip ship, float heading, ref (float Left, float Right) edges, SceneObject? inReach, EControlDevice device)
    {
        if (m_Target == null) return;
        m_OnCompass.Object.SetActive(m_Target.Active);
        float bearing = H3Helper.OverworldDirToCompas((m_Target.Position - ship.Object.Position).XZ());
        float turn = MathF.IEEERemainder(bearing - heading, 360) * c_UnitsPerDegree, place = Math.Clamp(turn, edges.Left, edges.Right);
        m_OnCompass.AnchoredPosition = new(place, 0);
        if (turn < place) edges.Left += c_Beside;
        else if (turn > place) edges.Right -= c_Beside;
        var key = (m_Target == inReach, device);
        if (key != m_Key)
        {
            m_Key = key;
            if (key.Item1) KeyNames.Show(m_Above.Object.Find("Key"), device, "E", "A");
            else m_Above.Object.Find("Key")?.SetActive(false);
        }
        // What is behind the viewer would be drawn upside down before him.
        bool isSeen = m_Target.Active && CameraManager.Camera is { } camera && Vector3.Dot(camera.Object.Forward, m_Target.Position - camera.Object.Position) > 0;
        if (m_Above.Object.Active != isSeen) m_Above.Object.SetActive(isSeen);
    }
}
