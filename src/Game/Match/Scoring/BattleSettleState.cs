using Newtonsoft.Json;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>On the host, once the fight is over: says what it brought everybody, has the services book it, and tells the players.</summary>
[StateOf<PBPlayAppState>]
public sealed partial class BattleSettleState() : PBPlaySubState(EPBPlaySubState.BattleSettle)
{
    const string c_Crystal = "Crystal";

    /// <summary>Seconds from the end to the best player, and until a host may leave those who hear of it.</summary>
    const float c_FinishDurationMin = 2, c_LeaveAfter = 1, c_Frame = 0.1f;

    /// <summary>Seconds between two reports while the services do not answer; each pause is twice as long as the one before.</summary>
    const float c_FirstPause = 1, c_LongestPause = 300;

    /// <summary>The services have not answered yet. Until then a server must not end.</summary>
    public static bool IsReporting { get; private set; }

    public override void Enter()
    {
        base.Enter();
        PawBrawlGameUI.Instance.Live()?.Show();
        try
        {
            // Everybody needs them for the results, so they must travel first.
            NetworkPlayerStatus.SaveAllPerformanceTrackers();
            var outcome = CreateBattleOutcomeInputData();
            if (ServerSettings.ApplyBattleSettle) SendMutationBattleSettle(outcome);
            else SendPlayerRewardsDataToEveryone(GenerateFakePlayersRewardsData());
        }
        catch (Exception e) { TQLog.Error(e); }
        CoroutineManager.Delay(c_FinishDurationMin, CallToTheStage);
    }

    /// <summary>The players first: a host that goes takes the match with it.</summary>
    static void CallToTheStage()
    {
        if (ServerNetworker.Instance.Live() is not { InNetworkPipeline: true } match) return;
        match.IsMVPClientReady = true;
        if (!PawBrawlGameManager.IsServer) CoroutineManager.Delay(match.Runner!.ActivePlayers.Count > 1 ? c_LeaveAfter : c_Frame, static () => PawBrawlGameManager.Instance.Live()?.ChangeScene(EGameScene.PBEndGame));
        else CoroutineManager.Delay(c_LeaveAfter, PBPlayAppState.ExitGameScene);
    }

    /// <summary>Each player hears of his own rewards only.</summary>
    public static void SendPlayerRewardsDataToEveryone(PlayersRewardsData rewards)
    {
        if (ServerNetworker.Instance.Live() is not { InNetworkPipeline: true } match) return;
        foreach (var player in match.Runner!.ActivePlayers)
            if (NetworkPlayerStatus.GetNetworkPlayerStatus(player) is { } seat && rewards.Players?.Find(entry => entry.PlayerId == seat.PlayFabID) is { } own)
                match.RPC_SendPlayerRewardsData(player, JsonConvert.SerializeObject(own));
    }

    /// <summary>Of a match that no services know of: it pays nothing.</summary>
    public static PlayersRewardsData GenerateFakePlayersRewardsData() => new()
    {
        Players = [.. NetworkPlayerStatus.GetAllNetworkPlayerStatus().Select(static seat => new PlayerRewardsData { PlayerId = seat.PlayFabID, Rewards = [new() { FriendlyId = c_Crystal, Amount = 0 }] })],
    };

    /// <summary>Goes on in the next match if it must. The services pay a battle once, however often they hear of it.</summary>
    static async void SendMutationBattleSettle(BattleOutcomeInputData outcome)
    {
        if (CreateServerAuthInputData() is not { } auth) return;
        IsReporting = true;
        await Report(outcome, auth);
        IsReporting = false;
    }

    static async Task Report(BattleOutcomeInputData outcome, ServerAuthInputData auth)
    {
        for (float pause = c_FirstPause; ; pause *= 2)
        {
            try
            {
                using var context = new EnvMutationContext();
                if (await context.BattleSettleSL2(outcome, auth).IncludeAll(true).ToItem() is not { } rewards) return;
                TQLog.Info($"Battle {outcome.BattleId} is settled for {rewards.Players?.Count ?? 0} players");
                SendPlayerRewardsDataToEveryone(rewards);
                return;
            }
            catch (WebRequestException e) when (pause < c_LongestPause) { TQLog.Warning($"Battle {outcome.BattleId} is not settled yet: {e.Error}"); }
            catch (Exception e)
            {
                TQLog.Error($"Battle {outcome.BattleId} cannot be settled: {e.Message}");
                return;
            }
            var rested = new TaskCompletionSource();
            CoroutineManager.DelayRealtime(pause, rested.SetResult, mode: ECoroutinePersistanceMode.Persistent);
            await rested.Task;
        }
    }

    /// <summary>None for a player's program: nobody books his own rewards.</summary>
    static ServerAuthInputData? CreateServerAuthInputData()
    {
        if (PawBrawlGameManager.IsServer && PlayFabCredentials.EntityToken is { Length: > 0 } token) return new() { EntityToken = token };
        TQLog.Error("Only a match server with a token of its own can settle a battle.");
        return null;
    }
}
