using PawBrawl.Match.Hosting;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Services.Screens;

namespace PawBrawl.Match.Flow;

/// <summary>The moment in which the clock starts.</summary>
[StateOf<PBPlayAppState>]
public sealed class StartState() : PBPlaySubState(EPBPlaySubState.Start)
{
    public override void Enter()
    {
        base.Enter();
        // The loading screen has covered the arena until now.
        LoadingScreen.Clear();
        if (!PawBrawlGameManager.IsServer && !VoduzNetworker.IsMainPlayerSet)
        {
            Match.TurnAway("VoduzNetworker.MainPlayer has not been setup");
            return;
        }
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnEndGame += Match.GameOver;
        if (PawBrawlGameManager.IsServer) ServerLog.Log($"a fight begins: {NetworkPlayerStatus.GetAllNetworkPlayerStatus().Count(static seat => !seat.IsBot)} player(s), the others are bots");
        NetworkTimer.Instance.Live()?.StartTimer();
        if (ServerNetworker.Instance.Live() is { } match) match.GameStarted = true;
        Match.ChangeState(EPBPlaySubState.Battlefield);
        Match.TellGameStart();
    }
}
