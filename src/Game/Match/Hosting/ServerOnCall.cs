using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Hosting;

/// <summary>Lets the services give this server its match, and ends the program with it: also when nobody comes, or all have gone.</summary>
public sealed class ServerOnCall : TQBehaviour
{
    /// <summary>Seconds from the first answer that did not come to those after which nobody will call any more.</summary>
    const double c_LongestSilence = 10;
    const float c_AskAgainAfter = 1;

    /// <summary>Seconds until the first player must be there: on a weak machine, loading alone takes a minute.</summary>
    const double c_LongestWay = 100;

    double m_Until = double.MaxValue;

    /// <summary>None while the services answer.</summary>
    double? m_SilentSince;
    MatchOrder? m_Order;

    /// <summary>It came in the middle of the practice.</summary>
    MatchOrder? m_Next;
    PracticeFight? m_Practice;

    /// <summary>None on a server that opens matches by itself.</summary>
    public static ServerOnCall? Instance { get; private set; }

    /// <summary>To be called before the program's first scene.</summary>
    public static void Prepare()
    {
        ServerSettings.PrepareForCookies();
        World.Scenes.Keep(new SceneObject(nameof(ServerOnCall)).Add<ServerOnCall>().Object);
    }

    /// <summary>The server's scene is there: for the first time, or because the practice or the match is over.</summary>
    public void Enter()
    {
        if (m_Order != null)
        {
            CoroutineManager.DelayUntil(static () => !BattleSettleState.IsReporting, static () => World.Quit());
            return;
        }
        if (m_Practice.Live() is not { } practice)
        {
            PBServerAppState.ReadRules(Begin);
            return;
        }
        practice.End();
        practice.Enabled = false;
        if (m_Next is { } order) Open(order);
        else Rest();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        PawBrawlGameManager.OnMapLoaded += TellOpen;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PawBrawlGameManager.OnMapLoaded -= TellOpen;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Order == null || BattleSettleState.IsReporting) return;
        if (PawBrawlRunner.Instance.Live() is { ConnectedPlayerCount: > 0 }) m_Until = World.Clock.RealTime + PBServerGameManager.c_DefaultExpirationTime;
        else if (World.Clock.RealTime > m_Until) World.Quit();
    }

    void Begin()
    {
        Ask();
        _ = Task.Run(HostedRehearsal.Run);
        Prepare(new("practice", "", "{}", [], IsPaid: false));
        (m_Practice = Object.Add<PracticeFight>()).Begin();
    }

    /// <summary>What the practice has left behind goes now, and not in the middle of a fight.</summary>
    void Rest()
    {
        GC.Collect();
        // Also what the practice did not compile, since no players came to it.
        _ = Task.Run(static () => MethodRehearsal.RunWritten(typeof(ServerOnCall).Assembly, CancellationToken.None));
        // The practice's seconds were shorter than those in which the services answer.
        m_SilentSince = null;
        World.Loop.IsResting = true;
    }

    void Ask() => new AwaitMatch(Revision.NetworkVersion).Send(answer =>
    {
        m_SilentSince = null;
        if (answer.Order is not { } order) Ask();
        else if (World.Loop.IsResting) Open(order);
        else
        {
            m_Next = order;
            m_Practice.Live()?.End();
        }
    }, error =>
    {
        m_SilentSince ??= World.Clock.RealTime;
        if (error.Error != EPlayFabError.ConnectionError || World.Clock.RealTime - m_SilentSince > c_LongestSilence) World.Quit();
        else CoroutineManager.DelayRealtime(c_AskAgainAfter, Ask, this);
    });

    void Open(MatchOrder order)
    {
        (m_Order, m_Until, World.Loop.IsResting) = (order, World.Clock.RealTime + c_LongestWay, false);
        TQLog.Info($"A match for {order.Players.Count} player(s)");
        Prepare(order);
        PBServerAppState.OpenPreparedMatch();
    }

    static void Prepare(MatchOrder order)
    {
        ServerSettings.Take(PawBrawlServerSessionCookie.Read(order.SessionCookie), order.IsPaid);
        MatchmakingData.RoomName = $"{order.SessionId}@{Revision.CompleteRevision}";
        MatchmakingData.PlayersFromSessionConfig = order.Players;
        MatchmakingData.Players = ServerSettings.InitialPlayersWithTeamAssignment is { Count: > 0 } players ? players : null;
        MatchmakingData.IsPartyDedicatedServer = ServerSettings.IsPartyDedicatedServer;
        MatchmakingData.IsPrivateGameDedicatedServer = ServerSettings.IsPrivateGameDedicatedServer;
        int count = order.Players.Count, slots = CountSlots(count, MatchmakingData.IsPrivateGameDedicatedServer ? null : MatchmakingData.Players);
        MatchmakingData.IsSoloDedicated = count == 1;
        // Nobody else can come, so the bots are there from the start, and the match begins as soon as its players are ready.
        (MatchmakingData.SlotCount, MatchmakingData.BotCount) = ServerSettings.BotsEnabled ? (slots, slots - count) : (count, 0);
    }

    /// <param name="sides">Of those who were brought together. None when friends fight each other: the bots they ask for come on top.</param>
    public static int CountSlots(int players, IReadOnlyList<MatchmakingPlayer>? sides)
    {
        int largest = sides?.CountBy(static player => player.TeamId).Max(static side => side.Value) ?? players;
        return 2 * largest > PBServerGameManager.SmallMatchSlotCount ? PBServerGameManager.BigMatchSlotCount : PBServerGameManager.SmallMatchSlotCount;
    }

    /// <summary>Not before: a server that loads leaves those who knock without an answer.</summary>
    void TellOpen()
    {
        if (m_Order is not { } order || (Networking.Current.Directory as DirectLine)?.Address is not { } address) return;
        new OpenMatch(MatchmakingData.RoomName!, order.Region, address).Send(static _ => { }, error =>
        {
            // Only the answer may have got lost, and players have come already.
            if (error.Error == EPlayFabError.ConnectionError)
            {
                CoroutineManager.DelayRealtime(c_AskAgainAfter, TellOpen, this);
                return;
            }
            TQLog.Error($"The match could not be opened: {error.GenerateErrorReport()}");
            World.Quit();
        });
    }
}
