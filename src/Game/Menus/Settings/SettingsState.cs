using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Settings;

/// <summary>The settings, as far as the running game must apply them. Their only screen so far is that of the account.</summary>
[StateOf<GameAppState>]
public sealed class SettingsState() : MenuState(EAppState.Settings)
{
    public override void Enter()
    {
        base.Enter();
        EndState();
        if (ClientPlayFabManager.IsLogged) Fsm!.SetState(EPBAppState.UserMenu, FSM.EStack.Push);
    }

    /// <summary>Saves the choice. Only the arena shows less at the low level.</summary>
    public static void ChangeQualityLevel(EQualityLevel level)
    {
        if (level != MainSave.QualityLevel) MainSave.QualityLevel = level;
        bool isArena = GameManager.Instance != null && GameManager.Instance.GameScene == EGameScene.PBPlay;
        Visuals.Current.Quality = isArena && level == EQualityLevel.Low ? EQuality.Low : EQuality.Medium;
    }

    public static void ChangeFPS(EFPSTarget target)
    {
        if (target != MainSave.FPSTarget) MainSave.FPSTarget = target;
        Visuals.Current.FrameRate = target switch { EFPSTarget.FPS_60 => 60, EFPSTarget.FPS_Screen => 0, _ => 30 };
        AmplitudeAnalytics.Instance.UpdateFPSSettings(target);
    }
}
