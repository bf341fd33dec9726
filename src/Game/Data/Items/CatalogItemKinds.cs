/*
 * Gives some content types a catalog record class of their own, with the extra values their cards
 * show. The ItemDataType attributes on EItemContentType tie a content type to its class. Weapons
 * and ultimates fall back on game data for values that were not sent: the getter looks them up by
 * friendly id at each read and stores nothing.
 */
using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Content;

namespace PawBrawl.Data.Items;

/// <summary>What a weapon's card says. Figures that the services do not send are those of its attack.</summary>
public abstract class WeaponBaseCatalogItemData(BackendCatalogItem entry) : CatalogItemData(entry)
{
    public string? UIDamage { get => field ?? Figures?.Damage; set; }
    public string? UIEffect { get; set; }
    public string? UIAttackRate { get => field ?? Figures?.Rate; set; }
    public string? UIProjectileSize { get; set; }
    public string? UIMining { get => field ?? Figures?.Mining; set; }

    /// <summary>
    /// The asset is named after the friendly id, so TennisBall asks for TennisBallAttack. An asset
    /// that does not implement IWeaponFigures gives null, and figures that were not sent then stay
    /// null.
    /// </summary>
    IWeaponFigures? Figures => World.Assets.Load<DataAsset>($"PawBrawl/SkillSystem/Components/Attack/VoduzWeapons/{FriendlyID}Attack") as IWeaponFigures;
}

public sealed class RangedWeaponCatalogItemData(BackendCatalogItem entry) : WeaponBaseCatalogItemData(entry);

public sealed class MeleeWeaponCatalogItemData(BackendCatalogItem entry) : WeaponBaseCatalogItemData(entry);

/// <summary>What an ultimate's card says; from <see cref="UltimatesInfosRSD"/> unless the services send it.</summary>
public sealed class UltimateCatalogItemData(BackendCatalogItem entry) : CatalogItemData(entry)
{
    /// <summary>
    /// Null means not sent, so a sent cost of 0 is kept and does not give way to the sheet's.
    /// </summary>
    int? m_ChargeCost;

    /// <summary>
    /// Without Replace, Json.NET would add the sent categories to the list that the getter returns,
    /// which is a throwaway built from the sheet, and never call the setter.
    /// </summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public List<string>? UICategories { get => field ?? Infos?.Categories.Select(static category => category.ToString()).ToList(); set; }
    public int UIChargeCost { get => m_ChargeCost ?? (int)(Infos?.ChargeCost ?? 0); set => m_ChargeCost = value; }

    UltimatesInfosRSD? Infos => UltimatesInfosRSD.GetConf(FriendlyID?.ToString() ?? "");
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

/// <summary>
/// An empty place gets a new Guid as its friendly id, so two of them are not taken for the same
/// item.
/// </summary>
public sealed class InGameCommunicationCatalogItemData : CatalogItemData
{
    public InGameCommunicationCatalogItemData(BackendCatalogItem entry) : base(entry) { }

    /// <summary>An empty place on the wheel.</summary>
    public InGameCommunicationCatalogItemData(EInGameCommunicationType type) :
        base(new FakeItemData(FriendlyID.Get(NewGuid()), EItemContentType.InGameCommunication, EItemRarity.None, 1)) => CommunicationType = type;

    public EInGameCommunicationType CommunicationType { get; set; }
}
