using PawBrawl.App.Flow;

namespace PawBrawl.Modes.CardBattle;

/// <summary>Runs the card battle's scene.</summary>
public sealed class BattlePlayState() : PlayState(EGameScene.Battle)
{
    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
