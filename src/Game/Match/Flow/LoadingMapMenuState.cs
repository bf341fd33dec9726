using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Flow;

/// <summary>Starts or joins the session. Goes on once this program and the host have the map.</summary>
[StateOf<PBPlayAppState>]
public sealed class LoadingMapMenuState() : PBPlaySubState(EPBPlaySubState.LoadingMap)
{
    public override void Enter()
    {
        base.Enter();
        if (PawBrawlRunner.Instance.IsValid("PawBrawlRunner.Instance")) PawBrawlRunner.Instance!.JoinRoom();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (PawBrawlGameManager.Instance is not { MapRoot: not null } || ServerNetworker.Instance.Live() is not { InNetworkPipeline: true } match) return;
        if (match.HasStateAuthority || match.IsServerMapLoaded) Match.ChangeState(EPBPlaySubState.WaitingRoom);
    }
}
