using System.Diagnostics.CodeAnalysis;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Skins;

/// <summary>Every piece that an avatar can wear.</summary>
public sealed class SkinCatalog : ItemManager<AvatarSkinCatalogItemData>
{
    static SkinCatalog? s_Current;

    public SkinCatalog() => s_Current = this;

    /// <summary>None where nobody has signed in.</summary>
    public static SkinCatalog? Current => s_Current is { ExistingEntities.Count: > 0 } ? s_Current : null;

    public override void Dispose()
    {
        base.Dispose();
        if (s_Current == this) s_Current = null;
    }

    public bool TryGetValue(string friendlyId, [NotNullWhen(true)] out AvatarSkinCatalogItemData? item)
    {
        item = GetItemByFriendlyID(friendlyId);
        if (item == null) TQLog.Error("Skin not found in inventory: " + friendlyId);
        return item != null;
    }

    /// <summary>What everybody has.</summary>
    public List<AvatarSkinCatalogItemData> GetBaseSkins() => [.. GetAll().Where(static item => item.Origin == EAvatarSkinOrigin.Base)];

    public List<AvatarSkinCatalogItemData> GetSkins(EAvatarSkinBodyPart bodyPart) =>
        [.. GetAll().Where(item => item.BodyPart == bodyPart).OrderBy(static item => item.Id.ToString(), StringComparer.Ordinal)];
}
