using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

public static partial class LightingSettingsHelper
{
    const string c_RenderingSettingsPath = "RenderingSettings/{0}/{1}", c_RenderingSettingsDefaultName = "Default";

    static readonly Dictionary<EGameScene, SceneRenderingSettings> s_DefaultSceneSettings = [];
    static SceneRenderingSettings? s_CurrentSettings;

    /// <summary>A preset is in force.</summary>
    public static event Action<SceneRenderingSettings>? OnSceneSettingsUpdated;

    public static SceneRenderingSettings? LoadRenderingSettings(EGameScene scene, string name) =>
        AssetLoader.LoadAsset<SceneRenderingSettings>(EBundle.Static, string.Format(c_RenderingSettingsPath, scene, name), logError: false);

    public static SceneRenderingSettings? GetDefaultRenderingSettings(EGameScene scene)
    {
        if (s_DefaultSceneSettings.TryGetValue(scene, out var known)) return known;
        var found = LoadRenderingSettings(scene, c_RenderingSettingsDefaultName);
        if (found != null) s_DefaultSceneSettings[scene] = found;
        return found;
    }

    /// <summary>The scene's default without a name, and for one that does not exist.</summary>
    public static void ApplyRenderingLightingSettings(EGameScene scene, string? settingsName) =>
        ApplyRenderingLightingSettings((settingsName != null ? LoadRenderingSettings(scene, settingsName) : null).Live() ?? GetDefaultRenderingSettings(scene));

    public static void ApplyRenderingLightingSettings(SceneRenderingSettings? preset)
    {
        if (preset == null) return;
        if (preset.SkyBox is { } sky)
        {
            Turn(sky, preset.RotationXPropertyName, preset.SkyBoxRotationX);
            Turn(sky, preset.RotationYPropertyName, preset.SkyBoxRotationY);
            Current.SkyBox = sky;
        }
        Set(preset.ReflectionIntensity, preset.AmbientMode, preset.AmbientColor);
        (Current.AmbientEquatorColor, Current.AmbientGroundColor) = (preset.EquatorColor, preset.GroundColor);
        s_CurrentSettings = preset;
        OnSceneSettingsUpdated?.Invoke(preset);
    }

    /// <summary>Only for a scene that has no default yet.</summary>
    public static void SaveCurrentRenderSettingsAsDefault(EGameScene scene) => s_DefaultSceneSettings.TryAdd(scene, new()
    {
        SkyBox = Current.SkyBox, ReflectionIntensity = Current.ReflectionIntensity, AmbientMode = Current.AmbientMode,
        AmbientColor = Current.AmbientSkyColor, EquatorColor = Current.AmbientEquatorColor, GroundColor = Current.AmbientGroundColor,
    });

    public static void ClearSkyBox() => Current.SkyBox = null;

    /// <summary>That of the last preset, if there was one.</summary>
    public static void ResetSkyBox()
    {
        if (s_CurrentSettings != null) Current.SkyBox = s_CurrentSettings.SkyBox;
    }

    static void Turn(Material sky, string property, float rotation)
    {
        if (property.Length > 0 && sky.Has(property)) sky.SetFloat(property, rotation);
    }
}
