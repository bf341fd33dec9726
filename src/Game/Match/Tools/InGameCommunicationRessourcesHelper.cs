using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Tools;

/// <summary>What players say to each other with. All answer none for what does not exist.</summary>
public static class InGameCommunicationRessourcesHelper
{
    const int c_SpraySize = 256;
    const string c_Sprays = "Sprays/";

    public static SceneObject? LoadSprayProjector() => AssetLoader.LoadAsset<SceneObject>(EBundle.PawBrawl, c_Sprays + "SprayProjector");
    public static Material? LoadSprayMaterial() => AssetLoader.LoadAsset<Material>(EBundle.PawBrawl, c_Sprays + "Spray");

    /// <summary>The picture of a spray. Other players name it, so it is taken for a plain name only.</summary>
    public static Texture? LoadTexture(string sprayId) =>
        sprayId.Length > 0 && sprayId.All(char.IsAsciiLetterOrDigit) ? AssetLoader.LoadAsset<Sprite>(EBundle.PawBrawl, c_Sprays + sprayId, logError: false)?.Recipe?.Paint(c_SpraySize) : null;
}
