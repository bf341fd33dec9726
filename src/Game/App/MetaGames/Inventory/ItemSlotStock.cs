/*
 * Holds a stack as a number and shows one item to drag for it. Loading sets the number,
 * StockBehavior refuses a dropped item or hands it this slot, and the add and subtract hooks move
 * the number and raise the events. A preview, once set, also decides which catalog item is
 * accepted. RefreshView draws from count and preview alone.
 */
using System.Globalization;
using MetaGames.Tools;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>A slot that counts a stack of one item. Each drag takes one out, and empty it shows in grey what belongs there.</summary>
public sealed class ItemSlotStock : ItemSlot
{
    const string c_Who = "MGItemSlotStock";

    [Setting] int m_StackMax = 999;
    [Setting] bool m_HideCount;

    Text? m_TextItemCount;
    Image? m_ItemPreviewImage;
    SceneObject? m_ItemPreviewGameObject;
    CatalogItemData? m_ItemPreview;

    public event Action<Item>? OnStockItem;
    public event Action<Item>? OnStockOutItem;

    /// <summary>Gets how many there are.</summary>
    public event Action<int>? OnRejectedStockMax;
    public event Action? OnFilled;

    public int StackCount { get; private set; }
    public bool IsPreviewEnabled => m_ItemPreview != null;

    /// <summary>
    /// Hides the base method and does not override it, so a call through an ItemSlot variable never
    /// gets here.
    /// </summary>
    public new void LoadItem(InventoryItemData item)
    {
        StackCount = item.Quantity;
        base.LoadItem(item);
        if (StackCount < 1) RecreateSlotItem(null);
        SetItemPreview(item.CatalogItemData);
    }

    public void LoadItemPreview(CatalogItemData item)
    {
        StackCount = 0;
        RecreateSlotItem(null);
        SetItemPreview(item);
        RefreshView();
    }

    public void SetItemPreview(CatalogItemData item)
    {
        if (m_ItemPreview == item) return;
        m_ItemPreview = item;
        if (m_ItemPreviewImage != null) m_ItemPreviewImage.Sprite = MGCommonRessourcesHelper.LoadItemSpriteFromID(item.FriendlyID);
    }

    /// <summary>One of another kind, or too many, goes back to where it came from.</summary>
    public void StockBehavior(Item item)
    {
        // The && binds first: a wrong kind is refused only when a preview is set, a full stack
        // whatever the kind. With a limit of 999, an item is taken at 998 and refused at 999.
        if (IsPreviewEnabled && m_ItemPreview != item.InventoryItem?.CatalogItemData || StackCount >= m_StackMax) OnRejectedStockMax?.Invoke(StackCount);
        else item._SetInventorySlot(this);
    }

    protected override void DoDropItem(Item item) => StockBehavior(item);

    protected override void DoAddItem(Item item)
    {
        // Listeners run before the count rises, so at 4 they still read 4. OnFilled follows the
        // change, only when the limit is met exactly.
        OnStockItem?.Invoke(item);
        if (++StackCount == m_StackMax) OnFilled?.Invoke();
    }

    protected override void DoSubstractItem(Item item)
    {
        // Here the count falls first, so listeners read what is left. From 3, 2 remain and the
        // next item to drag is made from the same data.
        StackCount--;
        OnStockOutItem?.Invoke(item);
        if (StackCount >= 1) RecreateSlotItem(item.InventoryItem);
        else m_CurrentItem = null;
    }

    protected override void DoClear() => StackCount = 0;

    protected override void RefreshView()
    {
        if (m_TextItemCount != null)
        {
            m_TextItemCount.Object.SetActive(!m_HideCount && (StackCount >= 1 || IsPreviewEnabled));
            (m_TextItemCount.Value, m_TextItemCount.Color) = (StackCount.ToString(CultureInfo.InvariantCulture), StackCount < 1 ? new Color(1, 0, 0) : Color.White);
        }
        m_ItemPreviewGameObject.Live()?.SetActive(StackCount < 1 && IsPreviewEnabled);
    }

    protected override void OnCreate()
    {
        (m_TextItemCount, m_ItemPreviewImage) = (FindPart("TextItemCount", c_Who).Live()?.Get<Text>(), FindPart("ItemPreviewImage", c_Who).Live()?.Get<Image>());
        m_ItemPreviewGameObject = FindPart("ItemPreview", c_Who);
        m_ItemPreviewGameObject.Live()?.SetActive(false);
        base.OnCreate();
    }
}
