namespace PawBrawl.App.Boot;

/// <summary>Switches for development; those for sound are off in a released game. Waits for its first user; <c>./play --headless</c> is silent.</summary>
public sealed class DC_Editor : DebugComponent<DC_Editor>
{
    [Setting] bool m_ClearConsoleLogs;
    [Setting] bool m_SimulateSmartPhone;
    [Setting] bool m_SkipMusic = true;
    [Setting] bool m_SkipAmbience = true;

    public static bool ClearConsoleLogs => Inst.m_ClearConsoleLogs;
    public static bool SimulateSmartPhone => Inst.m_SimulateSmartPhone;
    public static bool SkipMusic => World.Options.Development && Inst.m_SkipMusic;
    public static bool SkipAmbience => World.Options.Development && Inst.m_SkipAmbience;
}
