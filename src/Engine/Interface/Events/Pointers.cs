/*
 * Keeps one PointerEvent per mouse button and per finger and moves it through press, drag and
 * release. The parameterless Update reads the input devices, finds the object under each pointer,
 * and hands both to the other Update, which calls Release, Hover, Press and Drag in an order that
 * handlers rely on. Nearest climbs from the hit object to the first one whose components want an
 * event, and Tell calls those components. Objects may be destroyed or switched off between
 * updates, so stored ones pass through Alive before they are told anything.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Input;

namespace PawBrawl.Engine.Interface.Events;

/// <summary>
/// Turns what the mouse and fingers do into events on interface objects, and on bodies in the world if the main camera has a
/// <see cref="PhysicsRaycaster"/>.
/// </summary>
public sealed class Pointers
{
    /// <summary>Units a pressed pointer may wander before it drags.</summary>
    const float c_DragReach = 8;
    /// <summary>
    /// Two clicks on the same object must be closer than this, in World.Clock.RealTime, for the
    /// count to rise.
    /// </summary>
    const double c_DoubleClick = 0.35;

    readonly UserInterface m_Interface;
    readonly PointerEvent[] m_Buttons = [new(-1), new(-2), new(-3)];
    /// <summary>
    /// An entry lives from the first update that reports the finger until the one where it ends or
    /// is cancelled.
    /// </summary>
    readonly Dictionary<int, PointerEvent> m_Fingers = [];
    SceneObject? m_UnderMouse;
    Vector2 m_Mouse;
    int m_Changes = -1;

    internal Pointers(UserInterface ui) => m_Interface = ui;

    /// <summary>The uppermost interface object under the mouse.</summary>
    public SceneObject? UnderMouse => Alive(m_UnderMouse);

    /// <summary>Whether the mouse, or the finger with that id, is over any interface object.</summary>
    public bool IsOverInterface(int finger = -1) =>
        (finger < 0 ? UnderMouse : HitTest.Find(m_Interface, PositionOf(finger))) != null;

    /// <summary>Everything at a point of the screen that catches pointers, the uppermost first.</summary>
    public List<SceneObject> AllAt(Vector2 pixel)
    {
        var all = new List<SceneObject>();
        HitTest.Find(m_Interface, pixel, all);
        return all;
    }

    /// <summary>Ends a drag as if the pointer had been lifted over nothing.</summary>
    public void CancelDrag(int id)
    {
        // No IDrop is told. The press stays spent and its drag target is cleared, so neither a
        // click nor a new drag follows until the pointer is pressed again.
        if (All().FirstOrDefault(p => p.Id == id) is { IsDragging: true } e) EndDrag(e);
    }

    /// <summary>Controls have come to where fingers lie already: those that held nothing press what is there now.</summary>
    public void PressAgain()
    {
        // Looks at interface objects alone, not at bodies in the world. Press also takes the
        // present position as the start for the drag distance.
        foreach (var e in m_Fingers.Values)
            if (e.Pressed == null && HitTest.Find(m_Interface, e.Position) is { } below) Press(e, below);
    }

    internal void Update()
    {
        if (World.Loop.TryGet<InputDevices>() is not { } input) return;
        // The search is repeated only when the mouse has moved or the interface has changed;
        // otherwise the last result stands.
        if (m_Changes != m_Interface.Changes || m_Mouse != input.Mouse)
        {
            (m_Changes, m_Mouse) = (m_Interface.Changes, input.Mouse);
            m_UnderMouse = HitTest.Find(m_Interface, input.Mouse);
        }
        // The interface goes before the world. The kept object is checked again, as it may have
        // been switched off since it was found.
        var below = Alive(m_UnderMouse) ?? PhysicsRaycaster.Find(input.Mouse);
        for (int i = 0; i < m_Buttons.Length; i++)
        {
            var key = EKey.Mouse0 + i;
            // The three buttons share one position, so just the first one hovers; otherwise enter
            // and exit would be told three times.
            Update(m_Buttons[i], input.Mouse, below, input.WentDown(key), input.WentUp(key), input.IsHeld(key), hovers: i == 0);
        }
        if (input.Wheel != 0 && below != null)
        {
            m_Buttons[0].Wheel = input.Wheel;
            Send<IScroll>(below, m_Buttons[0], static (h, e) => h.OnScroll(e));
        }
        for (int i = 0; i < input.Fingers.Count; i++)
        {
            var finger = input.Fingers[i];
            // The mouse buttons above have already dealt with this finger.
            if (finger.Id == 0 && input.MouseIsFinger) continue;
            // Starting at the finger's own position makes the first Delta zero instead of a leap
            // from the corner.
            if (!m_Fingers.TryGetValue(finger.Id, out var e)) m_Fingers[finger.Id] = e = new PointerEvent(finger.Id) { Position = finger.Position };
            bool ends = finger.Phase is ETouchPhase.Ended or ETouchPhase.Canceled;
            Update(e, finger.Position, HitTest.Find(m_Interface, finger.Position) ?? PhysicsRaycaster.Find(finger.Position), finger.Phase == ETouchPhase.Began, ends, !ends, hovers: true);
            if (!ends) continue;
            // A lifted finger is over nothing, so what it had entered hears the exit, after
            // Release has told it of the lift.
            Hover(e, null);
            m_Fingers.Remove(finger.Id);
        }
    }

    void Update(PointerEvent e, Vector2 position, SceneObject? below, bool down, bool up, bool held, bool hovers)
    {
        e.Delta = position - e.Position;
        e.Position = position;
        e.Over = below;
        // A release comes first: what was pressed hears of it before it hears that the pointer has left.
        if (up && !down) Release(e, below);
        if (hovers) Hover(e, below);
        if (down)
        {
            Press(e, below);
            // Down and no longer held means that press and release fell into one update; both are
            // told, so a quick click is not lost.
            if (!held) Release(e, below);
        }
        else if (held) Drag(e);
    }

    /// <summary>Remembers whom it entered, since what lies between may be gone when it leaves.</summary>
    static void Hover(PointerEvent e, SceneObject? below)
    {
        if (ReferenceEquals(e.Below, below) && Alive(below) != null) return;
        e.Below = below;
        // The two lists change places, so the old path stays readable while the new one is filled,
        // without new lists.
        var (old, path) = (e.Entered, e.Path);
        (e.Entered, e.Path) = (path, old);
        path.Clear();
        for (var o = below; o != null; o = o.Parent) path.Add(o);
        // Exits run from the innermost object outwards, enters from the outermost inwards. Going
        // from C in B in A to D in A tells C and B the exit and D the enter; A hears nothing.
        foreach (var o in old)
            if (!path.Contains(o) && Alive(o) != null) Tell<IPointerExit>(o, e, static (h, e) => h.OnPointerExit(e));
        for (int i = path.Count - 1; i >= 0; i--)
            if (!old.Contains(path[i])) Tell<IPointerEnter>(path[i], e, static (h, e) => h.OnPointerEnter(e));
    }

    void Press(PointerEvent e, SceneObject? below)
    {
        (e.PressPosition, e.IsDragging, e.IsSpent, e.Dragged) = (e.Position, false, false, null);
        // Fingers and the left button move the focus, the right and middle buttons do not. A press
        // on nothing is passed on as null.
        if (e.Id >= -1) m_Interface.Focus.PointerPressed(below);
        e.PressedOn = below;
        // An object that handles just the click still counts as pressed, so that Release can find
        // it.
        e.Pressed = Nearest<IPointerDown>(below) ?? Nearest<IPointerClick>(below);
        e.DragTarget = Nearest<IDrag>(below) ?? Nearest<IDragBegin>(below);
        Send<IPointerDown>(below, e, static (h, e) => h.OnPointerDown(e));
    }

    void Drag(PointerEvent e)
    {
        if (!e.IsDragging)
        {
            // A drag that lost its object leaves Dragged set, which keeps it from starting anew
            // within the same press if the object comes back.
            if (Alive(e.DragTarget) is not { } target || e.IsSpent && e.Dragged != null) return;
            // The reach is scaled to pixels: on a screen twice as high as Canvas.c_Height, 8 units
            // are 16 pixels.
            if ((e.Position - e.PressPosition).Length() < c_DragReach * m_Interface.ScreenSize.Y / Canvas.c_Height) return;
            // The press is over unless the same object is both pressed and dragged, such as a slider.
            if (e.Pressed != null && e.Pressed != target)
            {
                if (Alive(e.Pressed) is { } pressed) Tell<IPointerUp>(pressed, e, static (h, e) => h.OnPointerUp(e));
                // Without this, Release would tell the same object a second time that the pointer
                // went up.
                e.Pressed = null;
            }
            e.IsSpent = true;
            e.IsDragging = true;
            e.Dragged = target;
            Tell<IDragBegin>(target, e, static (h, e) => h.OnDragBegin(e));
        }
        else if (Alive(e.Dragged) == null)
        {
            // The dragged object is gone, so no IDragEnd is told.
            e.IsDragging = false;
            return;
        }
        // Checked again because OnDragBegin, just above, may have switched the object off.
        if (e.Delta != Vector2.Zero && Alive(e.Dragged) is { } dragged) Tell<IDrag>(dragged, e, static (h, e) => h.OnDrag(e));
    }

    void Release(PointerEvent e, SceneObject? below)
    {
        // Links lie in the words of any text and need no control around them.
        if (!e.IsSpent && below != null && ReferenceEquals(below, e.PressedOn) && below.Get<Text>() is { } text && text.PressLink(e.Position)) e.IsSpent = true;
        if (Alive(e.Pressed) is { } pressed)
        {
            Tell<IPointerUp>(pressed, e, static (h, e) => h.OnPointerUp(e));
            // The click goes to the nearest handler under the release point, provided that it is
            // the pressed object or lies above it. A pressed part of a button can thus give its
            // click to the button.
            if (!e.IsSpent && Nearest<IPointerClick>(below) is { } clicked && (clicked == pressed || IsSameOrAbove(clicked, pressed)))
            {
                // Clicks on one object at 10.0, 10.2 and 10.6 count 1, 2 and 1, since the last gap
                // of 0.4 is too long.
                e.ClickCount = clicked == Alive(e.Clicked) && World.Clock.RealTime - e.ClickedAt < c_DoubleClick ? e.ClickCount + 1 : 1;
                (e.Clicked, e.ClickedAt) = (clicked, World.Clock.RealTime);
                Tell<IPointerClick>(clicked, e, static (h, e) => h.OnPointerClick(e));
            }
        }
        if (e.IsDragging)
        {
            // Told before EndDrag, which clears Dragged, so the receiver can still read what was
            // dropped.
            if (Alive(e.Dragged) != null) Send<IDrop>(below, e, static (h, e) => h.OnDrop(e));
            EndDrag(e);
        }
        else if (!e.IsSpent && ((object?)e.PressedOn == null || Alive(e.PressedOn) != null) && Nearest<IDrop>(below) is { } reached && !e.BeganOn(reached)) Tell<IDrop>(reached, e, static (h, e) => h.OnDrop(e));
        (e.Pressed, e.DragTarget) = (null, null);
    }

    static void EndDrag(PointerEvent e)
    {
        // Cleared before the handlers run, so a CancelDrag from inside OnDragEnd does nothing.
        e.IsDragging = false;
        if (Alive(e.Dragged) is { } dragged) Tell<IDragEnd>(dragged, e, static (h, e) => h.OnDragEnd(e));
        (e.Dragged, e.DragTarget) = (null, null);
    }

    IEnumerable<PointerEvent> All() => m_Buttons.Concat(m_Fingers.Values);

    static Vector2 PositionOf(int finger)
    {
        foreach (var f in World.Loop.TryGet<InputDevices>()?.Fingers ?? [])
            if (f.Id == finger) return f.Position;
        // A finger that is not reported gets (-1, -1), just outside the lower left corner.
        return new(-1);
    }

    /// <summary>What was switched off or destroyed hears nothing more.</summary>
    static SceneObject? Alive(SceneObject? o) => o is { IsDestroyed: false, ActiveInHierarchy: true } ? o : null;

    static SceneObject? Nearest<T>(SceneObject? o) where T : class
    {
        for (; o != null; o = o.Parent)
            if (Handles<T>(o)) return o;
        return null;
    }

    static bool Handles<T>(SceneObject o) where T : class
    {
        // Must accept the same components as Tell, or Nearest would pick an object on which nobody
        // hears the event.
        foreach (var c in o.Components)
            if (c is T && c.Enabled && c is not Control { IsPassive: true }) return true;
        return false;
    }

    static void Send<T>(SceneObject? o, PointerEvent e, Action<T, PointerEvent> tell) where T : class
    {
        if (Nearest<T>(o) is { } nearest) Tell(nearest, e, tell);
    }

    static void Tell<T>(SceneObject o, PointerEvent e, Action<T, PointerEvent> tell) where T : class
    {
        // Counts by index and reads Count anew, since a handler may add or remove components while
        // this runs.
        for (int i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not T handler || !o.Components[i].Enabled || handler is Control { IsPassive: true }) continue;
            // A failing handler is logged and the next ones still hear the event. The component
            // may have removed itself by then, hence ElementAtOrDefault.
            try { tell(handler, e); }
            catch (Exception error) { Log.Error(error, o.Components.ElementAtOrDefault(i)); }
        }
    }

    static bool IsSameOrAbove(SceneObject o, SceneObject? below)
    {
        for (; below != null; below = below.Parent)
            if (ReferenceEquals(below, o)) return true;
        return false;
    }
}
