using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Menus.Results;

/// <summary>Runs the stage after a match.</summary>
[StateOf<GameAppState>]
public sealed class PBEndGamePlayState() : PlayState(EGameScene.PBEndGame)
{
    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
