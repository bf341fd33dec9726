namespace PawBrawl.Tutorials.Layer;

/// <param name="after">Seconds until it darkens, if the player has not done by then what he is led to. The tour goes on meanwhile.</param>
public sealed class FTUEUIShowDarkOverlay(bool shouldShowDarkOverlay, float after = 0) : FTUEUIAction
{
    public override void Execute()
    {
        if (!shouldShowDarkOverlay) Manager.Live()?.FTUEMenuState.HideDarkOverlay();
        else if (after == 0) Manager.Live()?.FTUEMenuState.ShowDarkOverlay();
        else CoroutineManager.Delay(after, () =>
        {
            if (Manager.Live() is { } tour && tour.IsRestrictingAfter(this)) tour.FTUEMenuState.ShowDarkOverlay();
        });
        Disable();
    }
}
