using PawBrawl.Data.Sheets.General;

namespace PawBrawl.App.Boot;

/// <summary>Where a developer wants the game to begin, and whether cheats are at hand.</summary>
public sealed class DC_Launcher : DebugComponent<DC_Launcher>
{
    [Setting] EStartState m_StartState;
    [Setting] bool m_EasyCheat;

    public static EStartState StartState => Inst.m_StartState;

    /// <summary>Always when the program was started for it.</summary>
    public static bool EasyCheat => World.Options.Cheats || Inst.m_EasyCheat;

    /// <summary>The scene to load as long as nobody has asked for another one.</summary>
    public static EGameScene SceneToLoad { get; set; }
}
