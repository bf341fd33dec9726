using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>On the host, once the fight is over: says what it brought everybody, has the services book it, and tells the players.</summary>
[StateOf<PBPlayAppState>]
public sealed partial class BattleSettleState() : PBPlaySubState(EPBPlaySubState.BattleSettle)
{
    const string c_Crystal = "Crystal";

    /// <summary>Seconds from the end to the best player, and until a host may leave those who hear of it.</summary>
    const float c_FinishDurationMin = 2, c_LeaveAfter = 1, c_Frame = 0.1f;

    /// <summary>Seconds that a server waits for its last players to go: as long as a silent line is kept.</summary>
    const double c_LongestFarewell = 8;

    /// <summary>Seconds between two reports while the services do not answer; each pause is twice as long as the one before.</summary>
    const float c_FirstPause = 1, c_LongestPause = 300;

    /// <summary>Seconds.</summary>
    const float c_TellAgainAfter = 5;

    static int s_Reports;
    static bool s_TellsAgain;

    /// <summary>The services have not answered yet. Until then a server should not end.</summary>
    public static bool IsReporting => s_Reports > 0;

    public override void Enter()
    {
        base.Enter();
        MatchScreens.All?.Show();
        try
        {
            if (ServerNetworker.Instance.Live() is { } match) match.WinningTeam = LeadingTeam;
            // Every peer needs these figures for the results, so they are sent before anything else.
            NetworkPlayerStatus.SaveAllPerformanceTrackers();
            var outcome = CreateBattleOutcomeInputData();
            if (ServerSettings.ApplyBattleSettle) SendMutationBattleSettle(UnbookedBattle.Keep(outcome), ServerNetworker.Instance);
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
        // Kept now: a slow host may leave the match before its own event for that comes.
        match.KeepResults();
        if (!PawBrawlGameManager.IsServer) CoroutineManager.Delay(match.Runner!.ActivePlayers.Count > 1 ? c_LeaveAfter : c_Frame, static () => PawBrawlGameManager.Instance.Live()?.ChangeScene(EGameScene.PBEndGame));
        else
        {
            // Clients leave by themselves. The server waits, so that those with a bad connection still get their results.
            double latest = World.Clock.RealTime + c_LongestFarewell;
            CoroutineManager.Delay(c_LeaveAfter, () => CoroutineManager.DelayUntil(() => match.Runner is not { ActivePlayers.Count: > 0 } || World.Clock.RealTime >= latest, PBPlayAppState.ExitGameScene));
        }
    }

    /// <summary>
    /// For a match server, when the fight begins and when somebody leaves it: the services hear who is there, and with that who lets the others wait in vain.
    /// Without their answer they are told again, as they end matches that do not begin.
    /// </summary>
    public static void TellFighters()
    {
        string battle = BattleId;
        string[] players = [.. NetworkPlayerStatus.GetAllNetworkPlayerStatus().Where(static seat => !seat.IsBot).Select(static seat => seat.PlayFabID)];
        new BeginMatch(battle, players).Send(static _ => { }, error =>
        {
            TQLog.Warning(error.GenerateErrorReport());
            if (error.Error != EPlayFabError.ConnectionError || !IsOrdered || s_TellsAgain) return;
            s_TellsAgain = true;
            CoroutineManager.DelayRealtime(c_TellAgainAfter, () =>
            {
                s_TellsAgain = false;
                if (BattleId == battle && PBPlayAppState.Instance is { IsGameStarted: true, IsGameOver: false }) TellFighters();
            }, mode: ECoroutinePersistanceMode.Persistent);
        });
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

    /// <summary>For a match server, before its first match: what an earlier one could not report any more.</summary>
    public static void SendLeftOver()
    {
        foreach (var battle in UnbookedBattle.TakeLeftOver()) SendMutationBattleSettle(battle, match: null);
    }

    /// <summary>Goes on in the next match if it must. The services pay a battle once, however often they hear of it.</summary>
    /// <param name="match">Whose players are to hear of it, if they are still there.</param>
    static async void SendMutationBattleSettle(UnbookedBattle battle, ServerNetworker? match)
    {
        s_Reports++;
        if (CreateServerAuthInputData() is not { } auth) battle.LetGo();
        else if (await Report(battle.Outcome, auth, match)) battle.Forget();
        else battle.LetGo();
        s_Reports--;
    }

    /// <summary>False when the services have not been there for all the time, or do not know this server.</summary>
    static async Task<bool> Report(BattleOutcomeInputData outcome, ServerAuthInputData auth, ServerNetworker? match)
    {
        for (float pause = c_FirstPause; ; pause *= 2)
        {
            try
            {
                using var context = new EnvMutationContext();
                if (await context.BattleSettleSL2(outcome, auth).IncludeAll(true).ToItem() is not { } rewards) return true;
                TQLog.Info($"Battle {outcome.BattleId} is settled for {rewards.Players?.Count ?? 0} players");
                // The answer may come when the next match runs already; its players must not get these rewards.
                if (match != null && match == ServerNetworker.Instance) SendPlayerRewardsDataToEveryone(rewards);
                return true;
            }
            catch (Exception e) when (RequestFault.IsPassing(e))
            {
                TQLog.Warning($"Battle {outcome.BattleId} is not settled yet: {RequestFault.Describe(e)}");
                if (pause >= c_LongestPause) return false;
            }
            catch (Exception e)
            {
                TQLog.Error($"Battle {outcome.BattleId} cannot be settled: {RequestFault.Describe(e)}");
                // It is this server that they do not know. The next one may tell of the battle.
                return !RequestFault.IsSignedOut(e);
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
