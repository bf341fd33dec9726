using System.Numerics;

namespace PawBrawl.App.Interactions;

/// <summary>Lets an actor deal with the nearest thing that it can see.</summary>
public sealed class InteractableListener : TQBehaviour
{
    readonly List<Interactable> m_InteractablesInRange = [];
    readonly List<Interactable> m_Missed = [];
    bool m_AllowInteractions = true;

    public event Action<Interactable>? InteractableEntered;
    public event Action<Interactable>? InteractableExited;

    public Interactable? ClosestInteractable { get; private set; }
    public EObjectType ListenerType { get; private set; }

    /// <summary>What came or went while it was off is made up for when it is on again.</summary>
    public bool AllowInteractions
    {
        get => m_AllowInteractions;
        set
        {
            m_AllowInteractions = value;
            if (!value) return;
            var missed = m_Missed.FindAll(static i => i != null);
            m_Missed.Clear();
            foreach (var interactable in missed)
                if (IsInInteractableRangeList(interactable)) InteractableExit(interactable); else InteractableEnter(interactable);
        }
    }

    public InteractableListener Init(EObjectType objectType)
    {
        ListenerType = objectType;
        return this;
    }

    public bool IsInInteractableRangeList(Interactable interactable) => m_InteractablesInRange.Contains(interactable);
    /// <summary>It is in reach now, whether or not interactions are on.</summary>
    public bool Reaches(Interactable interactable) => m_InteractablesInRange.Contains(interactable) != m_Missed.Contains(interactable);

    public int GetInteractableInRangeCount() => m_InteractablesInRange.Count;

    public void InteractableEnter(Interactable interactable)
    {
        if (Misses(interactable)) return;
        m_InteractablesInRange.Add(interactable);
        InteractableEntered?.Invoke(interactable);
    }

    public void InteractableExit(Interactable interactable)
    {
        if (Misses(interactable)) return;
        if (interactable == ClosestInteractable)
        {
            interactable.StopInteract(ListenerType);
            ClosestInteractable = null;
        }
        m_InteractablesInRange.Remove(interactable);
        InteractableExited?.Invoke(interactable);
    }

    /// <summary>Of those that are on the screen and not hidden.</summary>
    public Interactable? GetClosestInteractable()
    {
        Interactable? closest = null;
        float least = float.MaxValue;
        foreach (var interactable in m_InteractablesInRange)
        {
            if (!interactable.OnScreen || interactable.CheckForObstacles(Object.Position, Object)) continue;
            float distance = Vector3.DistanceSquared(interactable.Object.Position, Object.Position);
            if (distance < least) (closest, least) = (interactable, distance);
        }
        return closest;
    }

    public static bool InteractionValid(Interactable? actor)
    {
        if (actor == null) return false;
        if (!actor.OnScreen) TQLog.Info("Interactable not on screen");
        return actor.OnScreen;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_AllowInteractions || m_InteractablesInRange.Count == 0) return;
        m_InteractablesInRange.RemoveAll(static i => i == null);
        if (GetClosestInteractable() is not { } next || next == ClosestInteractable) return;
        next.Interact(ListenerType);
        ClosestInteractable.Live()?.StopInteract(ListenerType);
        ClosestInteractable = next;
    }

    /// <summary>Two changes of the same thing cancel each other.</summary>
    bool Misses(Interactable interactable)
    {
        if (m_AllowInteractions) return false;
        if (!m_Missed.Remove(interactable)) m_Missed.Add(interactable);
        return true;
    }
}
