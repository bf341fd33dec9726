/*
 * Reports to the listener when it enters or leaves the area, and turns Interact and StopInteract
 * into focus on the BuddyManager found above it. That one builds the stats panel at the first
 * focus.
 */
using PawBrawl.App.Interactions;

namespace PawBrawl.Match.Bodies;

/// <summary>A wild buddy, whose panel comes forward when the player is near. Waits for its first user.</summary>
public sealed class InteractableBuddy : Interactable
{
    BuddyManager? m_Buddy;

    public override void Interact(EObjectType objectType) => Focus(objectType, true);
    public override void StopInteract(EObjectType objectType) => Focus(objectType, false);

    protected override void OnEnterArea(InteractableListener listener) => listener.InteractableEnter(this);
    protected override void OnExitArea(InteractableListener listener) => listener.InteractableExit(this);

    protected override void OnStart()
    {
        base.OnStart();
        m_Buddy = Object.GetAbove<BuddyManager>();
        m_Obstacles = World.Layers.Mask("Default", "NotReachable");
    }

    void Focus(EObjectType objectType, bool focus)
    {
        // Other object types leave the focus as it is, and so does a buddy that is no longer live.
        if (objectType == EObjectType.Voduz) m_Buddy.Live()?.SetFocus(focus);
    }
}
