using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>One floor below all lands that hears of presses for them: a body for each would cost ten times as much as the land itself.</summary>
public sealed class LandPicker : TQBehaviour, IPointerClick, IDragBegin
{
    void IPointerClick.OnPointerClick(PointerEvent e) => Pick(e);

    /// <summary>Whoever drags turns the view, which presses nothing.</summary>
    void IDragBegin.OnDragBegin(PointerEvent e) { }

    /// <summary>Takes the land there, whatever stands on it.</summary>
    public static void Pick(PointerEvent e)
    {
        if (CameraManager.Camera is not { } camera || OverworldManager.Instance.Live() is not { } map) return;
        var (origin, direction) = camera.ScreenToRay(e.Position);
        if (direction.Y < 0 && map.GetLandAt((origin - direction * (origin.Y / direction.Y)).XZ()) is { } land) land.Click();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (OverworldManager.Instance == null) return;
        OverworldManager.Instance.OnOriginLandChanged += Follow;
        Follow();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (OverworldManager.Instance != null) OverworldManager.Instance.OnOriginLandChanged -= Follow;
    }

    void Follow()
    {
        if (OverworldManager.Instance!.CurrentLocationLandIdx is { } cell) Object.Position = H3Helper.GetLandCoord(cell);
    }
}
