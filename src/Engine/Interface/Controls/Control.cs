using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Drawing;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

/// <summary>Something to press, set or fill in. Looks and answers according to its state.</summary>
[OwnObject, Requires(typeof(Area)), Requires(typeof(Image))]
public abstract class Control : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    const float c_HoverTime = 0.08f, c_PressTime = 0.06f, c_ReleaseTime = 0.14f, c_Overshoot = 0.1f;

    bool m_IsOver, m_IsDown;
    float m_Hovered, m_Pressed, m_ReleasedFor = 1;

    /// <summary>Its own switch; see <see cref="IsInteractable"/>.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value) m_IsDown = false;
            Refresh();
        }
    } = true;

    /// <summary>Whether it answers: it and all groups around it allow that.</summary>
    public bool IsInteractable => Interactable && !IsPassive && EnabledInHierarchy && Allow(static group => group.Interactable);

    /// <summary>What merely waits behind something else, as a screen does below a pop-up, keeps its colours.</summary>
    bool IsOff => !Interactable || !EnabledInHierarchy || !Allow(static group => group.Interactable || !group.BlocksRays);

    /// <summary>Only shows something, such as a bar: pointers and keys pass, and it never looks switched off.</summary>
    public bool IsPassive { get; set; }

    /// <summary>Its parts say themselves when it cannot be used: it is neither greyed nor faded then.</summary>
    public bool KeepsLook { get; set; }

    /// <summary>Keys and pads reach it.</summary>
    public bool CanBeSelected { get; set; } = true;

    public Area Area => m_Area = m_Area.Live() ?? Object.GetOrAdd<Area>();
    Area? m_Area;

    public EControlState State => IsPassive ? EControlState.Normal : IsOff ? EControlState.Disabled : !IsInteractable ? EControlState.Normal : m_IsDown ? EControlState.Pressed : m_IsOver ? EControlState.Hovered : EControlState.Normal;

    public event Action<EControlState>? StateChanged;

    /// <summary>How far it has moved towards being hovered and pressed.</summary>
    internal BoxState Look => new(m_Hovered, m_Pressed);

    /// <summary>Its box has a look of its own for being switched off.</summary>
    internal bool GreysItself => Get<Image>() is { } image && UserInterface.Current!.Theme.Box(image.Style).Raised;

    public void Select() => UserInterface.Current!.Focus.Select(Object);

    public virtual void OnPointerEnter(PointerEvent e)
    {
        // Fingers do not hover.
        if (e.Id >= 0) return;
        m_IsOver = true;
        Refresh();
    }

    public virtual void OnPointerExit(PointerEvent e)
    {
        m_IsOver = false;
        Refresh();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (e.Id < -1 || !IsInteractable) return;
        m_IsDown = true;
        Refresh();
    }

    public virtual void OnPointerUp(PointerEvent e)
    {
        if (!m_IsDown) return;
        m_IsDown = false;
        Refresh();
    }

    protected void TellPressing() => UserInterface.Current?.TellPressing(this);

    /// <summary>Shows a short press without a pointer.</summary>
    protected void Flash()
    {
        m_Pressed = 1;
        m_ReleasedFor = 0;
        UserInterface.Current!.KeepMoving(this);
    }

    protected void Refresh()
    {
        if (!IsCreated) return;
        Area.MarkDrawing();
        if (UserInterface.Current is { } ui) ui.KeepMoving(this);
        StateChanged?.Invoke(State);
    }

    /// <summary>Goes on towards the look of the state. False once it is there.</summary>
    internal bool Move(float seconds)
    {
        var state = State;
        float hovered = state is EControlState.Hovered or EControlState.Pressed ? 1 : 0;
        m_Hovered = hovered > m_Hovered ? MathF.Min(hovered, m_Hovered + seconds / c_HoverTime) : MathF.Max(hovered, m_Hovered - seconds / c_HoverTime);
        if (state == EControlState.Pressed)
        {
            m_Pressed = MathF.Min(1, m_Pressed + seconds / c_PressTime);
            m_ReleasedFor = 0;
        }
        else if (m_Pressed != 0)
        {
            m_ReleasedFor += seconds;
            float t = MathF.Min(1, m_ReleasedFor / c_ReleaseTime);
            // Springs up a little too far, then settles.
            m_Pressed = t >= 1 ? 0 : t < 0.6f ? float.Lerp(1, -c_Overshoot, t / 0.6f) : float.Lerp(-c_Overshoot, 0, (t - 0.6f) / 0.4f);
        }
        Area.MarkDrawing();
        return m_Hovered != hovered || m_Pressed != (state == EControlState.Pressed ? 1 : 0);
    }

    protected override void OnEnabled()
    {
        Area.Control = this;
        Refresh();
    }

    protected override void OnDisabled()
    {
        (m_IsOver, m_IsDown, m_Hovered, m_Pressed) = (false, false, 0, 0);
        if (Area.Control == this) Area.Control = null;
        Area.MarkDrawing();
    }

    /// <summary>All groups around it agree.</summary>
    bool Allow(Predicate<CanvasGroup> group)
    {
        for (var o = Object; o != null; o = o.Parent)
        {
            if (o.Get<Area>()?.Group is not { } around) continue;
            if (!group(around)) return false;
            if (around.IgnoresParents) break;
        }
        return true;
    }
}
