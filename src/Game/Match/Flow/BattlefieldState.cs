using PawBrawl.Match.Hud;

namespace PawBrawl.Match.Flow;

/// <summary>The fight.</summary>
[StateOf<PBPlayAppState>]
public sealed class BattlefieldState() : PBPlaySubState(EPBPlaySubState.Battlefield)
{
    public override void Enter()
    {
        base.Enter();
        PawBrawlGameUI.Instance.Live()?.Show();
        PawBrawlUI.Instance.Live()?.SetEnableUI(!Match.IsGameOver);
        if (PawBrawlGameManager.Instance is { } manager) manager.IsInBattlefield = true;
    }

    public override void Exit()
    {
        base.Exit();
        if (PawBrawlGameManager.Instance.Live() is { } manager) manager.IsInBattlefield = false;
    }
}
