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
    }
}
