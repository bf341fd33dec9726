using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The step is done, and is kept as done. What follows in the list still happens.</summary>
public sealed class FTUEUIEndStepAction : FTUEUIAction
{
    public override void Execute()
    {
        PBFTUEManager.EndFTUEStep(FTUEType.UI);
        Disable();
    }
}
