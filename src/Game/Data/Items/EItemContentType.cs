using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Items;

/// <summary>What an item is. The names are the catalog's own; those marked have records with more to tell.</summary>
public enum EItemContentType
{
    None = -1,
    [ItemDataType(typeof(RangedWeaponCatalogItemData))] RangedWeapon,
    [ItemDataType(typeof(MeleeWeaponCatalogItemData))] MeleeWeapon,
    [ItemDataType(typeof(UltimateCatalogItemData))] Ultimate,
    [ItemDataType(typeof(BuddyCatalogItemData), typeof(BuddyInventoryItemData))] Buddy,
    [ItemDataType(typeof(AvatarSkinCatalogItemData), typeof(AvatarSkinInventoryItemData))] AvatarSkin,
    /// <summary>Crystals.</summary>
    IGC,
    /// <summary>Lumite.</summary>
    PGC,
    IAP,
    Store,
    EssentialShop,
    FashionShop,
    BuddySkinShop,
    HiddenShop,
    DailyFreeItem,
    [ItemDataType(typeof(BuddySkinCatalogItemData))] BuddySkin,
    [ItemDataType(typeof(InGameCommunicationCatalogItemData))] InGameCommunication,
    [ItemDataType(typeof(NameCardItemData))] NameCard,
    [ItemDataType(typeof(LevelRewards))] LevelRewards,
    CurrencyExchange,
    Count,
}
