/*
 * Offers a place for one item and decides what may land there. When a pointer drag begins, each
 * slot checks the item against its white list and, where feedback is on, lights or bars itself. A
 * drop goes through ReceiveDrop to DoDropItem, which may set the item's CurrentSlot, and the
 * item's EndDrag then calls _AddItem on that slot. A press held past m_HoldDuration opens a wheel,
 * whose choice AddFromWheel sends along the same path without a pointer. Subclasses hook in
 * through the virtual methods; ItemSlotConsume uses them to destroy what it takes.
 */
using System.Numerics;
using MetaGames.Tools;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Online.Session;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>
/// A place for one item. It shows whether it takes what is carried, and a long press on an empty one opens a wheel with all that
/// would fit.
/// </summary>
public class ItemSlot : TQBehaviour, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IDrop
{
    /// <summary>
    /// The drop has to come before letting go, because EndDrag sends the item to the slot that
    /// ReceiveDrop has set.
    /// </summary>
    const int c_FramesToDrop = 2, c_FramesToLetGo = 4;

    /// <summary>
    /// Shared by all slots, so that lighting one puts out the one before.
    /// </summary>
    static ItemSlot? s_SelectedSlot;

    /// <summary>Empty takes everything.</summary>
    [Setting] List<EItemContentType>? m_WhiteList;
    [Setting] bool m_AvailableFeedback = true;
    [Setting] bool m_InventoryWheel = true;

    /// <summary>Seconds that a press has to last for the wheel.</summary>
    [Setting] float m_HoldDuration = 0.15f;
    [Setting] bool m_ShowAvailableNotification;

    protected Item? m_CurrentItem;
    bool m_IsAvailableForCurrentDragging, m_HoldClick, m_InventoryOpened;
    float m_HoldClickDuration;
    SceneObject? m_SelectedFeedback, m_ForbiddenFeedback, m_Notification;
    TweenValue? m_TweenReceiveFeedback;

    public event Action<Item>? OnAdd;
    public event Action<Item>? OnSubstract;
    public event Action<Item>? OnRejectedItem;
    public event Action? OnClick;
    public event Action<WheelSelecter<InventoryItemData>>? OnInventoryWheelOpened;

    /// <summary>Its item hangs below this.</summary>
    public SceneObject? Container { get; private set; }

    public Item? CurrentItem => m_CurrentItem.Live();

    public static void _SelectSlot(ItemSlot? slot)
    {
        s_SelectedSlot.Live()?.ShowSelected(false);
        s_SelectedSlot = slot;
        slot.Live()?.ShowSelected(true);
    }

    /// <summary>Takes what fits when it is empty or holds the same.</summary>
    public void ReceiveDrop(Item item)
    {
        // A drop only settles where the item belongs; m_CurrentItem and OnAdd follow in _AddItem,
        // when the item is let go.
        if (item.InventoryItem is { } data && IsInWhiteList(data) && (m_CurrentItem == null || m_CurrentItem.InventoryItem == data)) DoDropItem(item);
        else OnRejectedItem?.Invoke(item);
    }

    public void _AddItem(Item item)
    {
        // A slot keeps one object. A second one glides in and is destroyed, yet OnAdd and
        // DoAddItem still run for it, so whoever counts items hears of it.
        if (m_CurrentItem != null && m_CurrentItem != item) item._ReplaceAndDestroy();
        else m_CurrentItem = item;
        OnAdd?.Invoke(item);
        DoAddItem(item);
        RefreshView();
    }

    public void _SubstractItem(Item item)
    {
        // Cleared before the event and the hook, so both find the slot empty and know the item
        // only from their argument.
        m_CurrentItem = null;
        OnSubstract?.Invoke(item);
        DoSubstractItem(item);
        RefreshView();
    }

    public bool IsInWhiteList(InventoryItemData item) => m_WhiteList is not { Count: > 0 } list || list.Contains(item.ContentType);
    public void SetWhiteList(List<EItemContentType> types) => m_WhiteList = types;
    public void SetWhiteList(EItemContentType type) => m_WhiteList = [type];

    public void LoadItem(InventoryItemData? item)
    {
        if (item == null) TQLog.Error("Impossible to LoadItem cause catalogitem is null", this);
        else if (!IsInWhiteList(item)) TQLog.Error("Impossible to LoadItem cause cause item is not accepted", this);
        else
        {
            // Filling the slot this way raises no OnAdd; that belongs to items that arrive through
            // _AddItem.
            RecreateSlotItem(item);
            RefreshView();
        }
    }

    /// <param name="data">None leaves it empty.</param>
    public void RecreateSlotItem(InventoryItemData? data)
    {
        m_CurrentItem.Live()?.Object.Destroy();
        m_CurrentItem = data != null ? CreateItem(data) : null;
        // Without this the new item would have no slot to return to, and when let go would glide
        // to where its drag began.
        m_CurrentItem.Live()?._SetInventorySlot(this);
    }

    public void ClearSlot()
    {
        // DoClear and RefreshView run while m_CurrentItem still names the old item, which is
        // destroyed last.
        DoClear();
        RefreshView();
        RecreateSlotItem(null);
    }

    public void ShowSelected(bool show) => m_SelectedFeedback.Live()?.SetActive(show);

    /// <summary>
    /// A slot without a white list shows no notification, and neither does one that is showing
    /// itself as forbidden, so callers switch m_ForbiddenFeedback before they call this.
    /// </summary>
    public void RefreshNotification() => m_Notification.Live()?.SetActive(m_ForbiddenFeedback is not { Active: true } && m_ShowAvailableNotification && m_WhiteList is { Count: > 0 } types
        && InventoryItemManager.Current is { } owned && types.Any(owned.HasItemOfType));

    public void OpenWheelSelecter()
    {
        if (m_InventoryOpened) return;
        // Set before the checks, so that a long press that opens no wheel is tried only once and
        // does not end as a click.
        m_InventoryOpened = true;
        if (!m_InventoryWheel || m_WhiteList == null || m_CurrentItem != null || MGCommonRessourcesHelper.LoadInventoryWheel() is not { } template) return;
        var copy = template.Copy(CanvasUtility.GameCanvas.Live()?.Object);
        copy.Position = Object.Position;
        if (copy.Get<InventoryWheel>() is not { } wheel) return;
        wheel.SetSelectableElement([.. InventoryItemManager.Current?.GetItemsByTypes(m_WhiteList) ?? []]);
        wheel.OnSelected += AddFromWheel;
        OnInventoryWheelOpened?.Invoke(wheel);
    }

    /// <summary>It flies from the wheel into the slot as if somebody had carried it.</summary>
    public void AddFromWheel(InventoryItemData data, Vector3 position)
    {
        // The copy hangs below Container but has no CurrentSlot yet. If it fits, ReceiveDrop sets
        // that after two frames, and EndDrag adds it after four. A rejected one is marked instead,
        // glides back to where it started and goes.
        if (CreateItem(data) is not { } item) return;
        (item.Object.Position, item.Object.Rotation) = (position, Quaternion.Identity);
        item.BeginDrag(byPointer: false);
        CoroutineManager.DelayFrames(c_FramesToDrop, () =>
        {
            // The item may have been destroyed in the frames between.
            if (item == null) return;
            ReceiveDrop(item);
            // It came out of no slot to which it could go back.
            if (item.CurrentSlot == null) item._ReplaceAndDestroy();
        }, this);
        CoroutineManager.DelayFrames(c_FramesToLetGo, () => item.Live()?.EndDrag(), this);
    }

    /// <summary>What was carried here from another slot goes back there; what comes out of the wheel stays.</summary>
    protected virtual void DoDropItem(Item item)
    {
        if (item.CurrentSlot == null) item._SetInventorySlot(this);
    }

    protected virtual void DoAddItem(Item item) { }
    protected virtual void DoSubstractItem(Item item) { }
    protected virtual void DoClear() { }
    protected virtual void RefreshView() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        (Container, m_SelectedFeedback, m_ForbiddenFeedback) = (FindPart("Container"), FindPart("SelectedFeedback"), FindPart("ForbiddenFeedback"));
        (m_TweenReceiveFeedback, m_Notification) = (FindPart("TweenReceiveFeedback").Live()?.Get<TweenValue>(), FindPart("Notification"));
        m_SelectedFeedback.Live()?.SetActive(false);
        StopTween();
        m_ForbiddenFeedback.Live()?.SetActive(false);
        m_Notification.Live()?.SetActive(false);
        // An override of RefreshView already runs here, before anything that a subclass does after
        // base.OnCreate.
        RefreshView();
        ClientPlayFabManager.InventoryRefreshed += RefreshNotification;
        Item.OnDragItem += ShowReceiveFeedback;
        Item.OnDropItem += StopReceiveFeedback;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_HoldClick) return;
        m_HoldClickDuration += World.Clock.Delta;
        // At 0.016 seconds a frame and the default of 0.15, the wheel opens in the tenth frame, at
        // 0.16.
        if (m_HoldClickDuration > m_HoldDuration && !m_InventoryOpened) OpenWheelSelecter();
    }

    protected override void OnDestroyed()
    {
        ClientPlayFabManager.InventoryRefreshed -= RefreshNotification;
        Item.OnDragItem -= ShowReceiveFeedback;
        Item.OnDropItem -= StopReceiveFeedback;
        base.OnDestroyed();
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => (m_HoldClick, m_InventoryOpened, m_HoldClickDuration) = (true, false, 0);

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        m_HoldClick = false;
        if (!m_InventoryOpened) OnClick?.Invoke();
    }

    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        if (!m_IsAvailableForCurrentDragging)
        {
            _SelectSlot(null);
            return;
        }
        // The flag keeps its value after a drag has ended, so DraggingItem has to tell whether one
        // is under way. The slot that the item came from is not lit.
        if (Item.DraggingItem is not { } item || item.CurrentSlot == this) return;
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_InventoryWheelSelect).Play();
        _SelectSlot(this);
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        // The pointer may have entered another slot first, and that one keeps its light.
        if (s_SelectedSlot == this) _SelectSlot(null);
    }

    void IDrop.OnDrop(PointerEvent e)
    {
        if (e.Dragged.Live()?.Get<Item>() is { } item) ReceiveDrop(item);
    }

    protected SceneObject? FindPart(string name, string who = "MGItemSlot")
    {
        var part = Object.Find(name);
        return part.IsValid($"{who}.{name}") ? part : null;
    }

    Item? CreateItem(InventoryItemData data)
    {
        // Without a template the answer is null: RecreateSlotItem then leaves the slot empty and
        // AddFromWheel gives up.
        var item = MGCommonRessourcesHelper.LoadItem().Live()?.Copy(Container).Get<Item>();
        item.Live()?.Setup(data);
        return item;
    }

    void ShowReceiveFeedback(Item item)
    {
        // Set even when the feedback is off, since OnPointerEnter depends on it. Only the white
        // list counts here, while ReceiveDrop also looks at what the slot holds.
        m_IsAvailableForCurrentDragging = item.InventoryItem is { } data && IsInWhiteList(data);
        if (!m_AvailableFeedback) return;
        if (m_IsAvailableForCurrentDragging)
        {
            m_TweenReceiveFeedback.Live()?.Object.SetActive(true);
            m_TweenReceiveFeedback.Live()?.Play();
        }
        else m_ForbiddenFeedback.Live()?.SetActive(true);
        RefreshNotification();
    }

    /// <summary>It would keep the light that it has at that moment.</summary>
    void StopTween()
    {
        m_TweenReceiveFeedback.Live()?.Stop();
        m_TweenReceiveFeedback.Live()?.Object.SetActive(false);
    }

    void StopReceiveFeedback(Item item)
    {
        // Runs for items out of a wheel as well, so it must work when no feedback was shown.
        StopTween();
        m_ForbiddenFeedback.Live()?.SetActive(false);
        RefreshNotification();
    }
}

/// <summary>Uses up what is dropped on it.</summary>
public sealed class ItemSlotConsume : ItemSlot
{
    public event Action<Item>? OnConsume;

    /// <summary>
    /// Takes the item over even when it came from another slot, unlike the base method. BeginDrag
    /// has already removed it there, and with CurrentSlot set to this one, EndDrag sends it here,
    /// where it arrives and is destroyed. OnConsume is raised at the drop, before that glide.
    /// </summary>
    protected override void DoDropItem(Item item)
    {
        OnConsume?.Invoke(item);
        item._SetInventorySlot(this);
        item._ReplaceAndDestroy();
    }

    /// <summary>It stays free for the next one.</summary>
    protected override void DoAddItem(Item item) => m_CurrentItem = null;
}
