using PawBrawl.Data.Loadouts;
using PawBrawl.Menus.Rewards;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The player gets what the step gives. When no answer comes, he is told; the next visit of the lobby asks again.</summary>
public sealed class FTUEUIRewardAction : FTUEUIAction
{
    /// <summary>After the doctor's last words: the wait has words of its own.</summary>
    public override void Execute() => CoroutineManager.DelayUntil(static () => Manager.Live()?.FTUEMenuState.InstructionRenderer is not { IsSeen: true }, () => FTUERewards.EarnReward(new(FTUEType.UI, 0, Disable, Disable)));
}
