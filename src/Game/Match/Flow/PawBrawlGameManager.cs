using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>The manager of the arena. Its scene holds what all maps share; the map comes on top of it.</summary>
public partial class PawBrawlGameManager : GameManager
{
    [Setting] EPawBrawlMap m_Map = EPawBrawlMap.LD02;
    [Setting] EArenaGameMode m_StandaloneGameMode = EArenaGameMode.FreeForAll;

    /// <summary>In a scene that was started by itself.</summary>
    [Setting] bool m_SkipWaitingRoom;

    /// <summary>In such a scene too: the waiting room stays, its last seconds do not.</summary>
    [Setting] bool m_SkipReadyCountdownWhenStandalone;

    [Setting] ESkyboxType m_Skybox = ESkyboxType.Menu;

    /// <summary>By their types. A map with an atmosphere of its own needs none.</summary>
    [Setting] List<Material> m_SkyboxMaterials = [];
    SceneObject? m_DebugScoreboard;

    /// <summary>Levels of players that were asked for, by the player's id; forgotten with the match.</summary>
    public static Dictionary<string, int> UserLevelCacheDic { get; } = [];

    /// <summary>The map's scene is there.</summary>
    public static event Action? OnMapLoaded;

    public static new PawBrawlGameManager? Instance => GameManager.Instance as PawBrawlGameManager;

    /// <summary>This program runs matches for others.</summary>
    public static bool IsServer => World.Options.IsServer;

    /// <summary>Of a scene that was started by itself.</summary>
    public static EArenaGameMode StandaloneGameMode => Instance.Live()?.m_StandaloneGameMode ?? EArenaGameMode.None;

    /// <summary>How many bots the match is to have.</summary>
    [Setting] public int BotCount { get; internal set; }

    /// <summary>None until the map is loaded.</summary>
    public SceneObject? MapRoot { get; private set; }
    [NotSetting] public bool IsInBattlefield { get; set; }

    /// <summary>Nobody is to choose anything any more: straight into the fight.</summary>
    public bool SkipWaitingRoom => m_Map == EPawBrawlMap.LDFTUE || (PBPlayFast.Instance.Live()?.SkipReady ?? StandaloneScene && m_SkipWaitingRoom);

    /// <summary>Once all are ready, the fight begins at once.</summary>
    public bool SkipReadyCountdownWhenStandalone => StandaloneScene && m_SkipReadyCountdownWhenStandalone;

    public static void ChangePlayState(EPBPlaySubState state) => PBPlayAppState.Instance?.ChangeState(state);

    /// <summary>Does nothing for a type without a material.</summary>
    public void SwitchSkybox(ESkyboxType type)
    {
        if ((int)type < m_SkyboxMaterials.Count) Visuals.Current.Lighting.SkyBox = m_SkyboxMaterials[(int)type];
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SwitchSkybox(m_Skybox);
        m_DebugScoreboard = GameCanvas.Live()?.Object.Find("ScoreBoard");
        m_DebugScoreboard.Live()?.SetActive(false);
        BotNameRSD.Init();
        ResetLowPerfTracker();
        if (MatchmakingData.Enabled) (m_Map, BotCount) = (MatchmakingData.Map, MatchmakingData.BotCount);
        PawBrawlNetworkerHelper.OnServerNetworkerSpawned += OnServerNetworkerSpawned;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PawBrawlNetworkerHelper.OnServerNetworkerSpawned -= OnServerNetworkerSpawned;
        if (PawBrawlRunner.Instance.Live() is { } runner) runner.OnServerMapLoaded -= LoadMapAsync;
        UserLevelCacheDic.Clear();
        PickupPools.Clear();
        if (MapRoot != null) AssetLoader.UnloadSceneAsync(m_Map);
    }

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        PBCheatCodeManager.UpdateKeyboardCheatCode();
    }

    /// <summary>Others load once the host is done, so that nobody waits in an arena without one.</summary>
    void OnServerNetworkerSpawned()
    {
        var match = ServerNetworker.Instance!;
        if (match.HasStateAuthority) match.Map = m_Map = MatchmakingData.Enabled ? MatchmakingData.Map : m_Map;
        if (match.HasStateAuthority || match.IsServerMapLoaded) LoadMapAsync();
        else PawBrawlRunner.Instance!.OnServerMapLoaded += LoadMapAsync;
    }

    void LoadMapAsync()
    {
        PawBrawlRunner.Instance!.OnServerMapLoaded -= LoadMapAsync;
        m_Map = ServerNetworker.Instance!.Map;
        TQLog.Info($"Loading map {m_Map}...");
        AssetLoader.LoadSceneAsync(m_Map, loadMatchingPackage: false, _ =>
        {
            MapRoot = World.Scenes.Get(m_Map.ToString())?.Objects.FirstOrDefault();
            if (!World.Options.Headless) PickupPools.Initialize();
            OnMapLoaded?.Invoke();
        }, additive: true);
    }
}
