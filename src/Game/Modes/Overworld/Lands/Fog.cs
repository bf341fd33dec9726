using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>The haze at the edge of what is known. It draws nearer when the player looks from afar, and goes with him.</summary>
public sealed class Fog : TQBehaviour
{
    /// <summary>Where the haze begins and where nothing is seen any more, from near and from far.</summary>
    [Setting] Vector2 m_FogAtZoomIn = new(3, 9), m_FogAtZoomOut = new(4, 9);

    protected override void OnStart()
    {
        base.OnStart();
        if (!ORBShipCamController.IsInstanciated) return;
        ORBShipCamController.Instance.OnZoomChanged += Thicken;
        Thicken(ORBShipCamController.Instance.CurrentZoomRatio);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ORBShipCamController.IsInstanciated) ORBShipCamController.Instance.OnZoomChanged -= Thicken;
    }

    /// <summary>Only over the upper half of the way out.</summary>
    void Thicken(float zoom)
    {
        float t = Math.Clamp((zoom - 0.5f) * 2, 0, 1);
        var fog = Vector2.Lerp(m_FogAtZoomIn, m_FogAtZoomOut, t * t * (3 - 2 * t));
        (Visuals.Current.Lighting.HazeFrom, Visuals.Current.Lighting.HazeTo) = (fog.X, fog.Y);
    }
}
