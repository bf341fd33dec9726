using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Where to look for a species. The lands themselves tell who lives in them.</summary>
/// <param name="Icon">Its picture among the icons.</param>
public sealed record HomeLand(EGameScene Scene, string Folder, string Icon, string NameId)
{
    static readonly HomeLand[] s_All =
    [
        new(EGameScene.ActionWorld, "Meadow", "land-grass", "Land_GRASSLAND"), new(EGameScene.ActionWorldSand, "Sand", "land-sand", "Land_SANDY"), new(EGameScene.ActionWorldRock, "Rock", "land-rock", "Land_ROCKY"),
        new(EGameScene.ActionWorldBuilding, "Town", "land-town", "Land_TOWN"), new(EGameScene.ActionWorldSnow, "Snow", "land-snow", "Land_SNOWY"),
    ];

    public string Name => Localization.GetLocalizedText(NameId);

    /// <summary>The land in which it is met most often.</summary>
    public static HomeLand Of(EBuddy species) => s_All.MaxBy(land => World.Assets.Load<SceneObject>($"ActionWorld/{land.Folder}/Creatures")?.Get<WildBuddiesPopulator>()?.CountOf(species) ?? 0)!;
}
