namespace PawBrawl.Tutorials.Layer;

public sealed class FTUEUIEnableSkip(bool shouldShowSkipButton) : FTUEUIAction
{
    public override void Execute()
    {
        Manager.Live()?.FTUEMenuState.EnableSkipButton(shouldShowSkipButton);
        Disable();
    }
}
