/*
 * Shows the chosen option in a box and, when pressed, opens a list that is built anew from a
 * template each time. Open and Close belong together: Open makes the shield and one copy of "Item"
 * per option, Close destroys them and hides the list. A pick goes through Choose, which closes
 * first and then sets Value; Set stores the number, refreshes the label through Show and raises
 * Changed. Disabling the control closes the list too.
 */
using System.Numerics;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// One choice of several. "Label" below it shows it; "List" is opened above everything else, with a copy of its child
/// "Item" for each option.
/// </summary>
public sealed class Dropdown : Control, IPointerClick, ISubmit
{
    /// <summary>
    /// May lie past the end of Options, since replacing them does not change it; Show then leaves
    /// the label empty.
    /// </summary>
    int m_Value;
    SceneObject? m_Shield;

    public List<string> Options { get; set { field = value; Show(); } } = [];

    /// <summary>Number of the option, from 0. Setting another tells it; see <see cref="SetSilently"/>.</summary>
    public int Value { get => m_Value; set => Set(value, tell: true); }

    /// <summary>Only after a real change.</summary>
    public event Action<int>? Changed;

    public bool IsOpen { get; private set; }

    public void SetSilently(int value) => Set(value, tell: false);

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Id >= -1) Turn();
    }

    void ISubmit.OnSubmit() => Turn();

    void Turn()
    {
        TellPressing();
        if (IsOpen) CloseAndReturn();
        else Open();
    }

    public void Open()
    {
        if (IsOpen || !IsInteractable || Object.FindPath("List") is not { } list || list.Find("Item") is not { } item) return;
        IsOpen = true;
        var canvas = Area.Canvas!;
        m_Shield = Shield(canvas);
        list.SetActive(true);
        // The list takes the highest order of the box's layer, 1638, and the shield 1637, so
        // options get presses before the shield does.
        if (list.Get<Canvas>() is { } above) (above.OwnOrder, above.Layer, above.Order) = (true, canvas.Layer, Canvas.c_LastOrder);
        item.SetActive(false);
        SceneObject? chosen = null;
        for (int i = 0; i < Options.Count; i++)
        {
            // Each handler needs a variable of its own; one that captured i would see its value
            // after the loop, Options.Count.
            int option = i;
            var copy = item.Copy(item.Parent, keepName: true);
            copy.Name = $"Item {Options[i]}";
            copy.SetActive(true);
            if (copy.Find("Label")?.Get<Text>() is { } label) label.Value = Options[i];
            if (copy.Get<Image>() is { } image) image.Style = i == m_Value ? "chosen" : "none";
            copy.Find("Chosen")?.SetActive(i == m_Value);
            if (copy.Get<Button>() is { } button) button.Clicked += () => Choose(option);
            if (i == m_Value) chosen = copy;
        }
        PlaceList(list.Get<Area>()!);
        var focus = UserInterface.Current!.Focus;
        if (focus.IsVisible && chosen != null) focus.SelectVisibly(chosen);
        Object.Find("Closed")?.SetActive(false);
        Object.Find("Opened")?.SetActive(true);
        Area.MarkDrawing();
    }

    public void Close()
    {
        if (!IsOpen) return;
        IsOpen = false;
        m_Shield.Live()?.Destroy();
        Object.Find("Closed")?.SetActive(true);
        Object.Find("Opened")?.SetActive(false);
        if (Object.FindPath("List") is not { } list) return;
        // The copies are told from the template by the space in "Item "; the template must stay
        // for the next opening. The array keeps the loop apart from changes to the children.
        foreach (var child in list.Find("Item")!.Parent!.Children.ToArray())
            if (child.Name.StartsWith("Item ")) child.Destroy();
        list.SetActive(false);
        Area.MarkDrawing();
    }

    void Choose(int option)
    {
        // Closed before the value is set, so that listeners of Changed find the list shut and may
        // open or disable things themselves.
        CloseAndReturn();
        Value = option;
    }

    /// <summary>The options go, and with them the selection of whoever walked through them by keys.</summary>
    void CloseAndReturn()
    {
        Close();
        var focus = UserInterface.Current!.Focus;
        if (focus.IsVisible) focus.SelectVisibly(Object);
    }

    /// <summary>Catches all presses beside the list; the first closes it.</summary>
    SceneObject Shield(Canvas canvas)
    {
        var shield = new SceneObject("Shield", canvas.Root.Object);
        var area = shield.Add<Area>();
        (area.AnchorMin, area.AnchorMax) = (Vector2.Zero, Vector2.One);
        (area.OffsetMin, area.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        shield.Add<Canvas>(c => (c.OwnOrder, c.Layer, c.Order) = (true, canvas.Layer, Canvas.c_LastOrder - 1));
        shield.Add<Image>(i => i.Style = "none");
        shield.Add<Button>(b => b.CanBeSelected = false).Clicked += Close;
        return shield;
    }

    /// <summary>Below the box, or above it where the canvas ends.</summary>
    void PlaceList(Area list)
    {
        // The copies were only just added, so the height read below needs a layout first.
        list.LayoutNow();
        const float c_Gap = 8;
        float below = Area.WorldRect().Y / Object.Scale.Y;
        bool opensUp = below < list.Height + c_Gap;
        list.AnchorMin = new(0, opensUp ? 1 : 0);
        list.AnchorMax = new(1, opensUp ? 1 : 0);
        // With a height of 200 and 150 units of room below, 150 < 208 opens it upwards. Downwards,
        // a pivot of 0.5 gives -8 - 100 = -108, which puts the top edge 8 units under the box.
        list.AnchoredPosition = new(0, opensUp ? c_Gap + list.Height * list.Pivot.Y : -c_Gap - list.Height * (1 - list.Pivot.Y));
    }

    void Set(int value, bool tell)
    {
        // Before creation the options may not be set yet, so the number is kept as given. The
        // inner Max keeps the upper bound at 0 for an empty list, where Clamp would throw on -1.
        if (IsCreated) value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
        if (value == m_Value) return;
        m_Value = value;
        Show();
        if (tell) Changed?.Invoke(value);
    }

    protected override void OnCreate() => Show();

    protected override void OnDisabled()
    {
        // Plain Close, as a control being switched off should not draw the selection back to
        // itself.
        Close();
        base.OnDisabled();
    }

    void Show()
    {
        if (IsCreated && Object.FindPath("Label")?.Get<Text>() is { } label) label.Value = m_Value < Options.Count ? Options[m_Value] : "";
    }
}
