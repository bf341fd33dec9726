namespace PawBrawl.Match.Bodies.Brains;

public abstract class BrainState(EBrainState reference, IABrain brain) : FSMState(reference)
{
    protected readonly IABrain m_Brain = brain;

    /// <summary>The match stands still.</summary>
    public virtual void OnStopped() { }
    public virtual void OnResumed() { }
}
