/*
 * Lists the avatar skins for one body part. Init stores the part and starts the list;
 * GetCatalogItems filters by it, and for an optional part puts a made-up skin with anchor None
 * first, which IsNothing recognises.
 */
using PawBrawl.App.Cards;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All that can be worn in one place; first nothing, where that is allowed.</summary>
public sealed class SkinPartCardListRenderer : OptionalCardListRenderer
{
    EAvatarSkinBodyPart m_BodyPart;

    public void Init(EAvatarSkinBodyPart part, List<CatalogItemData> selected)
    {
        m_BodyPart = part;
        Init([EItemContentType.AvatarSkin], ESelectionMode.Unique, selected);
    }

    protected override List<CatalogItemData> GetCatalogItems()
    {
        var items = base.GetCatalogItems();
        if (items.Count == 0) return [];
        // The id is new on each call, so the entry can be told by its anchor, not by its id.
        List<CatalogItemData> nothing = SkinInventory.IsOptionnalBodyPart(m_BodyPart) ? [new AvatarSkinCatalogItemData(Guid.NewGuid().ToString(), EAvatarSkinGender.Neutral, m_BodyPart, EAvatarSkinAnchor.None, EAvatarSkinOrigin.Base)] : [];
        return [.. nothing, .. items.Where(item => item is AvatarSkinCatalogItemData { BodyPart: var part } && part == m_BodyPart)];
    }

    protected override bool IsNothing(CatalogItemData data) => data is AvatarSkinCatalogItemData { Anchor: EAvatarSkinAnchor.None };
}
