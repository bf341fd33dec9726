using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>Goes into a match against bots at once, without the lobby. For development.</summary>
public sealed class PBPlayFast : TQBehaviour
{
    const string c_Room = "Quick start";
    const int c_MostPlayers = 6;

    /// <summary>None unless the program was started for it.</summary>
    public static PBPlayFast? Instance { get; private set; }

    public EArenaGameMode GameMode { get; set; }

    /// <summary>To be called before the program's first scene.</summary>
    /// <param name="map">Empty for the first. False, and nothing happens, when there is none of that name.</param>
    /// <param name="team">Players on each side; 1 when everybody fights for himself.</param>
    /// <param name="bots">None to fill all seats but one.</param>
    /// <param name="mode">How the session is started.</param>
    public static bool Prepare(string map, int team, int? bots, EGameMode mode = EGameMode.Single)
    {
        if (map.Length == 0) map = nameof(EPawBrawlMap.LD02);
        if (map is not (nameof(EPawBrawlMap.LD02) or nameof(EPawBrawlMap.LD04))) return false;
        var quick = new SceneObject(nameof(PBPlayFast)).Add<PBPlayFast>();
        World.Scenes.Keep(quick.Object);
        quick.GameMode = team > 1 ? EArenaGameMode.TeamVersus : EArenaGameMode.FreeForAll;
        MatchmakingData.Map = Enum.Parse<EPawBrawlMap>(map);
        MatchmakingData.BotCount = bots ?? (team > 1 ? 2 * team : c_MostPlayers) - 1;
        MatchmakingData.SlotCount = MatchmakingData.BotCount + 1;
        MatchmakingData.RoomName = c_Room;
        MatchmakingData.NetworkGameMode = mode;
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.PBPlay);
        return true;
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
}
