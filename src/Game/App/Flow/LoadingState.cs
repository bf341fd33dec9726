using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Flow;

/// <summary>Loads the scene that the exchange table names, then hands over to the state that runs it.</summary>
[StateOf<GameAppState>]
public sealed class LoadingState() : GameState(EGameState.Loading)
{
    /// <summary>These come without the loading screen.</summary>
    readonly List<EGameScene> m_IgnoreScenesLoadingScreen = [EGameScene.PBEndGame];
    EGameScene m_SceneToLoad = EGameScene.PBMainLobby;
    bool m_HasChosen;

    /// <summary>The frame in which the scene came.</summary>
    int m_ChosenIn;

    /// <summary>Buses that begin anew with each scene.</summary>
    public static EFmodBusTarget[] GetAudioBusesReseted() => FmodAudioPlayer.IsInstanciated && !World.Options.IsServer ? [EFmodBusTarget.Effects] : [];

    public override void Enter()
    {
        m_HasChosen = false;
        base.Enter();
        // The picture is black, and little of what was made last is still needed. Else .NET would look through it while the scene comes, and through half the scene with it.
        if (!World.Options.Headless) GC.Collect(0);
        BaseSceneManager.OnLevelCreated += SelectNextState;
        World.Scenes.Loaded += OnSceneLoaded;
        LoadMap();
    }

    public override void Exit()
    {
        base.Exit();
        BaseSceneManager.OnLevelCreated -= SelectNextState;
        World.Scenes.Loaded -= OnSceneLoaded;
    }

    public override bool CanMoveTo(FSMState? nextState) => IsOver();

    /// <summary>The scene and the state that runs it come in a frame each: both together hold up the picture.</summary>
    public override bool IsOver() => base.IsOver() && World.Clock.Frame > m_ChosenIn;

    void LoadMap()
    {
        var wanted = ReadValue(EStateExchange.SceneToLoad, DC_Launcher.SceneToLoad);
        m_SceneToLoad = wanted != EGameScene.None ? wanted : EGameScene.PBMainLobby;
        LoadPackagesAndScene(m_SceneToLoad);
    }

    void LoadPackagesAndScene(EGameScene scene)
    {
        var packages = ScenePackages.Of(scene);
        if (!m_IgnoreScenesLoadingScreen.Contains(scene)) LoadingScreen.Instance.ShowWithProgressBar(useDelay: true, ELoadingScreen.Tiling);
        AssetLoader.LoadAssetPackageAsync(_ =>
        {
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.BankManager.LoadBundleList([.. packages.Cast<object>()]);
            foreach (var bus in GetAudioBusesReseted()) FmodAudioPlayer.Instance.ResetBus(bus);
            AssetLoader.LoadSceneAsync(scene, loadMatchingPackage: false, isLoaded => { if (!isLoaded) OnSceneMissing(scene); });
        }, persistent: false, packages);
    }

    void OnSceneLoaded(Scene scene)
    {
        if (scene.Name != m_SceneToLoad.ToString()) return;
        // These scenes may be the first. The start shows the loading screen several times, so one Hide would not be enough.
        bool forced = m_SceneToLoad is EGameScene.MainMenu or EGameScene.PBDebugMenu or EGameScene.PBMainLobby or EGameScene.PBServer || m_IgnoreScenesLoadingScreen.Contains(m_SceneToLoad);
        if (World.Scenes.Get<BaseSceneManager>() == null) SelectNextState();
        if (forced) LoadingScreen.Clear();
        else LoadingScreen.Instance.Hide();
    }

    /// <summary>The player is told, and comes back to the lobby.</summary>
    void OnSceneMissing(EGameScene scene)
    {
        Main.PopUpError(Localization.GetLocalizedText("Boot.FilesFailed"), $"The scene {scene} could not be loaded.");
        if (scene == EGameScene.PBMainLobby) return;
        WriteValue(EStateExchange.SceneToLoad, EGameScene.PBMainLobby);
        LoadMap();
    }

    void SelectNextState()
    {
        if (m_HasChosen) return;
        (m_HasChosen, m_ChosenIn) = (true, World.Clock.Frame);
        EndState();
        if (Main.MainMenuInGame) Fsm!.SetState(EAppState.WaitingPlay);
        else if (m_SceneToLoad is EGameScene.None or EGameScene.PBMainLobby or EGameScene.PBDebugMenu)
            Fsm!.SetState(m_SceneToLoad == EGameScene.PBDebugMenu ? EGameScene.PBDebugMenu : EGameScene.PBMainLobby);
        else Fsm!.SetState(GameManager.Instance.IsValid("Missing GameManager") ? GameManager.Instance.GameScene : EGameScene.PBMainLobby);
        m_SceneToLoad = EGameScene.None;
    }
}
