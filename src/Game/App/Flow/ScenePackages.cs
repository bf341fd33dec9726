using PawBrawl.Data.Sheets.General;

namespace PawBrawl.App.Flow;

/// <summary>What each scene needs to be loaded.</summary>
public static class ScenePackages
{
    public static EBundle[] Of(EGameScene scene) => scene.WithoutVariant() switch
    {
        EGameScene.Overworld => [EBundle.Static, EBundle.Overworld, EBundle.Buddies, EBundle.Bosses],
        EGameScene.ActionWorld => [EBundle.Static, EBundle.ActionWorld, EBundle.Buddies, EBundle.Characters],
        EGameScene.Battle => [EBundle.Static, EBundle.Battle, EBundle.Bosses, EBundle.Buddies, EBundle.Skills, EBundle.Status, EBundle.FTUE],
        EGameScene.PBPlay => WithTutorial(EBundle.Static, EBundle.PawBrawl, EBundle.Weapons, EBundle.Buddies, EBundle.Characters, EBundle.Catalog),
        EGameScene.PBMainLobby => WithTutorial(EBundle.Static, EBundle.Characters, EBundle.Weapons, EBundle.Buddies, EBundle.Catalog, EBundle.PB_MetaGames),
        EGameScene.PBEndGame => WithTutorial(EBundle.Static, EBundle.Buddies, EBundle.Characters, EBundle.Catalog),
        EGameScene.PBVivuvevIvovaruva => WithTutorial(EBundle.Static, EBundle.Characters, EBundle.PB_MetaGames, EBundle.PB_VivuvevIvovaruva, EBundle.Catalog),
        _ => [EBundle.Static],
    };

    /// <summary>The exploration world has scenes for several landscapes, which are one to everybody else.</summary>
    public static EGameScene WithoutVariant(this EGameScene scene) => scene.ToString().Contains(nameof(EGameScene.ActionWorld)) ? EGameScene.ActionWorld : scene;

    static EBundle[] WithTutorial(params EBundle[] bundles) => PBFTUEManager.FTUEEnabled ? [.. bundles, EBundle.FTUE] : bundles;
}
