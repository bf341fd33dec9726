using PawBrawl.Engine.Interface;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>How the interface calls and draws each kind of land.</summary>
static class LandLooks
{
    /// <summary>Fills the parts "Biome" and "LandName" below an object.</summary>
    public static void Show(SceneObject root, ELandBiome biome)
    {
        if (root.Find("Biome")?.Get<Image>() is { } picture) picture.Icon = IconOf(biome);
        if (root.Find("LandName")?.Get<Text>() is { } name) name.Value = Localization.GetLocalizedText("Land_" + biome);
    }

    static string IconOf(ELandBiome biome) => biome switch
    {
        ELandBiome.SANDY => "land-sand",
        ELandBiome.ROCKY => "land-rock",
        ELandBiome.SNOWY => "land-snow",
        ELandBiome.WATER => "land-water",
        _ => "land-grass",
    };
}
