using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Scenes;

/// <summary>
/// Base of the managers of playable scenes: keeps the scene's interface, whether its game waits, runs or has ended, and is
/// the only way for a scene to ask for another one.
/// </summary>
public partial class GameManager : BaseSceneManager, IComesReady
{
    [Setting] bool m_CreateGameCanvas = true;
    [Setting] Canvas? m_GameCanvas;
    [Setting] ELevelContext m_ForcedEditorLevelContext = ELevelContext.All;
    [Setting] EGameScene m_OverrideGameScene;

    SlowCopy? m_CanvasAhead;
    bool m_StartLvlAnalyticsSend;

    public event Action? OnGameWait;
    public event Action? OnGameStart;

    /// <summary>Once, with the outcome; the state that runs the scene answers it.</summary>
    public event Action<EGameEnd>? OnGameEnd;

    /// <summary>The running scene's; none between scenes.</summary>
    public static GameManager? Instance { get; private set; }

    public bool IsGameWaiting { get; private set; }

    /// <summary>Count until the game has ended.</summary>
    public EGameEnd GameEnd { get; private set; } = EGameEnd.Count;

    public Canvas? GameCanvas => m_GameCanvas;

    /// <summary>The part of the scene's interface that belongs to the game itself.</summary>
    public SceneObject? GameUI { get; private set; }

    /// <summary>Which scene this is; the landscapes of the exploration world count as one.</summary>
    public EGameScene GameScene
    {
        get
        {
            var known = !StandaloneScene ? EGameScene.None : m_OverrideGameScene != EGameScene.None ? m_OverrideGameScene : Misc.ParseEnum(World.Scenes.Active.Name, EGameScene.None);
            return FSMState.ReadValue(EStateExchange.SceneToLoad, known).WithoutVariant();
        }
    }

    bool HasCanvas => m_CreateGameCanvas && !World.Options.IsServer;

    /// <summary>The scene's interface has more parts than all else in it.</summary>
    public bool GetReady()
    {
        if (!HasCanvas || m_GameCanvas == null || m_CanvasAhead is { IsWhole: true }) return true;
        (m_CanvasAhead ??= new(m_GameCanvas.Object)).GoOn();
        return false;
    }

    public void StartGame() => SetWaitingStatus(false);

    public void SetWaitingStatus(bool waiting)
    {
        if (IsGameWaiting == waiting) return;
        IsGameWaiting = waiting;
        if (waiting) OnGameWait?.Invoke();
        else
        {
            HandleStartLevelAnalytics();
            OnGameStart?.Invoke();
        }
    }

    /// <summary>False, and nothing happens, while the game waits or when it has ended.</summary>
    public virtual bool OnWin() => EndLevel(EGameEnd.Win);
    public virtual bool OnLose() => EndLevel(EGameEnd.Lose);

    /// <summary>Ends this scene and goes to another one. Only the first call counts.</summary>
    public void ChangeScene(EGameScene scene)
    {
        if (GameEnd != EGameEnd.Count) return;
        FSMState.WriteValue(EStateExchange.SceneToLoad, scene);
        End(EGameEnd.Exit);
    }

    /// <summary>Signs the player out and goes to the lobby. What he has on this device waits for him. Without an answer of the services he stays where he is.</summary>
    public void Logout()
    {
        if (ClientPlayFabManager.AuthenticationModule is not { } module) return;
        LoadingScreen.Instance.Show();
        // First what he has changed: afterwards nobody may save it.
        if (ClientPlayFabManager.IsUserDataReady) ClientPlayFabManager.UserDataModule!.SaveUserData(Leave, Leave);
        else Leave();

        void Leave() => module.LogoutAndForgetAccount(() =>
        {
            LoadingScreen.Instance.Hide();
            ChangeScene(EGameScene.PBMainLobby);
        }, static error =>
        {
            LoadingScreen.Instance.Hide();
            PlayFabErrorHelper.ShowError(error);
        });
    }

    /// <summary>Begins the scene again.</summary>
    public void OnReload()
    {
        if (GameEnd != EGameEnd.Count) return;
        GameEnd = EGameEnd.Reload;
        if (!IsGameWaiting && LevelDesignRSD.CurrentLevel is { } level) TQAnalytics.LevelQuit(level.Name, "");
        ReloadScene();
    }

    protected override void OnCreate()
    {
        Instance = this;
        base.OnCreate();
        if (!TQSetup_Context.IsInstanciated) TQSetup_Context.Instance.LevelContext = m_ForcedEditorLevelContext;
        if (StandaloneScene) StandaloneAddressableLoading();
        PictureQuality.ApplySaved();
        if (HasCanvas) CreateGameCanvas();
        SetWaitingStatus(true);
        if (!Main.MainMenuInGame) SetWaitingStatus(false);
    }

    protected override void CreateLevel()
    {
        if (!IsGameWaiting) HandleStartLevelAnalytics();
        ComponentContainer.AddTQComponent<TimeModule>();
        base.CreateLevel();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        if (IsGameWaiting) return;
        base.UpdateCheatCodes(keys);
        if (keys.WentDown(EKey.W))
        {
            if (ScoreManager.Instance != null) ScoreManager.Instance.FakePerfectScore = true;
            OnWin();
        }
        if (keys.WentDown(EKey.L)) OnLose();
    }

    void CreateGameCanvas()
    {
        if (!m_GameCanvas.IsValid("GameManager.GameCanvas")) return;
        m_GameCanvas = (m_CanvasAhead ?? new(m_GameCanvas!.Object)).Finish(keepName: true).Get<Canvas>()!;
        m_CanvasAhead = null;
        World.Scenes.Move(m_GameCanvas.Object, Object.Scene!);
        GameUI = m_GameCanvas.Object.FindAll("GameUI").FirstOrDefault();
        GameUI.IsValid("GameManager.GameUI");
        if (StandaloneScene) Finder.AddRoot(ERoot.Canvas, m_GameCanvas.Object);
    }

    void HandleStartLevelAnalytics()
    {
        if (m_StartLvlAnalyticsSend || LevelDesignRSD.CurrentLevel is not { } level) return;
        m_StartLvlAnalyticsSend = true;
        TQAnalytics.LevelStart(level.Name, "");
    }

    bool EndLevel(EGameEnd outcome)
    {
        if (IsGameWaiting || GameEnd != EGameEnd.Count) return false;
        FSMState.WriteValue(EStateExchange.SceneToLoad, EGameScene.Overworld);
        End(outcome);
        return true;
    }

    void End(EGameEnd outcome)
    {
        GameEnd = outcome;
        OnGameEnd?.Invoke(outcome);
    }
}
