using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

/// <summary>The light of one scene or menu.</summary>
public sealed class SceneRenderingSettings : DataAsset
{
    public Material? SkyBox { get; set; }
    public float ReflectionIntensity { get; set; } = 1;
    public EAmbientMode AmbientMode { get; set; } = EAmbientMode.Skybox;

    /// <summary>Its sun and lamps.</summary>
    public SceneObject? LightsPrefab { get; set; }

    public Color AmbientColor { get; set; } = Color.White;
    public Color EquatorColor { get; set; } = Color.White;
    public Color GroundColor { get; set; } = Color.White;

    /// <summary>Names of the sky's values that turn it, and what they are set to.</summary>
    public string RotationXPropertyName { get; set; } = "";
    public float SkyBoxRotationX { get; set; }
    public string RotationYPropertyName { get; set; } = "";
    public float SkyBoxRotationY { get; set; }
}
