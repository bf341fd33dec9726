using PawBrawl.App.Flow;

namespace PawBrawl.Match.Flow;

/// <summary>Runs the arena's scene.</summary>
public sealed class PBPlayAppState() : PlayState(EGameScene.PBPlay)
{
    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
