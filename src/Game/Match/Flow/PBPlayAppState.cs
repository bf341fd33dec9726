using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Match.Flow;

/// <summary>Runs the arena's scene.</summary>
[StateOf<GameAppState>]
public sealed class PBPlayAppState() : PlayState(EGameScene.PBPlay)
{
    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
