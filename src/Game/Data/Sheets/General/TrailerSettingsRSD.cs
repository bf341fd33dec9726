using PawBrawl.Data.Saves;

namespace PawBrawl.Data.Sheets.General;

/// <summary>Sizes of the screen for recording trailers, chosen in the cheat menu.</summary>
public sealed class TrailerSettingsRSD : BaseRSD, ISheet
{
    static SheetList<TrailerSettingsRSD>? s_Settings;

    static string ISheet.Sheet => "TrailerSettings";

    [Key] public string Name { get; set; } = "";
    [Within(320, 7680)] public int Width { get; set; }
    [Within(240, 4320)] public int Height { get; set; }
    public EFullScreenMode FullScreenMode { get; set; }

    public static event Action? OnSetCurrentSetting;

    /// <summary>Sets the window's width, height and mode. There is none without a window.</summary>
    public static Action<int, int, EFullScreenMode>? SetResolution { get; set; }

    public static IReadOnlyList<TrailerSettingsRSD> Settings => Table.Rows;
    public static int SettingCount => s_Settings?.Rows.Count ?? 0;
    public static TrailerSettingsRSD? CurrentSetting { get; private set; }

    /// <summary>-1 until one is chosen.</summary>
    public static int CurrentSettingIdx { get; private set; } = -1;

    static SheetList<TrailerSettingsRSD> Table => s_Settings ??= new() { Filled = SetAgain };

    public static void Init() => Table.Init();

    public static TrailerSettingsRSD? GetSetting(int idx) => Settings.Get(idx);

    public static void SetCurrentSetting(int idx)
    {
        CurrentSettingIdx = idx;
        CurrentSetting = GetSetting(idx);
        if (!CurrentSetting.IsValid($"TrailerSettingsRSD.SetCurrentSetting({idx})")) return;
        MainSave.CurrentTrailerSetting = idx;
        SetResolution?.Invoke(CurrentSetting.Width, CurrentSetting.Height, CurrentSetting.FullScreenMode);
        OnSetCurrentSetting?.Invoke();
    }

    /// <summary>"0 - Name" of every setting.</summary>
    public static string[] CompileSettingNames() => [.. Settings.Select((setting, i) => $"{i} - {setting.Name}")];

    /// <summary>Once one was chosen, the saved one is set again, since its row may have changed, and then what is current.</summary>
    static void SetAgain()
    {
        if (CurrentSettingIdx >= 0) SetCurrentSetting(MainSave.CurrentTrailerSetting);
        if (CurrentSettingIdx >= 0) SetCurrentSetting(CurrentSettingIdx);
    }
}
