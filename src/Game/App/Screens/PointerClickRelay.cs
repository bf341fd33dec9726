using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.App.Screens;

/// <summary>Tells of clicks on an object that is no button, or on what lies on it.</summary>
public sealed class PointerClickRelay : Component, IPointerClick
{
    public event Action? Clicked;

    void IPointerClick.OnPointerClick(PointerEvent e) => Clicked?.Invoke();
}
