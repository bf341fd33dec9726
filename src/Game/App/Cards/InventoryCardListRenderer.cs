using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Cards;

/// <summary>Cards for all that the player owns of some kinds; they come and go with the things. Waits for its first user.</summary>
public class InventoryCardListRenderer<T> : CardListRenderer<InventoryItemData, BaseInventoryCard, T> where T : BaseInventoryCard, new()
{
    EItemContentType[] m_Type = [];
    InventoryItemManager? m_Inventory;

    /// <param name="inventory">What the player owns.</param>
    public void Init(InventoryItemManager inventory, EItemContentType[] types, ESelectionMode mode = ESelectionMode.Multiple, List<InventoryItemData>? selected = null,
        List<InventoryItemData>? disabled = null, Action<BaseInventoryCard>? onCardAdded = null)
    {
        Listen(false);
        (m_Inventory, m_Type) = (inventory, types);
        Listen(true);
        Initialize([.. inventory.GetItemsByTypes([.. types]).OrderBy(static item => item.ContentType).ThenBy(static item => item.Rarity)], selected, disabled, mode, onCardAdded);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        Listen(false);
    }

    /// <summary>Takes an array of friendly ids; anything else switches all cards off.</summary>
    public override Control[]? EnableUniqueCard<TData>(TData data)
    {
        if (data is not string[] ids)
        {
            DisabledCards = [.. Cards];
            return null;
        }
        SelectedCards = [];
        var enabled = ids.Where(static id => id != null).Select(FriendlyID.Get).SelectMany(id => Cards.Where(item => item.FriendlyID == id)).Distinct().ToList();
        DisabledCards = [.. Cards.Except(enabled)];
        return [.. enabled.Select(item => CardsToRenderer[item].CardToggle).OfType<Control>()];
    }

    void Listen(bool listen)
    {
        if (m_Inventory == null) return;
        m_Inventory.OnEntityAdded -= OnItemAdded;
        m_Inventory.OnEntityRemoved -= OnItemRemoved;
        if (!listen) return;
        m_Inventory.OnEntityAdded += OnItemAdded;
        m_Inventory.OnEntityRemoved += OnItemRemoved;
    }

    void OnItemAdded(InventoryItemData item)
    {
        if (m_Type.Contains(item.ContentType)) AddCard(item);
    }

    void OnItemRemoved(InventoryItemData item)
    {
        if (m_Type.Contains(item.ContentType)) RemoveCard(item);
    }
}
