using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Online.Analytics;
using PawBrawl.Services.Input;
using PawBrawl.Services.Platform;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Boot;

/// <summary>
/// The program's entry object: starts everything in order and drives it. An error that escapes from a frame becomes a
/// pop-up, and the game goes on.
/// </summary>
[UpdateOrder(-500)]
public sealed partial class Main : MobileMain
{
    public const float MetersPerUnit = 0.5f;

    const string c_LogFile = "Game.log";

    [Setting] EMarket m_Market;
    [Setting] bool m_UseCanvasScreenSpaceCamera = true;

    /// <summary>Every loaded scene first shows the old waiting menu.</summary>
    [Setting] bool m_MainMenuInGame = true;

    [Setting] bool m_CheckMinAppVersion = true;
    [Setting] bool m_CheckMaintenance = true;

    /// <summary>How many fingers open the cheats, one number after the other.</summary>
    [Setting] List<int> m_CheatSequence = [];

    [Setting] EKey m_CheatGameKey = EKey.LeftControl;
    [Setting] EKey m_CheatUIKey = EKey.LeftAlt;

    string m_LastError = "";
    bool m_HasGame;

    public bool ShowPopupErrorForUncatchedException { get; set; } = true;

    public static bool IsSmartPhone => true;
    public static EMarket Market => Current.Live()?.m_Market ?? EMarket.Default;
    public static bool MainMenuInGame => Current is { m_MainMenuInGame: true };
    public static bool UseCanvasScreenSpaceCamera => Current.Live()?.m_UseCanvasScreenSpaceCamera ?? true;
    public static FSMState? TopState => Fsm?.TopState;
    public static new FSM? ApplicationFsm => Fsm;

    /// <summary>Menus leave out their films when it is set, and it always is.</summary>
    public static bool IsArtifactDeviceDetected { get; private set; }

    /// <summary>Cheats of the game, and of its menus: each while its own key is held.</summary>
    public static bool CanCheatGame() => CanCheat(game: true);
    public static bool CanCheatUI() => CanCheat(game: false);

    static bool AreCheatsAtHand => DC_Launcher.EasyCheat && TQSettings.Instance.Live() is { Environment: not EBuildVersionEnvironment.Production };

    static Main? Current => Instance.Live() as Main;

    /// <summary>With true, menus turn with the device; with false they stay as they are.</summary>
    public static void ActivateDeviceOrientation(bool activate)
    {
        for (var orientation = EDeviceOrientation.Portrait; orientation <= EDeviceOrientation.LandscapeRight; orientation++)
            Uninput.EnableDeviceOrientationGUI(orientation, activate || orientation == Uninput.s_DefaultDeviceOrientation);
        Uninput.DeviceOrientationGUI = activate ? EDeviceOrientation.Unknown : Uninput.s_DefaultDeviceOrientation;
    }

    public static void EnableLogs() => DC_Log.EnableLogs();

    protected override void OnAwake()
    {
        TQLog.Log("Device: " + Device.Name);
        IsArtifactDeviceDetected = true;
        base.OnAwake();
        Device.SleepTimeout = null;
        DC_Launcher.SceneToLoad = World.Options.IsServer ? EGameScene.PBServer : DC_Launcher.StartState == EStartState.PBDebug ? EGameScene.PBDebugMenu : EGameScene.PBMainLobby;
    }

    protected override void InitializeLogger()
    {
        base.InitializeLogger();
        TQLog.SetProjectName("TQGame");
        EnableLogs();
    }

    protected override void OnUpdate()
    {
        try { base.OnUpdate(); }
        catch (Exception e) { Report(e); }
        if (m_HasGame && base.ApplicationFsm.IsOver) RestartGame();
    }

    protected override void OnQuit()
    {
        base.OnQuit();
        KeepLog();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    /// <summary>Leaves the log of this run in the data folder, for players who tell of a fault. Servers have their console.</summary>
    internal static void KeepLog()
    {
        if (World.Options.IsServer) return;
        try { TQLog.SaveLogs(c_LogFile, $"PawBrawl {BundleVersion}, {DateTime.Now:s}"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning(e.Message); }
    }

    /// <summary>A state that fails in every frame is told of once for as long as the pop-up stands.</summary>
    void Report(Exception e)
    {
        string text = e.ToString();
        if (!ShowPopupErrorForUncatchedException) TQLog.Error(e, this);
        else if (text != m_LastError || Fsm?.GetState(ECommonState.Error) is not ErrorPopUp { IsShownOrWaiting: true })
        {
            m_LastError = text;
            FirebaseManager.Instance.Report(e);
            PopUpError(Localization.GetLocalizedText("Stumbled"), text);
        }
    }

    static bool CanCheat(bool game)
    {
        if (Current is not { } main || !AreCheatsAtHand || !CheatActivator.CheatEnabled && !World.Options.Cheats) return false;
        if (World.Loop.TryGet<InputDevices>() is not { } keys) return false;
        var (held, free) = game ? (main.m_CheatGameKey, main.m_CheatUIKey) : (main.m_CheatUIKey, main.m_CheatGameKey);
        return keys.IsHeld(held) && !keys.IsHeld(free);
    }
}
