using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Matchmaking;

/// <summary>What kind of match this server runs, and for whom. Players' programs have none and read the defaults.</summary>
public sealed class ServerSettings : TQBehaviour
{
    const string c_DefaultRoomName = GetNetworkingToken.c_Session;
    const int c_DefaultPlayerCount = 8, c_AllAgainstAll = 6;

    [Setting] string m_RoomName = c_DefaultRoomName;
    [Setting] int m_DefaultPlayerCount = c_DefaultPlayerCount;
    [Setting] bool m_ApplyBattleSettle;
    [Setting] bool m_UseSessionCookie;
    [Setting] bool m_IsPartyDedicatedServer;
    [Setting] bool m_IsPrivateGameDedicatedServer;
    [Setting] EArenaGameMode m_ForcedGameMode = EArenaGameMode.None;
    [Setting] EPawBrawlMap m_ForcedPublicMap = EPawBrawlMap.None;
    [Setting] bool m_BotsEnabled = true;
    IReadOnlyList<MatchmakingPlayer> m_InitialPlayers = [];

    public static ServerSettings? Instance { get; private set; }

    public static string RoomName => Instance.Live()?.m_RoomName ?? c_DefaultRoomName;
    public static int DefaultPlayerCount => Instance.Live()?.m_DefaultPlayerCount ?? c_DefaultPlayerCount;

    /// <summary>Players get their rewards.</summary>
    public static bool ApplyBattleSettle => Instance.Live() is { m_ApplyBattleSettle: true };

    /// <summary>The services have started this server for one match, with a cookie that says what is set here.</summary>
    public static bool UseSessionCookie => Instance.Live() is { m_UseSessionCookie: true };
    public static bool IsPartyDedicatedServer => Instance.Live() is { m_IsPartyDedicatedServer: true };
    public static bool IsPrivateGameDedicatedServer => Instance.Live() is { m_IsPrivateGameDedicatedServer: true };

    /// <summary>The players for whom the server was started.</summary>
    public static IReadOnlyList<MatchmakingPlayer> InitialPlayersWithTeamAssignment
    {
        get => Instance.Live()?.m_InitialPlayers ?? [];
        set { if (Instance.Live() is { } settings) settings.m_InitialPlayers = value; }
    }
    public static bool BotsEnabled => Instance.Live()?.m_BotsEnabled ?? true;

    /// <summary>None for either. Without a server's settings nothing can be forced.</summary>
    public static EArenaGameMode ForcedGameMode
    {
        get => Instance.Live()?.m_ForcedGameMode ?? EArenaGameMode.None;
        set { if (Instance.Live() is { } settings) settings.m_ForcedGameMode = value; }
    }

    public static EPawBrawlMap ForcedPublicMap
    {
        get => Instance.Live()?.m_ForcedPublicMap ?? EPawBrawlMap.None;
        set { if (Instance.Live() is { } settings) settings.m_ForcedPublicMap = value; }
    }

    /// <summary>For a server that decides by itself. To be called before its first scene.</summary>
    /// <param name="map">Empty for any. False, and nothing happens, when there is none of that name.</param>
    /// <param name="team">Players on each side; 1 when everybody fights for himself.</param>
    public static bool Prepare(string map, int team, bool bots)
    {
        var forced = EPawBrawlMap.None;
        if (map.Length > 0 && !(Enum.TryParse(map, out forced) && forced is EPawBrawlMap.LD02 or EPawBrawlMap.LD04)) return false;
        var settings = new SceneObject(nameof(ServerSettings)).Add<ServerSettings>();
        (settings.m_ForcedPublicMap, settings.m_BotsEnabled, settings.m_ApplyBattleSettle) = (forced, bots, true);
        settings.m_DefaultPlayerCount = team > 1 ? 2 * team : c_AllAgainstAll;
        settings.m_ForcedGameMode = team > 1 ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll;
        return true;
    }

    /// <summary>For a server that is told what to run, each time by a cookie. To be called before its first scene.</summary>
    public static void PrepareForCookies()
    {
        var settings = new SceneObject(nameof(ServerSettings)).Add<ServerSettings>();
        settings.m_UseSessionCookie = true;
    }

    /// <param name="isPaid">Whether its players get rewards, as the services say.</param>
    public static void Take(PawBrawlServerSessionCookie cookie, bool isPaid)
    {
        if (Instance.Live() is not { } settings) return;
        (settings.m_IsPartyDedicatedServer, settings.m_IsPrivateGameDedicatedServer) = (cookie.IsPartyDedicatedServer, cookie.IsPrivateGameDedicatedServer);
        (settings.m_ForcedGameMode, settings.m_ForcedPublicMap, settings.m_BotsEnabled) = (cookie.ForcedGameMode, cookie.ForcedPublicMap, cookie.BotsEnabled);
        settings.m_ApplyBattleSettle = isPaid;
        settings.m_InitialPlayers = [.. cookie.InitialPlayersWithTeamAssignment.Select(static player => new MatchmakingPlayer(player.Entity.Id, player.TeamId))];
    }

    public static PawBrawlServerSessionCookie SessionCookie => new()
    {
        IsPartyDedicatedServer = IsPartyDedicatedServer, IsPrivateGameDedicatedServer = IsPrivateGameDedicatedServer,
        ForcedGameMode = ForcedGameMode, ForcedPublicMap = ForcedPublicMap, BotsEnabled = BotsEnabled,
        InitialPlayersWithTeamAssignment = [.. InitialPlayersWithTeamAssignment.Select(static player => new TeamAssignment(null, new(player.EntityId, EntityKey.c_Player), player.TeamId))],
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        World.Scenes.Keep(Object);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
