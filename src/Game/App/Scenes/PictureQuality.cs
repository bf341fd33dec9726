using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics;
using PawBrawl.Online.Analytics;
using PawBrawl.UI.Looks;

namespace PawBrawl.App.Scenes;

/// <summary>How finely and how often the picture is drawn. The player's choices are kept in the save.</summary>
public static class PictureQuality
{
    /// <summary>For screens that do not say how often they show a new picture.</summary>
    const int c_UsualScreen = 60;

    /// <summary>As chosen; only the arena shows less at the low level.</summary>
    public static EQualityLevel Level => GameManager.Instance is { GameScene: EGameScene.PBPlay } ? MainSave.QualityLevel : EQualityLevel.Medium;

    /// <summary>Each scene begins with what was chosen.</summary>
    public static void ApplySaved()
    {
        Apply(Level);
        ApplyFrameRate();
    }

    public static void Apply(EQualityLevel level)
    {
        Visuals.Current.Quality = level == EQualityLevel.Low ? EQuality.Low : EQuality.Medium;
        foreach (var visual in World.Scenes.Roots().SelectMany(static root => root.GetAll<HighDefVisual>(includeInactive: true)).ToArray()) visual.Object.SetActive(level == EQualityLevel.Medium);
    }

    /// <summary>How many pictures a second the player sees by it on this screen.</summary>
    public static int FramesOf(EFPSTarget target)
    {
        int screen = Visuals.Current.ScreenRate?.Invoke() is > 0 and var rate ? rate : c_UsualScreen;
        return Limit(target) is > 0 and var limit ? Math.Min(limit, screen) : screen;
    }

    public static void ApplyFrameRate()
    {
        Visuals.Current.FrameRate = Limit(MainSave.FPSTarget);
        AmplitudeAnalytics.Instance.UpdateFPSSettings(MainSave.FPSTarget);
    }

    /// <summary>0 leaves it to the screen.</summary>
    static int Limit(EFPSTarget target) => target switch { EFPSTarget.FPS_60 => 60, EFPSTarget.FPS_Screen => 0, _ => 30 };
}
