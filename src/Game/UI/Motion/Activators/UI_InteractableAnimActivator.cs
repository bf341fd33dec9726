using PawBrawl.UI.Controls;

namespace PawBrawl.UI.Motion;

/// <summary>Plays animations when a control begins or ceases to answer. Waits for its first user.</summary>
public sealed class UI_InteractableAnimActivator : AnimActivator
{
    [Setting] bool m_MirrorAnimWhenUninteractable = true;
    InteractableEvent? m_InteractableEvt;

    public static string InteractableEventName => "_INTERACTABLE";
    public static string UninteractableEventName => "_UNINTERACTABLE";
    public static string EventName(bool interactable) => interactable ? InteractableEventName : UninteractableEventName;

    /// <param name="init">Only shows the first pose.</param>
    public void StartAnim(bool interactable, bool init)
    {
        bool mirrored = m_MirrorAnimWhenUninteractable && !interactable;
        if (init) InitAtFirstFrame(mirrored, EventName(interactable));
        else PlayAnimations(mirrored, EventName(interactable), null, false);
    }

    public void OnInteractableChanged(bool interactable) => StartAnim(interactable, false);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_InteractableEvt = Get<InteractableEvent>();
        if (!m_InteractableEvt.IsValid("UI_InteractableAnimActivator.InteractableEvent")) return;
        m_InteractableEvt.OnInteractableChanged += OnInteractableChanged;
        StartAnim(m_InteractableEvt.Interactable, true);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_InteractableEvt != null) m_InteractableEvt.OnInteractableChanged -= OnInteractableChanged;
    }
}
