using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Tools;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The manager of the arena. Its scene holds what all maps share; the map comes on top of it.</summary>
public class PawBrawlGameManager : GameManager
{
    [Setting] EPawBrawlMap m_Map = EPawBrawlMap.LD02;

    /// <summary>The map's scene is there.</summary>
    public static event Action? OnMapLoaded;

    public static new PawBrawlGameManager? Instance => GameManager.Instance as PawBrawlGameManager;

    /// <summary>This program runs matches for others.</summary>
    public static bool IsServer => World.Options.IsServer;

    /// <summary>None until the map is loaded.</summary>
    public SceneObject? MapRoot { get; private set; }

    public static void ChangePlayState(EPBPlaySubState state) => PBPlayAppState.Instance?.ChangeState(state);

    protected override void OnCreate()
    {
        base.OnCreate();
        BotNameRSD.Init();
        PawBrawlNetworkerHelper.OnServerNetworkerSpawned += OnServerNetworkerSpawned;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PawBrawlNetworkerHelper.OnServerNetworkerSpawned -= OnServerNetworkerSpawned;
        if (PawBrawlRunner.Instance.Live() is { } runner) runner.OnServerMapLoaded -= LoadMap;
        if (MapRoot != null) AssetLoader.UnloadSceneAsync(m_Map);
    }

    /// <summary>Others load once the host is done, so that nobody waits in an arena without one.</summary>
    void OnServerNetworkerSpawned()
    {
        var match = ServerNetworker.Instance!;
        if (match.HasStateAuthority) match.Map = m_Map = MatchmakingData.Enabled ? MatchmakingData.Map : m_Map;
        if (match.HasStateAuthority || match.IsServerMapLoaded) LoadMap();
        else PawBrawlRunner.Instance!.OnServerMapLoaded += LoadMap;
    }

    void LoadMap()
    {
        PawBrawlRunner.Instance!.OnServerMapLoaded -= LoadMap;
        m_Map = ServerNetworker.Instance!.Map;
        TQLog.Info($"Loading map {m_Map}...");
        AssetLoader.LoadSceneAsync(m_Map, loadMatchingPackage: false, _ =>
        {
            MapRoot = World.Scenes.Get(m_Map.ToString())?.Objects.FirstOrDefault();
            OnMapLoaded?.Invoke();
        }, additive: true);
    }
}
