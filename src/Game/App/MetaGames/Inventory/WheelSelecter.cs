/*
 * Lays elements out on a circle and follows the first finger until it lifts. OnCreate measures the
 * radius and finds the container, so SetSelectableElement must be called after it; the elements
 * are built there and then. OnUpdate passes the finger's position to Select, which keeps the
 * current element, and on release FireRelease reports that element and destroys the wheel.
 */
using System.Numerics;
using MetaGames.Tools;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.MetaGames.Inventory;

/// <summary>A circle of things to choose from, around the place where a finger is held down. Letting go takes the nearest.</summary>
public abstract class WheelSelecter<T> : TQBehaviour
{
    /// <summary>Seconds in which a finger only opens it.</summary>
    const float c_StartingTime = 0.5f;

    /// <summary>The radius as a part of the shorter side's half.</summary>
    const float c_ScreenRatio = 0.4f;
    const float c_Reach = 100, c_TemplateRadius = 150;

    readonly List<WheelElement<T>> m_WheelElements = [];
    Area m_RectTransform = null!;
    SceneObject? m_ElementsContainer;
    WheelElement<T>? m_CurrentSelected;
    T[]? m_Elements;
    float m_LifeTime, m_Radius, m_ResponsivitySizeRatio;

    /// <summary>Gets what was chosen, and where in the world it was.</summary>
    public event Action<T, Vector3>? OnSelected;

    public IReadOnlyList<WheelElement<T>> Elements => m_WheelElements;

    public void SetSelectableElement(T[] elements)
    {
        m_Elements = elements;
        RefreshView();
    }

    /// <summary>Closes it.</summary>
    public void FireRelease(bool select)
    {
        // The quantity is tested again because Select can make an element with 0 current, though
        // it is not highlighted. The event comes before Destroy, so listeners run while the wheel
        // still exists.
        if (select && m_CurrentSelected is { Quantity: > 0 } chosen && chosen) OnSelected?.Invoke(chosen.Element!, chosen.Object.Position);
        Object.Destroy();
    }

    protected virtual SceneObject? LoadElement()
    {
        TQLog.Error("LoadElement must be overriden with the correct method", this);
        return null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RectTransform = Get<Area>()!;
        m_ElementsContainer = Object.Find("ElementsContainer");
        m_ElementsContainer.IsValid("MGWheelSelecter.ElementsContainer");
        new SoundEvent(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_InventoryWheelOpen).Play();
        if (m_RectTransform.Parent is not { } around) return;
        var corner = CanvasUtility.ScreenToCanvasPosition(around, World.Get<UserInterface>().ScreenSize);
        // With a corner at (960, 540) the radius is 0.4 * 540 = 216, the size ratio 216 / 150 =
        // 1.44 and the area 432 wide and high.
        m_Radius = c_ScreenRatio * MathF.Min(corner.X, corner.Y);
        m_ResponsivitySizeRatio = m_Radius / c_TemplateRadius;
        m_RectTransform.SizeDelta = new(2 * m_Radius);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_LifeTime += World.Clock.Delta;
        if (World.Loop.TryGet<InputDevices>() is not { Fingers: [var finger, ..] }) return;
        // Release is tested before the waiting time. Lifting the finger within the first half
        // second therefore closes the wheel with nothing selected and raises no event.
        if (finger.Phase == ETouchPhase.Ended) FireRelease(select: true);
        else if (m_LifeTime >= c_StartingTime) Select(CanvasUtility.ScreenToCanvasPosition(m_RectTransform, finger.Position));
    }

    void RefreshView()
    {
        if (m_ElementsContainer == null) return;
        // Loops over a copy, since destroying children may change the collection being read.
        foreach (var old in m_ElementsContainer.Children.ToArray()) old.Destroy();
        m_WheelElements.Clear();
        foreach (var (i, value) in (m_Elements ?? []).Index())
        {
            if (LoadElement().Live()?.Copy(m_ElementsContainer).Get<WheelElement<T>>() is not { } element) return;
            element.Object.Position = Object.Position;
            element.SetSelecterElement(value, m_ResponsivitySizeRatio);
            m_WheelElements.Add(element);
            // The first element sits at a quarter turn and the rest follow in equal steps: four of
            // them get the directions (0, 1), (-1, 0), (0, -1) and (1, 0), times the radius.
            var (sin, cos) = MathF.SinCos(MathF.Tau / m_Elements!.Length * i + MathF.PI / 2);
            element.RectTransform.AnchoredPosition = new Vector2(cos, sin) * m_Radius;
        }
    }

    /// <summary>The nearest that is near enough.</summary>
    void Select(Vector2 at)
    {
        // Starting at the reach makes it the limit: of distances 40 and 70 the 40 wins, while 100
        // or more leaves null and clears the selection. In a tie the earlier element stays.
        var (nearest, distance) = ((WheelElement<T>?)null, c_Reach);
        foreach (var element in m_WheelElements)
            if (Vector2.Distance(element.RectTransform.AnchoredPosition, at) is var far && far < distance) (nearest, distance) = (element, far);
        // Without this the same element would be deselected and selected each frame, and its sound
        // would repeat.
        if (nearest == m_CurrentSelected) return;
        m_CurrentSelected.Live()?._SetSelected(false);
        m_CurrentSelected = nearest;
        nearest.Live()?._SetSelected(true);
    }
}

/// <summary>The same for what the player owns.</summary>
public sealed class InventoryWheel : WheelSelecter<InventoryItemData>
{
    protected override SceneObject? LoadElement() => MGCommonRessourcesHelper.LoadInventoryWheelElement();
}
