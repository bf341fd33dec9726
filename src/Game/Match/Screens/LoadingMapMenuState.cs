using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Screens;

/// <summary>Starts or joins the session. Goes on once this program and the host have the map.</summary>
[StateOf<PBPlayAppState>]
public sealed class LoadingMapMenuState() : PBPlayMenuState(EPBPlaySubState.LoadingMap)
{
    public override void Enter()
    {
        base.Enter();
        // Without a waiting room the picture stays black until the fight begins, so the loading screen is shown.
        if (PawBrawlGameManager.Instance is { SkipWaitingRoom: false }) Fade(toBlack: false);
        else if (LoadingScreen.IsInstanciated) LoadingScreen.Instance.ShowWithProgressBar(look: ELoadingScreen.Tiling);
        if (PawBrawlRunner.Instance.IsValid("PawBrawlRunner.Instance")) PawBrawlRunner.Instance!.JoinRoom();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (WaitingRoom.Instance.Live() is { IsTooLate: true }) Match.TurnAway("WaitingRoom.GameStarted is true");
        else if (PawBrawlGameManager.Instance is { MapRoot: not null } && ServerNetworker.Instance.Live() is { InNetworkPipeline: true } match && (match.HasStateAuthority || match.IsServerMapLoaded))
            Match.ChangeState(EPBPlaySubState.WaitingRoom);
    }
}
