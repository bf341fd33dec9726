using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Results;

/// <summary>Runs the stage after a match.</summary>
public sealed class PBEndGamePlayState() : PlayState(EGameScene.PBEndGame)
{
    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
