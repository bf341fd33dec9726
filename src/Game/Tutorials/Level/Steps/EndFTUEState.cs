namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>All is learnt.</summary>
public sealed class EndFTUEState(PBLevelFTUEManager manager) : PBLevelFTUESubState(manager, EPBLevelFTUESubState.End)
{
    public override void Enter()
    {
        base.Enter();
        Manager.FTUEEnded();
        EndState();
    }
}
