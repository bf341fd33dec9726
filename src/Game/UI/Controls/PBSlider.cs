using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Controls;

/// <summary>A slider that tells when it is taken and let go.</summary>
public sealed class PBSlider : Slider
{
    public event Action<PointerEvent>? OnPointerDownEvent;
    public event Action<PointerEvent>? OnPointerUpEvent;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        OnPointerDownEvent?.Invoke(e);
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        OnPointerUpEvent?.Invoke(e);
    }
}
