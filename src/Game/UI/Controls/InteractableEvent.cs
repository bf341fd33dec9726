using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>Tells when the control on its object is switched on or off. Waits for its first user.</summary>
public sealed class InteractableEvent : TQBehaviour
{
    bool m_PrevInteractable;

    public event Action<bool>? OnInteractableChanged;

    public bool Interactable => Get<Control>() is { Interactable: true };

    protected override void OnCreate()
    {
        base.OnCreate();
        m_PrevInteractable = Interactable;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Interactable == m_PrevInteractable) return;
        m_PrevInteractable = !m_PrevInteractable;
        OnInteractableChanged?.Invoke(m_PrevInteractable);
    }
}
