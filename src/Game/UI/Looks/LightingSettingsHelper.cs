using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

/// <summary>The light of the running scene: a neutral one for a moment, and presets for scenes and menus.</summary>
public static partial class LightingSettingsHelper
{
    static float s_PrevReflectionIntensity;
    static EAmbientMode s_PrevAmbiantMode;
    static Color s_PrevAmbiantSkyColor;
    static bool s_IsSaved;

    /// <summary>The same for every picture, wherever it is taken.</summary>
    public static Engine.Graphics.Lighting Neutral => new() { ReflectionIntensity = 1, AmbientMode = EAmbientMode.Flat, AmbientSkyColor = new(0.5f, 0.5f, 0.5f) };

    static Engine.Graphics.Lighting Current => Visuals.Current.Lighting;

    /// <summary>False, and nothing is kept, when the scene's light is the neutral one.</summary>
    public static bool SaveCurrentLightingSettings()
    {
        var (now, neutral) = (Current, Neutral);
        if (now.ReflectionIntensity == neutral.ReflectionIntensity && now.AmbientMode == neutral.AmbientMode && now.AmbientSkyColor == neutral.AmbientSkyColor) return false;
        (s_PrevReflectionIntensity, s_PrevAmbiantMode, s_PrevAmbiantSkyColor, s_IsSaved) = (now.ReflectionIntensity, now.AmbientMode, now.AmbientSkyColor, true);
        return true;
    }

    public static void ApplyDefaultLightingSettings()
    {
        if (SaveCurrentLightingSettings()) Set(Neutral.ReflectionIntensity, Neutral.AmbientMode, Neutral.AmbientSkyColor);
    }

    /// <summary>Brings back what the neutral light took the place of, once.</summary>
    public static void ResetLightingSettings()
    {
        if (s_IsSaved) Set(s_PrevReflectionIntensity, s_PrevAmbiantMode, s_PrevAmbiantSkyColor);
        s_IsSaved = false;
    }

    static void Set(float reflections, EAmbientMode mode, Color sky) => (Current.ReflectionIntensity, Current.AmbientMode, Current.AmbientSkyColor) = (reflections, mode, sky);
}
