using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Where to look for a species. The lands themselves tell who lives in them.</summary>
/// <param name="Icon">Its picture among the icons.</param>
public sealed record HomeLand(string Folder, string Icon, string NameId)
{
    static readonly HomeLand[] s_All =
    [
        new("Meadow", "land-grass", "Land_GRASSLAND"), new("Sand", "land-sand", "Land_SANDY"), new("Rock", "land-rock", "Land_ROCKY"),
        new("Town", "land-town", "Land_TOWN"), new("Snow", "land-snow", "Land_SNOWY"),
    ];

    public string Name => Localization.GetLocalizedText(NameId);

    /// <summary>The land in which it is met most often.</summary>
    public static HomeLand Of(EBuddy species) => s_All.MaxBy(land => World.Assets.Load<SceneObject>($"ActionWorld/{land.Folder}/Creatures")?.Get<WildBuddiesPopulator>()?.CountOf(species) ?? 0)!;
}
