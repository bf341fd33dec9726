/*
 * Runs a step that ends when a marker is entered. ActivateObjective listens to the markers,
 * DeactivateObjective stops listening, and an entry leads to ObjectiveReach, which closes the
 * marker, begins the next part and changes the step. The manager's collider index is shared with
 * other steps, so it has to move on exactly once here.
 */
using PawBrawl.Engine.Physics;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The player walks to a shining place. From then on he comes back there when he is knocked out.</summary>
public abstract class ReachMarkerState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, EPBLevelFTUESubState next, params EPBRestrictionType[] free)
    : FTUEActionState(manager, step, EPBObjectiveType.ReachMarker, free)
{
    ColliderAction[] Markers => MainObjective.ObjectiveTarget as ColliderAction[] ?? [];

    protected override float DelayBeforeHidingObjective => 0;

    public override void Enter()
    {
        base.Enter();
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, true);
    }

    /// <summary>The avatar goes there as well.</summary>
    public override void SkipState()
    {
        // Fetched before base.SkipState, after which the objective may no longer hold it.
        var marker = Markers.FirstOrDefault();
        base.SkipState();
        if (marker != null) Manager.UserPlayer.Live()?.RPC_Teleport(marker.Object.Position);
    }

    protected override void ActivateObjective()
    {
        base.ActivateObjective();
        foreach (var marker in Markers) marker.OnEnter += OnMarkerEnter;
    }

    protected override void DeactivateObjective()
    {
        base.DeactivateObjective();
        foreach (var marker in Markers)
            if (marker != null) marker.OnEnter -= OnMarkerEnter;
    }

    protected override void ObjectiveReach()
    {
        // A second entry would move the index on again and skip a marker.
        if (IsCleared) return;
        base.ObjectiveReach();
        // Has to precede the increase, or the next marker would be switched off instead.
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, false);
        Manager.IncreaseColliderActionIndex();
        Manager.RecallBuddiesofPlayer();
        if (Markers is [var reached, ..] && reached != null) Manager.ChangeRespawnPoint(reached.Object);
        Manager.BeginPart(next);
        GoTo(next);
    }

    void OnMarkerEnter(Collider other) => ObjectiveReach();
}
