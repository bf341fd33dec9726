using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>
/// Keeps a piece of land in the scene behind its piece of the road, as if both were one: 100 units of the interface are one of the
/// scene, at the distance from which the adventure's camera looks. Far beside the screen it is not drawn.
/// </summary>
public sealed class BackdropLand : TQBehaviour
{
    const float c_UnitsPerMetre = 100, c_Beside = 2;

    [Setting] SceneObject? m_Land;

    /// <summary>Stays where it is, as sky and clouds do.</summary>
    [Setting] bool m_IsFar;

    SceneObject? m_Shown;

    protected override void OnStart()
    {
        base.OnStart();
        m_Shown = m_Land.Live()?.Copy();
        Follow();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Follow();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_Shown.Live()?.Destroy();
    }

    void Follow()
    {
        if (m_IsFar || m_Shown == null || Get<Area>() is not { Canvas: { } canvas } area) return;
        float unit = canvas.Root.ScaleFactor, half = Visuals.Current.ScreenSize.X / 2 / unit;
        float x = (area.WorldRect().Center.X / unit - half) / c_UnitsPerMetre;
        m_Shown.SetActive(MathF.Abs(x) < (half + area.Width / 2) / c_UnitsPerMetre + c_Beside);
        m_Shown.Position = new Vector3(x, 0, 0);
    }
}
