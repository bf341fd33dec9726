/*
 * Moves the picture of an owned item between slots, under the pointer or by itself out of a wheel.
 * BeginDrag takes it from its slot and hangs it below the game canvas, OnDrag only sets a target,
 * and OnUpdate glides it there; EndDrag hands it to whatever slot CurrentSlot names by then. A
 * slot therefore claims an item by setting CurrentSlot before EndDrag runs. Items marked by
 * _ReplaceAndDestroy finish their glide and then destroy themselves. The static list lets one drag
 * switch the raycasts of the items together.
 */
using System.Numerics;
using MetaGames.Tools;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>An owned item that can be carried from slot to slot. Let go anywhere else, it glides home.</summary>
public sealed class Item : TQBehaviour, IDragBegin, IDrag, IDragEnd
{
    /// <summary>Parts of the way to its place in a second, and of the way to its size and turn.</summary>
    const float c_Pace = 14, c_Fitting = 10;
    /// <summary>
    /// c_Arrived is compared with the step of one frame. c_Wobble is the z of a quaternion whose w
    /// is 1, which makes a turn of about 3.6 degrees to either side.
    /// </summary>
    const float c_Arrived = 0.1f, c_Wobble = 0.0314159f;

    static readonly List<Item> s_Instances = [];

    InventoryItemData? m_Item;
    Area m_RectTransform = null!;
    CanvasGroup? m_CanvasGroup;
    Canvas? m_Canvas;
    Image m_ItemImage = null!;
    Vector2 m_DestPosition, m_OriginPosition, m_OriginalSize;
    bool m_WillBeDestroyed, m_Moving, m_IsDragging;

    /// <summary>A pointer has picked one up.</summary>
    public static event Action<Item>? OnDragItem;
    public static event Action<Item>? OnDropItem;

    /// <summary>The one that the pointer carries.</summary>
    public static Item? DraggingItem { get; private set; }

    public InventoryItemData? InventoryItem => m_Item;

    /// <summary>Holds it, or will when it arrives.</summary>
    public ItemSlot? CurrentSlot { get; private set; }

    public static void SetRaycast(bool blocksRays)
    {
        // Items stop blocking rays during a drag so that the pointer reaches the slots beneath
        // them. Those about to go are skipped, so theirs stay off.
        foreach (var item in s_Instances)
            if (!item.m_WillBeDestroyed) item.SetOwnRaycast(blocksRays);
    }

    /// <summary>
    /// A SizeDelta of (0, 0) says nothing of the size, so a slot that measures 120 by 80 then gives
    /// (120, 80).
    /// </summary>
    public static Vector2 GetSlotSize(Area slot) => slot.SizeDelta.Length() > 0 ? slot.SizeDelta : new(slot.Width, slot.Height);

    public void Setup(InventoryItemData item)
    {
        m_Item = item;
        RefreshImage();
    }

    public void RefreshImage()
    {
        // Setup and OnCreate both call this, and whichever comes second finds data and image
        // together. A missing sprite leaves the present one.
        if (m_Item != null && m_ItemImage != null && MGCommonRessourcesHelper.LoadItemSpriteFromID(m_Item.FriendlyID) is { } sprite) m_ItemImage.Sprite = sprite;
    }

    public void _SetInventorySlot(ItemSlot? slot) => CurrentSlot = slot;

    /// <summary>It goes when it has arrived.</summary>
    public void _ReplaceAndDestroy()
    {
        SetOwnRaycast(false);
        m_WillBeDestroyed = true;
    }

    public void ReplaceOnSlot(bool instant)
    {
        if (CurrentSlot.Live()?.Container is not { } container) return;
        Object.SetParent(container);
        // The target is the container's origin. m_OriginPosition becomes zero too, because
        // RestockItemOnCurrentSlot copies it into the target afterwards.
        m_DestPosition = m_OriginPosition = Vector2.Zero;
        if (instant) m_RectTransform.AnchoredPosition = m_DestPosition;
    }

    public void RestockItemOnCurrentSlot()
    {
        // Rays come back first, since _ReplaceAndDestroy further down may turn this item's off
        // again.
        SetRaycast(true);
        if (CurrentSlot is { } slot)
        {
            ReplaceOnSlot(instant: false);
            if (slot) slot._AddItem(this);
            // The slots were made anew while it was carried.
            else _ReplaceAndDestroy();
        }
        // Zero once ReplaceOnSlot has hung it below a container; without a live slot it is where
        // the drag began.
        m_DestPosition = m_OriginPosition;
    }

    /// <param name="byPointer">False for one that flies out of a wheel by itself: others do not hear of it.</param>
    public void BeginDrag(bool byPointer)
    {
        m_OriginPosition = m_RectTransform.AnchoredPosition;
        m_Moving = m_IsDragging = true;
        SetRaycast(false);
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_BeginDragItem).Play();
        // CurrentSlot stays set after the slot has let go, which is how an item dropped nowhere
        // finds its way home.
        if (CurrentSlot is { } slot && slot)
        {
            slot._SubstractItem(this);
            if (m_Canvas != null) Object.SetParent(m_Canvas.Object);
        }
        // Read after the change of parent, as anchored positions count from the parent.
        m_DestPosition = m_RectTransform.AnchoredPosition;
        if (!byPointer) return;
        DraggingItem = this;
        OnDragItem?.Invoke(this);
    }

    public void EndDrag()
    {
        RestockItemOnCurrentSlot();
        if (!m_WillBeDestroyed) new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_CollectItem).Play();
        ItemSlot._SelectSlot(null);
        m_IsDragging = false;
        if (DraggingItem == this) DraggingItem = null;
        // Items out of a wheel raise this too, though no OnDragItem came before it.
        OnDropItem?.Invoke(this);
    }

    void IDragBegin.OnDragBegin(PointerEvent e) => BeginDrag(byPointer: true);

    void IDrag.OnDrag(PointerEvent e)
    {
        if (Object.Parent.Live()?.Get<Area>() is { } around) m_DestPosition = CanvasUtility.ScreenToCanvasPosition(around, e.Position);
    }

    void IDragEnd.OnDragEnd(PointerEvent e) => EndDrag();

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_RectTransform, m_CanvasGroup) = (Get<Area>()!, Get<CanvasGroup>());
        if (Object.Find("ItemImage")?.Get<Image>() is var image && image.IsValid("MGItem.ItemImage")) m_ItemImage = image!;
        m_OriginPosition = m_DestPosition = m_RectTransform.AnchoredPosition;
        m_OriginalSize = m_RectTransform.SizeDelta;
        s_Instances.Add(this);
        RefreshImage();
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Canvas = CanvasUtility.GameCanvas;
        if (m_Canvas is not { EnabledInHierarchy: true }) TQLog.Error("Canvas is not ready", this);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Moving) Move();
        // Move may just have destroyed the object.
        if (IsDestroyed) return;
        // The share of the remaining change made in this frame: 0.16 at 0.016 seconds, and the
        // whole of it from 0.1 seconds on.
        float part = Math.Clamp(c_Fitting * World.Clock.Delta, 0, 1);
        var slot = m_IsDragging ? null : CurrentSlot.Live();
        m_RectTransform.SizeDelta = Vector2.Lerp(m_RectTransform.SizeDelta, slot != null ? GetSlotSize(slot.Get<Area>()!) : m_OriginalSize, part);
        var turn = m_IsDragging ? new Quaternion(0, 0, c_Wobble * MathF.Sin(10 * (float)World.Clock.Time), 1) : slot != null ? slot.Object.Rotation : Quaternion.Identity;
        Object.Rotation = Quaternion.Lerp(Object.Rotation, Quaternion.Normalize(turn), part);
    }

    protected override void OnDestroyed()
    {
        s_Instances.Remove(this);
        if (ReferenceEquals(DraggingItem, this)) DraggingItem = null;
        base.OnDestroyed();
    }

    void Move()
    {
        var left = m_DestPosition - m_RectTransform.AnchoredPosition;
        // The pace falls with the distance but not below one unit a second: at 0.02 seconds, 100
        // units give a step of 28 and 0.01 units one of 0.02.
        float far = left.Length(), step = Math.Max(far * c_Pace, 1) * World.Clock.Delta;
        // A carried item does not arrive, so m_Moving holds until it is let go. At 0.02 seconds a
        // free one snaps to its target once less than about 0.36 units are left.
        if ((step < c_Arrived || far <= step) && !m_IsDragging)
        {
            m_RectTransform.AnchoredPosition = m_DestPosition;
            m_Moving = false;
            if (m_WillBeDestroyed) Object.Destroy();
        }
        // It must not be thrown beyond the finger in a long frame.
        else if (far > 0) m_RectTransform.AnchoredPosition += left / far * Math.Min(step, far);
    }

    void SetOwnRaycast(bool blocksRays)
    {
        if (m_CanvasGroup != null) m_CanvasGroup.BlocksRays = blocksRays;
    }
}
