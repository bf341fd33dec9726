using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Match.Control;

/// <summary>A stick to push with a finger or the mouse. Its part called "Knob" shows how far.</summary>
public sealed class ScreenStick : TQBehaviour, IPointerDown, IPointerUp, IDragBegin, IDrag, IDragEnd
{
    Area m_Area = null!;
    Area? m_Knob;

    /// <summary>Told what it is pushed to.</summary>
    [NotSetting] public DeviceControls? Controls { get; set; }

    public void OnPointerDown(PointerEvent e) => Push(e);
    public void OnPointerUp(PointerEvent e) => Set(Vector2.Zero);
    public void OnDragBegin(PointerEvent e) => Push(e);
    public void OnDrag(PointerEvent e) => Push(e);
    public void OnDragEnd(PointerEvent e) => Set(Vector2.Zero);

    protected override void OnStart()
    {
        base.OnStart();
        m_Area = Get<Area>()!;
        m_Knob = Object.Find("Knob")?.Get<Area>();
        Set(Vector2.Zero);
    }

    void Push(PointerEvent e)
    {
        var at = Object.ToLocal(new Vector3(e.Position, Object.Position.Z)).XY() / (m_Area.Rect.Size / 2);
        Set(at.LengthSquared() > 1 ? Vector2.Normalize(at) : at);
    }

    void Set(Vector2 push)
    {
        if (Controls != null) Controls.ScreenStick = push;
        if (m_Knob != null) m_Knob.AnchoredPosition = push * m_Area.Rect.Size * 0.3f;
    }
}
