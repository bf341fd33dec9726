using PawBrawl.App.Panels;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>A page of the fashion shop. What is chosen on it is put on the avatar beside it.</summary>
public abstract class FashionShopPageRenderer : PageTabsContentRenderer
{
    /// <summary>Wears what is tried on; nothing of it is kept.</summary>
    protected WardrobeAvatar? m_Avatar;

    /// <summary>After <see cref="PageTabsContentRenderer.SetRootPage"/>.</summary>
    public virtual void Initialize(WardrobeAvatar? avatar) => m_Avatar = avatar;

    /// <summary>Shows what is owned by now.</summary>
    public abstract void RefreshCards();

    /// <summary>Controls are heard from when they are first shown.</summary>
    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        if (m_BodyRoot != null) RegisterUICallback(m_BodyRoot, false);
    }

    /// <summary>Seen from where it looks best.</summary>
    protected void TryOn(CatalogItemData item)
    {
        if (m_Avatar == null) return;
        m_Avatar.LookAt((item as AvatarSkinCatalogItemData)?.BodyPart ?? EAvatarSkinBodyPart.None);
        Outfits.PutOn(m_Avatar.Look, item);
    }

    /// <summary>Nothing is chosen, and the avatar wears its own things.</summary>
    protected static void Forget()
    {
        FashionShopEventHandler.TriggeredResetAvatarSkin();
        FashionShopEventHandler.TriggeredItemCardSelectionChanged(null, null);
    }
}
