using PawBrawl.Data.Loadouts;
using PawBrawl.Menus.Rewards;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The player gets what the step gives. When no answer comes, he is told; the next visit of the lobby asks again.</summary>
public sealed class FTUEUIRewardAction : FTUEUIAction
{
    public override void Execute() => FTUERewards.EarnReward(new(FTUEType.UI, 0, Disable, Disable));
}
