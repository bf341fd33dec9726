/*
 * Keeps the enabled atmospheres in a shared list, in the order they were enabled, and copies the
 * settings of the last one into the shared Lighting. Enabling appends and applies; disabling
 * removes and, if this one was last, applies its predecessor or the defaults.
 */
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics;

/// <summary>Sky, ambient light and haze of a scene, in force while it is the last one enabled.</summary>
[OwnObject]
public sealed class Atmosphere : Component
{
    public Material? SkyBox { get; set; }
    public EAmbientMode AmbientMode { get; set; } = EAmbientMode.Skybox;
    public Color AmbientSkyColor { get; set; } = new Lighting().AmbientSkyColor;
    public Color AmbientEquatorColor { get; set; } = new Lighting().AmbientEquatorColor;
    public Color AmbientGroundColor { get; set; } = new Lighting().AmbientGroundColor;
    public float ReflectionIntensity { get; set; } = 1;
    public Color Haze { get; set; } = Color.Clear;
    public float HazeFrom { get; set; } = 20;
    public float HazeTo { get; set; } = 80;

    protected override void OnEnabled()
    {
        Visuals.Current.Atmospheres.Add(this);
        Apply(Visuals.Current.Lighting);
    }

    /// <summary>The one before it returns, or plain daylight.</summary>
    protected override void OnDisabled()
    {
        var (all, lighting) = (Visuals.Current.Atmospheres, Visuals.Current.Lighting);
        // Asked before the removal, which changes the last entry. With A and then B enabled,
        // disabling A leaves the lighting alone, while disabling B brings A back.
        bool isInForce = all[^1] == this;
        all.Remove(this);
        if (isInForce) (all.Count > 0 ? all[^1] : new Atmosphere()).Apply(lighting);
    }

    /// <summary>
    /// Copies the values, so a property set afterwards reaches the lighting only at the next Apply.
    /// </summary>
    void Apply(Lighting lighting)
    {
        (lighting.SkyBox, lighting.AmbientMode, lighting.ReflectionIntensity) = (SkyBox, AmbientMode, ReflectionIntensity);
        (lighting.AmbientSkyColor, lighting.AmbientEquatorColor, lighting.AmbientGroundColor) = (AmbientSkyColor, AmbientEquatorColor, AmbientGroundColor);
        (lighting.Haze, lighting.HazeFrom, lighting.HazeTo) = (Haze, HazeFrom, HazeTo);
    }
}
