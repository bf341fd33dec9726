using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The fight.</summary>
[StateOf<PBPlayAppState>]
public sealed class BattlefieldState() : PBPlaySubState(EPBPlaySubState.Battlefield)
{
    public override void Enter()
    {
        base.Enter();
        MatchScreens.All?.Show();
        MatchScreens.Controls?.SetEnableUI(!Match.IsGameOver);
        if (PawBrawlGameManager.Instance is { } manager) manager.IsInBattlefield = true;
    }

    /// <summary>Nobody is left who plays, whoever may look on: the match ends now, so that a server is there for the next players.</summary>
    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (PawBrawlGameManager.IsServer && !MatchmakingData.IsPractice && !BattleSettleState.AnybodyStays && NetworkTimer.Instance.Live() is { Time: > 0 and var left }) NetworkTimer.JumpTimeForward(left);
    }

    public override void Exit()
    {
        base.Exit();
        if (PawBrawlGameManager.Instance.Live() is { } manager) manager.IsInBattlefield = false;
    }
}
