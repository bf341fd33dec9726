using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>Where a stick on the screen is: always at its place, wherever the finger lands, or there and then drawn along by it.</summary>
public enum EJoystickType { Fixed, Floating, Dynamic }

/// <summary>A stick to push with a finger. Its part "Knob" shows how far, its part "Reach" is where a finger may land.</summary>
public class VariableJoystick : TQBehaviour, IPointerDown, IPointerUp, IDragBegin, IDrag, IDragEnd
{
    /// <summary>Parts of the way from the middle to the rim.</summary>
    const float c_DeadZone = 0.1f, c_KnobRange = 0.6f;

    Area m_Area = null!;
    Area? m_Knob;
    Vector2 m_Rest;
    int? m_Pointer;

    [Setting] public EJoystickType JoystickType { get; set; } = EJoystickType.Floating;

    /// <summary>Up to 1, to the right and up on the screen.</summary>
    public Vector2 Direction { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (m_Pointer != null || e.Id < -1) return;
        m_Pointer = e.Id;
        PointerDown(e);
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => End(e);
    void IDragBegin.OnDragBegin(PointerEvent e) => Follow(e);
    void IDrag.OnDrag(PointerEvent e) => Follow(e);
    void IDragEnd.OnDragEnd(PointerEvent e) => End(e);

    /// <summary>As if it had been let go.</summary>
    public void Release()
    {
        m_Pointer = null;
        ResetInput();
    }

    protected virtual void PointerDown(PointerEvent e)
    {
        m_Rest = m_Area.AnchoredPosition;
        if (JoystickType != EJoystickType.Fixed) m_Area.AnchoredPosition += At(e) * m_Area.Rect.Size / 2;
        Drag(e);
    }

    protected virtual void Drag(PointerEvent e)
    {
        var at = At(e);
        if (JoystickType == EJoystickType.Dynamic && at.Length() > 1) m_Area.AnchoredPosition += (at - Vector2.Normalize(at)) * m_Area.Rect.Size / 2;
        float length = at.Length();
        HandleInput(length > c_DeadZone ? Math.Min(length, 1) : 0, at.NormalizedSafe());
    }

    protected virtual void ResetInput()
    {
        if (JoystickType != EJoystickType.Fixed) m_Area.AnchoredPosition = m_Rest;
        HandleInput(0, Vector2.Zero);
    }

    /// <param name="magnitude">0 to 1.</param>
    protected virtual void HandleInput(float magnitude, Vector2 normalised)
    {
        Direction = magnitude * normalised;
        if (m_Knob != null) m_Knob.AnchoredPosition = Direction * m_Area.Rect.Size / 2 * c_KnobRange;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Area = Get<Area>()!;
        m_Rest = m_Area.AnchoredPosition;
        m_Knob = Object.Find("Knob")?.Get<Area>();
        HandleInput(0, Vector2.Zero);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (m_Pointer != null) Release();
    }

    /// <summary>From the middle, 1 at the rim.</summary>
    Vector2 At(PointerEvent e) => Object.ToLocal(new Vector3(e.Position, Object.Position.Z)).XY() / (m_Area.Rect.Size / 2);

    void Follow(PointerEvent e)
    {
        if (e.Id == m_Pointer) Drag(e);
    }

    void End(PointerEvent e)
    {
        if (e.Id == m_Pointer) Release();
    }
}
