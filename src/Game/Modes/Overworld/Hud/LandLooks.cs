using PawBrawl.Engine.Interface;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Lands;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>How the interface calls and draws each kind of land.</summary>
static class LandLooks
{
    const string c_Town = "TOWN";

    /// <summary>What waits below: under a hall the town, whatever grows around it. None while nobody knows.</summary>
    public static string? KindOf(Land land) => land.Biome is not { } biome ? null : BuildingSpawner.Instance.Live()?.CheckIsBuildingTile(land) == true ? c_Town : biome.ToString();

    /// <summary>Fills the parts "Biome" and "LandName" below an object.</summary>
    public static void Show(SceneObject root, string kind)
    {
        if (root.Find("Biome")?.Get<Image>() is { } picture) picture.Icon = IconOf(kind);
        if (root.Find("LandName")?.Get<Text>() is { } name) name.Value = Localization.GetLocalizedText("Land_" + kind);
    }

    static string IconOf(string kind) => kind switch
    {
        nameof(ELandBiome.SANDY) => "land-sand",
        nameof(ELandBiome.ROCKY) => "land-rock",
        nameof(ELandBiome.SNOWY) => "land-snow",
        nameof(ELandBiome.WATER) => "land-water",
        c_Town => "land-town",
        _ => "land-grass",
    };
}
