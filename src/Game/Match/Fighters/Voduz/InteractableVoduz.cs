/*
 * Announces the avatar to listeners that enter or leave its area, skipping those of type Voduz, so
 * that avatars do not notice themselves or one another.
 */
using PawBrawl.App.Interactions;

namespace PawBrawl.Match.Fighters;

/// <summary>The avatar, as others notice him.</summary>
public sealed class InteractableVoduz : Interactable
{
    public InteractableVoduz() => m_CanInteract = true;

    protected override void OnEnterArea(InteractableListener listener)
    {
        if (listener.ListenerType != EObjectType.Voduz) listener.InteractableEnter(this);
    }

    protected override void OnExitArea(InteractableListener listener)
    {
        if (listener.ListenerType != EObjectType.Voduz) listener.InteractableExit(this);
    }
}
