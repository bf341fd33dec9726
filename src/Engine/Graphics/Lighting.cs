namespace PawBrawl.Engine.Graphics;

/// <summary>Light that comes from everywhere. Shadows take their tone from it; the sun is a <see cref="Light"/>.</summary>
public sealed class Lighting
{
    /// <summary>None clears to the camera's own colour.</summary>
    public Material? SkyBox { get; set; }

    /// <summary>How strongly glossy places shine.</summary>
    public float ReflectionIntensity { get; set; } = 1;

    public EAmbientMode AmbientMode { get; set; } = EAmbientMode.Skybox;

    /// <summary>What half-lit places are multiplied with; in flat mode it lights everything.</summary>
    public Color AmbientSkyColor { get; set; } = Color.Parse("CCC2F5");

    public Color AmbientEquatorColor { get; set; } = Color.Parse("AEA7E8");

    /// <summary>What places turned away from the sun are multiplied with: violet, never grey.</summary>
    public Color AmbientGroundColor { get; set; } = Color.Parse("8F8CDB");

    /// <summary>Far things fade into this colour, as far as its opacity says.</summary>
    public Color Haze { get; set; } = Color.Clear;

    public float HazeFrom { get; set; } = 20;
    public float HazeTo { get; set; } = 80;
}

public enum EAmbientMode { Skybox = 0, Trilight = 1, Flat = 3, Custom = 4 }
