/*
 * Holds the application's state machine and a list of managers, and passes each update, fixed
 * update and late update to the managers first and then to the machine. OnCreate makes the machine
 * and calls OnAwake and InitializeLogger. The machine has no states and the list is empty until a
 * subclass calls InitializeApplication, which creates the managers and ends in StartApplication.
 * Static members reach the live instance and fall back to null, English or an empty text without
 * one.
 */
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Online.Boot;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Boot;

/// <summary>
/// The core scene's entry object as far as it is the same for every game: owns the application's state machine and drives
/// managers and machine in each frame. A second one, as when the core scene is loaded again, goes at once.
/// </summary>
public abstract class MobileMain : TQBehaviourManager<MobileMain>
{
    /// <summary>
    /// Year, month, day, name and running number. Month 3 and number 7 become 03 and 007; numbers
    /// above 999 simply grow longer.
    /// </summary>
    const string c_ScreenshotFormat = "{0}_{1:00}_{2:00}_{3}_{4:000}.png";
    const string c_Application = "Application", c_ProductName = "PawBrawl", c_ScreenshotFolder = "Screenshots";

    /// <summary>
    /// Never set back, so the first object created stays the only one that is set up in this run.
    /// </summary>
    static bool s_Inited;

    [Setting] bool m_UseObjectCounter;
    [Setting] EOrientationFakerBase m_FakeDeviceOrientation = EOrientationFakerBase.Count;
    [Setting] ESystemLanguage m_ForceLanguage = ESystemLanguage.Unknown;
    [Setting] EMissingTextBehaviour m_MissingText;
    [Setting] string m_ScreenshotBaseName = "";
    [Setting] EKey m_TakeScreenKey = EKey.F12;
    [Setting] List<SceneObject> m_ToDeactiveAtStart = [];

    /// <summary>
    /// The value last handed to Localization. It begins at the enumeration's default, so a setting
    /// equal to that is not handed over.
    /// </summary>
    EMissingTextBehaviour m_MissingTextMem;
    int m_ScreenshotIdx;
    /// <summary>
    /// Begins as true, so a window that starts without focus is reported in the first update.
    /// </summary>
    bool m_HadFocus = true;
    Uninput? m_Uninput;
    /// <summary>
    /// Empty until InitializeApplication, so the frame methods can run earlier without harm. Its
    /// order is the order of updates.
    /// </summary>
    IManager[] m_Managers = [];

    public static Action? OnApplicationQuitCB { get; set; }
    /// <summary>Told whether the program was minimised or came back.</summary>
    public static Action<bool>? OnApplicationPauseCB { get; set; }

    /// <summary>Told whether the program's window takes the keys.</summary>
    public static Action<bool>? OnApplicationFocusCB { get; set; }

    /// <summary>
    /// Set in OnCreate; a second instance leaves before that and never has one.
    /// </summary>
    public FSM ApplicationFsm { get; private set; } = null!;

    /// <summary>None before the core scene.</summary>
    public static FSM? Fsm => Instance.Live()?.ApplicationFsm;

    public static ESystemLanguage ForcedLanguage => Instance.Live()?.m_ForceLanguage ?? ESystemLanguage.English;

    public static string BundleVersion => Revision.CompleteRevision;

    /// <summary>Lets all managers drop what they keep.</summary>
    public static void ClearManagers()
    {
        foreach (var manager in Instance.Live()?.m_Managers ?? []) manager.Clear();
    }

    /// <summary>The name of the picture's file; it is written at the end of the frame.</summary>
    public static string CaptureScreenshot() => Instance.Live()?.TakeScreenshot() ?? "";

    protected virtual void OnAwake() { }
    protected virtual void OnReloadScene() { }
    protected virtual FSM CreateApplicationFSM(object reference) => new(reference);
    protected virtual void StartApplication() { }

    protected virtual void InitializeLogger()
    {
        foreach (string channel in (ReadOnlySpan<string>)["Error", "Warning", "Debug", "Game", "Save"]) TQLog.EnableLogType(channel, true);
    }

    /// <summary>
    /// Subclasses add their managers here; what is in the list when this returns is driven in every
    /// frame.
    /// </summary>
    protected virtual void CreateManagers(List<IManager> managers) => InitializeUninput(managers);

    protected virtual void InitializeUninput(List<IManager> managers)
    {
        m_Uninput = Uninput.Instance;
        if (!m_Uninput.IsValid("Uninput")) return;
        managers.Add(m_Uninput);
        // Count stands for no faked orientation. The faker is only added in development.
        if (World.Options.Development && m_FakeDeviceOrientation != EOrientationFakerBase.Count)
            m_Uninput.AddTQComponent<DeviceOrientationFaker>().DefaultIsLandscape = m_FakeDeviceOrientation == EOrientationFakerBase.Landscape;
    }

    protected override void OnCreate()
    {
        // The newcomer destroys itself before base.OnCreate, then the living instance is told that
        // the scene was loaded again.
        if (s_Inited)
        {
            Object.DestroyNow();
            Instance.Live()?.OnReloadScene();
            return;
        }
        s_Inited = true;
        ObjectCounter.Active = m_UseObjectCounter;
        // Made before base.OnCreate and OnAwake, so both may already use the machine.
        ApplicationFsm = CreateApplicationFSM(c_Application);
        foreach (var o in m_ToDeactiveAtStart)
            if (o != null) o.SetActive(false);
        base.OnCreate();
        // The number goes on from the last run, counted separately for each base name.
        m_ScreenshotIdx = PlayerPreferences.GetInt(m_ScreenshotBaseName, m_ScreenshotIdx);
        OnAwake();
        InitializeLogger();
    }

    /// <summary>The machine gets its states here, not before the packages are there.</summary>
    protected void InitializeApplication()
    {
        // The order matters: the machine is initialised and the managers exist before
        // StartApplication sets the first state.
        ApplicationFsm.Name = c_Application;
        ApplicationFsm.Initialize();
        MissingText();
        var managers = new List<IManager>();
        CreateManagers(managers);
        m_Managers = [.. managers];
        StartApplication();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The field is updated within the call, so each change of focus is told once.
        if (m_HadFocus != World.Loop.HasFocus) OnApplicationFocusCB?.Invoke(m_HadFocus = World.Loop.HasFocus);
        if (World.Options.Development) MissingText();
        if (m_TakeScreenKey != EKey.None && World.Loop.TryGet<InputDevices>()?.WentDown(m_TakeScreenKey) == true) TakeScreenshot();
        // Managers go first, so the states work with this frame's input. An exception from one of
        // them skips the rest and the machine for this frame.
        foreach (var manager in m_Managers) manager.Update();
        if (ApplicationFsm.TQActive) ApplicationFsm.Update();
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        foreach (var manager in m_Managers) manager.FixedUpdate();
        if (ApplicationFsm.TQActive) ApplicationFsm.FixedUpdate();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        foreach (var manager in m_Managers) manager.LateUpdate();
        if (ApplicationFsm.TQActive) ApplicationFsm.LateUpdate();
    }

    protected override void OnPaused(bool paused) => OnApplicationPauseCB?.Invoke(paused);
    protected override void OnQuit() => OnApplicationQuitCB?.Invoke();

    void MissingText()
    {
        if (m_MissingText == m_MissingTextMem) return;
        Localization.MissingCase = m_MissingTextMem = m_MissingText;
    }

    /// <summary>
    /// The number is raised and stored even when there is no SaveScreen to write the picture. The
    /// returned name is without its folder.
    /// </summary>
    string TakeScreenshot()
    {
        var now = DateTime.Now;
        string name = string.Format(c_ScreenshotFormat, now.Year, now.Month, now.Day, m_ScreenshotBaseName.Length > 0 ? m_ScreenshotBaseName : c_ProductName, m_ScreenshotIdx++);
        Visuals.Current.SaveScreen?.Invoke(Path.Join(IO.DataPath, c_ScreenshotFolder, name));
        PlayerPreferences.SetInt(m_ScreenshotBaseName, m_ScreenshotIdx);
        return name;
    }
}
