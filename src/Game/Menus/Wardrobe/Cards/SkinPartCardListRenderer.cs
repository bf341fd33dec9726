using PawBrawl.App.Panels;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>All that can be worn in one place; first nothing, where that is allowed.</summary>
public sealed class SkinPartCardListRenderer : CatalogCardListRenderer
{
    EAvatarSkinBodyPart m_BodyPart;
    SceneObject? m_EmptyCardTemplate;

    public void Init(EAvatarSkinBodyPart part, List<CatalogItemData> selected)
    {
        m_BodyPart = part;
        Init([EItemContentType.AvatarSkin], ESelectionMode.Unique, selected);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_EmptyCardTemplate = Root!.Find("EmptyCardTemplate");
        m_EmptyCardTemplate.Live()?.SetActive(false);
    }

    protected override List<CatalogItemData> GetCatalogItems()
    {
        var items = base.GetCatalogItems();
        if (items.Count == 0) return [];
        List<CatalogItemData> nothing = SkinInventory.IsOptionnalBodyPart(m_BodyPart) ? [new AvatarSkinCatalogItemData(Guid.NewGuid().ToString(), EAvatarSkinGender.Neutral, m_BodyPart, EAvatarSkinAnchor.None, EAvatarSkinOrigin.Base)] : [];
        return [.. nothing, .. items.Where(item => item is AvatarSkinCatalogItemData { BodyPart: var part } && part == m_BodyPart)];
    }

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        if (data is not AvatarSkinCatalogItemData item) return null;
        if (item.Anchor != EAvatarSkinAnchor.None) return base.CreateCustomCard(data);
        var card = CopyCard<CatalogItemEmptyCardRenderer>(m_EmptyCardTemplate, data);
        if (card != null) card.IsDefault = true;
        return card;
    }
}
