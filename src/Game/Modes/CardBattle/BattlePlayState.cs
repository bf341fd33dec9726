/*
 * Hands the Battle scene to the base play state, then fades in once the base has entered.
 */
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Modes.CardBattle;

/// <summary>Runs the card battle's scene.</summary>
[StateOf<GameAppState>]
public sealed class BattlePlayState() : PlayState(EGameScene.Battle)
{
    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
