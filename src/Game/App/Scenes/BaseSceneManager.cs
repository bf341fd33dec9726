using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Scenes;

/// <summary>
/// Stands once in every scene of the game and tells the rest of the program when the scene's cameras and its level are
/// there. A scene that a developer started by itself, without the boot and core scenes, is "standalone" for the whole run.
/// </summary>
public class BaseSceneManager : TQBehaviour
{
    const string c_Cameras = "VirtualCamerasContainer", c_CameraManager = "Resources/CameraManager";

    static bool? s_StandaloneScene;

    readonly Dictionary<Type, BaseModule> m_SubModules = [];

    [Setting] List<string> m_LogsToEnableAsStandaloneScene = [];

    /// <summary>For a scene started by itself; the usual one without this.</summary>
    [Setting] SceneObject? m_CameraManagerPrefab;

    /// <summary>The level stands; first-frame hooks of the scene have begun.</summary>
    public static event Action? OnLevelCreated;

    /// <summary>Gets the object that holds the scene's virtual cameras.</summary>
    public static event Action<SceneObject>? OnVirtualCamReady;

    public static bool StandaloneScene => s_StandaloneScene == true;

    /// <summary>The scene of the present manager.</summary>
    public static string Map { get; private set; } = "";
    public static bool LevelLoaded { get; private set; }

    public static void DetectStandaloneScene() => s_StandaloneScene ??= World.Scenes.Get<BaseSceneManager>() != null;

    /// <summary>Goes through unloading and loading to the scene that the exchange table names, or to this one again.</summary>
    public static void ReloadScene()
    {
        if (GameAppState.ActiveSubFsm is not { } fsm)
        {
            World.Scenes.Load(Map);
            return;
        }
        fsm.SetState(EGameState.Unloading, FSM.EStack.Clear);
        fsm.SetState(EGameState.Loading, FSM.EQueue.Push, FSM.EStack.Replace, true);
    }

    public T CreateModule<T>() where T : BaseModule, new()
    {
        var module = ComponentContainer.AddTQComponent<T>();
        m_SubModules.Add(typeof(T), module);
        return module;
    }

    public T? GetModule<T>() where T : BaseModule => m_SubModules.GetValueOrDefault(typeof(T)) as T;

    protected virtual void CreateLevel() => TellLevelCreated();

    /// <summary>In each frame in which cheats are allowed.</summary>
    protected virtual void UpdateCheatCodes(InputDevices keys)
    {
        if (keys.WentDown(EKey.R)) ReloadScene();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        DetectStandaloneScene();
        if (StandaloneScene)
        {
            foreach (string channel in m_LogsToEnableAsStandaloneScene) TQLog.EnableLogType(channel, true);
            RSD.SetRSDPath(ManagersInitializer.c_Sheets);
        }
        RSD.RegisterOnPullSuccess(OnPullSuccess, isRsdObject: false);
        Map = Object.Scene!.Name;
        if (StandaloneScene && World.Scenes.Get<CameraManager>() == null) (m_CameraManagerPrefab.Live() ?? World.Loop.TryGet<Assets>()?.Load<SceneObject>(c_CameraManager)).Live()?.Copy(keepName: true);
        if (Object.FindAll(c_Cameras).FirstOrDefault() is { } cameras) OnVirtualCamReady?.Invoke(cameras);
    }

    protected override void OnStart()
    {
        base.OnStart();
        try { CreateLevel(); }
        catch (Exception e) when (!LevelLoaded)
        {
            // Half a level can be left again; a loading screen that waits for it cannot.
            TQLog.Error(e, this);
            TellLevelCreated();
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Uninput.Instance.Update();
        if (Main.CanCheatGame()) UpdateCheatCodes(World.Get<InputDevices>());
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Map = "";
        LevelLoaded = false;
        m_SubModules.Clear();
        RSD.UnregisterOnPullSuccess(OnPullSuccess);
    }

    static void TellLevelCreated()
    {
        LevelLoaded = true;
        OnLevelCreated?.Invoke();
    }

    void OnPullSuccess()
    {
        if (SettingsRSD.Instance.ReloadScene) ReloadScene();
    }
}
