using Newtonsoft.Json.Linq;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Hosting;

/// <summary>Runs a match server between its matches. Unless somebody else tells it what to run, the next one comes at once.</summary>
[StateOf<GameAppState>]
public sealed class PBServerAppState() : PlayState(EGameScene.PBServer)
{
    /// <summary>Seconds until the last match has let go of its port.</summary>
    const float c_Pause = 1;

    static bool s_HasSentLeftOver;

    /// <summary>None while no server runs in this program.</summary>
    public static PBServerAppState? Instance { get; private set; }

    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        Instance = this;
        if (!s_HasSentLeftOver) BattleSettleState.SendLeftOver();
        s_HasSentLeftOver = true;
        if (ServerOnCall.Instance.Live() is { } onCall) onCall.Enter();
        else if (ServerSettings.Instance.Live() != null && !ServerSettings.UseSessionCookie) CoroutineManager.Delay(c_Pause, static () => ReadRules(OpenMatch));
    }

    public override void Exit()
    {
        base.Exit();
        Instance = null;
    }

    /// <summary>And what players bring who have never chosen. Without an answer the built-in ones serve.</summary>
    public static void ReadRules(Action done) => new GetTitleData().Send(title =>
    {
        if (title.Data.GetValueOrDefault("GameRulesTab") is { } table) GameRules.ServerTable = JArray.Parse(table);
        if (title.Data.GetValueOrDefault("StarterPackItems") is { } pack) StarterPackItemsData.Current = JObject.Parse(pack).ToObject<StarterPackItemsData>();
        done();
    }, error =>
    {
        TQLog.Error(error.GenerateErrorReport());
        done();
    });

    static void OpenMatch()
    {
        MatchmakingData.RoomName = ServerSettings.RoomName;
        MatchmakingData.SlotCount = ServerSettings.DefaultPlayerCount;
        MatchmakingData.BotCount = 0;
        OpenPreparedMatch();
    }

    /// <summary>Room and seats are in the match's data already; the settings say the rest.</summary>
    public static void OpenPreparedMatch()
    {
        MatchmakingData.Map = ServerSettings.ForcedPublicMap != EPawBrawlMap.None ? ServerSettings.ForcedPublicMap : (EPawBrawlMap)Lehmer.Range(0, (int)EPawBrawlMap.LDFTUE);
        MatchmakingData.AddBotsForMissingPlayers = ServerSettings.BotsEnabled;
        MatchmakingData.Public = !ServerSettings.IsPrivateGameDedicatedServer;
        MatchmakingData.NetworkGameMode = EGameMode.Server;
        GameManager.Instance.Live()?.ChangeScene(EGameScene.PBPlay);
    }
}
