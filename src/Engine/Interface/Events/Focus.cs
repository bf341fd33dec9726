using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Engine.Interface.Events;

/// <summary>The one selected object, which keys and the pad move and press.</summary>
public sealed class Focus
{
    const float c_StickReach = 0.6f;
    const double c_FirstRepeat = 0.4, c_NextRepeat = 0.12;

    static readonly EKey[] s_PressKeys = [EKey.Return, EKey.KeypadEnter, EKey.Space, EKey.JoystickButton0];
    static readonly EKey[] s_BackKeys = [EKey.Escape, EKey.JoystickButton0 + (int)EPadButton.East];

    static readonly EKey[] s_PadKeys = [.. new[] { EPadButton.South, EPadButton.East, EPadButton.Up, EPadButton.Down, EPadButton.Left, EPadButton.Right }.Select(button => EKey.JoystickButton0 + (int)button)];

    readonly UserInterface m_Interface;
    Vector2 m_Held;
    double m_NextMove;

    internal Focus(UserInterface ui) => m_Interface = ui;

    /// <summary>None when nothing is selected or the object is gone.</summary>
    public SceneObject? Selected { get => field is { IsDestroyed: false, ActiveInHierarchy: true } ? field : null; private set; }

    /// <summary>True while the old and the new object hear of the change.</summary>
    public bool IsChanging { get; private set; }

    /// <summary>Keys and the pad belong to the game for a while: they mark, move and press no control.</summary>
    public bool IsOff
    {
        get;
        set
        {
            field = value;
            if (!value) return;
            IsVisible = false;
            Select(null);
        }
    }

    /// <summary>Chooses the next control for a direction. When it answers false, this class does.</summary>
    public Func<Vector2, bool>? Mover { get; set; }

    /// <summary>The player uses keys or a pad, so the selected control is marked. A click or touch ends it.</summary>
    public bool IsVisible
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            Redraw();
        }
    }

    /// <summary>A key that has pressed the selected control is still held.</summary>
    public bool IsPressing => IsVisible && World.Loop.TryGet<InputDevices>() is { } input && Array.Exists(s_PressKeys, input.IsHeld);

    /// <summary>None to clear it. Refused while a change is being told.</summary>
    public void Select(SceneObject? o)
    {
        var old = Selected;
        if (IsChanging || ReferenceEquals(old, o)) return;
        IsChanging = true;
        Redraw();
        Selected = o;
        Redraw();
        if (old != null) Tell<IDeselected>(old, static h => h.OnDeselected());
        if (o != null) Tell<ISelected>(o, static h => h.OnSelected());
        IsChanging = false;
    }

    /// <summary>Selects by key or pad, so that the player sees where he is.</summary>
    public void SelectVisibly(SceneObject? o)
    {
        IsVisible = true;
        Select(o);
        if (o != null) o.GetAbove<ScrollView>()?.Reveal(o.Get<Area>()!);
    }

    /// <summary>Moves to the nearest control that way, on the canvas where the selection is.</summary>
    public void Move(Vector2 direction)
    {
        var from = Selected;
        if (from != null && IsVisible)
            foreach (var c in from.Components)
                if (c is IMove mover && mover.OnMove(direction)) return;
        if (Mover?.Invoke(direction) == true) return;
        var controls = Reachable();
        if (from == null || !IsVisible && !controls.Exists(c => c.Object == from))
        {
            if (controls.Count > 0) SelectVisibly(controls[0].Object);
            return;
        }
        if (!IsVisible)
        {
            SelectVisibly(from);
            IsVisible = true;
            return;
        }
        if (Next(from.Get<Area>()!, direction, controls) is { } next) SelectVisibly(next.Object);
    }

    /// <summary>In reading order, around the end.</summary>
    public void MoveOn(int by)
    {
        var controls = Reachable();
        if (controls.Count == 0) return;
        int at = controls.FindIndex(c => c.Object == Selected);
        SelectVisibly(controls[at < 0 ? 0 : (at + by + controls.Count) % controls.Count].Object);
    }

    internal bool ShowsOn(Control control) => IsVisible && ReferenceEquals(Selected, control.Object);

    internal void PointerPressed(SceneObject? below)
    {
        IsVisible = false;
        Select(below.Live()?.GetAbove<Control>() is { } control ? control.Object : null);
    }

    internal void Update()
    {
        if (World.Loop.TryGet<InputDevices>() is not { } input) return;
        bool isTyping = Selected != null && Selected.Get<InputField>() is { IsTyping: true };
        input.IsTyping = isTyping;
        if (isTyping)
        {
            var field = Selected!.Get<InputField>()!;
            field.Type(input);
            // Nobody types on a pad: it goes on to the next control.
            if (AnyWentDown(input, s_PadKeys) || input.PadStick.Length() > c_StickReach) field.EndTyping();
            if (!input.Acts(EKey.Tab)) return;
            MoveOn(Shift(input) ? -1 : 1);
            if (Selected.Live()?.Get<InputField>() is { } next) next.BeginTyping();
            return;
        }
        if (IsOff) return;
        if (input.Acts(EKey.Tab)) MoveOn(Shift(input) ? -1 : 1);
        Steer(input);
        if (AnyWentDown(input, s_BackKeys) && FindWayBack() is { } back)
        {
            Tell<ISubmit>(back.Object, static h => h.OnSubmit());
            return;
        }
        if (Selected == null || !IsVisible) return;
        if (!AnyWentDown(input, s_PressKeys)) return;
        if (Selected.Get<Control>() is { } control && !IsOnTop(control))
        {
            Move(Vector2.UnitY);
            if (Selected != control.Object) return;
        }
        Tell<ISubmit>(Selected, static h => h.OnSubmit());
    }

    static bool AnyWentDown(InputDevices input, EKey[] keys)
    {
        foreach (var key in keys)
            if (input.WentDown(key)) return true;
        return false;
    }

    void Steer(InputDevices input)
    {
        var way = new Vector2(
            Pushes(input, EKey.RightArrow, EPadButton.Right) - Pushes(input, EKey.LeftArrow, EPadButton.Left),
            Pushes(input, EKey.UpArrow, EPadButton.Up) - Pushes(input, EKey.DownArrow, EPadButton.Down));
        var stick = input.PadStick;
        if (way == Vector2.Zero && stick.Length() > c_StickReach)
            way = MathF.Abs(stick.X) > MathF.Abs(stick.Y) ? new(MathF.Sign(stick.X), 0) : new(0, MathF.Sign(stick.Y));
        double now = World.Clock.RealTime;
        bool isNew = way != m_Held;
        m_Held = way;
        if (way == Vector2.Zero || !isNew && now < m_NextMove) return;
        m_NextMove = now + (isNew ? c_FirstRepeat : c_NextRepeat);
        Move(way);
    }

    /// <summary>Controls that can be pressed now, in reading order. A pop-up that covers the rest keeps the selection inside.</summary>
    List<Control> Reachable()
    {
        var found = new List<Control>();
        foreach (var canvas in m_Interface.Canvases)
            if (canvas.SortsItself) Collect(canvas.Object, true, found);
        found.RemoveAll(c => !c.CanBeSelected || !IsOnTop(c));
        return found;
    }

    /// <summary>
    /// The first on the uppermost canvas that has one; a pop-up's comes before that of the screen it covers. Keys need not
    /// reach it otherwise. An open list covers all others and is closed by its own box.
    /// </summary>
    Control? FindWayBack()
    {
        for (int i = m_Interface.Canvases.Count - 1; i >= 0; i--)
        {
            if (!m_Interface.Canvases[i].SortsItself) continue;
            var found = new List<Control>();
            Collect(m_Interface.Canvases[i].Object, true, found);
            if (found.Find(c => c is Dropdown { IsOpen: true } || c is Button { LeadsBack: true } && IsOnTop(c)) is { } back) return back;
        }
        return null;
    }

    static void Collect(SceneObject o, bool isTop, List<Control> found)
    {
        if (!o.Active || !isTop && o.Get<Canvas>() is { SortsItself: true, Enabled: true }) return;
        if (o.Get<Control>() is { Enabled: true, IsInteractable: true } control) found.Add(control);
        foreach (var child in o.Children) Collect(child, false, found);
    }

    /// <summary>Nothing but its own parts lies over its middle. What is scrolled away counts as free.</summary>
    public bool IsOnTop(Control control)
    {
        var rect = control.Area.WorldRect();
        var screen = new Rect(0, 0, m_Interface.ScreenSize.X, m_Interface.ScreenSize.Y);
        if (!screen.Contains(rect.Center) || control.Object.GetAbove<ScrollView>() != null && control.Object.GetAbove<Mask>() is { } mask && !mask.Get<Area>()!.WorldRect().Contains(rect.Center))
            return control.Object.GetAbove<ScrollView>() is { } view && IsOnTop(view);
        return IsFree(control.Object, rect.Center);
    }

    bool IsOnTop(ScrollView view)
    {
        var centre = view.Get<Area>()!.WorldRect().Center;
        return IsFree(view.Object, centre);
    }

    bool IsFree(SceneObject o, Vector2 point)
    {
        var hit = HitTest.Find(m_Interface, point);
        for (var above = hit; above != null; above = above.Parent)
            if (ReferenceEquals(above, o)) return true;
        // A control that lets pointers through is uncovered when they hit something that contains it.
        for (var above = o; above != null; above = above.Parent)
            if (ReferenceEquals(above, hit)) return true;
        return hit == null;
    }

    /// <summary>The nearest one ahead counts least; those aside count as farther.</summary>
    static Control? Next(Area from, Vector2 direction, List<Control> controls)
    {
        var start = from.WorldRect();
        Control? best = null;
        float least = float.MaxValue;
        foreach (var control in controls)
        {
            if (control.Area == from) continue;
            var rect = control.Area.WorldRect();
            var gap = Gap(start, rect);
            var way = rect.Center - start.Center;
            float ahead = Vector2.Dot(way, direction);
            float forward = direction.X != 0 ? gap.X : gap.Y, aside = direction.X != 0 ? gap.Y : gap.X;
            // One that lies above or below is not to the right, however far its middle is.
            if (ahead <= 1 || forward <= 0 && aside > 0) continue;
            // Overlapping sideways is as good as straight ahead; the middles decide between equals.
            float middle = MathF.Abs(direction.X != 0 ? way.Y : way.X);
            float score = MathF.Max(0, forward) + 3 * MathF.Max(0, aside) + 0.1f * middle;
            if (score < least) (least, best) = (score, control);
        }
        return best;
    }

    /// <summary>Room between two rectangles on each axis; below 0 where they overlap.</summary>
    static Vector2 Gap(Rect a, Rect b) => new(MathF.Max(b.X - a.Right, a.X - b.Right), MathF.Max(b.Y - a.Top, a.Y - b.Top));

    void Redraw() => Selected.Live()?.Get<Area>()?.MarkDrawing();

    static bool Shift(InputDevices input) => input.IsHeldAnyway(EKey.LeftShift) || input.IsHeldAnyway(EKey.RightShift);

    static int Pushes(InputDevices input, EKey key, EPadButton button)
    {
        var pad = EKey.JoystickButton0 + (int)button;
        return input.IsHeld(key) || input.WentDown(key) || input.IsHeld(pad) || input.WentDown(pad) ? 1 : 0;
    }

    static void Tell<T>(SceneObject o, Action<T> tell) where T : class
    {
        for (int i = 0; i < o.Components.Count; i++)
        {
            if (o.Components[i] is not T handler || !o.Components[i].Enabled) continue;
            try { tell(handler); }
            catch (Exception e) { Log.Error(e, o.Components.ElementAtOrDefault(i)); }
        }
    }
}
