/*
 * Lists the skins of one buddy, led by an entry for the buddy without a skin. Init builds that
 * entry from BuddyFriendlyID, GetCatalogItems puts it before the buddy's skins, IsDataCustom picks
 * out what the inventory lacks, and CreateCustomCard gives those a locked or an empty card.
 * BuddyFriendlyID has to be set before Init, which copies it into the entry.
 */
using PawBrawl.App.Cards;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>The looks of one buddy, its own first.</summary>
public sealed class BuddySkinCardListRenderer : BaseCatalogItemCardListRenderer<BuddySkinCard>
{
    SceneObject? m_LockedCardTemplate, m_EmptyCardTemplate;
    BuddySkinCatalogItemData? m_BaseSkinItem;

    /// <summary>To be set before the cards are made.</summary>
    [NotSetting] public FriendlyID? BuddyFriendlyID { get; set; }

    public override void Init(EItemContentType[] types, ESelectionMode mode = ESelectionMode.Multiple, List<CatalogItemData>? selected = null, List<CatalogItemData>? disabled = null,
        Action<BaseCatalogItemCardRenderer>? onCardAdded = null)
    {
        m_BaseSkinItem = BuddySkinCatalogItemData.CreateNullSkinInventory();
        m_BaseSkinItem.Buddy = BuddyFriendlyID?.ToString();
        // The entry takes over the buddy's own rarity; a buddy that the catalog does not know
        // counts as Common.
        m_BaseSkinItem.Rarity = CatalogItemManager.Current?.GetItemByFriendlyID(BuddyFriendlyID)?.Rarity ?? EItemRarity.Common;
        base.Init(types, mode, selected);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        // A buddy's own look is its player's, like a skin he has.
        m_KeepDefaultCardActive = false;
        (m_LockedCardTemplate, m_EmptyCardTemplate) = (Root!.Find("LockedCardTemplate"), Root.Find("EmptyCardTemplate"));
        m_LockedCardTemplate.Live()?.SetActive(false);
        m_EmptyCardTemplate.Live()?.SetActive(false);
    }

    protected override List<CatalogItemData> GetCatalogItems()
    {
        var items = base.GetCatalogItems();
        // Without a buddy the list stays unfiltered and gets no extra entry. With one, five skins
        // of which two are his give three entries.
        return BuddyFriendlyID == null ? items : [m_BaseSkinItem!, .. items.Where(item => item is BuddySkinCatalogItemData { Buddy: { } buddy } && buddy == BuddyFriendlyID.ToString())];
    }

    /// <summary>
    /// Without an inventory nothing counts as owned.
    /// </summary>
    protected override bool IsDataCustom(CatalogItemData data) => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(data.FriendlyID) != true;

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        if (data is not BuddySkinCatalogItemData skin) return null;
        // A named skin gets the locked card; one without a name stands for the buddy's own look
        // and becomes the default choice.
        if (!string.IsNullOrEmpty(skin.SkinName)) return Copy<LockedBuddySkinCard>(m_LockedCardTemplate, data);
        var card = Copy<EmptyBuddySkinCard>(m_EmptyCardTemplate, data);
        if (card != null) card.IsDefault = true;
        return card;
    }

    T? Copy<T>(SceneObject? template, CatalogItemData item) where T : BaseCatalogItemCardRenderer, new()
    {
        if (template == null) return null;
        var card = AddStateRenderer<T>(template.Copy(template.Parent));
        card.Data = item;
        return card;
    }
}
