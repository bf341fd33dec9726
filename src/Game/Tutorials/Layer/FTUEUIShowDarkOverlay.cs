using PawBrawl.Engine.Input;

namespace PawBrawl.Tutorials.Layer;

/// <param name="after">
/// Seconds until it darkens, if the player has not done by then what he is led to. The tour goes on meanwhile. Whoever presses something
/// else sees at once that there is only one way on.
/// </param>
public sealed class FTUEUIShowDarkOverlay(bool shouldShowDarkOverlay, float after = 0) : FTUEUIAction
{
    public override void Execute()
    {
        if (!shouldShowDarkOverlay) Manager.Live()?.FTUEMenuState.HideDarkOverlay();
        else if (after == 0) Manager.Live()?.FTUEMenuState.ShowDarkOverlay();
        else
        {
            double latest = World.Clock.Time + after;
            // What the press does is known a frame later.
            CoroutineManager.DelayUntil(() => World.Clock.Time >= latest || HasPressed(World.Get<InputDevices>()), () => CoroutineManager.DelayOneFrame(() =>
            {
                if (Manager.Live() is { } tour && tour.IsRestrictingAfter(this)) tour.FTUEMenuState.ShowDarkOverlay();
            }));
        }
        Disable();
    }

    /// <summary>Keys act when they go down, fingers and the mouse when they are lifted.</summary>
    static bool HasPressed(InputDevices devices) => devices.Fingers.Count > 0 ? devices.Fingers.Any(static finger => finger.Phase == ETouchPhase.Ended) : devices.AnyKeyDown;
}
