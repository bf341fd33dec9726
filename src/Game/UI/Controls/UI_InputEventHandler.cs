/*
 * Takes the engine's pointer and drag calls through their interfaces and raises one C# event for
 * each, so that other code can listen to this object without implementing those interfaces. The
 * PointerEvent is handed on within the same call, and without listeners nothing happens.
 */
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Controls;

/// <summary>Passes what pointers do on its object on to code. Waits for its first user.</summary>
public sealed class UI_InputEventHandler : TQBehaviour, IPointerClick, IPointerDown, IPointerUp, IDragBegin, IDrag, IDragEnd
{
    public event Action<PointerEvent>? PointerClick;
    public event Action<PointerEvent>? PointerDown;
    public event Action<PointerEvent>? PointerUp;
    public event Action<PointerEvent>? BeginDrag;
    public event Action<PointerEvent>? EndDrag;
    public event Action<PointerEvent>? Drag;

    /// <summary>
    /// Implemented explicitly, so that these can be called only through the interfaces.
    /// </summary>
    void IPointerClick.OnPointerClick(PointerEvent e) => PointerClick?.Invoke(e);
    void IPointerDown.OnPointerDown(PointerEvent e) => PointerDown?.Invoke(e);
    void IPointerUp.OnPointerUp(PointerEvent e) => PointerUp?.Invoke(e);
    void IDragBegin.OnDragBegin(PointerEvent e) => BeginDrag?.Invoke(e);
    void IDrag.OnDrag(PointerEvent e) => Drag?.Invoke(e);
    void IDragEnd.OnDragEnd(PointerEvent e) => EndDrag?.Invoke(e);
}
