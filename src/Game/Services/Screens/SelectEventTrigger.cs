using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Services.Screens;

/// <summary>Tells when its object is selected. Waits for its first user.</summary>
public sealed class SelectEventTrigger : Component, ISelected
{
    public event Action? OnSelectEvent;

    void ISelected.OnSelected() => OnSelectEvent?.Invoke();
}
