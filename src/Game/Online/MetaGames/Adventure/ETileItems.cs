/*
 * Numbers the items without gaps from 0, between the markers None and Count.
 */
namespace MetaGames.VivuvevIvovaruva;

/// <summary>What can lie on a tile. The names are the catalog's friendly ids.</summary>
public enum ETileItems
{
    /// <summary>
    /// At -1 it leaves 0 to Crystal, the first item.
    /// </summary>
    None = -1,
    Crystal, Lumite, Hairstyle, CommonBird, Fertilizer, CommonRocket, PuzzlePiece, Seed, SupplySack, Fruit, CommonGrassCrop, GrassCrop, CommonSandCrop, SandCrop,
    CommonRockCrop, RockCrop, CommonSnowCrop, SnowCrop, CommonFlower, CommonSeed, LootFruit, DeluxeFertilizer, CommonBuddyExperienceBooster, CommonCrystalBooster,
    CommonAdventureBooster,
    RareBird, RareFertilizer, RareRocket, RarePuzzlePiece, RareSeed, RareSupplySack, RareFruit, RareGrassCrop, RareSandCrop, RareRockCrop, RareSnowCrop, RareFlower,
    EpicBird, EpicFertilizer, EpicRocket, EpicPuzzlePiece, EpicSeed, EpicSupplySack, EpicFruit, EpicGrassCrop, EpicSandCrop, EpicRockCrop, EpicSnowCrop, EpicFlower,
    MythicalBird, MythicalFertilizer, MythicalRocket, MythicalPuzzlePiece, MythicalSeed, MythicalSupplySack, MythicalFruit, MythicalGrassCrop, MythicalSandCrop,
    MythicalRockCrop, MythicalSnowCrop, MythicalFlower,
    /// <summary>
    /// These three are 61 to 63, which makes Count 64, the number of items. A new item must stand
    /// before Count to be included, and one put further up shifts all values after it. Random, 65,
    /// lies outside the range.
    /// </summary>
    Fluffkin, Duzod, Ridazov, Count,
    /// <summary>The tile keeps the picture that it has.</summary>
    Random,
}
