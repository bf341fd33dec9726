using PawBrawl.Data.Items;

namespace PawBrawl.Data.Skins;

/// <summary>The pieces that the player can dress the avatar in: his own, and those that everybody has.</summary>
public sealed class SkinInventory : ItemManager<AvatarSkinInventoryItemData>
{
    static SkinInventory? s_Current;

    public SkinInventory() => s_Current = this;

    /// <summary>None where nobody has signed in.</summary>
    public static SkinInventory? Current => s_Current is { ExistingEntities.Count: > 0 } ? s_Current : null;

    /// <summary>Eyes and skin: their colour shows on the other pieces.</summary>
    public static bool IsColorOnlyBodyPart(EAvatarSkinBodyPart bodyPart) => bodyPart is EAvatarSkinBodyPart.Eyes or EAvatarSkinBodyPart.Skin;

    /// <summary>Places that may be empty.</summary>
    public static bool IsOptionnalBodyPart(EAvatarSkinBodyPart bodyPart) => bodyPart is >= EAvatarSkinBodyPart.Hat and < EAvatarSkinBodyPart.Count;

    public static void Add(AvatarSkinCatalogItemData item, int quantity) => new AvatarSkinInventoryItemData(InventoryItemData.GetFakeInventoryItem(item, quantity), item, 0).RegisterToManager();

    public override void Dispose()
    {
        base.Dispose();
        if (s_Current == this) s_Current = null;
    }

    public List<AvatarSkinCatalogItemData> GetSkins(EAvatarSkinBodyPart bodyPart) =>
        [.. GetAll().Where(item => item.CatalogItemData.BodyPart == bodyPart).OrderBy(static item => item.Id.ToString(), StringComparer.Ordinal).Select(static item => item.CatalogItemData)];

    /// <summary>After each time the inventory came.</summary>
    public void PopulateWithBaseSkins() => AddMissing(SkinCatalog.Current?.GetBaseSkins());

    public void PopulateWithAllSkins(SkinCatalog catalog) => AddMissing(catalog.GetAll());

    void AddMissing(IEnumerable<AvatarSkinCatalogItemData>? items)
    {
        var owned = GetAll().Select(static item => item.FriendlyID).ToHashSet();
        foreach (var item in items ?? [])
            if (owned.Add(item.FriendlyID)) Add(item, 1);
    }
}
