/*
 * Turns requests from screens into the vertical sync, frame rate and camera state of the game.
 * SetPerfSetting, SetBatteryProfile and touches only note what is wanted and start a countdown in
 * s_PendingFrames; OnUpdate runs it down, and ApplyBatteryProfile then writes to Visuals.Current.
 * The state is static, so requests and the chosen profile outlive the component, but the countdown
 * moves only while an instance updates. OnStart must run before a profile is read or configured,
 * because it builds the table of profiles.
 */
using PawBrawl.Engine.Graphics;
using PawBrawl.Services.Input;

namespace PawBrawl.Services.Battery;

/// <summary>
/// Draws fewer pictures where nothing needs more. Screens ask for a setting and take it back; while the player touches
/// anything, all goes at full pace. Works wherever a scene holds one. Waits for its first user.
/// </summary>
public sealed class BatterySaver : TQBehaviour
{
    const string c_Tag = "Battery", c_ProfileTag = "BatteryProfile";
    /// <summary>
    /// With 2, the second OnUpdate after a request applies it. A further change in between starts
    /// the count again.
    /// </summary>
    const int c_FramesToApply = 2;

    /// <summary>
    /// What was asked for when each reference made its request. Entries stay after a revert, so the
    /// same reference can revert again.
    /// </summary>
    static readonly Dictionary<object, EPerfSetting> s_LastPerfSetting = [];
    static readonly List<Camera> s_Cameras = [];

    /// <summary>
    /// s_InputTimer holds the seconds of full pace that are left; below 0 no touch counts.
    /// </summary>
    static float s_InputTime = 2, s_InputTimer = -1;
    static EBatteryProfile s_BatteryProfile = EBatteryProfile.Typical;
    /// <summary>
    /// Count in s_CurrentPerfSetting means that nothing is applied yet. It matches no real setting,
    /// so the next ApplyBatteryProfile cannot return early.
    /// </summary>
    static EPerfSetting s_PerfSetting = EPerfSetting.High, s_CurrentPerfSetting = EPerfSetting.Count;
    static int s_PendingFrames;
    static BatteryProfile[] s_BatteryProfiles = [];
    static SaveFile? s_SaveFile;

    public static EBatteryProfile GetBatteryProfile() => s_BatteryProfile;
    /// <summary>
    /// The table is empty until OnStart, so an earlier call throws, as does Count.
    /// </summary>
    public static BatteryProfile GetBatteryProfile(EBatteryProfile profile) => s_BatteryProfiles[(int)profile];

    /// <summary>The setting asked for, and the one that counts now.</summary>
    public static EPerfSetting GetNextPerfSetting() => s_PerfSetting;
    public static EPerfSetting GetCurrentPerfSetting() => s_CurrentPerfSetting;

    /// <summary>
    /// Only writes to the table: the screen follows when ApplyBatteryProfile next goes to another
    /// setting or profile. A later OnStart fills the table anew and replaces these values.
    /// </summary>
    public static void ConfigureBatteryProfile(EBatteryProfile profile, EPerfSetting setting, int vsync, int framerateCap, bool noCamera) =>
        GetBatteryProfile(profile).SetSetting(setting, vsync, framerateCap, noCamera);

    /// <param name="inputTime">Seconds at full pace after a touch.</param>
    public static void ConfigureInputTime(float inputTime) => s_InputTime = inputTime;

    /// <param name="revertReference">Whoever gives it to <see cref="RevertPerfSetting"/> brings back what was asked for before.</param>
    public static void SetPerfSetting(EPerfSetting setting, object? revertReference = null)
    {
        if (setting == EPerfSetting.Count)
        {
            TQLog.Error("BatterySaver.SetPerfSetting() failed - Unhandled EPerfSetting.Count");
            return;
        }
        // Stored before s_PerfSetting changes, also for a repeated setting. From High, A asks for
        // Low and stores High, then B asks for Static and stores Low; reverting B gives Low,
        // reverting A gives High.
        if (revertReference != null) s_LastPerfSetting[revertReference] = s_PerfSetting;
        bool isNew = setting != s_PerfSetting;
        if (isNew) (s_PerfSetting, s_PendingFrames) = (setting, c_FramesToApply);
        TQLog.LB(c_Tag, isNew ? "BatterySaver.SetPerfSetting()" : "BatterySaver.SetPerfSetting() action duplication ", " perfSetting: ", setting, " reference: ", revertReference);
    }

    public static void RevertPerfSetting(object? revertReference)
    {
        if (revertReference == null) TQLog.Error("BatterySaver.RevertPerfSetting failed - revertReference is null");
        else if (!s_LastPerfSetting.TryGetValue(revertReference, out var last)) TQLog.Log(c_Tag, $"BatterySaver.RevertPerfSetting() failed - unable to revert '{revertReference}', it is unknown!");
        else
        {
            TQLog.Log(c_Tag, $"BatterySaver.RevertPerfSetting() reference: {revertReference}");
            SetPerfSetting(last);
        }
    }

    /// <summary>Count for an unknown reference.</summary>
    public static EPerfSetting GetLastPerfSetting(object? revertReference) =>
        IsKnown(revertReference, "GetLastPerfSetting") ? s_LastPerfSetting[revertReference!] : EPerfSetting.Count;

    /// <summary>
    /// Changes what a later revert brings back, not the setting in force; an unknown reference adds
    /// no entry.
    /// </summary>
    public static void OverrideLastPerfSetting(object? revertReference, EPerfSetting lastSetting)
    {
        if (IsKnown(revertReference, "OverrideLastPerfSetting")) s_LastPerfSetting[revertReference!] = lastSetting;
    }

    /// <summary>Chooses a profile, and remembers it.</summary>
    public static void SetBatteryProfile(EBatteryProfile profile)
    {
        if (profile == EBatteryProfile.Count)
        {
            TQLog.Error("BatterySaver.SetBatteryProfile() failed - Unhandled EBatteryProfile.Count");
            return;
        }
        if (profile == s_BatteryProfile) return;
        (s_BatteryProfile, s_CurrentPerfSetting, s_PendingFrames) = (profile, EPerfSetting.Count, c_FramesToApply);
        s_SaveFile?.SetValue(c_ProfileTag, (int)profile);
        s_SaveFile?.WriteSave();
        TQLog.LB(c_Tag, "BatterySaver.SetBatteryProfile()", "profile: ", profile);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // The save is read once per run; later scenes go on with the static profile.
        if (s_SaveFile == null)
        {
            s_SaveFile = new SaveFile(c_Tag, EOutputMode.Json, saveRevision: 0);
            s_SaveFile.AddPatternEntry(c_ProfileTag, (int)s_BatteryProfile);
            s_SaveFile.Initialize();
            var saved = (EBatteryProfile)s_SaveFile.GetValue<int>(c_ProfileTag);
            // A stored number may lie outside the enum. Only 0 to 4 can index the table, so 5,
            // which is Count, or -1 becomes Typical.
            s_BatteryProfile = saved is >= EBatteryProfile.Scrooge and < EBatteryProfile.Count ? saved : EBatteryProfile.Typical;
        }
        s_BatteryProfiles = [.. Enumerable.Range(0, (int)EBatteryProfile.Count).Select(_ => ComponentContainer.AddTQComponent<BatteryProfile>())];
        Fill(EBatteryProfile.Scrooge, (0, 3), (0, 8), (0, 15));
        Fill(EBatteryProfile.Mild, (0, 5), (0, 15), (2, 30));
        Fill(EBatteryProfile.Typical, (1, 60), (1, 60), (1, 60));
        Fill(EBatteryProfile.NoLimit, (0, -1), (0, -1), (0, -1));
        Fill(EBatteryProfile.Custom, (1, 60), (1, 60), (1, 60));
        ApplyBatteryProfile();
        Uninput.OnInputEvent += OnUninputEvent;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (s_InputTimer >= 0)
        {
            s_InputTimer -= World.Clock.Delta;
            // The timer has just run out: 1 is counted down to 0 below, so the setting asked for
            // comes back in this same update.
            if (s_InputTimer < 0) s_PendingFrames = 1;
        }
        if (s_PendingFrames > 0 && --s_PendingFrames == 0) ApplyBatteryProfile();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Uninput.OnInputEvent -= OnUninputEvent;
        // Nobody else would switch them on again, and the game's own camera outlives this scene.
        if (s_Cameras.Count > 0 && World.IsRunning) ToggleCameras(off: false);
        s_CurrentPerfSetting = EPerfSetting.Count;
    }

    static void OnUninputEvent()
    {
        // Only the first touch after a pause needs an apply; further ones just refill the timer.
        if (s_InputTimer < 0) s_PendingFrames = 1;
        s_InputTimer = s_InputTime;
    }

    static void ApplyBatteryProfile()
    {
        // A request made during a touch waits in s_PerfSetting and is applied once the timer ends.
        var setting = s_InputTimer >= 0 ? EPerfSetting.High : s_PerfSetting;
        if (setting == s_CurrentPerfSetting) return;
        s_CurrentPerfSetting = setting;
        var profile = GetBatteryProfile(s_BatteryProfile);
        Visuals.Current.VerticalSync = profile.GetVSync(setting);
        // The table uses -1 for no limit, which becomes 0 here.
        Visuals.Current.FrameRate = Math.Max(0, profile.GetFramerate(setting));
        bool noCamera = profile.GetNoCamera(setting);
        // True only when something must change: cameras wanted off while the list is empty, or on
        // while it holds some.
        if (noCamera == (s_Cameras.Count == 0)) ToggleCameras(noCamera);
        TQLog.LB(c_Tag, "BatterySaver.ApplyBatteryProfile()", "perfSetting: ", setting, "fps: ", Visuals.Current.FrameRate, "vSyncCount: ", Visuals.Current.VerticalSync, "noCamera: ", noCamera);
    }

    /// <summary>Only those that it switched off come back.</summary>
    static void ToggleCameras(bool off)
    {
        if (off) s_Cameras.AddRange(Visuals.Current.Cameras);
        foreach (var camera in s_Cameras)
            if (camera != null) camera.Object.SetActive(!off);
        if (!off) s_Cameras.Clear();
    }

    /// <summary>
    /// Only Static gets noCamera, since BatteryProfile refuses it for the others. The third pair
    /// serves High, Custom1 and Custom2, so Mild gives each of them (2, 30).
    /// </summary>
    static void Fill(EBatteryProfile profile, (int VSync, int Framerate) still, (int VSync, int Framerate) low, (int VSync, int Framerate) high)
    {
        ConfigureBatteryProfile(profile, EPerfSetting.Static, still.VSync, still.Framerate, true);
        ConfigureBatteryProfile(profile, EPerfSetting.Low, low.VSync, low.Framerate, false);
        for (var setting = EPerfSetting.High; setting < EPerfSetting.Count; setting++) ConfigureBatteryProfile(profile, setting, high.VSync, high.Framerate, false);
    }

    static bool IsKnown(object? revertReference, string operation)
    {
        // Null is ruled out first because ContainsKey throws on it.
        if (revertReference != null && s_LastPerfSetting.ContainsKey(revertReference)) return true;
        if (revertReference == null) TQLog.Error($"BatterySaver.{operation} fail revertReference is null");
        else TQLog.Log(c_Tag, $"BatterySaver.{operation} fail revertReference unknown");
        return false;
    }
}
