/*
 * Fills a list with catalog items and decides which card an item gets. IsDataCustom marks whatever
 * the inventory does not hold, and CreateCustomCard makes a locked card for it if a store has the
 * item and none otherwise. CopyCard is the shared way to such cards, for subclasses too, and
 * EnableUniqueCard narrows the list to one item.
 */
using PawBrawl.App.Cards;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Shop;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Things of the catalog: one's own, and behind a lock those that somebody sells.</summary>
public class CatalogCardListRenderer : BaseCatalogItemCardListRenderer<CatalogItemCardRenderer>
{
    SceneObject? m_LockedCardTemplate;

    /// <summary>Leaves only the cards of one thing, by its friendly id; anything else gives all back.</summary>
    public override Control[]? EnableUniqueCard<T>(T data)
    {
        // Null as the result means no restriction, an empty array that no card of the item was
        // found.
        if (data is not string id)
        {
            DisabledCards = [];
            return null;
        }
        // The selection is emptied first, since a selected card may be among those disabled next.
        SelectedCards = [];
        var item = FriendlyID.Get(id);
        var left = SortedCards.Where(card => card.FriendlyID == item && CardsToRenderer.ContainsKey(card)).ToList();
        DisabledCards = [.. SortedCards.Except(left)];
        var toggles = left.Select(card => CardsToRenderer[card].CardToggle).OfType<Control>().ToArray();
        // Scrolling waits for a frame; by then the list may be gone, hence Live and the null
        // checks.
        if (toggles.Length > 0) CoroutineManager.DelayOneFrame(() => Root.Live()?.GetAbove<ScrollView>()?.Reveal(toggles[0].Get<Area>()!));
        return toggles;
    }

    protected static bool IsOwned(CatalogItemData item) => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID(item.FriendlyID) == true;

    /// <summary>Beside its template, for an item that has none of the ordinary cards.</summary>
    protected T? CopyCard<T>(SceneObject? template, CatalogItemData item) where T : BaseCatalogItemCardRenderer, new()
    {
        if (template == null) return null;
        var root = template.Copy(template.Parent);
        // The template was hidden in OnSetRoot, so its copy has to be switched on.
        root.SetActive(true);
        var card = AddStateRenderer<T>(root);
        card.Data = item;
        return card;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_LockedCardTemplate = Root!.Find("LockedCardTemplate");
        m_LockedCardTemplate.Live()?.SetActive(false);
    }

    protected override bool IsDataCustom(CatalogItemData data) => !IsOwned(data);

    protected override BaseCatalogItemCardRenderer? CreateCustomCard(CatalogItemData data)
    {
        if (PurchaseManager.Instance.GetStoreIDFromCatalogItemData(data) != null) return CopyCard<CatalogItemLockedCardRenderer>(m_LockedCardTemplate, data);
        TQLog.Info($"{data.ItemName?.GetLocalizedText()} does not belong to a shop");
        return null;
    }
}
