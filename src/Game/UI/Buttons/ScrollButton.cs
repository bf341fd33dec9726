using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Buttons;

/// <summary>Knows whether it is held.</summary>
public sealed class ScrollButton : TQBehaviour, IPointerDown, IPointerUp
{
    public bool IsDown { get; private set; }

    void IPointerDown.OnPointerDown(PointerEvent e) => IsDown = true;
    void IPointerUp.OnPointerUp(PointerEvent e) => IsDown = false;

    protected override void OnDisabled() => IsDown = false;
}
