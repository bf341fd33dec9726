namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>A gate opens, and the next place shines behind it.</summary>
/// <param name="retry">Where the player goes on when he is knocked out on the way.</param>
public abstract class WalkThroughGateState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, EPBLevelFTUESubState next, EPBLevelFTUESubState retry, params EPBRestrictionType[] free)
    : ReachMarkerState(manager, step, next, free)
{
    protected override void StartStep()
    {
        base.StartStep();
        DisableGate();
    }

    protected override void ResetStepOnRespawn()
    {
        Manager.DecreaseGateIndex();
        Manager.SetActiveGates(PBLevelFTUEManager.Incrementation.Current, true);
        GoBackTo(retry);
    }
}
