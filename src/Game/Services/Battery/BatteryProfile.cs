namespace PawBrawl.Services.Battery;

/// <summary>What each setting means in one profile. Waits for its first user.</summary>
public sealed class BatteryProfile : TQObject
{
    /// <param name="VSync">Pictures of the screen to wait for; 0 for none.</param>
    /// <param name="Framerate">Pictures a second at most; below 0 for no limit.</param>
    /// <param name="NoCamera">The world is not drawn.</param>
    readonly record struct Values(int VSync, int Framerate, bool NoCamera);

    readonly Values[] m_Settings = new Values[(int)EPerfSetting.Count];

    public override void Initialize()
    {
        base.Initialize();
        Array.Fill(m_Settings, new(1, -1, false));
    }

    public void SetSetting(EPerfSetting setting, int vsync, int framerateCap, bool noCamera) =>
        m_Settings[(int)setting] = new(vsync, framerateCap, noCamera && MayStopCameras(setting));

    public int GetVSync(EPerfSetting setting) => m_Settings[(int)setting].VSync;
    public int GetFramerate(EPerfSetting setting) => m_Settings[(int)setting].Framerate;
    public bool GetNoCamera(EPerfSetting setting) => m_Settings[(int)setting].NoCamera;

    static bool MayStopCameras(EPerfSetting setting)
    {
        if (setting == EPerfSetting.Static) return true;
        TQLog.Error("BatterProfile.SetSetting() failed - noCamera is prohibited with: " + setting);
        return false;
    }
}
