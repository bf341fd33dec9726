using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Screens;

/// <summary>The match is gone. The player is told so, and comes back to the lobby.</summary>
[StateOf<PBPlayAppState>]
public sealed class ServerLostMenuState() : PBPlayMenuState(EPBPlaySubState.ServerLost)
{
    const float c_Duration = 5;

    public override void Enter()
    {
        base.Enter();
        UnfinishedMatch.Lose();
        LoadingScreen.Clear();
        Hud.PawBrawlUI.Instance.Live()?.SetEnableUI(false);
        CoroutineManager.Delay(c_Duration, PBPlayAppState.ExitGameScene);
    }
}
