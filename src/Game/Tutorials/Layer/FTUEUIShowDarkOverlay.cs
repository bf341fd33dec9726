namespace PawBrawl.Tutorials.Layer;

public sealed class FTUEUIShowDarkOverlay(bool shouldShowDarkOverlay) : FTUEUIAction
{
    public override void Execute()
    {
        if (shouldShowDarkOverlay) Manager.Live()?.FTUEMenuState.ShowDarkOverlay();
        else Manager.Live()?.FTUEMenuState.HideDarkOverlay();
        Disable();
    }
}
