namespace PawBrawl.Online.Analytics;

/// <summary>Which settings were changed in this run. Reports name them in small letters.</summary>
public enum ESettingInfo
{
    None = -1, Fps_Changed, Bgm_Changed, Sfx_Changed, Hd_Changed, Vibration_Changed, InputInverted_Changed, HoldToFire_Changed, JoystickInvoker_Changed,
    TargetedAngleAtUltimateClick_Changed, Count,
}
