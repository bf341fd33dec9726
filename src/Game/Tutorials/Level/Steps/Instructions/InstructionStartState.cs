/*
 * Greets the player in two speeches and keeps the current collider action switched on from Enter
 * to Exit.
 */
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps.Instructions;

/// <summary>Welcome. Arrows show the way.</summary>
public sealed class InstructionStartState(PBLevelFTUEManager manager) : FTUEInstructionState(manager, EPBLevelFTUESubState.InstructionStart, EPBLevelFTUESubState.ReachMarkerFirstMove,
    Says("Start", EDrZavaruzaExpression.Excited),
    Says("FirstMove", EDrZavaruzaExpression.Standard))
{
    public override void Enter()
    {
        base.Enter();
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, true);
    }

    public override void Exit()
    {
        // Comes before the index moves on: afterwards Current means the next one, which
        // ReachMarkerState switches on when it is entered.
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, false);
        Manager.IncreaseColliderActionIndex();
        base.Exit();
    }
}
