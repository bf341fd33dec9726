using PawBrawl.App.Interactions;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>The ball in which a trainer hears others.</summary>
public sealed class InteractableTrainer : Interactable
{
    public InteractableTrainer() => m_CanInteract = true;

    public event Action? OnVoduzAreaEntered, OnVoduzAreaExited;

    protected override void OnEnterArea(InteractableListener listener)
    {
        if (listener.ListenerType == EObjectType.Trainer) return;
        listener.InteractableEnter(this);
        if (listener.ListenerType == EObjectType.Voduz) OnVoduzAreaEntered?.Invoke();
    }

    protected override void OnExitArea(InteractableListener listener)
    {
        if (listener.ListenerType == EObjectType.Trainer) return;
        listener.InteractableExit(this);
        if (listener.ListenerType == EObjectType.Voduz) OnVoduzAreaExited?.Invoke();
    }
}
