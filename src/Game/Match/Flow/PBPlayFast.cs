using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.General;
using PawBrawl.GRules;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Flow;

/// <summary>Goes into a match at once, without the lobby and with a loadout of its own. For development.</summary>
public sealed class PBPlayFast : TQBehaviour
{
    const string c_Room = "Quick start";
    const int c_MostPlayers = 6;

    int m_BotsHandedOut, m_BotCount;

    /// <summary>None unless the program was started for it.</summary>
    public static PBPlayFast? Instance { get; private set; }

    [NotSetting] public RoomSetting Room { get; set; } = new();
    [NotSetting] public EPawBrawlMap Map { get; set; }
    [NotSetting] public EArenaGameMode GameMode { get; set; }
    [NotSetting] public PBPlayerSet Player { get; set => field = Drawn(value); } = new();

    /// <summary>Bots beyond these bring what they like.</summary>
    [NotSetting] public IReadOnlyList<PBPlayerSet> Bots { get; set; } = [];
    public int BotCount => Math.Max(m_BotCount, Bots.Count);

    /// <summary>Nobody is waited for: straight into the fight.</summary>
    [NotSetting] public bool SkipReady { get; set; }

    /// <summary><see cref="GameRules"/> take the place of those that the match would have.</summary>
    [NotSetting] public bool ActivateCustomGameRules { get; set; }
    [NotSetting] public GameRulesData GameRules { get; set; } = new();

    /// <summary>The same match comes again after each, by way of the developers' menu. Else the lobby comes, and all is as for everybody.</summary>
    [NotSetting] public bool RelaunchGameAtEnd { get; set; }

    /// <summary>The settings come before each match that is started again.</summary>
    [NotSetting] public bool OpenSettings { get; set; }

    /// <summary>To be called before the program's first scene.</summary>
    /// <param name="map">Empty for the first. False, and nothing happens, when there is none of that name.</param>
    /// <param name="team">Players on each side; 1 when everybody fights for himself.</param>
    /// <param name="bots">None to play against nobody but bots, or with as many others as come.</param>
    /// <param name="mode">How the session is started.</param>
    public static bool Prepare(string map, int team, int? bots, EGameMode mode = EGameMode.Single)
    {
        if (map.Length == 0) map = nameof(EPawBrawlMap.LD02);
        if (map is not (nameof(EPawBrawlMap.LD02) or nameof(EPawBrawlMap.LD04))) return false;
        bool isAlone = mode == EGameMode.Single;
        int slots = SlotsOf(team);
        Instance.Live()?.Object.DestroyNow();
        var quick = new SceneObject(nameof(PBPlayFast)).Add<PBPlayFast>();
        World.Scenes.Keep(quick.Object);
        (quick.GameMode, quick.SkipReady) = (team > 1 ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll, isAlone);
        MatchmakingData.Map = quick.Map = Enum.Parse<EPawBrawlMap>(map);
        MatchmakingData.BotCount = quick.m_BotCount = bots ?? (isAlone ? slots - 1 : 0);
        quick.Room = new() { Mode = mode };
        MatchmakingData.SlotCount = isAlone ? MatchmakingData.BotCount + 1 : slots;
        MatchmakingData.Public = MatchmakingData.AddBotsForMissingPlayers = !isAlone;
        MatchmakingData.RoomName = c_Room;
        MatchmakingData.NetworkGameMode = mode;
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.PBPlay);
        return true;
    }

    /// <summary>Players of a match with so many on each side; with one, everybody fights for himself.</summary>
    public static int SlotsOf(int team) => team > 1 ? 2 * team : c_MostPlayers;

    /// <summary>Into the match of a server. To be called before the program's first scene.</summary>
    public static void PrepareToJoin(string address)
    {
        Networking.Current.Directory = new DirectLine(address);
        MatchmakingData.RoomName = ServerSettings.RoomName;
        MatchmakingData.Public = true;
        MatchmakingData.NetworkGameMode = EGameMode.Client;
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.PBPlay);
    }

    /// <summary>For this match and no other.</summary>
    public GameRulesData CreateGameRules()
    {
        GameRules.TargetMode = new() { Map = Map, Mode = GameMode, MaxPlayers = BotCount + 1 };
        return GameRules;
    }

    /// <summary>The next bot's; none after the last.</summary>
    public PBPlayerSet? GetBot() => m_BotsHandedOut < Bots.Count ? Drawn(Bots[m_BotsHandedOut++]) : null;

    /// <summary>The next match gets the same bots.</summary>
    public void Reset() => m_BotsHandedOut = 0;

    /// <summary>The match and the screens after it are over.</summary>
    public void Leave()
    {
        if (!RelaunchGameAtEnd) Object.Destroy();
    }

    static PBPlayerSet Drawn(PBPlayerSet set) => !set.ForceRandomSet ? set
        : set.Randomized(ClientPlayFabManager.InventoryItemManager?.GetItemsByType(EItemContentType.Buddy).Select(static item => item.FriendlyID?.ToString() ?? "") ?? []);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        PBFTUEManager.IsQuickPlay = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!ReferenceEquals(Instance, this)) return;
        Instance = null;
        PBFTUEManager.IsQuickPlay = false;
    }
}
