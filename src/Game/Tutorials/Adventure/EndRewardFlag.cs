using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;
using PawBrawl.Tutorials.Lobby;

namespace PawBrawl.Tutorials.Adventure;

/// <summary>A reward is explained.</summary>
public sealed class EndRewardFlag(PBRewardEarnedManager manager, FTUERewardFlag flags) : PBRewardEarnedSubState(manager, EPBRewardEarnedSubState.End)
{
    public override void Enter()
    {
        base.Enter();
        CloseImmediatly();
        flags.EndARewardFlag();
    }
}

/// <summary>Something new that can be done is explained.</summary>
public class EndFeatureFlag(PBRewardEarnedManager manager, FTUERewardFlag flags) : PBRewardEarnedSubState(manager, EPBRewardEarnedSubState.End)
{
    public override void Enter()
    {
        base.Enter();
        CloseImmediatly();
        flags.EndAFeatureFlag();
    }
}

/// <summary>The same, and the next step of the lobby's tour shows the feature.</summary>
public sealed class EndFeatureAndUnlockNextUI(PBRewardEarnedManager manager, FTUERewardFlag flags) : EndFeatureFlag(manager, flags)
{
    public override void Enter()
    {
        base.Enter();
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
    }
}
