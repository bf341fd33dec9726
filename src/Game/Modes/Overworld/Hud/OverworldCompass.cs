/*
 * Each frame turns the ship camera's heading into a sideways shift of the band, then asks both
 * spawners for their bosses and halls and gives each new one a Landmark. Asking anew each frame
 * picks up those that are put up late, once the land data has come.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>Shows where the camera looks, and where bosses and halls are.</summary>
public sealed class OverworldCompass : TQBehaviour
{
    const float c_UnitsPerDegree = 4, c_AboveBoss = 0.29f, c_AboveHall = 0.44f, c_FromEnd = 56;

    /// <summary>Signs for the compass, which also float over what they stand for.</summary>
    [Setting] SceneObject? m_BossMark, m_HallMark;

    /// <summary>Where those float.</summary>
    [Setting] string m_Screen = "WorldToScreenUI";

    readonly Dictionary<SceneObject, Landmark> m_Landmarks = [];
    Area? m_Band;
    SceneObject? m_Signs;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FindComponent<Area>(out var band, "Band")) m_Band = band;
        FindGameObject(out m_Signs, "Signs");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Band == null || !ORBShipCamController.IsInstanciated || ORBShip.Instance == null) return;
        float heading = ORBShipCamController.Instance.Heading;
        // Brings any heading into the range from 0 up to 360: -30 has a floor of -1 and becomes
        // 330, which puts the band at -1320.
        heading -= MathF.Floor(heading / 360) * 360;
        m_Band.AnchoredPosition = new(-heading * c_UnitsPerDegree, 0);
        foreach (var boss in RaidBossSpawner.Instance.Live()?.Bosses ?? []) Mark(boss.Object, m_BossMark, c_AboveBoss);
        foreach (var hall in BuildingSpawner.Instance.Live()?.Buildings ?? []) Mark(hall.Object, m_HallMark, c_AboveHall);
        var (inReach, device) = (MapKeys.InReach.Live()?.Object, Object.GetAbove<MapKeys>().Live()?.Device ?? default);
        float end = Get<Area>()!.Width / 2 - c_FromEnd;
        // Handed on by ref through the loop, so a change made by one landmark reaches the next.
        var edges = (-end, end);
        foreach (var landmark in m_Landmarks.Values) landmark.Update(ORBShip.Instance, heading, ref edges, inReach, device);
    }

    void Mark(SceneObject target, SceneObject? sign, float height)
    {
        // Runs each frame for the same targets, so the key check keeps one landmark per object.
        // While a sign or the screen is missing nothing is stored, and the next frame tries again.
        if (sign == null || m_Signs is not { } signs || m_Landmarks.ContainsKey(target) || Object.GetAbove<OverworldGameUI>()?.Object.Find(m_Screen) is not { } screen) return;
        m_Landmarks[target] = new(target, sign, screen, signs, height);
    }
}
