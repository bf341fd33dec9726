/*
 * Keeps the creature's brain patrolling while this state is on top, has it wait while another
 * state covers it, and resumes when that one ends. WildBuddy starts its state machine here.
 */
using PawBrawl.App.Interactions;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Walks about its territory. Who comes near with too weak a net makes it angry.</summary>
public sealed class BuddyStatePatrol(BuddyManager buddy) : BuddyState(buddy, EBuddyState.Patrol)
{
    public override void Enter()
    {
        base.Enter();
        m_BuddyManager.Live()?.IA?.Brain.PatrolInsideTerritory();
    }

    public override void FrontToBack()
    {
        base.FrontToBack();
        m_BuddyManager.Live()?.IA?.Brain.Wait();
        m_BuddyManager.Navigator.StopMoving(stopVelocity: false, turnKinematic: false);
    }

    public override void BackToFront()
    {
        base.BackToFront();
        m_BuddyManager.Live()?.IA?.Brain.PatrolInsideTerritory();
    }

    public void OnInteractableEntered(Interactable obj)
    {
        // A null top state passes too: WildBuddy subscribes right after asking for Patrol, so
        // somebody may be reported before any state is on top.
        if ((IsTopStateSelf || Fsm!.TopState == null) && obj is InteractableVoduz && m_BuddyManager.Stats.Live()?.IsImpossibleDifficulty() == true) Fsm!.SetState(EBuddyState.Angry);
    }
}
