using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Data.Items;

/// <summary>What a weapon's card says.</summary>
public abstract class WeaponBaseCatalogItemData(BackendCatalogItem entry) : CatalogItemData(entry)
{
    public string? UIDamage { get; set; }
    public string? UIEffect { get; set; }
    public string? UIAttackRate { get; set; }
    public string? UIProjectileSize { get; set; }
    public string? UIMining { get; set; }
}

public sealed class RangedWeaponCatalogItemData(BackendCatalogItem entry) : WeaponBaseCatalogItemData(entry);

public sealed class MeleeWeaponCatalogItemData(BackendCatalogItem entry) : WeaponBaseCatalogItemData(entry);

public sealed class UltimateCatalogItemData(BackendCatalogItem entry) : CatalogItemData(entry)
{
    public List<string>? UICategories { get; set; }
    public int UIChargeCost { get; set; }
}

public sealed class BuddyCatalogItemData(BackendCatalogItem entry) : CatalogItemData(entry);

public sealed class NameCardItemData(BackendCatalogItem entry) : CatalogItemData(entry)
{
    public int SortingOrder { get; set; }
    public int UnlockLevel { get; set; }
    public bool UniqueUnlock { get; set; }
    public string? UnlockConditionDetail { get; set; }
}

public sealed class LevelRewards(BackendCatalogItem entry) : CatalogItemData(entry)
{
    public int UnlockLevel { get; set; }
}

public sealed class InGameCommunicationCatalogItemData : CatalogItemData
{
    public InGameCommunicationCatalogItemData(BackendCatalogItem entry) : base(entry) { }

    /// <summary>An empty place on the wheel.</summary>
    public InGameCommunicationCatalogItemData(EInGameCommunicationType type) :
        base(new FakeItemData(FriendlyID.Get(NewGuid()), EItemContentType.InGameCommunication, EItemRarity.None, 1)) => CommunicationType = type;

    public EInGameCommunicationType CommunicationType { get; set; }
}
