using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>Lets the services give this server its match, and ends the program with it: also when nobody comes, or all have gone.</summary>
public sealed class ServerOnCall : TQBehaviour
{
    /// <summary>Seconds without the services after which nobody will call any more.</summary>
    const double c_LongestSilence = 10;
    const float c_AskAgainAfter = 1;

    double m_LastAnswer, m_LastPlayer = double.MaxValue;
    bool m_HasOrder;

    /// <summary>None on a server that opens matches by itself.</summary>
    public static ServerOnCall? Instance { get; private set; }

    /// <summary>To be called before the program's first scene.</summary>
    public static void Prepare()
    {
        ServerSettings.PrepareForCookies();
        World.Scenes.Keep(new SceneObject(nameof(ServerOnCall)).Add<ServerOnCall>().Object);
        ServiceDirectory.Use();
    }

    /// <summary>The server's scene is there: for the first time, or because the match is over.</summary>
    public void Enter()
    {
        if (m_HasOrder) World.Quit();
        else PBServerAppState.ReadRules(WaitForOrder);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_HasOrder) return;
        if (PawBrawlRunner.Instance.Live() is { ConnectedPlayerCount: > 0 }) m_LastPlayer = World.Clock.RealTime;
        else if (World.Clock.RealTime - m_LastPlayer > PBServerGameManager.c_DefaultExpirationTime) World.Quit();
    }

    void WaitForOrder()
    {
        m_LastAnswer = World.Clock.RealTime;
        Ask();
    }

    void Ask() => new AwaitMatch().Send(answer =>
    {
        m_LastAnswer = World.Clock.RealTime;
        if (answer.Order is { } order) Open(order);
        else Ask();
    }, error =>
    {
        if (error.Error != EPlayFabError.ConnectionError || World.Clock.RealTime - m_LastAnswer > c_LongestSilence) World.Quit();
        else CoroutineManager.DelayRealtime(c_AskAgainAfter, Ask, this);
    });

    void Open(MatchOrder order)
    {
        (m_HasOrder, m_LastPlayer) = (true, World.Clock.RealTime);
        ServerSettings.Take(ReadCookie(order.SessionCookie));
        MatchmakingData.RoomName = $"{order.SessionId}@{Revision.CompleteRevision}";
        MatchmakingData.PlayersFromSessionConfig = order.Players;
        MatchmakingData.Players = ServerSettings.InitialPlayersWithTeamAssignment is { Count: > 0 } players ? players : null;
        MatchmakingData.IsPartyDedicatedServer = ServerSettings.IsPartyDedicatedServer;
        MatchmakingData.IsPrivateGameDedicatedServer = ServerSettings.IsPrivateGameDedicatedServer;
        // A lone player waits for nobody: his bots are there from the start, and his is the only seat to wait for.
        MatchmakingData.IsSoloDedicated = order.Players.Count == 1;
        (MatchmakingData.SlotCount, MatchmakingData.BotCount) = order.Players.Count == 1 ? (1, PBServerGameManager.SmallMatchSlotCount - 1)
            : (2 * order.Players.Count > PBServerGameManager.SmallMatchSlotCount ? PBServerGameManager.BigMatchSlotCount : PBServerGameManager.SmallMatchSlotCount, 0);
        PBServerAppState.OpenPreparedMatch();
    }

    /// <summary>Whoever wrote it is a player's program: one that makes no sense is as good as none.</summary>
    static PawBrawlServerSessionCookie ReadCookie(string text)
    {
        try { return JsonConvert.DeserializeObject<PawBrawlServerSessionCookie>(text) ?? new(); }
        catch (JsonException e)
        {
            TQLog.Error($"The session cookie cannot be read: {e.Message}");
            return new();
        }
    }
}
