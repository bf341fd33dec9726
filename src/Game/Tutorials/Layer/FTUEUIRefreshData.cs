namespace PawBrawl.Tutorials.Layer;

/// <summary>After the rest of the list, the next screen begins the step that the player has reached.</summary>
public sealed class FTUEUIRefreshData : FTUEUIAction
{
    public override void Execute()
    {
        Disable();
        Manager.Live()?.GETFTUEUIData();
    }
}
